/*
 * Keeps one model per weapon and lends it to every skin of that weapon, so what differs between
 * two skins of a weapon is the material, which is set elsewhere. Load creates the model and, for
 * guns, the map that tells where the kill counter sits; Show then finds the model by weapon and
 * may attach the counter. There is a single counter for all weapons: Show moves it onto the
 * weapon, and Hide must take it back before the next item is shown.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>Shows skins on their weapons. A weapon's model is loaded when its first skin is inspected.</summary>
public sealed class InspectSkinController : BaseInspectItemController<SkinDefinition>
{
    private const string Folder = "Inventory/Inspect/Weapons/";
    private const int MostKills = 1000000;
    private const float DemoInterval = 0.01f;

    private static readonly Log _log = Log.GetLogger(nameof(InspectSkinController));

    [Field]
    private float _knivesOffset;

    [Field]
    private GunTypeInspectOffset[] _gunInspectOffsets = [];

    [Field]
    private WeaponInspectOffset[] _weaponInspectOffsets = [];

    private readonly Dictionary<WeaponId, InspectWeapon> _weapons = [];
    private Dictionary<GunType, float> _gunTypeOffsets = [];
    private Dictionary<WeaponId, float> _weaponOffsets = [];
    private Camera _camera = null!;
    private StatTrackController _counter = null!;
    private Routine? _demo;

    public override void Init(Camera camera, InspectDisplayMode mode)
    {
        _camera = camera;
        // Both lists become lookups, and ToDictionary throws on a repeated key, so a gun type or
        // weapon may be listed only once.
        _gunTypeOffsets = _gunInspectOffsets.ToDictionary(o => o.GunType, o => o.Offset);
        _weaponOffsets = _weaponInspectOffsets.ToDictionary(o => o.WeaponId, o => o.Offset);
        _counter = InventoryManager.Instance.CreateStatTrack(Transform);
        SceneObjectUtility.SetLayerRecursively(_counter.SceneObject, Layers.InventoryInspect);
    }

    /// <summary>
    /// Goes from the most specific value to the most general: the weapon's own entry, then the
    /// shared knife value, then the gun type. A weapon that matches none is logged and gets 0, so
    /// it still appears at its basic distance.
    /// </summary>
    public float GetOffset(WeaponId weaponId)
    {
        if (_weaponOffsets.TryGetValue(weaponId, out var own))
            return own;
        if (weaponId.IsKnife())
            return _knivesOffset;
        if (_gunTypeOffsets.TryGetValue(weaponId.GetGunType(), out var ofType))
            return ofType;
        _log.Error($"Inspect offset not found for weapon {weaponId}", this);
        return 0;
    }

    /// <summary>
    /// Looks for the weapon and not the skin, so a second skin of a loaded weapon skips Load.
    /// </summary>
    protected override bool IsLoaded(SkinDefinition skin) => _weapons.ContainsKey(skin.WeaponId);

    protected override IEnumerator Load(SkinDefinition skin)
    {
        var id = skin.WeaponId;
        var loading = ResourceLoader.LoadAsync<InspectWeapon>(Folder + id);
        yield return loading;
        // Another skin for the same weapon may have loaded the model meanwhile.
        if (loading.Result == null || _weapons.ContainsKey(id))
            yield break;
        var weapon = _weapons[id] = Place(loading.Result, _camera, () => GetOffset(id));
        if (!id.IsGun())
            yield break;
        weapon.WeaponMap = weapon.MainRenderer.AddComponent<WeaponMap>();
        weapon.WeaponMap.Init();
    }

    protected override InspectItem? Show(SkinDefinition skin, ZenkInventoryItemProperties? properties)
    {
        if (!_weapons.TryGetValue(skin.WeaponId, out var weapon))
            return null;
        // The counter needs a StatTrack skin and a model with a place for it; otherwise the weapon
        // is shown without one.
        if (skin is not StatTrackSkinDefinition || weapon.WeaponMap == null || weapon.WeaponMap.StatTrackPose is not { } pose)
            return weapon;
        _counter.Attach(weapon.MainRenderer.Transform, pose);
        if (properties != null)
            _counter.SetValue(properties.GetStatTrackValue());
        else
            _demo = StartRoutine(CountUp());
        return weapon;
    }

    /// <summary>Lets the kill counter run if the player does not own the skin, to show what it does.</summary>
    private IEnumerator CountUp()
    {
        // Starts again from 0 after 999999, so the loop ends only when the routine is stopped.
        for (var kills = 0; ; kills = (kills + 1) % MostKills)
        {
            _counter.SetValue(kills);
            yield return new WaitSeconds(DemoInterval);
        }
    }

    protected override void Hide(SkinDefinition skin, ZenkInventoryItemProperties? properties)
    {
        // The demo has to stop here, or it would go on overwriting the value of the next skin that
        // uses the counter.
        StopRoutine(_demo);
        _counter.Detach(Transform);
    }
}
