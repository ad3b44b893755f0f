using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// Provides the materials of all weapons. Default materials and the local player's skins are loaded at the start. The skins of others are
/// loaded one by one in the background, and their weapons use the default material meanwhile.
/// </summary>
public sealed class WeaponMaterialManager : LazySingleton<WeaponMaterialManager>
{
    private static readonly Log _log = Log.GetLogger(nameof(WeaponMaterialManager));

    /// <summary>The loaded materials by skin and by whether they are for the first-person weapon (0) or for others (1).</summary>
    private readonly Dictionary<(InventoryId Skin, int Variant), Material> _skinMaterials = [];
    private readonly HashSet<(InventoryId, int)> _pendingKeys = [];
    private readonly Queue<MaterialRequest> _queue = [];
    private readonly HashSet<WeaponMaterialController> _waiting = [];
    private Dictionary<InventoryId, SkinDefinition> _skins = [];
    private EquippedSkins _equipped = new();
    private Routine? _loader;
    private bool _hasMissedSkin;

    /// <param name="skins">All skins in the game, because other players can have any of them.</param>
    public void Init(SkinDefinition[] skins, EquippedSkins equippedSkins)
    {
        ArgumentNullException.ThrowIfNull(skins);
        ArgumentNullException.ThrowIfNull(equippedSkins);
        _skins = skins.ToDictionary(skin => skin.Id);
        _equipped = equippedSkins;
        Reload();
        VideoSettingsManager.Instance.AnisoLevelChanged += UpdateAnisoLevels;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (VideoSettingsManager.HasInstance)
            VideoSettingsManager.Instance.AnisoLevelChanged -= UpdateAnisoLevels;
    }

    /// <summary>Reloads the materials after their quality setting has changed.</summary>
    public void Reload()
    {
        StopRoutine(_loader);
        _skinMaterials.Clear();
        _pendingKeys.Clear();
        _queue.Clear();
        foreach (var skin in _equipped.Skins)
            if (ResourceLoader.TryLoad<Material>(skin.BasePath + Fineness(WeaponLodGroup.OwnLayer)) is { } material)
                Keep((skin.Id, WeaponLodGroup.OwnLayer), material);
    }

    /// <summary>Changes the equipped skins. Existing weapons keep their look.</summary>
    public void SetEquippedSkins(EquippedSkins equippedSkins)
    {
        ArgumentNullException.ThrowIfNull(equippedSkins);
        _equipped = equippedSkins;
    }

    public EquippedSkins EquippedSkins => _equipped;

    public InventoryId GetSkinIdFor(WeaponId weaponId, Team team) => _equipped.GetSkin(team, weaponId)?.Definition.Id ?? InventoryId.None;

    public WeaponId GetEquippedKnifeId() => _equipped.GetKnife(PhotonNetwork.player.GetTeam())?.Definition.WeaponId ?? WeaponId.Knife;

    public IReadOnlyDictionary<WeaponId, EquippedSkin>? GetEquippedByTeam(Team team) => _equipped.GetTeamSkins(team);

    public void UpdateMaterial(WeaponMaterialController model)
    {
        ApplyMaterial(model);
        if (model.SkinId == InventoryId.None || _skinMaterials.ContainsKey(KeyOf(model)))
            return;
        _waiting.Add(model);
        Request(model);
    }

    /// <summary>Applies the skin's material, or the default look if it is not loaded.</summary>
    public void ApplyMaterial(WeaponMaterialController model) =>
        model.LodGroup.SetMaterial(
            _skinMaterials.GetValueOrDefault(KeyOf(model))
                ?? WeaponResources.LoadMaterial(model.WeaponId, Fineness(model.LodGroup.ActiveLayer))
        );

    public void RemoveWaiting(WeaponMaterialController model) => _waiting.Remove(model);

    private static (InventoryId, int) KeyOf(WeaponMaterialController model) => (model.SkinId, model.LodGroup.ActiveLayer);

    /// <summary>Returns the quality suffix. Only the first-person weapon is near enough to need more than colours.</summary>
    private static string Fineness(int layer) =>
        layer == WeaponLodGroup.OwnLayer ? ItemResources.CurrentFineness : ItemResources.Fineness(0);

    private void Request(WeaponMaterialController model)
    {
        if (!_skins.TryGetValue(model.SkinId, out var skin))
        {
            // Other clients can name any skin, again and again.
            if (!_hasMissedSkin)
                _log.Error($"Skin {model.SkinId} not found", this);
            _hasMissedSkin = true;
            return;
        }
        var request = new MaterialRequest(skin, model.LodGroup.ActiveLayer);
        if (!_pendingKeys.Add(request.Key))
            return;
        _queue.Enqueue(request);
        if (_loader is not { IsRunning: true })
            _loader = StartRoutine(ProcessQueue());
    }

    private IEnumerator ProcessQueue()
    {
        while (_queue.TryDequeue(out var request))
        {
            var loading = ResourceLoader.LoadAsync<Material>(request.Skin.BasePath + Fineness(request.Variant));
            yield return loading;
            _pendingKeys.Remove(request.Key);
            var material = loading.Result;
            if (material == null)
            {
                // Continue with the other requests.
                _log.Error($"There is no material for {request.Skin.Name}", this);
                continue;
            }
            Keep(request.Key, material);
            yield return null;
            _waiting.RemoveWhere(model => model.OnSkinLoaded(request.Skin.Id, request.Variant));
        }
    }

    private void Keep((InventoryId, int) key, Material material)
    {
        _skinMaterials[key] = material;
        SetAnisoLevel(material);
    }

    private void UpdateAnisoLevels()
    {
        foreach (var material in _skinMaterials.Values)
            SetAnisoLevel(material);
    }

    private static void SetAnisoLevel(Material material)
    {
        if (material.MainTexture != null)
            material.MainTexture.Anisotropy = VideoSettingsManager.Instance.AnisoLevelValue switch
            {
                AnisoLevel.X2 => 2,
                AnisoLevel.X4 => 4,
                AnisoLevel.X8 => 8,
                AnisoLevel.X16 => 16,
                _ => 1,
            };
    }
}
