using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>A line with an icon that stays visible while its message applies.</summary>
public sealed class AlertStateView : View
{
    [Field]
    private Image _image = null!;

    [Field]
    private Label _text = null!;

    public string Text => _text.Text;

    public void SetText(string text) => _text.Text = text;

    /// <summary>The object itself stays active.</summary>
    public override void SetVisible(bool visible) => _image.Enabled = _text.Enabled = visible;
}
