using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>A message with an icon that is shown as long as it is true.</summary>
public sealed class AlertStateView : View
{
    [Field]
    private Image _image = null!;

    [Field]
    private Label _text = null!;

    public string Text => _text.Text;

    public void SetText(string text) => _text.Text = text;

    /// <summary>Shows or hides the message. Its object stays active.</summary>
    public override void SetVisible(bool visible) => _image.Enabled = _text.Enabled = visible;
}
