namespace Korvanth.Zenk.Server.Tables;

/// <summary>
/// The chances for the contents of cases, boxes and packs. Cases and boxes first draw a rarity, then a skin of that rarity. Some skins have
/// a kill counter.
/// </summary>
internal static class ContainerOdds
{
    private const int Whole = 1000000;

    private static readonly (Rarity, int Percent)[] _cases =
    [
        (Rarity.Rare, 79),
        (Rarity.Epic, 16),
        (Rarity.Legendary, 4),
        (Rarity.Arcane, 1),
    ];
    private static readonly (Rarity, int Percent)[] _boxes =
    [
        (Rarity.Common, 60),
        (Rarity.Uncommon, 25),
        (Rarity.Rare, 10),
        (Rarity.Epic, 4),
        (Rarity.Legendary, 1),
    ];

    /// <summary>The contents of gifts are defined in the table of items.</summary>
    public static bool AreComputedFor(Definition item) => item.IsPack || item.Kind == InventoryKind.Case;

    public static Definition Fill(Definition container, IReadOnlyCollection<Definition> items)
    {
        var contents = items.Where(item => item.Collection == container.Collection).ToArray();
        (Definition Item, int Weight)[] odds = container.IsPack
            ? [.. contents.Where(item => !item.IsPack).Select(item => (item, (7 - (int)item.Rarity) * (7 - (int)item.Rarity)))]
            : [.. OddsOfSkins(contents, isBox: container.Coins > 0)];
        return container with { Contains = [.. odds.Select(o => o.Item.Id)], Weights = [.. odds.Select(o => o.Weight)] };
    }

    private static IEnumerable<(Definition, int)> OddsOfSkins(Definition[] contents, bool isBox)
    {
        var counting = isBox ? 1 / 20.0 : 1 / 10.0;
        foreach (var (rarity, percent) in isBox ? _boxes : _cases)
        {
            var skins = contents.Where(item => item.IsSkin && item.Rarity == rarity).ToLookup(item => item.IsStatTrack);
            var shareOfCounting = skins[true].Any() ? counting : 0;
            foreach (var skin in skins[false].Concat(skins[true]))
            {
                var share = skin.IsStatTrack ? shareOfCounting : 1 - shareOfCounting;
                yield return (skin, (int)Math.Round(Whole * percent / 100.0 * share / skins[skin.IsStatTrack].Count()));
            }
        }
    }
}
