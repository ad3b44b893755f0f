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

    /// <summary>The centre of the explosion relative to the bomb, in metres.</summary>
    [Field]
    private Vector3 _explosionParticleOffset;

    [Field]
    private BombBeepStep[] _beepSteps = [];

    [Field]
    private float _finalClipTime = 1;

    /// <summary>The brightness of the light on the planted bomb.</summary>
    [Field]
    private float _plantedIndicatorBrightness = 1;

    [Field]
    private FlareLook _plantedIndicatorFlare = null!;

    [Field]
    private FlareLook _detonatedIndicatorFlare = null!;

    /// <summary>The brightness of the light while a player carries the bomb.</summary>
    [Field]
    private float _indicatorBrigthnes = 1;

    /// <summary>The time between two flashes while a player carries the bomb, in seconds.</summary>
    [Field]
    private float _indicatorSignalInterval = 1;

    public SceneObject ExplosionParticle => _explosionParticle;

    /// <summary>In degrees. The planting player's direction replaces y.</summary>
    public Vector3 BombRotation => _bombRotation;

    /// <summary>The bomb's position relative to the ground.</summary>
    public Vector3 BombOffset => _bombOffset;
    public Vector3 ExplosionParticleOffset => _explosionParticleOffset;

    /// <summary>Sorted by the time left, longest first.</summary>
    public BombBeepStep[] BeepSteps => _beepSteps;

    /// <summary>The time left, in seconds, at which the beeps become one long tone.</summary>
    public float FinalClipTime => _finalClipTime;
    public float PlantedIndicatorBrightness => _plantedIndicatorBrightness;
    public FlareLook PlantedIndicatorFlare => _plantedIndicatorFlare;

    /// <summary>The look of the light in the last moments and while the bomb lies on the ground.</summary>
    public FlareLook DetonatedIndicatorFlare => _detonatedIndicatorFlare;

    // These values are for a bomb that lies on the ground.
    public float IndicatorBrigthnes => _indicatorBrigthnes;
    public float IndicatorSignalInterval => _indicatorSignalInterval;
}

/// <summary>The interval between beeps from a certain time on.</summary>
public sealed class BombBeepStep
{
    [Field]
    private float _time;

    [Field]
    private float _interval = 1;

    /// <summary>The time left, in seconds, from which the interval applies.</summary>
    public float Time => _time;

    /// <summary>The time between two beeps, in seconds.</summary>
    public float Interval => _interval;
}
