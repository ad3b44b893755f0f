namespace Korvanth.Vashmere.Weapons;

/// <summary>When a grenade explodes, beside the end of its fuse.</summary>
public enum DetonationType
{
    ByTimer,
    AfterStoping,

    /// <summary>On whatever it touches first.</summary>
    OneHit,
}

/// <summary>One kind of grenade: how it is thrown, when it explodes, and what it does to people.</summary>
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

    /// <summary>Percent of the damage that armour does not stop.</summary>
    [Field]
    private float _armorPenetration;

    /// <summary>The push given to bodies.</summary>
    [Field]
    private int _impulse;

    [Field]
    private Curve _damageCurve = Curve.One;

    [Field]
    private float _backToPoolDelay = 0.5f;

    [Field]
    private bool _unlimited;

    /// <summary>Seconds until it can be thrown after taking it out.</summary>
    public float TakeDuration => _takeDuration;

    /// <summary>Seconds.</summary>
    public float ThrowDuration => _throwDuration;

    /// <summary>Who lets the button go within so many seconds throws near.</summary>
    public float NearThrowDuration => _nearThrowDuration;

    /// <summary>It is thrown as soon as the button is pressed.</summary>
    public bool ThrowByTap => _throwByTap;
    public ThrowParameters NearThrowParameters => _nearThrowParameters;
    public ThrowParameters FarThrowParameters => _farThrowParameters;
    public DetonationType DetonationType => _detonationType;

    /// <summary>Seconds of its fuse.</summary>
    public float DetonationDuration => _detonationDuration;

    /// <summary>Metres.</summary>
    public float DamageRadius => _damageRadius;

    /// <summary>0 for those that hurt nobody.</summary>
    public int Damage => _damage;

    /// <summary>What may stand between the explosion and somebody whom it still hurts.</summary>
    public int PenetrationPower => _penetrationPower;
    public float ArmorPenetration => _armorPenetration;
    public int Impulse => _impulse;

    /// <summary>From the explosion (0) to the edge (1).</summary>
    public Curve DamageCurve => _damageCurve;

    /// <summary>Seconds that it still lies there after the explosion.</summary>
    public float BackToPoolDelay => _backToPoolDelay;

    /// <summary>The thrower has another one at once.</summary>
    public bool Unlimited => _unlimited;

    public ThrowParameters GetThrowParameters(ThrowType type) =>
        type switch
        {
            ThrowType.Near => _nearThrowParameters,
            ThrowType.Far => _farThrowParameters,
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
        };
}

/// <summary>How hard a grenade is thrown.</summary>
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

    /// <summary>The most that the thrower's own speed adds to the force.</summary>
    [Field]
    private float _additionalForceLimit;

    /// <summary>Metres beside the eye, along the world's axes.</summary>
    public Vector3 Offset => _offset;

    /// <summary>How much higher than straight ahead it flies.</summary>
    public float UpVectorLength => _upVectorLength;

    /// <summary>50 make a metre per second.</summary>
    public float ThrowForce => _throwForce;

    /// <summary>For each metre per second at which the thrower runs.</summary>
    public float AdditionalForcePerMovementVelocity => _additionalForcePerMovementVelocity;
    public float AdditionalForceLimit => _additionalForceLimit;
}
