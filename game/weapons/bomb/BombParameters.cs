namespace Korvanth.Vashmere.Weapons;

/// <summary>The bomb in a player's hands, and what it does to people.</summary>
public sealed class BombParameters : WeaponParameters
{
    [Field]
    private float _plantDuration = 3;

    /// <summary>Seconds from planting to the explosion.</summary>
    [Field]
    private float _detonationDuration = 40;

    [Field]
    private float _damageRadius = 20;

    /// <summary>Health that the explosion takes at its centre.</summary>
    [Field]
    private float _damage = 100;

    [Field]
    private float _takeDuration = 0.5f;

    [Field]
    private Curve _damageCurve = Curve.One;

    [Field]
    private Curve _armorPenetrationCurve = Curve.One;

    /// <summary>The push given to bodies.</summary>
    [Field]
    private float _impulse;

    [Field]
    private TransformTR _spine2Offset = new();

    [Field]
    private bool _dummyOnly;

    /// <summary>Seconds.</summary>
    public float PlantDuration => _plantDuration;
    public float DetonationDuration => _detonationDuration;

    /// <summary>Metres.</summary>
    public float DamageRadius => _damageRadius;
    public float Damage => _damage;

    /// <summary>Seconds between taking the bomb out and planting it.</summary>
    public float TakeDuration => _takeDuration;

    /// <summary>For damage and push, from the bomb (0) to the edge (1).</summary>
    public Curve DamageCurve => _damageCurve;
    public Curve ArmorPenetrationCurve => _armorPenetrationCurve;
    public float Impulse => _impulse;

    /// <summary>On the back of its carrier.</summary>
    public TransformTR Spine2Offset => _spine2Offset;

    /// <summary>It can be held, but not planted.</summary>
    public bool DummyOnly => _dummyOnly;
}
