using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Creates and reuses weapons, knows the parameters of all weapons, and reports shots and new weapons.</summary>
public sealed class WeaponManager : LazySingleton<WeaponManager>
{
    private WeaponPool? _pool;
    private StatTrackController _statTrack = null!;

    /// <summary>Raised for every shot that is fired on this client.</summary>
    public GameEvent<WeaponController> ShootEvent { get; } = new();

    /// <summary>Raised when a player gets a weapon.</summary>
    public GameEvent<WeaponController> SetWeaponEvent { get; } = new();

    /// <summary>Whether the reserve or the magazine of new guns never gets empty. The game mode sets this.</summary>
    public bool infiniteReserveAmmo;
    public bool infiniteMagazine;

    /// <summary>Like <see cref="infiniteReserveAmmo"/>, but only for pistols.</summary>
    public bool infinitePistolAmmo;

    public bool IsInitialized => _pool != null;

    private WeaponPool Pool => _pool ?? throw new InvalidOperationException("WeaponManager does not initialized");

    /// <param name="weapons">All weapons that players can carry in this match.</param>
    /// <param name="equipment">The equipment that players can buy.</param>
    /// <param name="poolSize">The number of instances to create of each weapon.</param>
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

    public WeaponParameters GetParameters(WeaponId weaponId) => Pool.GetParameters(weaponId);

    /// <summary>Null if the match does not have this weapon.</summary>
    public WeaponParameters? FindParameters(WeaponId weaponId) => Pool.FindParameters(weaponId);

    public WeaponSoundParameters GetSoundParameters(WeaponId weaponId) => Pool.GetSoundParameters(weaponId);

    public WeaponParameters[] GetAllWeaponParameters() => Pool.Weapons;

    /// <summary>The weapons with their own sounds for hits on players.</summary>
    public IReadOnlyDictionary<WeaponId, WeaponSoundParameters> GetHitSoundTable() => Pool.HitSoundTable;

    /// <summary>The weapons with their own sounds for hits on surfaces.</summary>
    public IReadOnlyDictionary<WeaponId, WeaponSoundParameters> GetImpactSoundTable() => Pool.ImpactSoundTable;

    /// <param name="ownerId">The number of the player who gets it first.</param>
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

    /// <summary>Creates a weapon with the skin that the local player has equipped.</summary>
    public WeaponController CreateLocalWeapon(WeaponId weaponId) =>
        CreateWeapon(weaponId, Math.Max(0, PhotonNetwork.player.actorID), GetEquippedSkinId(weaponId));

    public WeaponController CreateDefaultKnife() => CreateWeapon(WeaponId.Knife, 0, InventoryId.None);

    public void ReleaseWeapon(WeaponController weapon) => Pool.Return(weapon);

    /// <summary>
    /// Returns the equipped skin. For a weapon of the other team, it is the skin that the player has equipped for that team.
    /// </summary>
    public InventoryId GetEquippedSkinId(WeaponId weaponId) =>
        WeaponMaterialManager.Instance.GetSkinIdFor(weaponId, SideFor(GetParameters(weaponId), PhotonNetwork.player.GetTeam()));

    /// <summary>The team whose skin a player of the given team uses for a weapon.</summary>
    public static Team SideFor(WeaponParameters weapon, Team team) => weapon.IsAvailableFor(team) ? team : TeamUtils.GetOpposite(team);

    /// <summary>Returns a random gun that the local player's team can use.</summary>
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

    public void RaiseShoot(WeaponController weapon) => ShootEvent.Raise(weapon);

    public void RaiseSetWeapon(WeaponController weapon) => SetWeaponEvent.Raise(weapon);

    /// <summary>Adds a kill counter. Returns null if the weapon has no place for one.</summary>
    public StatTrackController? AttachStatTrack(WeaponMap weaponMap)
    {
        if (weaponMap.StatTrackPose is not { } place)
            return null;
        _statTrack.Attach(weaponMap.Transform, place);
        return _statTrack;
    }

    public void ParkStatTrack() => _statTrack.Detach(Transform);
}
