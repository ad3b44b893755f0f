namespace Korvanth.Vashmere.Player;

/// <summary>Six positions between which the first-person arms sway.</summary>
public sealed class OffsetPoints
{
    public TransformTRS centerTR = new();

    /// <summary>In this order: at rest; view moving up, right, down, left; running.</summary>
    public Transform[] point = [];

    [Runtime]
    public TransformTRS[] pointTR = [];
}

/// <summary>Settings and state of the arms' reaction to movements of the view.</summary>
public sealed class ArmsOffsetInfo
{
    /// <summary>The smoothed speed of the view in degrees per second.</summary>
    [Runtime]
    public Vector3 curAngularSpeed;

    [Runtime]
    public Vector3 prevAngles;

    /// <summary>How far the arms move to a position, by the speed as a fraction of <see cref="relativeSpeed"/>.</summary>
    public Curve offsetCoeffCurve = new();

    /// <summary>The speed of the view, in degrees per second, at which the arms move all the way.</summary>
    public float relativeSpeed = 360;

    [Runtime]
    public float curVer;

    [Runtime]
    public float curHor;

    [Runtime]
    public float curMov;

    /// <summary>The position of the arms' camera for the current weapon.</summary>
    [Runtime]
    public TransformTR curFPSCamTR = new();

    [Runtime]
    public float timeJumpStarted;
    public Curve jumpAnimCurve = new();

    /// <summary>How long the arms react to a jump, in seconds.</summary>
    public float jumpDuration = 0.4f;

    [Runtime]
    public float timeLandStarted;
    public Curve landAnimCurve = new();

    /// <summary>How long the arms react to a landing, in seconds.</summary>
    public float landDuration = 0.4f;

    /// <summary>The strength of a landing by the duration of the fall in seconds.</summary>
    public Curve FallDurationMultCurve = Curve.One;
}

/// <summary>When footsteps happen. Speeds are in metres per second. A cycle has two steps.</summary>
public sealed class FootstepTraceParameters
{
    /// <summary>The time after a cycle of the legs, in seconds, in which their phase is ignored.</summary>
    public float DeadzoneDuration;

    /// <summary>Below this speed, steps are not counted.</summary>
    public float TracingStartMinSpeed;

    /// <summary>Below this speed, steps make no sound.</summary>
    public float FootstepPlayMinSpeed;

    /// <summary>The cycles per second by speed: for visible legs, for the first-person view, and for hidden players.</summary>
    public Curve FootstepCycleSpeedCurve = new();
    public Curve FootstepCycleSpeedCurveFPS = new();
    public Curve FootstepCycleSpeedCurveTPS = new();

    /// <summary>How fast the steps synchronize with the visible legs, in cycles per second.</summary>
    public float FootstepCycleCorrectorSpeed;
}

/// <summary>How steps shake the first-person arms, in centimetres over the cycle.</summary>
public sealed class ArmsAnimationParametres
{
    public Curve XAxisAnimtion = new();
    public Curve YAxisAnimtion = new();
    public Curve ZAxisAnimtion = new();
    public VectorCurve Animation =>
        field ??= new()
        {
            x = XAxisAnimtion,
            y = YAxisAnimtion,
            z = ZAxisAnimtion,
        };

    /// <summary>The strength by the time since the player started walking, in seconds.</summary>
    public Curve ArmsShakingMultiplier = Curve.One;
}
