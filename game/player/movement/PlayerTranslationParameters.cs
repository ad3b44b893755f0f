namespace Korvanth.Vashmere.Player;

/// <summary>How a player moves: all that can be tuned without touching the rules.</summary>
public sealed class PlayerTranslationParameters
{
    /// <summary>Metres per second of a player who walks with nothing heavy in hand.</summary>
    public float speedDefault;

    /// <summary>How fast the feet follow the stick, in full deflections per second.</summary>
    public float moveDirectionChangeSpeed;

    /// <summary>How fast the legs turn into a new direction.</summary>
    public float mecanimDirectionChangeSpeed;

    /// <summary>Walking.</summary>
    public WalkParameters walkParameters = new();
    public IdleParameters idleParameters = new();

    /// <summary>Crouching.</summary>
    public CrouchParameters crouchParameters = new();

    /// <summary>Jumping.</summary>
    public JumpParameters jumpParameters = new();
    public CharacterColliderParameters characterColliderParameters = new();

    /// <summary>Curves that several moves share.</summary>
    public GeneralCurveTypes generalCurveTypes = new();

    public float SpeedDefault => speedDefault;
}

public sealed class WalkParameters
{
    /// <summary>A factor for the full speed while walking.</summary>
    public float walkSpeedMultiplier;

    /// <summary>Metres per second squared until full speed.</summary>
    public float defaultAcceleration;

    public float WalkSpeedMultiplier => walkSpeedMultiplier;
}

/// <summary>Turning on the spot: the first pair is for a turn of 60 degrees, the second for half a turn.</summary>
public sealed class IdleParameters
{
    public Curve rotationCurve1 = new();

    /// <summary>Seconds for the feet to follow a small turn.</summary>
    public float rotationDuration1;
    public Curve rotationCurve2 = new();

    /// <summary>Seconds for the feet to follow a large turn.</summary>
    public float rotationDuration2;
}

public sealed class CrouchParameters
{
    /// <summary>A factor for the full speed while crouching.</summary>
    public float crouchSpeedMultiplier;

    /// <summary>From 1, standing, down to the crouched end.</summary>
    public CurvedValue standToCrouchCurve = new();

    public float CrouchSpeedMultiplier => crouchSpeedMultiplier;
}

public sealed class JumpParameters
{
    /// <summary>Metres per second, upwards, of an ordinary jump.</summary>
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

    /// <summary>Metres per second squared that the keys give in the air.</summary>
    public float JumpMoveSpeed;
}

/// <summary>The capsule that walks. Standing and crouching its foot must be at the same height.</summary>
public sealed class CharacterColliderParameters
{
    /// <summary>Metres from the feet to the middle of a standing player.</summary>
    public Vector3 centerOnStand;

    /// <summary>Metres that a standing player is high.</summary>
    public float heightOnStand;

    /// <summary>Metres from the feet to the middle of a crouching player.</summary>
    public Vector3 centerOnCrouch;

    /// <summary>Metres that a crouching player is high.</summary>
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
