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

    /// <summary>Players can inspect it.</summary>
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

    /// <summary>Players can drop it, and lose it when they die.</summary>
    [Field]
    private bool _isDroppable = true;

    /// <summary>The scale of the dropped weapon.</summary>
    public float FixScale => _fixScale;

    /// <summary>The dropped weapon collides as a box.</summary>
    public bool DropBoxCollider => _dropBoxCollider;
    public WeaponThrowPhysParameters ThrowParameters => _throwParameters;
    public bool Inspectable => _inspectable;

    /// <summary>Players who pick it up take it in hand at once.</summary>
    public bool ForceTakeAfterPickup => _forceTakeAfterPickup;

    /// <summary>The weapon has a special inspection, which plays one time in fifty.</summary>
    public bool InspectableBonus => _inspectableBonus;
    public WeaponHitDelayParameters HitDelayParameters => _hitDelayParameters;

    /// <summary>The name of a weapon whose animations are used. Empty for its own.</summary>
    public string CustomAnimationName => _customAnimationName;
    public WeaponId CustomAnimationWeaponId => _customAnimationWeaponId;
    public bool IsDroppable => _isDroppable;
}

/// <summary>How hits of this weapon slow players down.</summary>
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

    /// <summary>The slowdown after one hit. 1 would stop the player.</summary>
    public float MinHitAffect => _minHitAffect;

    /// <summary>The slowdown after the highest counted number of hits.</summary>
    public float MaxHitAffect => _maxHitAffect;

    /// <summary>Seconds of the slowdown.</summary>
    public float HitDuration => _hitDuration;

    /// <summary>Seconds in which further hits increase the slowdown.</summary>
    public float HitAffectDuration => _hitAffectDuration;
}
