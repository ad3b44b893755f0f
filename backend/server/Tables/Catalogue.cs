/*
 * Holds the kinds of items that exist, with their prices, contents and what clients may know of
 * them. The constructor reads the items table into Definition records, lets ContainerOdds complete
 * some containers, and only then builds the two arrays of messages, which are kept for reuse.
 * Lookups go by id: Find returns null for an unknown one, while Get throws.
 */
namespace Korvanth.Zenk.Server.Tables;

/// <summary>One kind of item.</summary>
internal sealed record Definition(int Id, string Name, InventoryKind Kind, Rarity Rarity, string Collection)
{
    public string DisplayName { get; init; } = "";
    public string Season { get; init; } = "";
    public bool IsCraftable { get; init; }
    public bool IsTradable { get; init; }
    public int Coins { get; init; }
    public int Gold { get; init; }
    public string UseRecipe { get; init; } = "";

    /// <summary>What clients ask for to open or use the item. Empty if they can't.</summary>
    public string Recipe =>
        IsPack || Kind == InventoryKind.Case ? RecipeCodes.OpenCase(Id)
        : Kind == InventoryKind.Gift ? RecipeCodes.OpenGift(Id)
        : UseRecipe;

    /// <summary>The possible contents of a container, and the weight of each. Clients show the same values.</summary>
    public int[] Contains { get; init; } = [];
    /// <summary>
    /// Matched to Contains by position, so both arrays must keep the same order and length.
    /// </summary>
    public int[] Weights { get; init; } = [];

    public bool IsStatTrack => Kind == InventoryKind.StatTrackSkin;
    public bool IsSkin => Kind is InventoryKind.Skin or InventoryKind.StatTrackSkin;

    /// <summary>Only knives are arcane.</summary>
    public bool IsGunSkin => IsSkin && Rarity != Rarity.Arcane;
    /// <summary>
    /// Cases aren't packs, although Recipe opens both in the same way.
    /// </summary>
    public bool IsPack => Kind is InventoryKind.StickerPack or InventoryKind.CharmsPack;

    /// <summary>The value for bots in gold. 20 coins count as one gold.</summary>
    public double Value
    {
        get
        {
            // A price wins over rarity, and gold over coins: 50 coins without gold give 2.5. The
            // StatTrack factor isn't applied to priced items.
            if (Gold > 0 || Coins > 0)
                return Gold > 0 ? Gold : Coins / 20.0;
            // A StatTrack skin of rarity 3 without a price is worth 25 × 2.5 = 62.5.
            return _values[(int)Rarity] * (IsStatTrack ? 2.5 : 1);
        }
    }

    /// <summary>
    /// Indexed by the number of the rarity, so it covers 0 to 6. A new rarity needs an entry here,
    /// or Value throws for unpriced items.
    /// </summary>
    private static readonly double[] _values = [4, 4, 10, 25, 110, 450, 2200];
}

/// <summary>All kinds of items, from the same table as in the game.</summary>
internal sealed class Catalogue
{
    private readonly Dictionary<int, Definition> _definitions;

    public Catalogue()
    {
        // A kind that isn't in InventoryKind or an id used twice throws here, so the catalogue
        // can't be created from such a table. The rarity is only cast, so an undefined number
        // passes.
        _definitions = Table
            .Read("items")
            .Lines.Select(line => new Definition(
                line.Int("id"),
                line["name"],
                Enum.Parse<InventoryKind>(line["kind"]),
                (Rarity)line.Int("rarity"),
                line["collection"]
            )
            {
                DisplayName = line["display"],
                Season = line["season"],
                IsCraftable = line["craftable"] == "true",
                IsTradable = line["tradable"] == "true",
                Coins = line.Int("coins"),
                Gold = line.Int("gold"),
                UseRecipe = line["recipe"],
                Contains = line.Ints("contains"),
                Weights = line.Ints("values"),
            })
            .ToDictionary(definition => definition.Id);
        // This needs the finished dictionary, because Fill is given all items. ToArray fixes the
        // list of containers before their entries are replaced, as All is a live view of the
        // dictionary.
        foreach (var container in All.Where(ContainerOdds.AreComputedFor).ToArray())
            _definitions[container.Id] = ContainerOdds.Fill(container, All);
        // Built after the containers are filled, since the messages copy their contents and
        // weights as text. A later change to a definition wouldn't reach them.
        Messages = [.. All.Select(Describe)];
        PropertyMessages = [.. All.Select(DescribeProperties)];
    }

    public IReadOnlyCollection<Definition> All => _definitions.Values;
    public InventoryItemDefinition[] Messages { get; }
    public InventoryItemPropertyDefinitions[] PropertyMessages { get; }

    public Definition? Find(int id) => _definitions.GetValueOrDefault(id);

    public Definition Get(int id) => Find(id) ?? throw Refused.UnknownDefinition;

    private static InventoryItemDefinition Describe(Definition item)
    {
        // ItemKeys.Value carries the number of the rarity, not Definition.Value, which isn't sent.
        var message = new InventoryItemDefinition
        {
            Id = item.Id,
            DisplayName = item.DisplayName,
            CanBeTraded = item.IsTradable,
            Properties =
            {
                [ItemKeys.Value] = ((int)item.Rarity).ToString(),
                [ItemKeys.Collection] = item.Collection,
                [ItemKeys.Craftable] = item.IsCraftable ? "true" : "false",
            },
        };
        if (item.Season.Length > 0)
            message.Properties[ItemKeys.Season] = item.Season;
        // Clients get two comma-separated lists, such as "5,7" and "80,20", in which equal
        // positions belong together. Other items lack both keys.
        if (item.Contains.Length > 0)
        {
            message.Properties[ItemKeys.Contains] = string.Join(',', item.Contains);
            message.Properties[ItemKeys.Values] = string.Join(',', item.Weights);
        }
        // An item priced in both currencies gets two entries here, and one without a price gets
        // none.
        if (item.Coins > 0)
            message.BuyPrice.Add(new CurrencyAmount { CurrencyId = CurrencyIds.Coins, Value = item.Coins });
        if (item.Gold > 0)
            message.BuyPrice.Add(new CurrencyAmount { CurrencyId = CurrencyIds.Gold, Value = item.Gold });
        return message;
    }

    private static InventoryItemPropertyDefinitions DescribeProperties(Definition item)
    {
        // Items without changeable properties still get a message, with no definitions in it.
        var message = new InventoryItemPropertyDefinitions { ItemDefinitionId = item.Id };
        void Add(string name, PropertyType type, PropertySetByType by) =>
            message.Definitions[name] = new InventoryItemPropertyDefinition
            {
                Name = name,
                PropertyType = type,
                SetByType = by,
                SaveInTrade = true,
            };

        // Knives are left out, so they take neither stickers nor charms. Places count from 1 up to
        // and including StickerPlaces.
        if (item.IsGunSkin)
        {
            for (var place = 1; place <= ItemKeys.StickerPlaces; place++)
                Add(ItemKeys.Sticker(place), PropertyType.Int, PropertySetByType.GameServer);
            Add(ItemKeys.Charm, PropertyType.Int, PropertySetByType.GameServer);
            Add(ItemKeys.Temporary, PropertyType.Boolean, PropertySetByType.GameServer);
        }
        // This is outside the block above so that StatTrack knives get their counter, too. It is
        // the only property here that the client sets.
        if (item.IsStatTrack)
            Add(ItemKeys.StatTrackValue, PropertyType.Int, PropertySetByType.Client);
        return message;
    }
}
