using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop;
using Korvanth.Workshop.Items;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Profile;

/// <summary>Finds medals and their pictures. Players can show one medal beside their name.</summary>
public static class Badges
{
    private static readonly PerApp<Dictionary<int, Sprite?>> _sprites = new(() => []);
    private static readonly Lazy<Dictionary<int, Item>> _all = new(() =>
        Item.All.Where(item => item.Kind == InventoryKind.Badge).ToDictionary(i => i.Id)
    );

    public static ZenkInventoryItem[] GetOwned() =>
        [.. ZenkInventoryService.Instance!.GetInventoryItems().Where(item => _all.Value.ContainsKey(item.DefinitionId))];

    /// <summary>Returns the medal that its owner has equipped.</summary>
    public static ZenkInventoryItem? FindWorn(IEnumerable<ZenkInventoryItem> badges) =>
        badges.FirstOrDefault(badge => InventoryItemFlags.IsEquipped(badge.Flags));

    public static bool IsOfCollection(int id, string collection) => _all.Value.GetValueOrDefault(id)?.Collection == collection;

    /// <summary>Returns null if there is no medal with this id. Ids from other clients may be wrong.</summary>
    public static Sprite? GetSprite(int id)
    {
        var sprites = _sprites.Value;
        if (!sprites.TryGetValue(id, out var sprite))
            sprites[id] = sprite = _all.Value.GetValueOrDefault(id) is { } badge
                ? new Sprite(ResourceLoader.Load<Texture>(Item.PathOf(badge.Kind, badge.Name) + AssetNames.Preview))
                : null;
        return sprite;
    }
}
