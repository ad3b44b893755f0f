using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Items;

/// <summary>Loads what belongs to an item, in the fineness that the settings allow.</summary>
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

    public static AssetRequest<Material> LoadMaterialForQualityAsync(InventoryItemDefinition item) =>
        ResourceLoader.LoadAsync<Material>(item.BasePath + CurrentFineness);

    public static AssetRequest<Material> LoadDiffuseMaterialAsync(InventoryItemDefinition item) =>
        ResourceLoader.LoadAsync<Material>(item.BasePath + "_Diffuse");

    public static AssetRequest<Material> LoadPbrMaterialAsync(InventoryItemDefinition item) =>
        ResourceLoader.LoadAsync<Material>(item.BasePath + "_PBR");

    public static AssetRequest<T> LoadLodAsync<T>(InventoryItemDefinition item, int level)
        where T : class => ResourceLoader.LoadAsync<T>($"{item.BasePath}_LOD/{item.Name}_LOD{level}");
}
