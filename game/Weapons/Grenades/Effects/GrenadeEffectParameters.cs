namespace Korvanth.Vashmere.Weapons;

/// <summary>The visual effects of one kind of grenade: trail, explosion, scorch mark and full-screen effects.</summary>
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

    /// <summary>The number of particle effects that are created in advance.</summary>
    [Field]
    private int _particlesPoolSize = 2;

    /// <summary>The scorch marks. Each explosion picks one at random.</summary>
    [Field]
    private Sprite[] _decals = [];

    [Field]
    private Vector2 _decalSize = Vector2.One;

    /// <summary>The largest distance from the grenade, in metres, at which a surface gets a scorch mark.</summary>
    [Field]
    private float _decalCastDistance = 0.1f;

    [Field]
    private float _radius = 10;

    /// <summary>How many full-screen effects of this kind can be shown at once.</summary>
    [Field]
    private int _effectPoolSize = 1;

    [Field]
    private bool _isRubberPool;

    /// <summary>Whether only players within the radius see the effect.</summary>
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

    /// <summary>Whether the particles fly away from the surface that the grenade hit.</summary>
    public bool ParticleAdaptiveRotation => _particleAdaptiveRotation;
    public int ParticlesPoolSize => _particlesPoolSize;
    public Sprite[] Decals => _decals;

    /// <summary>In metres.</summary>
    public Vector2 DecalSize => _decalSize;
    public float DecalCastDistance => _decalCastDistance;

    /// <summary>The radius of the full-screen effects in metres.</summary>
    public float Radius => _radius;
    public int EffectPoolSize => _effectPoolSize;

    /// <summary>Whether more effects are created when all are in use. Otherwise the oldest one is reused.</summary>
    public bool IsRubberPool => _isRubberPool;
    public bool EnableOnlyInRadius => _enableOnlyInRadius;
    public DamageEffect DamageEffect => _damageEffect;
    public FlashbangEffect FlashbangEffect => _flashbangEffect;
    public SmokeEffect SmokeEffect => _smokeEffect;
    public bool HasScreenEffect => _flashbangEffect.Enabled || _smokeEffect.Enabled || _damageEffect.Enabled;
}
