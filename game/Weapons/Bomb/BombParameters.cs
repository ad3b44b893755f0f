namespace Korvanth.Vashmere.Weapons;

/// <summary>The parameters of the bomb: planting, explosion and damage.</summary>
public sealed class BombParameters : WeaponParameters
{
    [Field]
    private float _plantDuration = 3;

    /// <summary>The time from planting to the explosion, in seconds.</summary>
    [Field]
    private float _detonationDuration = 40;

    [Field]
    private float _damageRadius = 20;

    /// <summary>The damage at the centre of the explosion.</summary>
    [Field]
    private float _damage = 100;

    [Field]
    private float _takeDuration = 0.5f;

    [Field]
    private Curve _damageCurve = Curve.One;

    [Field]
    private Curve _armorPenetrationCurve = Curve.One;

    /// <summary>The impulse on the bodies of killed players.</summary>
    [Field]
    private float _impulse;

    [Field]
    private TransformTR _spine2Offset = new();

    [Field]
    private bool _dummyOnly;

    /// <summary>In seconds.</summary>
    public float PlantDuration => _plantDuration;
    public float DetonationDuration => _detonationDuration;

    /// <summary>In metres.</summary>
    public float DamageRadius => _damageRadius;
    public float Damage => _damage;

    /// <summary>The time between taking out the bomb and planting it, in seconds.</summary>
    public float TakeDuration => _takeDuration;

    /// <summary>The damage and impulse by distance, from the bomb (0) to the edge (1).</summary>
    public Curve DamageCurve => _damageCurve;
    public Curve ArmorPenetrationCurve => _armorPenetrationCurve;
    public float Impulse => _impulse;

    /// <summary>The bomb's position on the player's back.</summary>
    public TransformTR Spine2Offset => _spine2Offset;

    /// <summary>If true, players can hold the bomb but not plant it.</summary>
    public bool DummyOnly => _dummyOnly;
}
