namespace Korvanth.Vashmere.Player;

/// <summary>How a player moves: all that can be tuned without touching the rules.</summary>
public sealed class PlayerTranslationParameters
{
    /// <summary>Metres per second of a player who walks with nothing heavy in hand.</summary>
    public float speedDefault;

    /// <summary>How fast the feet follow the stick, in full deflections per second.</summary>
    public float moveDirectionChangeSpeed;
    public float mecanimDirectionChangeSpeed;
    public WalkParameters walkParameters = new();
    public IdleParameters idleParameters = new();
    public CrouchParameters crouchParameters = new();
    public JumpParameters jumpParameters = new();
    public CharacterColliderParameters characterColliderParameters = new();
    public GeneralCurveTypes generalCurveTypes = new();

    public float SpeedDefault => speedDefault;
}

public sealed class WalkParameters
{
    public float walkSpeedMultiplier;
    public float defaultAcceleration;

    public float WalkSpeedMultiplier => walkSpeedMultiplier;
}

/// <summary>Turning on the spot: the first pair is for a turn of 60 degrees, the second for half a turn.</summary>
public sealed class IdleParameters
{
    public Curve rotationCurve1 = new();
    public float rotationDuration1;
    public Curve rotationCurve2 = new();
    public float rotationDuration2;
}

public sealed class CrouchParameters
{
    public float crouchSpeedMultiplier;

    /// <summary>From 1, standing, down to the crouched end.</summary>
    public CurvedValue standToCrouchCurve = new();

    public float CrouchSpeedMultiplier => crouchSpeedMultiplier;
}

public sealed class JumpParameters
{
    public float upwardSpeedDefualt;
    public CurvedValue jumpCurve = new();
    public CurvedValue landCurve = new();
    public CurvedValue minSpeedCurve = new();

    /// <summary>How a landing slows the player down, over its duration.</summary>
    public Curve LandDelayCurve = new();

    /// <summary>That duration, over the seconds of the fall.</summary>
    public Curve LandDelayDurationCurve = new();

    /// <summary>Its strength, over the seconds of the fall.</summary>
    public Curve LandDelayMultCurve = new();
    public CurvedValue MovementStopCurve = new();
    public Curve YRotationSpeedCurve = new();
    public Curve YRotationSpeedMultCurve = new();
    public float JumpMoveSpeed;
}

/// <summary>The capsule that walks. Standing and crouching its foot must be at the same height.</summary>
public sealed class CharacterColliderParameters
{
    public Vector3 centerOnStand;
    public float heightOnStand;
    public Vector3 centerOnCrouch;
    public float heightOnCrouch;

    public Vector3 CenterOnStand => centerOnStand;
    public float HeightOnStand => heightOnStand;
    public Vector3 CenterOnCrouch => centerOnCrouch;
    public float HeightOnCrouch => heightOnCrouch;
}

public sealed class GeneralCurveTypes
{
    public CurvedValue curveLinear01 = new();
    public CurvedValue curveLinear11 = new();
}
