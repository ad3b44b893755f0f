namespace Korvanth.Vashmere.Player;

/// <summary>The parameters of a player's movement.</summary>
public sealed class PlayerTranslationParameters
{
    /// <summary>The walking speed with a light weapon, in metres per second.</summary>
    public float speedDefault;

    /// <summary>How fast the movement follows the input, in full deflections per second.</summary>
    public float moveDirectionChangeSpeed;

    /// <summary>How fast the animated legs change to a new direction.</summary>
    public float mecanimDirectionChangeSpeed;

    /// <summary>The parameters for walking.</summary>
    public WalkParameters walkParameters = new();
    public IdleParameters idleParameters = new();

    /// <summary>The parameters for crouching.</summary>
    public CrouchParameters crouchParameters = new();

    /// <summary>The parameters for jumping.</summary>
    public JumpParameters jumpParameters = new();
    public CharacterColliderParameters characterColliderParameters = new();

    /// <summary>Curves that several kinds of movement share.</summary>
    public GeneralCurveTypes generalCurveTypes = new();

    public float SpeedDefault => speedDefault;
}

public sealed class WalkParameters
{
    /// <summary>The factor for the walking speed.</summary>
    public float walkSpeedMultiplier;

    /// <summary>The acceleration in metres per second squared.</summary>
    public float defaultAcceleration;

    public float WalkSpeedMultiplier => walkSpeedMultiplier;
}

/// <summary>The parameters for turning on the spot. The first pair is for a turn of 60 degrees, the second for half a turn.</summary>
public sealed class IdleParameters
{
    public Curve rotationCurve1 = new();

    /// <summary>How long the feet take to follow a small turn, in seconds.</summary>
    public float rotationDuration1;
    public Curve rotationCurve2 = new();

    /// <summary>How long the feet take to follow a large turn, in seconds.</summary>
    public float rotationDuration2;
}

public sealed class CrouchParameters
{
    /// <summary>The factor for the speed while crouching.</summary>
    public float crouchSpeedMultiplier;

    /// <summary>The movement from standing (1) to crouching.</summary>
    public CurvedValue standToCrouchCurve = new();

    public float CrouchSpeedMultiplier => crouchSpeedMultiplier;
}

public sealed class JumpParameters
{
    /// <summary>The upward speed of a normal jump, in metres per second.</summary>
    public float upwardSpeedDefualt;
    public CurvedValue jumpCurve = new();
    public CurvedValue landCurve = new();
    public CurvedValue minSpeedCurve = new();

    /// <summary>The slowdown after a landing, over its duration.</summary>
    public Curve LandDelayCurve = new();

    /// <summary>The duration of the slowdown by the duration of the fall in seconds.</summary>
    public Curve LandDelayDurationCurve = new();

    /// <summary>The strength of the slowdown by the duration of the fall in seconds.</summary>
    public Curve LandDelayMultCurve = new();
    public CurvedValue MovementStopCurve = new();
    public Curve YRotationSpeedCurve = new();
    public Curve YRotationSpeedMultCurve = new();

    /// <summary>The acceleration by the movement keys in the air, in metres per second squared.</summary>
    public float JumpMoveSpeed;
}

/// <summary>The player's capsule. Its lower end must be at the same height for standing and crouching.</summary>
public sealed class CharacterColliderParameters
{
    /// <summary>The centre of a standing player's capsule relative to the feet, in metres.</summary>
    public Vector3 centerOnStand;

    /// <summary>The height of a standing player in metres.</summary>
    public float heightOnStand;

    /// <summary>The centre of a crouching player's capsule relative to the feet, in metres.</summary>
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
