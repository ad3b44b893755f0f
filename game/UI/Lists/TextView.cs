namespace Korvanth.Vashmere.UI;

/// <summary>A text that can be shown and hidden.</summary>
public class TextView : View
{
    [Field]
    private Label _text = null!;

    public string Text => _text.Text;

    public void SetText(string text) => _text.Text = text;
}
