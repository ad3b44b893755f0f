using System.ComponentModel.DataAnnotations;
using Korvanth.Vashmere.Controls;

namespace Korvanth.Vashmere.Settings;

public enum JoystickType
{
    Fixed,
    Floating,
    FreeTouch,
}

public enum ShootingMode
{
    ButtonAndZone,
    ButtonOnly,
    ZoneOnly,
}

public enum ButtonMode
{
    Toggle,
    Hold,
}

public enum ControlElementType
{
    InteractableButton,
    WeaponInfoView,
    GrenadeInfoView,
    Joystick,
    AmmoView,
    GameButton,
}

/// <summary>The stored control settings. Widths are in canvas units.</summary>
public sealed class ControlsSettings
{
    public const float SensitivityMin = 0.1f;
    public const float SensitivityMax = 5;
    public const float AccelerationMin = 0;
    public const float AccelerationMax = 3;
    public const float InteractableButtonMin = 100;
    public const float InteractableButtonMax = 600;
    public const float WeaponInfoViewMin = 320;
    public const float WeaponInfoViewMax = 700;
    public const float GrenadeInfoViewMin = 250;
    public const float GrenadeInfoViewMax = 450;
    public const float JoystickMin = 200;
    public const float JoystickMax = 500;
    public const float MinZoneValue = 0.2f;
    public const float MaxZoneValue = 0.8f;

    [Range(SensitivityMin, SensitivityMax)]
    public float Sensitivity = 1;

    [Range(SensitivityMin, SensitivityMax)]
    public float ScopeSensitivity = 1;

    [Range(AccelerationMin, AccelerationMax)]
    public float Acceleration = 1;

    /// <summary>True to jump with a double tap, false to jump with a button.</summary>
    public bool JumpByDoubleTap = true;

    /// <summary>Stored settings contain this spelling.</summary>
    public JoystickType JoysticType = JoystickType.FreeTouch;
    public ShootingMode ShootingMode;
    public CrosshairSettings CrosshairSettings = new();
    public bool IsGrenadeSecondButtonEnabled;
    public ButtonMode CrouchButtonMode;
    public ControlsCustomSettings? CustomSettings;

    /// <summary>True if there is no custom layout. It is needed because the stored record always contains a layout, even an empty one.</summary>
    public bool CustomSettingsNull = true;
}

/// <summary>The player's own layout of the controls on the screen.</summary>
public sealed class ControlsCustomSettings
{
    /// <summary>The lower edge of the zone in which a touch fires, as a part of the screen's height.</summary>
    public float FireZone;
    public Element? Joystick;
    public Element? AmmoView;
    public Element? WeaponInfoView;
    public Element? GrenadeInfoView;
    public ButtonElement[] Buttons = [];
}

/// <summary>The position, width and opacity of a control.</summary>
public sealed class Element
{
    public float PosX;
    public float PosY;
    public float SizeX;
    public float Alpha;

    /// <summary>The size of the parent when the control was moved. 0 if it is unknown.</summary>
    public float RoomX;
    public float RoomY;

    /// <summary>The player has not changed the control. In a match it stays at its standard place, which can depend on other controls.</summary>
    public bool IsStandard;

    public bool IsEmpty =>
        Maths.Approximately(PosX, 0) && Maths.Approximately(PosY, 0) && Maths.Approximately(SizeX, 0) && Maths.Approximately(Alpha, 0);
}

/// <summary>The layout of a button. The name is that of its object.</summary>
public sealed class ButtonElement
{
    public string Name = "";
    public Element? Element;
}
