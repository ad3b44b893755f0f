/*
 * Supplies the translated labels for three groups of radio buttons in the control settings, each
 * through a formatter that maps an enum value to a text key and throws for a value without one.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

/// <summary>Chooses whether the crouch button is pressed once or held.</summary>
public sealed class ButtonModeField : RadioButtonGroup<ButtonMode>
{
    /// <summary>
    /// A new mode needs its own arm here, or formatting it throws. The values offered come from
    /// SetModels in ControlsSettingsController.
    /// </summary>
    protected override void InitFormatter() =>
        SetFormatter(mode =>
            mode switch
            {
                ButtonMode.Toggle => Texts.Get("ControlSettings/ToggleMode"),
                ButtonMode.Hold => Texts.Get("ControlSettings/HoldMode"),
                _ => throw new ArgumentOutOfRangeException(nameof(mode), mode, null),
            }
        );
}

public sealed class JoystickTypeField : RadioButtonGroup<JoystickType>
{
    protected override void InitFormatter() =>
        SetFormatter(type =>
            type switch
            {
                JoystickType.Fixed => Texts.Get("ControlSettings/JoystickTypeFixed"),
                JoystickType.Floating => Texts.Get("ControlSettings/JoystickTypeFloating"),
                JoystickType.FreeTouch => Texts.Get("ControlSettings/JoystickTypeFreeTouch"),
                _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
            }
        );
}

public sealed class ShootingModeField : RadioButtonGroup<ShootingMode>
{
    /// <summary>
    /// The keys can't be built from the enum names: ButtonOnly uses "ShootingModeButton" and
    /// ZoneOnly uses "ShootingModeZone".
    /// </summary>
    protected override void InitFormatter() =>
        SetFormatter(mode =>
            mode switch
            {
                ShootingMode.ButtonAndZone => Texts.Get("ControlSettings/ShootingModeButtonAndZone"),
                ShootingMode.ButtonOnly => Texts.Get("ControlSettings/ShootingModeButton"),
                ShootingMode.ZoneOnly => Texts.Get("ControlSettings/ShootingModeZone"),
                _ => throw new ArgumentOutOfRangeException(nameof(mode), mode, null),
            }
        );
}
