namespace Korvanth.Vashmere.UI.ColorFields;

/// <summary>A form field for a colour as a hexadecimal code, such as "FF8800". Text that is not a colour is ignored.</summary>
public class ColorHexField : Field<Color>
{
    [Field]
    private TextField _text = null!;

    protected override void OnCreated() => _text.EditEnded += _ => Read();

    private void Read()
    {
        var code = _text.Text.TrimStart('#');
        try
        {
            ApplyValue(Color.Parse("#" + code));
            _text.Text = code;
        }
        catch (FormatException)
        {
            // The player can correct the text.
        }
    }

    protected override void ApplyValue(Color value)
    {
        ShowCode(value);
        base.ApplyValue(value);
    }

    /// <summary>Shows a colour that was chosen elsewhere, without reporting a change.</summary>
    public void ShowCode(Color color) => _text.Text = color.ToString().TrimStart('#');
}
