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

    /// <summary>Seconds between two strokes.</summary>
    public float HitInterval => _hitInterval;

    /// <summary>Seconds until it is ready.</summary>
    public float TakeDuration => _takeDuration;

    /// <summary>The push given to a body.</summary>
    public int HitImpulse => _hitImpulse;

    /// <summary>How far it reaches, in metres.</summary>
    public float HitRadius => _hitRadius;

    /// <summary>Added to the view direction, as seen from the eye.</summary>
    public Vector3 AdditiveHitVector3 => _additiveHitVector3;

    /// <summary>Percent.</summary>
    public float ArmorPenetration => _armorPenetration;
    public Damage Damage => _damage;

    /// <summary>Into somebody's back.</summary>
    public int BackDamage => _backDamage;
    public KnifeHittingParameters HitParameters => _hitParameters;
}

/// <summary>Where a stroke looks for somebody to hit.</summary>
public sealed class KnifeHittingParameters
{
    /// <summary>Places on the screen beside its middle, as shares of its height, and in z how far to look there, in metres.</summary>
    public Vector3[] TriggerRayPoints = [];

    /// <summary>Rays around the player who was found, from the middle outwards.</summary>
    public Vector2[] RayGrid = [];

    /// <summary>What 1 means in <see cref="RayGrid"/>.</summary>
    public float GridRelativeHeight;

    /// <summary>Width of the area that a stroke reaches, as a share of the picture.</summary>
    public float GridRelativeWidth;
}
