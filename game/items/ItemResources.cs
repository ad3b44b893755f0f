using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Items;

/// <summary>Loads the materials, models and pictures of items, in the quality that the player has set.</summary>
public static class ItemResources
{
    /// <summary>Returns the suffix of a material's name for a quality.</summary>
    /// <param name="shaderDetail">From 0 (colours only) to 3 (physically based materials).</param>
    public static string Fineness(int shaderDetail) =>
        shaderDetail switch
        {
            > 2 => "_PBR",
            2 => "_BumpedSpecular",
            1 => "_BumpedDiffuse",
            _ => "_Diffuse",
        };

    public static string CurrentFineness => Fineness((int)VideoSettingsManager.Instance.ShaderDetail);

    public static string GetMaterialPathForQuality(string path) => path + CurrentFineness;

    public static AssetRequest<Material> LoadMaterialForQualityAsync(InventoryItemDefinition item) =>
        LoadAsync<Material>(item, CurrentFineness);

    public static AssetRequest<Material> LoadDiffuseMaterialAsync(InventoryItemDefinition item) => LoadAsync<Material>(item, "_Diffuse");

    public static AssetRequest<Material> LoadPbrMaterialAsync(InventoryItemDefinition item) => LoadAsync<Material>(item, "_PBR");

    public static AssetRequest<T> LoadLodAsync<T>(InventoryItemDefinition item, int level)
        where T : class => LoadAsync<T>(item, $"_LOD/{item.Name}_LOD{level}");

    /// <param name="suffix">Appended to the item's <see cref="InventoryItemDefinition.BasePath"/>.</param>
    public static AssetRequest<T> LoadAsync<T>(InventoryItemDefinition item, string suffix)
        where T : class => ResourceLoader.LoadAsync<T>(item.BasePath + suffix);

    /// <param name="hd">Returns the path of the large picture.</param>
    public static string GetPreviewPath(InventoryItemDefinition item, bool hd) => item.BasePath + (hd ? "_PreviewHD" : "_Preview");

    public static Texture? TryLoadPreview(InventoryItemDefinition item, bool hd) =>
        ResourceLoader.TryLoad<Texture>(GetPreviewPath(item, hd));

    public static AssetRequest<Texture> LoadPreviewAsync(InventoryItemDefinition item, bool hd) =>
        ResourceLoader.LoadAsync<Texture>(GetPreviewPath(item, hd));
}
