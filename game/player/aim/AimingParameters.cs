namespace Korvanth.Vashmere.Player;

/// <summary>Where a player's eyes and weapon are, and how they come from one place to another.</summary>
public sealed class AimingParameters
{
    /// <summary>Of the eyes, beside the player's feet.</summary>
    public TransformTRS FPSOffsetStand = new();
    public TransformTRS FPSOffsetCrouch = new();

    /// <summary>Plays while the player stands UP, towards 1.</summary>
    public CurvedValue FPSOffsetCurveStandToCrouch = new();

    /// <summary>Plays while the player crouches, towards 0.</summary>
    public CurvedValue FPSOffsetCurveCrouchToStand = new();

    /// <summary>Metres by which the eyes sink after a landing.</summary>
    public CurvedValue fpsAdditiveOffsetOnLand = new();

    /// <summary>The way of a weapon to its place after it was taken.</summary>
    public Curve weaponPHTCurve = new();
    public float weaponPHTDuration = 0.3f;

    /// <summary>Seconds after which a stance counts as reached.</summary>
    public float weaponMTDuration = 0.3f;
    public GeneralData generalData = new();

    /// <summary>Where a weapon points before the player has taken one.</summary>
    public TransformTRS defaultWeaponOffset = new();

    /// <summary>Degrees.</summary>
    public Vector3 defaultHeadRotation;

    /// <summary>Degrees by which the head looks past the weapon: pitch, yaw, roll.</summary>
    public Vector3 headOffset;

    /// <summary>Degrees that the spine can bend up and down, and to the sides.</summary>
    public float verticalClamp;
    public float horizontalClamp;
}

/// <summary>Curves for whatever needs a plain one.</summary>
public sealed class GeneralData
{
    public CurvedValue curve01 = new();

    /// <summary>Always 0: the eyes while nobody lands.</summary>
    public CurvedValue curve00 = new();

    /// <summary>Always 1: the eyes of somebody who stands.</summary>
    public CurvedValue curve11 = new();
}

public sealed class TuningParams
{
    public bool disableSpinesRotation;
}
