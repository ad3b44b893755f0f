namespace Korvanth.Vashmere.Player;

/// <summary>The positions of a player's eyes and weapon, and the movement between them.</summary>
public sealed class AimingParameters
{
    /// <summary>The eyes relative to the player's feet.</summary>
    public TransformTRS FPSOffsetStand = new();
    public TransformTRS FPSOffsetCrouch = new();

    /// <summary>Used while the player stands up. It ends at 1.</summary>
    public CurvedValue FPSOffsetCurveStandToCrouch = new();

    /// <summary>Used while the player crouches. It ends at 0.</summary>
    public CurvedValue FPSOffsetCurveCrouchToStand = new();

    /// <summary>Metres by which the eyes move down after a landing.</summary>
    public CurvedValue fpsAdditiveOffsetOnLand = new();

    /// <summary>The movement of a weapon to its position after it was taken in hand.</summary>
    public Curve weaponPHTCurve = new();
    public float weaponPHTDuration = 0.3f;

    /// <summary>Seconds until a change of stance is complete.</summary>
    public float weaponMTDuration = 0.3f;
    public GeneralData generalData = new();

    /// <summary>The weapon's position before the player has taken one in hand.</summary>
    public TransformTRS defaultWeaponOffset = new();

    /// <summary>In degrees.</summary>
    public Vector3 defaultHeadRotation;

    /// <summary>Pitch, yaw and roll of the head relative to the weapon, in degrees.</summary>
    public Vector3 headOffset;

    /// <summary>The greatest vertical and horizontal bend of the spine, in degrees.</summary>
    public float verticalClamp;
    public float horizontalClamp;
}

/// <summary>Simple curves for general use.</summary>
public sealed class GeneralData
{
    public CurvedValue curve01 = new();

    /// <summary>Always 0: the offset of the eyes without a landing.</summary>
    public CurvedValue curve00 = new();

    /// <summary>Always 1: the eyes of a standing player.</summary>
    public CurvedValue curve11 = new();
}

public sealed class TuningParams
{
    public bool disableSpinesRotation;
}
