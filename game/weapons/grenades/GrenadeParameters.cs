namespace Korvanth.Vashmere.Weapons;

/// <summary>When a grenade explodes, apart from the end of its fuse.</summary>
public enum DetonationType
{
    ByTimer,
    AfterStoping,

    /// <summary>At the first contact.</summary>
    OneHit,
}

/// <summary>The settings of one kind of grenade: how it is thrown, when it explodes, and its damage.</summary>
public sealed class GrenadeParameters : WeaponParameters
{
    [Field]
    private float _takeDuration = 0.5f;

    [Field]
    private float _throwDuration = 0.6f;

    [Field]
    private float _nearThrowDuration = 0.2f;

    [Field]
    private bool _throwByTap;

    [Field]
    private ThrowParameters _nearThrowParameters = new();

    [Field]
    private ThrowParameters _farThrowParameters = new();

    [Field]
    private DetonationType _detonationType;

    [Field]
    private float _detonationDuration = 2;

    [Field]
    private float _damageRadius = 1;

    [Field]
    private int _damage;

    [Field]
    private int _penetrationPower = 1;

    /// <summary>The share of the damage that ignores armour, in percent.</summary>
    [Field]
    private float _armorPenetration;

    /// <summary>The impulse on bodies.</summary>
    [Field]
    private int _impulse;

    [Field]
    private Curve _damageCurve = Curve.One;

    [Field]
    private float _backToPoolDelay = 0.5f;

    [Field]
    private bool _unlimited;

    /// <summary>Seconds after taking the grenade in hand until it can be thrown.</summary>
    public float TakeDuration => _takeDuration;

    /// <summary>In seconds.</summary>
    public float ThrowDuration => _throwDuration;

    /// <summary>Releasing the button within this time throws near. In seconds.</summary>
    public float NearThrowDuration => _nearThrowDuration;

    /// <summary>The grenade is thrown when the button is pressed.</summary>
    public bool ThrowByTap => _throwByTap;
    public ThrowParameters NearThrowParameters => _nearThrowParameters;
    public ThrowParameters FarThrowParameters => _farThrowParameters;
    public DetonationType DetonationType => _detonationType;

    /// <summary>Seconds of the fuse.</summary>
    public float DetonationDuration => _detonationDuration;

    /// <summary>In metres.</summary>
    public float DamageRadius => _damageRadius;

    /// <summary>0 for grenades without damage.</summary>
    public int Damage => _damage;

    /// <summary>The power with which the explosion penetrates obstacles.</summary>
    public int PenetrationPower => _penetrationPower;
    public float ArmorPenetration => _armorPenetration;
    public int Impulse => _impulse;

    /// <summary>The share of the damage, from the explosion (0) to the edge (1).</summary>
    public Curve DamageCurve => _damageCurve;

    /// <summary>Seconds that the grenade stays visible after the explosion.</summary>
    public float BackToPoolDelay => _backToPoolDelay;

    /// <summary>The thrower gets another one at once.</summary>
    public bool Unlimited => _unlimited;

    public ThrowParameters GetThrowParameters(ThrowType type) =>
        type switch
        {
            ThrowType.Near => _nearThrowParameters,
            ThrowType.Far => _farThrowParameters,
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
        };
}

/// <summary>The strength and direction of a throw.</summary>
public sealed class ThrowParameters
{
    [Field]
    private Vector3 _offset;

    [Field]
    private float _upVectorLength;

    [Field]
    private float _throwForce;

    [Field]
    private float _additionalForcePerMovementVelocity;

    /// <summary>The limit of the force that the thrower's own speed adds.</summary>
    [Field]
    private float _additionalForceLimit;

    /// <summary>Metres from the eyes, in world space.</summary>
    public Vector3 Offset => _offset;

    /// <summary>The upwards component of the direction.</summary>
    public float UpVectorLength => _upVectorLength;

    /// <summary>A force of 50 results in one metre per second.</summary>
    public float ThrowForce => _throwForce;

    /// <summary>Added for each metre per second of the thrower's speed.</summary>
    public float AdditionalForcePerMovementVelocity => _additionalForcePerMovementVelocity;
    public float AdditionalForceLimit => _additionalForceLimit;
}
