using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>A region in the list, with its ping.</summary>
public sealed class RegionSelectRow : View
{
    [Field]
    private Label _regionNameText = null!;

    [Field]
    private Label _noteText = null!;

    [Field]
    private Label _pingText = null!;

    [Field]
    private Button _button = null!;

    public Action? Clicked { get; set; }

    protected override void OnCreated() => _button.Clicked += () => Clicked?.Invoke();

    /// <param name="note">What is special about the region.</param>
    public void SetName(string name, string note) => (_regionNameText.Text, _noteText.Text) = (name, note);

    public void SetPing(string text, Color color) => (_pingText.Text, _pingText.Color) = (text, color);
}
