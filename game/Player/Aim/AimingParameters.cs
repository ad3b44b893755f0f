namespace Korvanth.Vashmere.Player;

/// <summary>The positions of a player's eyes and weapon, and how they move between them.</summary>
public sealed class AimingParameters
{
    /// <summary>The position of the eyes relative to the feet.</summary>
    public TransformTRS FPSOffsetStand = new();
    public TransformTRS FPSOffsetCrouch = new();

    /// <summary>The movement of the eyes while the player stands up. It ends at 1.</summary>
    public CurvedValue FPSOffsetCurveStandToCrouch = new();

    /// <summary>The movement of the eyes while the player crouches down. It ends at 0.</summary>
    public CurvedValue FPSOffsetCurveCrouchToStand = new();

    /// <summary>How far the eyes sink after a landing, in metres.</summary>
    public CurvedValue fpsAdditiveOffsetOnLand = new();

    /// <summary>The movement of a weapon to its position after it was taken out.</summary>
    public Curve weaponPHTCurve = new();

    /// <summary>The length of that movement, in seconds.</summary>
    public float weaponPHTDuration = 0.3f;

    /// <summary>The time after which a stance counts as reached, in seconds.</summary>
    public float weaponMTDuration = 0.3f;
    public GeneralData generalData = new();

    /// <summary>The weapon's position before the player has taken out any weapon.</summary>
    public TransformTRS defaultWeaponOffset = new();

    /// <summary>In degrees.</summary>
    public Vector3 defaultHeadRotation;

    /// <summary>The rotation of the head relative to the weapon, in degrees: pitch, yaw, roll.</summary>
    public Vector3 headOffset;

    /// <summary>How far the spine can bend up and down, and to the sides, in degrees.</summary>
    public float verticalClamp;
    public float horizontalClamp;
}

/// <summary>Constant curves.</summary>
public sealed class GeneralData
{
    public CurvedValue curve01 = new();

    /// <summary>Always 0. For the eyes while the player is not landing.</summary>
    public CurvedValue curve00 = new();

    /// <summary>Always 1. For the eyes of a standing player.</summary>
    public CurvedValue curve11 = new();
}

public sealed class TuningParams
{
    public bool disableSpinesRotation;
}
