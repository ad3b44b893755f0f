using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Creates and reuses weapons, knows the parameters of all weapons, and reports shots and new weapons.</summary>
public sealed class WeaponManager : LazySingleton<WeaponManager>
{
    private WeaponPool? _pool;
    private StatTrackController _statTrack = null!;

    /// <summary>Raised for every shot that is fired on this client.</summary>
    public GameEvent<WeaponController> ShootEvent { get; } = new();

    /// <summary>Raised when a player has received a weapon.</summary>
    public GameEvent<WeaponController> SetWeaponEvent { get; } = new();

    /// <summary>Set by game modes. The reserve of all guns never shrinks.</summary>
    public bool infiniteReserveAmmo;
    public bool infiniteMagazine;

    /// <summary>Like <see cref="infiniteReserveAmmo"/>, for pistols alone.</summary>
    public bool infinitePistolAmmo;

    public bool IsInitialized => _pool != null;

    private WeaponPool Pool => _pool ?? throw new InvalidOperationException("WeaponManager does not initialized");

    // ---- the match begins ----

    /// <param name="weapons">All weapons of the match.</param>
    /// <param name="equipment">Equipment for sale.</param>
    /// <param name="poolSize">How many of each weapon are created in advance.</param>
    public void Init(WeaponParameters[] weapons, EquipmentParameters[] equipment, int poolSize)
    {
        if (_pool != null)
            throw new InvalidOperationException("WeaponManager already initialized");
        SettingsManager.EnsureCreated();
        InventoryManager.EnsureCreated();
        StickerManager.EnsureCreated();
        var inventory = InventoryManager.Instance;
        WeaponMaterialManager.Instance.Init(inventory.GetAllSkinDefinitions(), inventory.GetEquippedSkins());
        _pool = new WeaponPool(weapons, poolSize, Transform);
        _statTrack = inventory.CreateStatTrack(Transform);
        SceneObjectUtility.SetLayerRecursively(_statTrack.SceneObject, Layers.Fps);
        InventoryPreviewManager.Instance.LoadWeaponPreviews(weapons.Select(weapon => weapon.Id));
        InventoryPreviewManager.Instance.RequestAll(inventory.GetEquippedSkinIds());
        VideoSettingsManager.Instance.ModelDetailChanged += ReloadLods;
        VideoSettingsManager.Instance.ShaderDetailChanged += ReloadMaterials;
    }

    public void InitWithAllWeapons() => Init(WeaponResources.LoadAllWeaponParameters(), [], 1);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!VideoSettingsManager.HasInstance)
            return;
        VideoSettingsManager.Instance.ModelDetailChanged -= ReloadLods;
        VideoSettingsManager.Instance.ShaderDetailChanged -= ReloadMaterials;
    }

    private void ReloadLods() => Pool.ReloadLods();

    private void ReloadMaterials()
    {
        WeaponMaterialManager.Instance.Reload();
        foreach (var weapon in Pool.GetAllInstances())
            weapon.MaterialController.UpdateMaterial();
    }

    // ---- what is known of weapons ----

    public WeaponParameters GetParameters(WeaponId weaponId) => Pool.GetParameters(weaponId);

    public WeaponSoundParameters GetSoundParameters(WeaponId weaponId) => Pool.GetSoundParameters(weaponId);

    public WeaponParameters[] GetAllWeaponParameters() => Pool.Weapons;

    /// <summary>Weapons with their own sounds for hits on players.</summary>
    public IReadOnlyDictionary<WeaponId, WeaponSoundParameters> GetHitSoundTable() => Pool.HitSoundTable;

    /// <summary>Weapons with their own sounds for hits on surfaces.</summary>
    public IReadOnlyDictionary<WeaponId, WeaponSoundParameters> GetImpactSoundTable() => Pool.ImpactSoundTable;

    // ---- out and back ----

    /// <param name="ownerId">The first owner of the weapon.</param>
    public WeaponController CreateWeapon(WeaponId weaponId, int ownerId, InventoryId skinId)
    {
        var weapon = Pool.Take(weaponId);
        weapon.Assign(ownerId, skinId);
        if (weapon is GunController { Rounds: var rounds })
        {
            rounds.InfiniteReserve = infiniteReserveAmmo || infinitePistolAmmo && weaponId.GetGunType() == GunType.Pistol;
            rounds.InfiniteMagazine = infiniteMagazine;
        }
        return weapon;
    }

    /// <summary>The weapon gets the local player's skin.</summary>
    public WeaponController CreateLocalWeapon(WeaponId weaponId) =>
        CreateWeapon(weaponId, Math.Max(0, PhotonNetwork.player.actorID), GetEquippedSkinId(weaponId));

    public WeaponController CreateDefaultKnife() => CreateWeapon(WeaponId.Knife, 0, InventoryId.None);

    public void ReleaseWeapon(WeaponController weapon) => Pool.Return(weapon);

    /// <summary>For a weapon of the other team, the skin that the player has chosen for that team.</summary>
    public InventoryId GetEquippedSkinId(WeaponId weaponId) =>
        WeaponMaterialManager.Instance.GetSkinIdFor(weaponId, SideFor(GetParameters(weaponId), PhotonNetwork.player.GetTeam()));

    /// <summary>The team whose skin a player of this team uses.</summary>
    public static Team SideFor(WeaponParameters weapon, Team team) => weapon.IsAvailableFor(team) ? team : TeamUtils.GetOpposite(team);

    /// <summary>Returns a gun that the local player's team can use.</summary>
    public WeaponId GetRandomGunId(params GunType[] gunTypes)
    {
        var team = PhotonNetwork.player.GetTeam();
        WeaponId[] guns =
        [
            .. Pool.Weapons.Where(w => w.Id.IsGun() && gunTypes.Contains(w.Id.GetGunType()) && w.IsAvailableFor(team)).Select(w => w.Id),
        ];
        return guns.Length > 0
            ? guns[Rand.Range(0, guns.Length)]
            : throw new InvalidOperationException($"Invalid gunTypes {string.Join(", ", gunTypes)}, not found");
    }

    // ---- what happens to them ----

    public void RaiseShoot(WeaponController weapon) => ShootEvent.Raise(weapon);

    public void RaiseSetWeapon(WeaponController weapon) => SetWeaponEvent.Raise(weapon);

    // ---- the counter of kills, of which there is one ----

    /// <summary>Returns null for weapons without a place for a counter.</summary>
    public StatTrackController? AttachStatTrack(WeaponMap weaponMap)
    {
        if (weaponMap.StatTrackPose is not { } place)
            return null;
        _statTrack.Attach(weaponMap.Transform, place);
        return _statTrack;
    }

    public void ParkStatTrack() => _statTrack.Detach(Transform);
}
