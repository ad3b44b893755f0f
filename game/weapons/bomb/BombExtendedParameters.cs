namespace Korvanth.Vashmere.Weapons;

/// <summary>How the bomb lies, beeps, blinks and explodes.</summary>
public sealed class BombExtendedParameters : DataAsset
{
    [Field]
    private SceneObject _explosionParticle = null!;

    [Field]
    private Vector3 _bombRotation;

    [Field]
    private Vector3 _bombOffset;

    /// <summary>From the bomb to the middle of its explosion, in metres.</summary>
    [Field]
    private Vector3 _explosionParticleOffset;

    [Field]
    private BombBeepStep[] _beepSteps = [];

    [Field]
    private float _finalClipTime = 1;

    /// <summary>How bright the light glows once the bomb is planted.</summary>
    [Field]
    private float _plantedIndicatorBrightness = 1;

    [Field]
    private FlareLook _plantedIndicatorFlare = null!;

    [Field]
    private FlareLook _detonatedIndicatorFlare = null!;

    /// <summary>How bright the light glows in a hand.</summary>
    [Field]
    private float _indicatorBrigthnes = 1;

    /// <summary>Seconds from one blink to the next while the bomb is carried.</summary>
    [Field]
    private float _indicatorSignalInterval = 1;

    public SceneObject ExplosionParticle => _explosionParticle;

    /// <summary>Degrees; y comes from the one who plants.</summary>
    public Vector3 BombRotation => _bombRotation;

    /// <summary>From the ground where it is planted.</summary>
    public Vector3 BombOffset => _bombOffset;
    public Vector3 ExplosionParticleOffset => _explosionParticleOffset;

    /// <summary>From the longest time left to the shortest.</summary>
    public BombBeepStep[] BeepSteps => _beepSteps;

    /// <summary>Seconds left when beeps become one long tone.</summary>
    public float FinalClipTime => _finalClipTime;
    public float PlantedIndicatorBrightness => _plantedIndicatorBrightness;
    public FlareLook PlantedIndicatorFlare => _plantedIndicatorFlare;

    /// <summary>In the last moments, and while it lies about.</summary>
    public FlareLook DetonatedIndicatorFlare => _detonatedIndicatorFlare;

    // While it lies about.
    public float IndicatorBrigthnes => _indicatorBrigthnes;
    public float IndicatorSignalInterval => _indicatorSignalInterval;
}

/// <summary>How often the bomb beeps from a certain time on.</summary>
public sealed class BombBeepStep
{
    [Field]
    private float _time;

    [Field]
    private float _interval = 1;

    /// <summary>Seconds left.</summary>
    public float Time => _time;

    /// <summary>Seconds between beeps.</summary>
    public float Interval => _interval;
}
