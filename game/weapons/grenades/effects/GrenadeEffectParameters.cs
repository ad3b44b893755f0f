namespace Korvanth.Vashmere.Weapons;

/// <summary>The effects of one kind of grenade: its trail, its explosion, its scorch mark and its screen effects.</summary>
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

    /// <summary>How many particle effects are created in advance.</summary>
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

    /// <summary>How many of these effects are created in advance.</summary>
    [Field]
    private int _effectPoolSize = 1;

    [Field]
    private bool _isRubberPool;

    /// <summary>Only players nearby see the effect.</summary>
    [Field]
    private bool _enableOnlyInRadius;

    [Field]
    private DamageEffect _damageEffect = new();

    [Field]
    private FlashbangEffect _flashbangEffect = new();

    [Field]
    private SmokeEffect _smokeEffect = new();

    public Gradient TrailGradient => _trailGradient;

    /// <summary>The material of the trail.</summary>
    public Material? Material => _material;

    /// <summary>A prefab with a <see cref="ParticleEffect"/>.</summary>
    public SceneObject Particles => _particles;

    /// <summary>In seconds.</summary>
    public float ParticleDuration => _particleDuration;

    /// <summary>Particles fly away from the surface that the grenade has hit.</summary>
    public bool ParticleAdaptiveRotation => _particleAdaptiveRotation;
    public int ParticlesPoolSize => _particlesPoolSize;
    public Sprite[] Decals => _decals;

    /// <summary>In metres.</summary>
    public Vector2 DecalSize => _decalSize;
    public float DecalCastDistance => _decalCastDistance;

    /// <summary>The radius of the screen effects in metres.</summary>
    public float Radius => _radius;
    public int EffectPoolSize => _effectPoolSize;

    /// <summary>Creates more effects if all are in use. Otherwise the oldest one ends.</summary>
    public bool IsRubberPool => _isRubberPool;
    public bool EnableOnlyInRadius => _enableOnlyInRadius;
    public DamageEffect DamageEffect => _damageEffect;
    public FlashbangEffect FlashbangEffect => _flashbangEffect;
    public SmokeEffect SmokeEffect => _smokeEffect;
    public bool HasScreenEffect => _flashbangEffect.Enabled || _smokeEffect.Enabled || _damageEffect.Enabled;
}
