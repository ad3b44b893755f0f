using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

/// <summary>A row with a caption and a field for the quality.</summary>
public sealed class QualityLvlRow : View
{
    [Field]
    private Label _labelText = null!;

    [Field]
    private QualityLvlField _field = null!;

    /// <summary>A small text below the caption.</summary>
    [Field]
    private Label _noteText = null!;

    public QualityLvlField Field => _field;

    public void SetLabel(string text) => _labelText.Text = text;

    public void SetNote(string text) => _noteText.Text = text;
}
