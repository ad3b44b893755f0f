namespace Korvanth.Vashmere.Items;

/// <summary>Items that belong together: they have one sign and one wallpaper.</summary>
public sealed class CollectionDefinition(SkinCollection id, string name, string displayName)
{
    public SkinCollection CollectionId { get; } = id;
    public string DisplayName { get; } = displayName;

    /// <summary>The collection's sign.</summary>
    public Sprite Image => field != null ? field : field = new Sprite(ResourceLoader.Load<Texture>(Path));

    /// <summary>The wallpaper behind the collection's items.</summary>
    public Texture Background => ResourceLoader.Load<Texture>(Path + "Background");

    private string Path => $"Inventory/Collections/{name}/{name}";
}
