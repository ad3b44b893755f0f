using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Effects;

/// <summary>The effects of bullets and knives on each surface.</summary>
public sealed class SurfaceImpactParams : DataAsset
{
    [Field]
    private EffectDetails _effectDetails = new();

    [Field]
    private DecalsParameters _decalsParameters = new();

    [Field]
    private BulletImpactParam[] _bulletImpactParams = [];

    [Field]
    private string _bulletImpactSoundEvent = "";

    [Field]
    private KnifeHitImpactParam? _knifeHitParams;

    [Field]
    private string _knifeImpactSoundEvent = "";

    public EffectDetails EffectDetails => _effectDetails;
    public DecalsParameters DecalsParameters => _decalsParameters;
    public BulletImpactParam[] BulletImpactParams => _bulletImpactParams;
    public string BulletImpactSoundEvent => _bulletImpactSoundEvent;
    public KnifeHitImpactParam? KnifeHitParams => _knifeHitParams;
    public string KnifeImpactSoundEvent => _knifeImpactSoundEvent;
}

/// <summary>The effects of a bullet on one type of surface.</summary>
public sealed class BulletImpactParam
{
    [Field]
    private SurfaceType[] _surfaceTypes = [];

    [Field]
    private ParticleEffect? _particles;

    [Field]
    private Sprite[] _decals = [];

    [Field]
    private Vector2 _size;

    public SurfaceType[] SurfaceTypes => _surfaceTypes;
    public ParticleEffect? Particles => _particles;

    /// <summary>Bullet holes. Each impact picks one at random.</summary>
    public Sprite[] Decals => _decals;

    /// <summary>The size of a bullet hole in metres.</summary>
    public Vector2 Size => _size;
}

public sealed class KnifeHitImpactParam
{
    [Field]
    private Sprite[] _decals = [];

    /// <summary>The size of a mark in metres.</summary>
    [Field]
    private Vector2 _size;

    public Sprite[] Decals => _decals;
    public Vector2 Size => _size;
}
