using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop.Items;

namespace Korvanth.Vashmere.Items;

/// <summary>
/// Creates the definitions of all items from the table of items. Gold passes have none, because no screen shows them as items.
/// </summary>
internal static class InventoryCache
{
    private static readonly string[] _grades = ["Platinum", "Gold", "Silver", "Bronze", "Black"];

    public static InventoryItemDefinition[] LoadDefinitions()
    {
        var definitions = new Dictionary<int, InventoryItemDefinition>();
        // A skin with a kill counter refers to the plain skin, which has to be created first.
        foreach (var row in Item.All.OrderBy(row => row.Kind == InventoryKind.StatTrackSkin))
            if (Define(row, definitions) is { } definition)
                definitions.Add(row.Id, definition);
        return [.. Item.All.Where(row => definitions.ContainsKey(row.Id)).Select(row => definitions[row.Id])];
    }

    private static InventoryItemDefinition? Define(Item row, Dictionary<int, InventoryItemDefinition> others)
    {
        var (id, name) = ((InventoryId)row.Id, row.Name);
        return row.Kind switch
        {
            InventoryKind.Skin => new SkinDefinition(id, name, WeaponOf(row)),
            InventoryKind.StatTrackSkin => new StatTrackSkinDefinition(id, name, (SkinDefinition)others[int.Parse(row.Art.TrimStart('='))]),
            InventoryKind.Case => new CaseDefinition(id, name),
            InventoryKind.Badge => new BadgeDefinition(id, name),
            InventoryKind.Gift => new GiftDefinition(id, name),
            InventoryKind.XpItem => new XpItemDefinition(id, name, row.Recipe),
            InventoryKind.Sticker => new StickerDefinition(id, name),
            InventoryKind.StickerPack => new StickerPackDefinition(id, name),
            InventoryKind.Gloves => new GlovesDefinition(id, name),
            InventoryKind.Charm => new CharmDefinition(id, name, RingOf(name)),
            InventoryKind.CharmsPack => new CharmsPackDefinition(id, name),
            _ => null,
        };
    }

    private static WeaponId WeaponOf(Item row) =>
        Enum.TryParse<WeaponId>(row.Weapon, out var weapon)
            ? weapon
            : throw new InvalidDataException($"content/tables/items.csv: {row.Name} has the unknown weapon {row.Weapon}.");

    /// <summary>Returns the ring's material. It follows from the charm's name, such as "Gold".</summary>
    private static CharmRingMaterial RingOf(string name) =>
        _grades.FirstOrDefault(name.Contains) is { } grade ? Enum.Parse<CharmRingMaterial>(grade) : CharmRingMaterial.Default;
}
