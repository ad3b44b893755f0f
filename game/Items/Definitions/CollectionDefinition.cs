using Korvanth.Workshop.Items;

namespace Korvanth.Vashmere.Items;

/// <summary>A collection of items, with an emblem and a background picture.</summary>
public sealed class CollectionDefinition(SkinCollection id, string name, string displayName)
{
    public SkinCollection CollectionId { get; } = id;
    public string DisplayName { get; } = displayName;

    /// <summary>The collection's emblem.</summary>
    public Sprite Image => field != null ? field : field = new Sprite(ResourceLoader.Load<Texture>(Path));

    /// <summary>The picture behind the collection's items on the inspection screen.</summary>
    public Texture Background => ResourceLoader.Load<Texture>(Path + "Background");

    private string Path => ItemCollection.PathOf(name);
}
