namespace Korvanth.Vashmere.UI;

/// <summary>A text that comes and goes as a view.</summary>
public class TextView : View
{
    [Field]
    private Label _text = null!;

    public string Text => _text.Text;

    public void SetText(string text) => _text.Text = text;
}
