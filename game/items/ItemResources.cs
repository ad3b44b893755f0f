using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Items;

/// <summary>Loads what belongs to an item, in the quality that the settings allow.</summary>
public static class ItemResources
{
    /// <summary>The ending of a material's name.</summary>
    /// <param name="shaderDetail">3 and more for everything that light does, 0 and less for colours alone</param>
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

    /// <param name="suffix">of the asset, below the item's own path</param>
    public static AssetRequest<T> LoadAsync<T>(InventoryItemDefinition item, string suffix)
        where T : class => ResourceLoader.LoadAsync<T>(item.BasePath + suffix);

    /// <param name="hd">the large one, for cells and strips</param>
    public static string GetPreviewPath(InventoryItemDefinition item, bool hd) => item.BasePath + (hd ? "_PreviewHD" : "_Preview");

    public static Texture? TryLoadPreview(InventoryItemDefinition item, bool hd) =>
        ResourceLoader.TryLoad<Texture>(GetPreviewPath(item, hd));

    public static AssetRequest<Texture> LoadPreviewAsync(InventoryItemDefinition item, bool hd) =>
        ResourceLoader.LoadAsync<Texture>(GetPreviewPath(item, hd));
}
