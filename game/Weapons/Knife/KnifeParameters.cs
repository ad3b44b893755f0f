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

    /// <summary>The time between two stabs, in seconds.</summary>
    public float HitInterval => _hitInterval;

    /// <summary>The time between taking it out and the first possible stab, in seconds.</summary>
    public float TakeDuration => _takeDuration;

    /// <summary>The impulse on the body of a killed player.</summary>
    public int HitImpulse => _hitImpulse;

    /// <summary>The range in metres.</summary>
    public float HitRadius => _hitRadius;

    /// <summary>Added to the view direction, in the camera's coordinates.</summary>
    public Vector3 AdditiveHitVector3 => _additiveHitVector3;

    /// <summary>The percentage of the damage that armour does not stop.</summary>
    public float ArmorPenetration => _armorPenetration;
    public Damage Damage => _damage;

    /// <summary>The damage of a stab in the back.</summary>
    public int BackDamage => _backDamage;
    public KnifeHittingParameters HitParameters => _hitParameters;
}

/// <summary>The rays with which a stab looks for a player.</summary>
public sealed class KnifeHittingParameters
{
    /// <summary>Points relative to the centre of the screen, as fractions of its height. z is the range in metres.</summary>
    public Vector3[] TriggerRayPoints = [];

    /// <summary>The rays that find the exact hit on a player, from the centre outwards.</summary>
    public Vector2[] RayGrid = [];

    /// <summary>The size of 1 in <see cref="RayGrid"/>.</summary>
    public float GridRelativeHeight;

    /// <summary>The width of the area that a stab reaches, as a fraction of the screen.</summary>
    public float GridRelativeWidth;
}
