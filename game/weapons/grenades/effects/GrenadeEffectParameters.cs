namespace Korvanth.Vashmere.Weapons;

/// <summary>What is seen of one kind of grenade: its trail, its explosion, the mark that stays, and what it does to a player's eyes.</summary>
public sealed class GrenadeEffectParameters : DataAsset
{
    [Field]
    private Gradient _trailGradient = new((0, Color.White), (1, Color.White.WithAlpha(0)));

    [Field]
    private Material? _material;

    [Field]
    private SceneObject _particles = null!;

    [Field]
    private float _particleDuration = 2;

    [Field]
    private bool _particleAdaptiveRotation;

    /// <summary>How many particle effects are kept ready.</summary>
    [Field]
    private int _particlesPoolSize = 2;

    /// <summary>The scorch marks. Each explosion picks one at random.</summary>
    [Field]
    private Sprite[] _decals = [];

    [Field]
    private Vector2 _decalSize = Vector2.One;

    /// <summary>Metres from the grenade within which a surface gets a scorch mark.</summary>
    [Field]
    private float _decalCastDistance = 0.1f;

    [Field]
    private float _radius = 10;

    /// <summary>How many of these explosions can be seen at once.</summary>
    [Field]
    private int _effectPoolSize = 1;

    [Field]
    private bool _isRubberPool;

    /// <summary>The effect is only shown to players who are near.</summary>
    [Field]
    private bool _enableOnlyInRadius;

    [Field]
    private DamageEffect _damageEffect = new();

    [Field]
    private FlashbangEffect _flashbangEffect = new();

    [Field]
    private SmokeEffect _smokeEffect = new();

    public Gradient TrailGradient => _trailGradient;

    /// <summary>Of the trail.</summary>
    public Material? Material => _material;

    /// <summary>A template with a <see cref="ParticleEffect"/>.</summary>
    public SceneObject Particles => _particles;

    /// <summary>Seconds.</summary>
    public float ParticleDuration => _particleDuration;

    /// <summary>They fly away from what the grenade hit.</summary>
    public bool ParticleAdaptiveRotation => _particleAdaptiveRotation;
    public int ParticlesPoolSize => _particlesPoolSize;
    public Sprite[] Decals => _decals;

    /// <summary>Metres.</summary>
    public Vector2 DecalSize => _decalSize;
    public float DecalCastDistance => _decalCastDistance;

    /// <summary>Metres within which eyes suffer.</summary>
    public float Radius => _radius;
    public int EffectPoolSize => _effectPoolSize;

    /// <summary>More of them than that may be seen at once; else the oldest ends.</summary>
    public bool IsRubberPool => _isRubberPool;
    public bool EnableOnlyInRadius => _enableOnlyInRadius;
    public DamageEffect DamageEffect => _damageEffect;
    public FlashbangEffect FlashbangEffect => _flashbangEffect;
    public SmokeEffect SmokeEffect => _smokeEffect;
    public bool HasScreenEffect => _flashbangEffect.Enabled || _smokeEffect.Enabled || _damageEffect.Enabled;
}
