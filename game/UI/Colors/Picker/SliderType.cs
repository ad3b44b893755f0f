namespace Quillon.ColorPicker;

public enum SliderType
{
    Red = 0,
    Green = 1,
    Blue = 2,
    Alpha = 3,
    Hue = 4,
    Sat = 5,
    Val = 6,
}

/// <summary>The control that caused a change. It is not updated itself.</summary>
public enum ColorUpdateMode
{
    MANUAL = 0,
    RGBA = 1,
    HSVA = 2,
    HSV = 3,
    MARKER = 4,
}
