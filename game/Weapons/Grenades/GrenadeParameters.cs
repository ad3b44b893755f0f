namespace Korvanth.Vashmere.Weapons;

/// <summary>When a grenade explodes, apart from the end of its fuse.</summary>
public enum DetonationType
{
    ByTimer,
    AfterStoping,

    /// <summary>On the first thing that it touches.</summary>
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

    /// <summary>The percentage of the damage that armour does not stop.</summary>
    [Field]
    private float _armorPenetration;

    /// <summary>The impulse on the bodies of killed players.</summary>
    [Field]
    private int _impulse;

    [Field]
    private Curve _damageCurve = Curve.One;

    [Field]
    private float _backToPoolDelay = 0.5f;

    [Field]
    private bool _unlimited;

    /// <summary>The time between taking it out and being able to throw it, in seconds.</summary>
    public float TakeDuration => _takeDuration;

    /// <summary>In seconds.</summary>
    public float ThrowDuration => _throwDuration;

    /// <summary>Releasing the button within this many seconds throws the grenade only a short way.</summary>
    public float NearThrowDuration => _nearThrowDuration;

    /// <summary>Whether it is thrown as soon as the button is pressed.</summary>
    public bool ThrowByTap => _throwByTap;
    public ThrowParameters NearThrowParameters => _nearThrowParameters;
    public ThrowParameters FarThrowParameters => _farThrowParameters;
    public DetonationType DetonationType => _detonationType;

    /// <summary>The time until it explodes, in seconds.</summary>
    public float DetonationDuration => _detonationDuration;

    /// <summary>In metres.</summary>
    public float DamageRadius => _damageRadius;

    /// <summary>The damage at the centre, or 0 if the grenade hurts nobody.</summary>
    public int Damage => _damage;

    /// <summary>How much material the explosion can go through and still hurt a player.</summary>
    public int PenetrationPower => _penetrationPower;
    public float ArmorPenetration => _armorPenetration;
    public int Impulse => _impulse;

    /// <summary>The damage by distance, from the explosion (0) to the edge (1).</summary>
    public Curve DamageCurve => _damageCurve;

    /// <summary>How long the grenade stays visible after the explosion, in seconds.</summary>
    public float BackToPoolDelay => _backToPoolDelay;

    /// <summary>Whether the player gets a new one after each throw.</summary>
    public bool Unlimited => _unlimited;

    public ThrowParameters GetThrowParameters(ThrowType type) =>
        type switch
        {
            ThrowType.Near => _nearThrowParameters,
            ThrowType.Far => _farThrowParameters,
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
        };
}

/// <summary>The force and direction of a throw.</summary>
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

    /// <summary>The maximum force that the thrower's own speed adds.</summary>
    [Field]
    private float _additionalForceLimit;

    /// <summary>The starting point relative to the eyes, in metres along the world's axes.</summary>
    public Vector3 Offset => _offset;

    /// <summary>How far the throw is directed upwards. 0 is straight ahead, 1 is 45 degrees.</summary>
    public float UpVectorLength => _upVectorLength;

    /// <summary>The force of the throw. 50 is one metre per second.</summary>
    public float ThrowForce => _throwForce;

    /// <summary>The force that is added for each metre per second of the thrower's speed.</summary>
    public float AdditionalForcePerMovementVelocity => _additionalForcePerMovementVelocity;
    public float AdditionalForceLimit => _additionalForceLimit;
}
