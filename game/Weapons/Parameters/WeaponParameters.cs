namespace Korvanth.Vashmere.Weapons;

/// <summary>Parameters that all weapons share.</summary>
public class WeaponParameters : InventoryParameters
{
    [Field]
    private float _fixScale = 1;

    [Field]
    private bool _dropBoxCollider;

    [Field]
    private WeaponThrowPhysParameters _throwParameters = new();

    /// <summary>Whether players can inspect it in their hands.</summary>
    [Field]
    private bool _inspectable;

    [Field]
    private bool _forceTakeAfterPickup;

    [Field]
    private bool _inspectableBonus;

    [Field]
    private WeaponHitDelayParameters _hitDelayParameters = new();

    [Field]
    private string _customAnimationName = "";

    [Field]
    private WeaponId _customAnimationWeaponId;

    /// <summary>Whether players can drop it, and lose it when they die.</summary>
    [Field]
    private bool _isDroppable = true;

    /// <summary>The scale of the model on the ground.</summary>
    public float FixScale => _fixScale;

    /// <summary>Whether it has a simple box collider on the ground.</summary>
    public bool DropBoxCollider => _dropBoxCollider;
    public WeaponThrowPhysParameters ThrowParameters => _throwParameters;
    public bool Inspectable => _inspectable;

    /// <summary>Whether players who pick it up take it into their hands at once.</summary>
    public bool ForceTakeAfterPickup => _forceTakeAfterPickup;

    /// <summary>Whether one in fifty inspections has a different animation.</summary>
    public bool InspectableBonus => _inspectableBonus;
    public WeaponHitDelayParameters HitDelayParameters => _hitDelayParameters;

    /// <summary>The weapon whose animations it uses. Empty if it has its own.</summary>
    public string CustomAnimationName => _customAnimationName;

    /// <summary>The number of that weapon.</summary>
    public WeaponId CustomAnimationWeaponId => _customAnimationWeaponId;
    public bool IsDroppable => _isDroppable;
}

/// <summary>How much a hit with this weapon slows down the victim.</summary>
public sealed class WeaponHitDelayParameters
{
    [Field]
    private float _minHitAffect;

    [Field]
    private float _maxHitAffect;

    [Field]
    private float _hitDuration;

    [Field]
    private float _hitAffectDuration;

    /// <summary>The slowdown after one hit, from 0 to 1 (full stop).</summary>
    public float MinHitAffect => _minHitAffect;

    /// <summary>The largest slowdown after several hits.</summary>
    public float MaxHitAffect => _maxHitAffect;

    /// <summary>How long the slowdown lasts, in seconds.</summary>
    public float HitDuration => _hitDuration;

    /// <summary>The time after a hit, in seconds, in which further hits add to the slowdown.</summary>
    public float HitAffectDuration => _hitAffectDuration;
}
