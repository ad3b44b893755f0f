namespace Korvanth.Vashmere.Player;

/// <summary>Six positions between which the first-person arms sway.</summary>
public sealed class OffsetPoints
{
    public TransformTRS centerTR = new();

    /// <summary>Resting, looking up, right, down and left, and running.</summary>
    public Transform[] point = [];

    [Runtime]
    public TransformTRS[] pointTR = [];
}

/// <summary>How far the arms move with the view.</summary>
public sealed class ArmsOffsetInfo
{
    /// <summary>Degrees per second, smoothed.</summary>
    [Runtime]
    public Vector3 curAngularSpeed;

    [Runtime]
    public Vector3 prevAngles;

    /// <summary>The share of the offset, over the share of <see cref="relativeSpeed"/>.</summary>
    public Curve offsetCoeffCurve = new();

    /// <summary>The speed of a full offset, in degrees per second.</summary>
    public float relativeSpeed = 360;

    [Runtime]
    public float curVer;

    [Runtime]
    public float curHor;

    [Runtime]
    public float curMov;

    /// <summary>The camera position of the weapon in hand.</summary>
    [Runtime]
    public TransformTR curFPSCamTR = new();

    [Runtime]
    public float timeJumpStarted;
    public Curve jumpAnimCurve = new();

    /// <summary>Seconds of the arms' reaction to a jump.</summary>
    public float jumpDuration = 0.4f;

    [Runtime]
    public float timeLandStarted;
    public Curve landAnimCurve = new();

    /// <summary>Seconds of the arms' reaction to a landing.</summary>
    public float landDuration = 0.4f;

    /// <summary>The strength of a landing, over the seconds of the fall.</summary>
    public Curve FallDurationMultCurve = Curve.One;
}

/// <summary>The timing of footsteps. Speeds are horizontal, in metres per second. A cycle has two steps.</summary>
public sealed class FootstepTraceParameters
{
    /// <summary>Seconds after a cycle in which the phase of the legs is ignored.</summary>
    public float DeadzoneDuration;

    /// <summary>Below this speed no steps are counted.</summary>
    public float TracingStartMinSpeed;

    /// <summary>Below this speed steps are silent.</summary>
    public float FootstepPlayMinSpeed;

    /// <summary>Cycles per second over the speed: for visible legs, for the first-person view and for hidden players.</summary>
    public Curve FootstepCycleSpeedCurve = new();
    public Curve FootstepCycleSpeedCurveFPS = new();
    public Curve FootstepCycleSpeedCurveTPS = new();

    /// <summary>Cycles per second by which the count is adjusted to the visible legs.</summary>
    public float FootstepCycleCorrectorSpeed;
}

/// <summary>How footsteps shake the first-person arms, in centimetres over the cycle.</summary>
public sealed class ArmsAnimationParametres
{
    public Curve XAxisAnimtion = new();
    public Curve YAxisAnimtion = new();
    public Curve ZAxisAnimtion = new();

    /// <summary>Over the seconds since the player started to walk.</summary>
    public Curve ArmsShakingMultiplier = Curve.One;
}
