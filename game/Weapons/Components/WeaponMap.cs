namespace Korvanth.Vashmere.Weapons;

/// <summary>The parts of a weapon that can be moved, hidden or attached. The names are those of the child objects.</summary>
public enum WeaponPart
{
    Magazine1 = 1,
    Magazine2,
    Magazine3,
    Gunlock1,
    Gunlock2,

    /// <summary>The weapon's own object.</summary>
    Weapon,
    MuzzlePoint,
    Sight,
    CollimatorSight,
    SightLense,
    SightReticle,
    Cartridge1,
    Cartridge2,
    StatTrack,
    Gunlock3,
    Handle1,
    Handle2,
    Blade1,
    MuzzlePoint2,
    Gunlock4,
    Gunlock5,
    Switch,
}

/// <summary>Finds the parts of a weapon's model for animations, effects, stickers and counters.</summary>
public sealed class WeaponMap : Component
{
    private static readonly WeaponPart[] _all = Enum.GetValues<WeaponPart>();

    private readonly SceneObject?[] _parts = new SceneObject?[_all.Length + 1];

    /// <summary>The position of the kill counter, or null if the weapon has no place for one.</summary>
    public TransformTR? StatTrackPose { get; private set; }

    public void Init()
    {
        foreach (var part in _all)
            if (part != WeaponPart.StatTrack && Transform.Find(part.ToString()) is { } place)
                _parts[(int)part] = place.SceneObject;
        _parts[(int)WeaponPart.Weapon] = SceneObject;
        if (Transform.Find(nameof(WeaponPart.StatTrack)) is not { } counter)
            return;
        StatTrackPose = new() { pos = counter.LocalPosition, rot = counter.LocalEulerAngles };
        // The object only marks the position.
        DestroyNow(counter.SceneObject);
    }

    /// <summary>Returns null if the weapon lacks this part.</summary>
    public SceneObject? GetPart(WeaponPart part) => _parts[(int)part];

    /// <summary>The muzzle, or the second one for guns with two barrels.</summary>
    public Transform? GetMuzzle(bool second = false)
    {
        var muzzle = GetPart(second ? WeaponPart.MuzzlePoint2 : WeaponPart.MuzzlePoint);
        return muzzle != null ? muzzle.Transform : null;
    }

    /// <summary>Moves the weapon to a layer. Objects that others have attached to it keep their layers.</summary>
    public void SetLayer(int renderLayer)
    {
        foreach (var part in _all)
            if (part is not (WeaponPart.MuzzlePoint or WeaponPart.MuzzlePoint2) && GetPart(part) is { } o)
                o.Layer = renderLayer;
    }
}
