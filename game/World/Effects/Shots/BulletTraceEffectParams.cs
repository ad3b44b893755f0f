namespace Korvanth.Vashmere.Effects;

/// <summary>How bullet tracers look to the shooter and to everybody else.</summary>
public sealed class BulletTraceEffectParams : DataAsset
{
    public SceneObject Template = null!;

    [Field]
    private EffectDetails _effectDetails = new();

    [Field]
    private List<TracerParams> _tracerParamsList = [];

    [Field]
    private TraceSoundParameters _soundParameters = new();

    // The local player's own shots. The tracer flies at half the speed given here.
    public float ScaleXY = 1;
    public float ScaleZ = 1;
    public float Speed = 100;

    /// <summary>The distance from the muzzle, in metres, at which the tracer appears.</summary>
    public float Offset;

    /// <summary>The horizontal axis of both curves is the distance flown, in hundreds of metres.</summary>
    public Curve TracingScaleXY = Curve.One;
    public Curve TracingScaleZ = Curve.One;

    // The shots of other players.
    public float ScaleXYTps = 1;
    public float ScaleZTps = 1;
    public float SpeedTps = 100;
    public float OffsetTps;
    public Curve TracingScaleXYTps = Curve.One;
    public Curve TracingScaleZTps = Curve.One;

    // Shots through a sight.
    public float collimatorXYMult = 1;
    public float collimatorZMult = 1;
    public float collimatorSpeedMult = 1;

    public EffectDetails EffectDetails => _effectDetails;
    public TraceSoundParameters SoundParameters => _soundParameters;

    public TracerParams? GetTracerParams(BulletTraceType traceType) => _tracerParamsList.Find(tracer => tracer.TraceType == traceType);
}

/// <summary>The differences for one type of tracer.</summary>
public sealed class TracerParams
{
    public BulletTraceType TraceType;

    // These factors multiply the values of all tracers.
    public float ScaleXYMult = 1;
    public float ScaleZMult = 1;
    public float SpeedMult = 1;
    public float OffsetMult = 1;

    /// <summary>Whether it becomes transparent along its way.</summary>
    public bool FadeOut;

    /// <summary>The tracer's opacity along its way, from 0 (the muzzle) to 1 (the end).</summary>
    public Curve FadeOutCurve = Curve.One;
    public Material Material = null!;
}

/// <summary>The sound of a bullet that passes close to the player's head.</summary>
public sealed class TraceSoundParameters
{
    /// <summary>Bullets within this distance of the head are heard, in metres.</summary>
    [Field]
    private float _triggerRadius = 1.25f;

    /// <summary>The height of the space around the head in which bullets are heard, in metres.</summary>
    [Field]
    private float _triggerHeight = 1;

    [Field]
    private string _soundEvent = "";

    public float TriggerRadius => _triggerRadius;
    public float TriggerHeight => _triggerHeight;
    public string SoundEvent => _soundEvent;
}
