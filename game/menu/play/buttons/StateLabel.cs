using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>What a search is doing. Each search begins with an empty line.</summary>
public sealed class StateLabel : View
{
    [Field]
    private Label _stateText = null!;

    public void SetText(string text) => _stateText.Text = text;

    public override void Show()
    {
        base.Show();
        _stateText.Text = "";
    }
}
