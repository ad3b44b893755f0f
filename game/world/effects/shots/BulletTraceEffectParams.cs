namespace Korvanth.Vashmere.Effects;

/// <summary>The look of flying bullets, for the shooter and for other players.</summary>
public sealed class BulletTraceEffectParams : DataAsset
{
    public SceneObject Template = null!;

    [Field]
    private EffectDetails _effectDetails = new();

    [Field]
    private List<TracerParams> _tracerParamsList = [];

    [Field]
    private TraceSoundParameters _soundParameters = new();

    // For the local player's own shots. Speeds are halved.
    public float ScaleXY = 1;
    public float ScaleZ = 1;
    public float Speed = 100;

    /// <summary>Metres from the muzzle at which the bullet appears.</summary>
    public float Offset;

    /// <summary>Over the distance in hundreds of metres, like the other curve.</summary>
    public Curve TracingScaleXY = Curve.One;
    public Curve TracingScaleZ = Curve.One;

    // For other players' shots.
    public float ScaleXYTps = 1;
    public float ScaleZTps = 1;
    public float SpeedTps = 100;
    public float OffsetTps;
    public Curve TracingScaleXYTps = Curve.One;
    public Curve TracingScaleZTps = Curve.One;

    // While aiming through a sight.
    public float collimatorXYMult = 1;
    public float collimatorZMult = 1;
    public float collimatorSpeedMult = 1;

    public EffectDetails EffectDetails => _effectDetails;
    public TraceSoundParameters SoundParameters => _soundParameters;

    public TracerParams? GetTracerParams(BulletTraceType traceType) => _tracerParamsList.Find(tracer => tracer.TraceType == traceType);
}

/// <summary>The differences for one kind of gun.</summary>
public sealed class TracerParams
{
    public BulletTraceType TraceType;
    public float ScaleXYMult = 1;
    public float ScaleZMult = 1;
    public float SpeedMult = 1;
    public float OffsetMult = 1;
    public bool FadeOut;

    /// <summary>The opacity, over the share of the path from 0 to 1.</summary>
    public Curve FadeOutCurve = Curve.One;
    public Material Material = null!;
}

/// <summary>The whizz of a bullet that passes close to the player's head.</summary>
public sealed class TraceSoundParameters
{
    [Field]
    private float _triggerRadius = 1.25f;

    [Field]
    private float _triggerHeight = 1;

    [Field]
    private string _soundEvent = "";

    public float TriggerRadius => _triggerRadius;
    public float TriggerHeight => _triggerHeight;
    public string SoundEvent => _soundEvent;
}
