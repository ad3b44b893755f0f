/*
 * Keeps one colour in _selectedColor and brings the sliders, the palette and the hex field in line
 * with it. A change in a control ends in UpdateColorPicker, whose mode names the source. The
 * colour is read from that source unless the caller has already stored it, then written to the
 * other controls, and finally announced through ColorUpdated. Sliders are written silently, so one
 * update does not start another. The three channel sliders stand for RGB or HSV, depending on a
 * static mode flag.
 */
namespace Quillon.ColorPicker;

/// <summary>
/// A full colour picker with a palette, sliders, a text field and a dropper for any pixel of the screen. A change in one control updates
/// all the others.
/// </summary>
public sealed class ColorPicker : Component
{
    /// <summary>The hue at the end of the hue channel's slider. 360 would be the same colour as 0.</summary>
    private const float LastHue = 359;

    /// <summary>
    /// Not kept per picker, so a new picker can start in HSV mode; OnStarted then switches its
    /// sliders.
    /// </summary>
    private static readonly PerApp<bool> _slidersHsvMode = new();

    [Field]
    private SelectedColorController _selectedColor = null!;

    [Field]
    private ColorPalette _palette = null!;

    [Field]
    private HueSlider _hueSlider = null!;

    [Field]
    private LabeledColorSlider _redHueSlider = null!;

    [Field]
    private LabeledColorSlider _greenSatSlider = null!;

    [Field]
    private LabeledColorSlider _blueValSlider = null!;

    [Field]
    private LabeledColorSlider _alphaSlider = null!;

    [Field]
    private HexInput _hexInput = null!;

    [Field]
    private Dropper _dropper = null!;

    [Field]
    private Button? _dropperButton;

    [Field]
    private Button _slidersModeButton = null!;

    [Field]
    private Color _defaultColor = Color.White;

    [Field]
    private bool _useAlpha = true;

    private Color _backupColor;

    /// <summary>Raised whenever the chosen colour changes.</summary>
    public event Action<Color>? ColorUpdated;

    public Color SelectedColor
    {
        get => _selectedColor.RGBA;
        set => SelectColor(value);
    }

    public float Alpha => _useAlpha ? _alphaSlider.Value : 1;
    public float Hue => _hueSlider.Value;
    /// <summary>
    /// This and ValueHSV are saturation and value only in HSV mode. In RGB mode the same sliders
    /// hold green and blue.
    /// </summary>
    public float Saturation => _greenSatSlider.Value;
    public float ValueHSV => _blueValSlider.Value;
    public bool IsAlphaBeingUsed => _useAlpha;

    private LabeledColorSlider[] Channels => [_redHueSlider, _greenSatSlider, _blueValSlider];

    protected override void OnCreated()
    {
        // The handler reads the mode at each change, not here, so it stays right after the mode is
        // switched.
        foreach (var slider in Channels.Append(_alphaSlider))
            slider.ColorValueChanged += _ => UpdateColorPicker(_slidersHsvMode.Value ? ColorUpdateMode.HSVA : ColorUpdateMode.RGBA);
        _hueSlider.HueValueChanged += _ => UpdateColorPicker(ColorUpdateMode.HSV);
        _palette.ColorPicked += OnColorPickedFromPalette;
        _hexInput.ColorSelected += SelectColor;
        if (_dropperButton != null)
            _dropperButton.Clicked += StartDropper;
        _slidersModeButton.Clicked += OnSlidersModeButton;
        _alphaSlider.SceneObject.SetActive(_useAlpha);
    }

    protected override void OnStarted()
    {
        // The sliders start in RGB mode. They must switch before SelectColor, because the text
        // beside each one depends on its channel.
        if (_slidersHsvMode.Value)
            SwitchChannels();
        SelectColor(_defaultColor);
    }

    public void SelectColor(Color color)
    {
        _selectedColor.RGBA = color;
        UpdateColorPicker(ColorUpdateMode.MANUAL);
    }

    private void OnColorPickedFromPalette(Vector2 at)
    {
        // Stored as HSV with the hue slider's value, so the hue survives when the player picks a
        // grey or black.
        _selectedColor.HSV = new(Hue, at.X, at.Y, Alpha);
        UpdateColorPicker(ColorUpdateMode.MARKER);
    }

    private void StartDropper()
    {
        _backupColor = SelectedColor;
        // Cancelling sends the old colour through all controls again, including the palette, on
        // which the dropper has drawn screen pixels.
        _dropper.PickColors(SelectColor, () => SelectColor(_backupColor));
    }

    private void OnSlidersModeButton()
    {
        _slidersHsvMode.Value = !_slidersHsvMode.Value;
        SwitchChannels();
        // The colour stays the same, so no event is raised, but the sliders need values that fit
        // their new channels.
        UpdateColorPicker(ColorUpdateMode.MANUAL, raise: false);
    }

    private void SwitchChannels()
    {
        // This flips each slider's own flag, so it must run exactly once per change of mode.
        foreach (var slider in Channels)
            slider.ToggleSliderMode();
    }

    private void UpdateColorPicker(ColorUpdateMode mode, bool raise = true)
    {
        // Must come first, as the steps below read the stored colour. The event comes last,
        // because the slider backgrounds read the controls when it is raised.
        TakeFrom(mode);
        UpdateSliders(mode);
        _hexInput.SelectColor(SelectedColor);
        _palette.SelectColor(_selectedColor.HSV);
        if (raise)
            ColorUpdated?.Invoke(SelectedColor);
    }

    private void TakeFrom(ColorUpdateMode mode)
    {
        float first = _redHueSlider.Value,
            second = _greenSatSlider.Value,
            third = _blueValSlider.Value;
        // MANUAL and MARKER have no case, because their callers have already stored the colour.
        switch (mode)
        {
            case ColorUpdateMode.RGBA:
                _selectedColor.RGBA = new(first, second, third, Alpha);
                break;
            case ColorUpdateMode.HSVA:
                // The slider runs from 0 to 1, so 0.5 gives a hue of 179.5 degrees. UpdateSliders
                // divides by the same constant.
                _selectedColor.HSV = new(first * LastHue, second, third, Alpha);
                break;
            case ColorUpdateMode.HSV:
                // Saturation and value come from the palette's marker, because the channel sliders
                // may be showing RGB.
                _selectedColor.HSV = new(Hue, _palette.MarkerPosition.X, _palette.MarkerPosition.Y, Alpha);
                break;
        }
    }

    /// <summary>Updates all sliders except the one that the player is moving.</summary>
    private void UpdateSliders(ColorUpdateMode mode)
    {
        var (rgba, hsv) = (_selectedColor.RGBA, _selectedColor.HSV);
        if (mode != ColorUpdateMode.HSV)
            _hueSlider.Value = hsv.H;
        // The colour was just built from these sliders and the alpha slider, so they already match
        // it.
        if (mode is ColorUpdateMode.RGBA or ColorUpdateMode.HSVA)
            return;
        (_redHueSlider.Value, _greenSatSlider.Value, _blueValSlider.Value) = _slidersHsvMode.Value
            ? (hsv.H / LastHue, hsv.S, hsv.V)
            : (rgba.R, rgba.G, rgba.B);
        if (_useAlpha)
            _alphaSlider.Value = rgba.A;
    }
}
