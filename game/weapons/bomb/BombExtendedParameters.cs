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

    /// <summary>The offset of the explosion from the bomb, in metres.</summary>
    [Field]
    private Vector3 _explosionParticleOffset;

    [Field]
    private BombBeepStep[] _beepSteps = [];

    [Field]
    private float _finalClipTime = 1;

    /// <summary>The brightness of the light on a planted bomb.</summary>
    [Field]
    private float _plantedIndicatorBrightness = 1;

    [Field]
    private FlareLook _plantedIndicatorFlare = null!;

    [Field]
    private FlareLook _detonatedIndicatorFlare = null!;

    /// <summary>The brightness of the light on a carried bomb.</summary>
    [Field]
    private float _indicatorBrigthnes = 1;

    /// <summary>Seconds between two blinks of a carried bomb.</summary>
    [Field]
    private float _indicatorSignalInterval = 1;

    public SceneObject ExplosionParticle => _explosionParticle;

    /// <summary>In degrees. The yaw comes from the player who plants it.</summary>
    public Vector3 BombRotation => _bombRotation;

    /// <summary>The offset from the ground.</summary>
    public Vector3 BombOffset => _bombOffset;
    public Vector3 ExplosionParticleOffset => _explosionParticleOffset;

    /// <summary>In the order of the remaining time, the longest first.</summary>
    public BombBeepStep[] BeepSteps => _beepSteps;

    /// <summary>The remaining seconds at which the beeps turn into one long tone.</summary>
    public float FinalClipTime => _finalClipTime;
    public float PlantedIndicatorBrightness => _plantedIndicatorBrightness;
    public FlareLook PlantedIndicatorFlare => _plantedIndicatorFlare;

    /// <summary>Used in the last seconds, and for a dropped bomb.</summary>
    public FlareLook DetonatedIndicatorFlare => _detonatedIndicatorFlare;

    // For a dropped bomb.
    public float IndicatorBrigthnes => _indicatorBrigthnes;
    public float IndicatorSignalInterval => _indicatorSignalInterval;
}

/// <summary>The speed of the beeps from a certain time on.</summary>
public sealed class BombBeepStep
{
    [Field]
    private float _time;

    [Field]
    private float _interval = 1;

    /// <summary>The remaining seconds.</summary>
    public float Time => _time;

    /// <summary>Seconds between two beeps.</summary>
    public float Interval => _interval;
}
