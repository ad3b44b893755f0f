using Korvanth.Workshop;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Loads a weapon's assets. Their paths follow from its name: "Weapons/AKR/AKR", "…_Model", "…_Sound".</summary>
public static class WeaponResources
{
    private const string Folder = "Weapons";

    private static readonly PerApp<Dictionary<WeaponId, string>?> _looks = new();

    public static string GetBasePath(WeaponId id) => $"{Folder}/{id}/{id}";

    /// <summary>Shows a weapon as something else: with the name, model and pictures of another recipe. It keeps its parameters and moves.</summary>
    /// <param name="recipe">Null for the weapon's own look.</param>
    public static void SetLook(WeaponId id, string? recipe)
    {
        var looks = _looks.Value ??= [];
        if (recipe == null)
            looks.Remove(id);
        else
            looks[id] = recipe;
    }

    /// <summary>The name of the recipe that the weapon looks like, or null if it has its own look.</summary>
    public static string? GetLook(WeaponId id) => _looks.Value?.GetValueOrDefault(id);

    private static string GetLookPath(WeaponId id) => GetLook(id) is { } look ? $"{Folder}/{look}/{look}" : GetBasePath(id);

    public static WeaponParameters LoadParameters(WeaponId id) => Load<WeaponParameters>(id, "");

    public static EquipmentParameters LoadEquipmentParameters(WeaponId id) => Load<EquipmentParameters>(id, "");

    /// <summary>Loads the model, including the components for its meshes, parts and skins.</summary>
    public static SceneObject LoadModel(WeaponId id)
    {
        var model = ResourceLoader.Load<SceneObject>(GetLookPath(id) + AssetNames.Model);
        model.GetOrAdd<WeaponLodGroup>();
        model.GetOrAdd<WeaponMap>();
        model.GetOrAdd<WeaponMaterialController>();
        if (id == WeaponId.Bomb)
            BombMap.Furnish(model);
        return model;
    }

    public static WeaponAnimationParameters LoadAnimationParameters(WeaponId id) => Load<WeaponAnimationParameters>(id, "_Anim");

    public static WeaponSoundParameters LoadSoundParameters(WeaponId id) => Load<WeaponSoundParameters>(id, "_Sound");

    /// <summary>Loads the visual effects of a grenade.</summary>
    public static GrenadeEffectParameters LoadEffectParameters(WeaponId id) => Load<GrenadeEffectParameters>(id, "_Effect");

    public static T LoadExtendedParameters<T>(WeaponId id)
        where T : DataAsset => Load<T>(id, "_Extended");

    /// <param name="fineness">The quality suffix, from "_PBR" to "_Diffuse".</param>
    public static Material LoadMaterial(WeaponId id, string fineness) => ResourceLoader.Load<Material>(GetLookPath(id) + fineness);

    public static Texture? TryLoadPreview(WeaponId id) => ResourceLoader.TryLoad<Texture>(GetLookPath(id) + AssetNames.Preview);

    public static SceneObject? TryLoadCharmJoint(WeaponId id) => TryLoadPart(id, AssetNames.CharmJoint(""));

    public static SceneObject? TryLoadGunlockCharmJoint(WeaponId id) =>
        TryLoadPart(id, AssetNames.CharmJoint(nameof(StickerModelPart.Gunlock)));

    /// <param name="slot">The sticker's slot, starting with 1.</param>
    public static SceneObject? TryLoadStickerModel(WeaponId id, int slot, StickerModelPart part) =>
        TryLoadPart(id, AssetNames.Sticker(slot, part == StickerModelPart.Default ? "" : part.ToString()));

    private static SceneObject? TryLoadPart(WeaponId id, string name) => ResourceLoader.TryLoad<SceneObject>(GetLookPath(id) + name);

    /// <summary>Returns null if the weapon has no such level of detail.</summary>
    /// <param name="layer">0 for the first-person model, 1 for the model that others see.</param>
    public static WeaponLod? LoadLod(WeaponId id, int layer, int level)
    {
        var path = GetLookPath(id) + AssetNames.WeaponLod(layer, level);
        if (ResourceLoader.TryLoad<SceneObject>(path) is not { } parts)
            return null;
        var children = new Mesh[parts.Transform.ChildCount];
        for (var i = 0; i < children.Length; i++)
            children[i] = parts.Transform.GetChild(i).GetRequireComponent<MeshRenderer>().Mesh!;
        return new()
        {
            Mesh = parts.GetRequireComponent<MeshRenderer>().Mesh,
            ChildMeshes = children,
            CombinedMesh = ResourceLoader.Load<MeshRenderer>(path + AssetNames.Whole).Mesh,
        };
    }

    /// <summary>All guns and knives.</summary>
    public static WeaponId[] GetBaseWeaponIds() => [.. Enum.GetValues<WeaponId>().Where(id => id.IsGun() || id.IsKnife())];

    public static WeaponId[] GetKnifeIds() => [.. Enum.GetValues<WeaponId>().Where(id => id.IsKnife())];

    public static WeaponId[] GetGrenadeWeaponIds() => [.. Enum.GetValues<WeaponId>().Where(id => id.IsGrenade())];

    public static WeaponParameters[] LoadParametersOfIds(IEnumerable<WeaponId> ids) => [.. ids.Select(LoadParameters)];

    public static EquipmentParameters[] LoadEquipmentParametersOfIds(IEnumerable<WeaponId> ids) => [.. ids.Select(LoadEquipmentParameters)];

    public static WeaponParameters[] LoadAllBaseParameters() => LoadParametersOfIds(GetBaseWeaponIds());

    public static WeaponParameters[] LoadAllWeaponParameters() => ResourceLoader.LoadAll<WeaponParameters>(Folder);

    public static InventoryParameters[] LoadAllInventoryParameters() => ResourceLoader.LoadAll<InventoryParameters>(Folder);

    private static T Load<T>(WeaponId id, string suffix)
        where T : class => ResourceLoader.Load<T>(GetBasePath(id) + suffix);
}

/// <summary>The part of a weapon that a sticker is attached to.</summary>
public enum StickerModelPart
{
    Default,
    Gunlock,
    Magazine,
}
