namespace Korvanth.Vashmere.Player;

/// <summary>The movement settings of players.</summary>
public sealed class PlayerTranslationParameters
{
    /// <summary>The speed of a player with a light weapon, in metres per second.</summary>
    public float speedDefault;

    /// <summary>How fast the movement follows the input. 1 needs a second to full speed.</summary>
    public float moveDirectionChangeSpeed;

    /// <summary>How fast the legs turn to a new direction.</summary>
    public float mecanimDirectionChangeSpeed;

    /// <summary>Walking.</summary>
    public WalkParameters walkParameters = new();
    public IdleParameters idleParameters = new();

    /// <summary>Crouching.</summary>
    public CrouchParameters crouchParameters = new();

    /// <summary>Jumping.</summary>
    public JumpParameters jumpParameters = new();
    public CharacterColliderParameters characterColliderParameters = new();

    /// <summary>Curves that several movements share.</summary>
    public GeneralCurveTypes generalCurveTypes = new();

    public float SpeedDefault => speedDefault;
}

public sealed class WalkParameters
{
    /// <summary>The factor for the walking speed.</summary>
    public float walkSpeedMultiplier;

    /// <summary>Metres per second squared until full speed is reached.</summary>
    public float defaultAcceleration;

    public float WalkSpeedMultiplier => walkSpeedMultiplier;
}

/// <summary>Turning on the spot. The first value is for a turn of 60 degrees, the second for half a turn.</summary>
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
    /// <summary>The factor for the speed while crouching.</summary>
    public float crouchSpeedMultiplier;

    /// <summary>From 1 for standing down to the value for crouching.</summary>
    public CurvedValue standToCrouchCurve = new();

    public float CrouchSpeedMultiplier => crouchSpeedMultiplier;
}

public sealed class JumpParameters
{
    /// <summary>The initial speed of a jump in metres per second.</summary>
    public float upwardSpeedDefualt;
    public CurvedValue jumpCurve = new();
    public CurvedValue landCurve = new();
    public CurvedValue minSpeedCurve = new();

    /// <summary>How a landing slows the player down, over the duration of the slowdown.</summary>
    public Curve LandDelayCurve = new();

    /// <summary>The duration of the slowdown, over the seconds of the fall.</summary>
    public Curve LandDelayDurationCurve = new();

    /// <summary>The strength of the slowdown, over the seconds of the fall.</summary>
    public Curve LandDelayMultCurve = new();
    public CurvedValue MovementStopCurve = new();
    public Curve YRotationSpeedCurve = new();
    public Curve YRotationSpeedMultCurve = new();

    /// <summary>Metres per second squared by which players can steer in the air.</summary>
    public float JumpMoveSpeed;
}

/// <summary>The capsule of a player. Its lower end must have the same height for standing and crouching.</summary>
public sealed class CharacterColliderParameters
{
    /// <summary>Metres from the feet to the centre of a standing player.</summary>
    public Vector3 centerOnStand;

    /// <summary>The height of a standing player in metres.</summary>
    public float heightOnStand;

    /// <summary>Metres from the feet to the centre of a crouching player.</summary>
    public Vector3 centerOnCrouch;

    /// <summary>The height of a crouching player in metres.</summary>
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
