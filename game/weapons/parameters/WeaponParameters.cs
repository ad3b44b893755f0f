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

    /// <summary>Players can look at it from all sides in their hands.</summary>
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

    /// <summary>Players can throw it away, and lose it when they die.</summary>
    [Field]
    private bool _isDroppable = true;

    /// <summary>Of the model while it lies on the ground.</summary>
    public float FixScale => _fixScale;

    /// <summary>On the ground it is a box, not its own shape.</summary>
    public bool DropBoxCollider => _dropBoxCollider;
    public WeaponThrowPhysParameters ThrowParameters => _throwParameters;
    public bool Inspectable => _inspectable;

    /// <summary>Players who pick it up take it in hand at once.</summary>
    public bool ForceTakeAfterPickup => _forceTakeAfterPickup;

    /// <summary>One time in fifty it is inspected in another way.</summary>
    public bool InspectableBonus => _inspectableBonus;
    public WeaponHitDelayParameters HitDelayParameters => _hitDelayParameters;

    /// <summary>Hands treat it like the weapon of this name; empty for its own.</summary>
    public string CustomAnimationName => _customAnimationName;
    public WeaponId CustomAnimationWeaponId => _customAnimationWeaponId;
    public bool IsDroppable => _isDroppable;
}

/// <summary>How much a hit of this weapon slows its victim down.</summary>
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

    /// <summary>Slowdown after one hit; 1 would stop the player.</summary>
    public float MinHitAffect => _minHitAffect;

    /// <summary>After as many as count.</summary>
    public float MaxHitAffect => _maxHitAffect;

    /// <summary>Seconds that it lasts.</summary>
    public float HitDuration => _hitDuration;

    /// <summary>Seconds in which further hits add to the first.</summary>
    public float HitAffectDuration => _hitAffectDuration;
}
