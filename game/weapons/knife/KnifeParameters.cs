namespace Korvanth.Vashmere.Weapons;

public sealed class KnifeParameters : WeaponParameters
{
    [Field]
    private float _hitInterval;

    [Field]
    private float _takeDuration;

    [Field]
    private int _hitImpulse;

    [Field]
    private float _hitRadius = 1;

    [Field]
    private Vector3 _additiveHitVector3;

    [Field]
    private float _armorPenetration;

    [Field]
    private Damage _damage = new();

    [Field]
    private int _backDamage;

    [Field]
    private KnifeHittingParameters _hitParameters = new();

    /// <summary>Seconds between two stabs.</summary>
    public float HitInterval => _hitInterval;

    /// <summary>Seconds after taking it in hand until it can be used.</summary>
    public float TakeDuration => _takeDuration;

    /// <summary>The impulse on a body.</summary>
    public int HitImpulse => _hitImpulse;

    /// <summary>The range in metres.</summary>
    public float HitRadius => _hitRadius;

    /// <summary>Added to the direction of the hit, relative to the view.</summary>
    public Vector3 AdditiveHitVector3 => _additiveHitVector3;

    /// <summary>In percent.</summary>
    public float ArmorPenetration => _armorPenetration;
    public Damage Damage => _damage;

    /// <summary>The damage from behind.</summary>
    public int BackDamage => _backDamage;
    public KnifeHittingParameters HitParameters => _hitParameters;
}

/// <summary>Where a stab searches for players.</summary>
public sealed class KnifeHittingParameters
{
    /// <summary>Offsets from the centre of the screen in units of its height. Z is the length of the ray in metres.</summary>
    public Vector3[] TriggerRayPoints = [];

    /// <summary>Rays around the player who was found, from the centre outwards.</summary>
    public Vector2[] RayGrid = [];

    /// <summary>The scale of <see cref="RayGrid"/>.</summary>
    public float GridRelativeHeight;

    /// <summary>The width of the area that a stab can hit, as a share of the screen.</summary>
    public float GridRelativeWidth;
}
