using Korvanth.Vashmere.Settings;
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Items;

/// <summary>Loads the materials, models and pictures of items, in the quality that the player has set.</summary>
public static class ItemResources
{
    /// <summary>Returns the suffix of a material's name for a quality.</summary>
    /// <param name="shaderDetail">From 0 (colours only) to 3 (physically based materials).</param>
    public static string Fineness(int shaderDetail) => AssetNames.Looks[Math.Clamp(shaderDetail, 0, 3)];

    public static string CurrentFineness => Fineness((int)VideoSettingsManager.Instance.ShaderDetail);

    public static string GetMaterialPathForQuality(string path) => path + CurrentFineness;

    public static AssetRequest<Material> LoadMaterialForQualityAsync(InventoryItemDefinition item) =>
        LoadAsync<Material>(item, CurrentFineness);

    public static AssetRequest<Material> LoadDiffuseMaterialAsync(InventoryItemDefinition item) => LoadAsync<Material>(item, Fineness(0));

    public static AssetRequest<Material> LoadPbrMaterialAsync(InventoryItemDefinition item) => LoadAsync<Material>(item, Fineness(3));

    public static AssetRequest<T> LoadLodAsync<T>(InventoryItemDefinition item, int level)
        where T : class => LoadAsync<T>(item, AssetNames.GlovesLod(item.Name, level));

    /// <param name="suffix">Appended to the item's <see cref="InventoryItemDefinition.BasePath"/>.</param>
    public static AssetRequest<T> LoadAsync<T>(InventoryItemDefinition item, string suffix)
        where T : class => ResourceLoader.LoadAsync<T>(item.BasePath + suffix);

    /// <param name="hd">Returns the path of the large picture.</param>
    public static string GetPreviewPath(InventoryItemDefinition item, bool hd) =>
        item.BasePath + (hd ? AssetNames.LargePreview : AssetNames.Preview);

    public static Texture? TryLoadPreview(InventoryItemDefinition item, bool hd) =>
        ResourceLoader.TryLoad<Texture>(GetPreviewPath(item, hd));

    public static AssetRequest<Texture> LoadPreviewAsync(InventoryItemDefinition item, bool hd) =>
        ResourceLoader.LoadAsync<Texture>(GetPreviewPath(item, hd));
}
