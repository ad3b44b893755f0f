using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>Shows the current step of a search. It is cleared when a new search starts.</summary>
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
