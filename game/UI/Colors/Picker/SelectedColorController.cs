using Quillon.Utils;

namespace Quillon.ColorPicker;

/// <summary>Holds the chosen colour as RGB and as HSV. Both are needed, because the hue of a grey colour is lost in RGB.</summary>
public sealed class SelectedColorController : Component
{
    [Field]
    private Graphic _colorImage = null!;

    /// <summary>Shows the colour's alpha.</summary>
    [Field]
    private Slider? _slider;

    private Color _rgba;
    private HSVColor _hsv;

    public Color RGBA
    {
        get => _rgba;
        set => Select(value, Colorist.RGBtoHSV(value));
    }

    public HSVColor HSV
    {
        get => _hsv;
        set => Select(Colorist.HSVtoRGB(value), value);
    }

    private void Select(Color rgba, HSVColor hsv)
    {
        (_rgba, _hsv) = (rgba, hsv);
        if (_slider != null)
            _slider.Value = rgba.A;
        _colorImage.Color = rgba with { A = 1 };
    }
}
