using System.ComponentModel.DataAnnotations;

namespace Korvanth.Vashmere.Controls;

/// <summary>The stored shape and colour of the player's crosshair. Lengths are in canvas units.</summary>
public sealed class CrosshairSettings
{
    public const float PointSizeMinValue = 0;
    public const float PointSizeMaxValue = 30;
    public const float LineThicknessMinValue = 5;
    public const float LineThicknessMaxValue = 30;
    public const float LineLengthMinValue = 5;
    public const float LineLengthMaxValue = 30;
    public const float LineOffsetMinValue = 0;
    public const float LineOffsetMaxValue = 15;
    public const string DefaultCrosshairColor = "#3b9110ff";

    [Range(PointSizeMinValue, PointSizeMaxValue)]
    public float PointSize = 9;
    public bool LineEnabled = true;

    [Range(LineThicknessMinValue, LineThicknessMaxValue)]
    public float LineThickness = 10;

    [Range(LineLengthMinValue, LineLengthMaxValue)]
    public float LineLength = 27;

    /// <summary>The distance from the middle to the inner end of each line.</summary>
    [Range(LineOffsetMinValue, LineOffsetMaxValue)]
    public float LineOffset = 2.7f;

    /// <summary>If true, the lines move apart when the weapon becomes less accurate.</summary>
    public bool IsDynamic = true;
    public string HexCode = DefaultCrosshairColor;

    public bool IsPointEnabled => PointSize > 0.01f;

    /// <param name="code">Such as "#RRGGBB" or "#RRGGBBAA".</param>
    public static bool TryParseColor(string code, out Color color)
    {
        try
        {
            color = code.StartsWith('#') ? Color.Parse(code) : default;
            return code.StartsWith('#');
        }
        catch (FormatException)
        {
            color = default;
            return false;
        }
    }

    public CrosshairSettings Clone() => (CrosshairSettings)MemberwiseClone();
}
