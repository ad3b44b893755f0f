namespace Korvanth.Vashmere.Player;

/// <summary>Six positions between which the first-person arms sway.</summary>
public sealed class OffsetPoints
{
    public TransformTRS centerTR = new();

    /// <summary>At rest; view going up, to the right, down, to the left; running.</summary>
    public Transform[] point = [];

    [Runtime]
    public TransformTRS[] pointTR = [];
}

/// <summary>How far the arms give way to the movements of the view, and how far they have.</summary>
public sealed class ArmsOffsetInfo
{
    /// <summary>Degrees per second, smoothed.</summary>
    [Runtime]
    public Vector3 curAngularSpeed;

    [Runtime]
    public Vector3 prevAngles;

    /// <summary>The share of the way to a place, over the share of <see cref="relativeSpeed"/>.</summary>
    public Curve offsetCoeffCurve = new();

    /// <summary>Degrees per second.</summary>
    public float relativeSpeed = 360;

    [Runtime]
    public float curVer;

    [Runtime]
    public float curHor;

    [Runtime]
    public float curMov;

    /// <summary>Of the weapon in hand.</summary>
    [Runtime]
    public TransformTR curFPSCamTR = new();

    [Runtime]
    public float timeJumpStarted;
    public Curve jumpAnimCurve = new();

    /// <summary>Seconds in which the arms give way to a jump.</summary>
    public float jumpDuration = 0.4f;

    [Runtime]
    public float timeLandStarted;
    public Curve landAnimCurve = new();

    /// <summary>Seconds in which the arms give way to a landing.</summary>
    public float landDuration = 0.4f;

    /// <summary>How heavy a landing is, over the seconds of the fall.</summary>
    public Curve FallDurationMultCurve = Curve.One;
}

/// <summary>When a foot falls. Speeds are those over the ground, in metres per second; cycles have two steps.</summary>
public sealed class FootstepTraceParameters
{
    /// <summary>Seconds after a cycle of the legs in which their phase is not trusted.</summary>
    public float DeadzoneDuration;

    /// <summary>Metres per second below which steps are not counted.</summary>
    public float TracingStartMinSpeed;

    /// <summary>Below it steps make no sound.</summary>
    public float FootstepPlayMinSpeed;

    /// <summary>Cycles per second over the speed: for visible legs, for the first-person view, and for players out of sight.</summary>
    public Curve FootstepCycleSpeedCurve = new();
    public Curve FootstepCycleSpeedCurveFPS = new();
    public Curve FootstepCycleSpeedCurveTPS = new();

    /// <summary>Cycles per second by which the steps catch up with the legs that are seen.</summary>
    public float FootstepCycleCorrectorSpeed;
}

/// <summary>How steps shake the first-person arms: centimetres over the cycle.</summary>
public sealed class ArmsAnimationParametres
{
    public Curve XAxisAnimtion = new();
    public Curve YAxisAnimtion = new();
    public Curve ZAxisAnimtion = new();

    /// <summary>Over the seconds since the walk began.</summary>
    public Curve ArmsShakingMultiplier = Curve.One;
}
