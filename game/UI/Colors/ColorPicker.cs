/*
 * Combines a palette, a hue slider and an opacity slider into one colour. Each control's handler
 * replaces its own part of the shared HSV value and then reports the resulting RGB colour, while
 * ApplyValue goes the other way and spreads a given colour over the controls.
 */
using Quillon.Utils;

namespace Korvanth.Vashmere.UI.ColorFields;

/// <summary>A form field for a colour, with controls for hue, saturation, value and opacity.</summary>
public sealed class ColorPicker : Field<Color>
{
    [Field]
    private ColorPalette _palette = null!;

    [Field]
    private ColorHueSlider _colorHueSlider = null!;

    [Field]
    private FloatSlider _alphaSlider = null!;

    /// <summary>
    /// Held as HSV because RGB cannot carry the hue of a grey: with a saturation of 0, H survives
    /// here, but converting from RGB would give 0.
    /// </summary>
    private HSVColor _hsv;

    public override Color Value => _hsv.ToRGB();

    protected override void OnCreated()
    {
        _palette.ColorPicked += OnColorPicked;
        _colorHueSlider.ValueChanged = OnHueChanged;
        _alphaSlider.ValueChanged = OnAlphaChanged;
    }

    protected override void ApplyValue(Color color)
    {
        _hsv = color.ToHsv();
        var alpha = _hsv.A;
        _palette.SelectColor(_hsv);
        _colorHueSlider.SetValue(_hsv.H);
        _alphaSlider.SetValue(alpha);
        ValueChanged?.Invoke(color);
    }

    private void OnColorPicked(Vector2 at)
    {
        _hsv = _hsv with { S = at.X, V = at.Y };
        _palette.SelectColor(_hsv);
        ValueChanged?.Invoke(Value);
    }

    private void OnHueChanged(float hue)
    {
        _hsv = _hsv with { H = hue };
        _palette.SelectColor(_hsv);
        ValueChanged?.Invoke(Value);
    }

    private void OnAlphaChanged(float alpha)
    {
        _hsv = _hsv with { H = _colorHueSlider.Value, A = alpha };
        ValueChanged?.Invoke(Value);
    }
}
