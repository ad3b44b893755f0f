/*
 * Turns the options of four video settings into the text that their select fields display. The
 * classes differ just in RenderValue; VideoSettingsController supplies the options through
 * SetOptions.
 */
using System.Globalization;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

public sealed class AntiAliasingLevelField : SelectField<AntiAliasingLevel>
{
    /// <summary>
    /// The controller offers every member of the enum, so a new member needs a case here, or
    /// drawing it throws. Disabled shares its text with the field below.
    /// </summary>
    protected override void RenderValue(Label text, Image? image, AntiAliasingLevel value) =>
        text.Text = value switch
        {
            AntiAliasingLevel.Disabled => Texts.Get("VideoSettings/AnisoLevelNone"),
            AntiAliasingLevel.X2 => "2X",
            AntiAliasingLevel.X4 => "4X",
            AntiAliasingLevel.X8 => "8X",
            _ => throw new ArgumentOutOfRangeException(nameof(value), value, null),
        };
}

public sealed class AnisoLevelField : SelectField<AnisoLevel>
{
    /// <summary>
    /// Takes its options from the whole enum as well, so each member needs a case.
    /// </summary>
    protected override void RenderValue(Label text, Image? image, AnisoLevel value) =>
        text.Text = value switch
        {
            AnisoLevel.Disabled => Texts.Get("VideoSettings/AnisoLevelNone"),
            AnisoLevel.X2 => "2X",
            AnisoLevel.X4 => "4X",
            AnisoLevel.X8 => "8X",
            AnisoLevel.X16 => "16X",
            _ => throw new ArgumentOutOfRangeException(nameof(value), value, null),
        };
}

/// <summary>Chooses the highest frame rate, in frames per second.</summary>
public sealed class TargetFpsField : SelectField<int>
{
    /// <summary>
    /// The invariant culture keeps the digits independent of the computer's regional settings.
    /// </summary>
    protected override void RenderValue(Label text, Image? image, int value) => text.Text = value.ToString(CultureInfo.InvariantCulture);
}

/// <summary>Chooses the general quality, such as that of light and shadows. Null is automatic.</summary>
public sealed class PictureQualityField : SelectField<QualityLevel?>
{
    /// <summary>
    /// The name of the level becomes part of the text key, so renaming an enum member also needs a
    /// renamed text.
    /// </summary>
    protected override void RenderValue(Label text, Image? image, QualityLevel? value) =>
        text.Text = Texts.Get(value is { } level ? $"Settings/{level}" : "Settings/Automatic");
}
