/*
 * Turns the table of item rows into definitions keyed by id, and answers from them what kind an
 * item is and what the signed-in player owns. Initialize fills the map through Define, and the
 * typed lookups go through Get or Is. Queries about the player's equipment start from GetItems,
 * which drops backend items without a definition. IncrementStatTrackValue goes straight to the
 * backend service instead.
 */
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop.Items;
using Korvanth.Zenk;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Items;

/// <summary>Joins what the game knows of all items with what the backend says that the player owns.</summary>
public sealed class InventoryManager : Singleton<InventoryManager>
{
    private readonly Dictionary<int, InventoryItemDefinition> _definitions = [];

    public static void EnsureCreated()
    {
        if (!HasInstance)
            Create();
    }

    protected override void Initialize()
    {
        // The order of rows matters: a StatTrack skin looks up its plain skin in the map while it
        // is being built, so the plain row must come first, or the lookup throws. Add also throws
        // when two rows have the same id.
        foreach (var row in Item.All)
            if (Define(row) is { } definition)
                _definitions.Add(row.Id, definition);
    }

    private InventoryItemDefinition? Define(Item row)
    {
        var id = (InventoryId)row.Id;
        // A StatTrack row names its plain skin in Art, with leading equals signs removed: "=120"
        // leads to the skin with id 120. A weapon name that the enum lacks throws, whereas an
        // unlisted kind gives null and stays out of the map.
        return row.Kind switch
        {
            "Skin" => new SkinDefinition(id, row.Name, Enum.Parse<WeaponId>(row.Weapon)),
            "StatTrackSkin" => new StatTrackSkinDefinition(id, row.Name, GetSkinDefinition(int.Parse(row.Art.TrimStart('=')))),
            "Sticker" => new StickerDefinition(id, row.Name),
            "Gloves" => new GlovesDefinition(id, row.Name),
            _ => null,
        };
    }

    // ---- what there is ----

    public SkinDefinition[] GetAllSkinDefinitions() => [.. _definitions.Values.OfType<SkinDefinition>()];

    public SkinDefinition GetSkinDefinition(int id) => Get<SkinDefinition>(id);

    public StickerDefinition GetStickerDefinition(int id) => Get<StickerDefinition>(id);

    public GlovesDefinition GetGlovesDefinition(int id) => Get<GlovesDefinition>(id);

    /// <summary>
    /// An unknown id and an item of another kind both give null after the cast, so both end in the
    /// same exception. Check with the matching Is method first where an id may be either.
    /// </summary>
    private T Get<T>(int id)
        where T : InventoryItemDefinition =>
        _definitions.GetValueOrDefault(id) as T ?? throw new KeyNotFoundException($"{typeof(T).Name} with id {id} not found");

    /// <summary>
    /// True for StatTrack skins too, because their definition derives from SkinDefinition.
    /// </summary>
    public bool IsSkin(int id) => Is<SkinDefinition>(id);

    public bool IsStatTrack(int id) => Is<StatTrackSkinDefinition>(id);

    public bool IsSticker(int id) => Is<StickerDefinition>(id);

    public bool IsGloves(int id) => Is<GlovesDefinition>(id);

    /// <summary>
    /// An unknown id gives null, which matches no type, so the answer is false and nothing is
    /// thrown.
    /// </summary>
    private bool Is<T>(int id) => _definitions.GetValueOrDefault(id) is T;

    public string GetDisplayName(int id) => Item.Get(id).Display;

    public SkinValue GetSkinValue(int id) => (SkinValue)Item.Get(id).Rarity;

    /// <summary>That of its rarity.</summary>
    public Color GetItemColor(int id) => Color.Parse(Item.RarityColors[Item.Get(id).Rarity]);

    // ---- what the player has ----

    /// <summary>Those that the game knows; none while he is not signed in.</summary>
    public ZenkInventoryItem[] GetItems() =>
        ZenkPlayerApi.IsInitialized
            ? [.. ZenkInventoryService.Instance!.GetInventoryItems().Where(item => _definitions.ContainsKey(item.DefinitionId))]
            : [];

    public EquippedSkins GetEquippedSkins()
    {
        // Kept in an array so that definitions and items are built from one reading and match by
        // index. A skin worn by both teams appears once.
        ZenkInventoryItem[] items = [.. GetItems().Where(item => IsSkin(item.DefinitionId) && item.IsEquippedForAnyTeam())];
        return new EquippedSkins([.. items.Select(item => GetSkinDefinition(item.DefinitionId))], items);
    }

    /// <summary>For both sides; none where he wears his own.</summary>
    public Dictionary<Team, InventoryId> GetEquippedGloves()
    {
        // Both teams have an entry from the start, so callers can index by either without a check.
        var gloves = new Dictionary<Team, InventoryId> { [Team.Ct] = InventoryId.None, [Team.Tr] = InventoryId.None };
        // The keys are copied before the inner loop because it writes to the same dictionary. If
        // two pairs are marked for one team, the later one in the list wins.
        foreach (var item in GetItems())
            if (IsGloves(item.DefinitionId))
                foreach (var team in gloves.Keys.ToArray())
                    if (item.HasFlag(team))
                        gloves[team] = (InventoryId)item.DefinitionId;
        return gloves;
    }

    /// <summary>One more kill. The backend hears of it after the match.</summary>
    /// <returns>How many it has counted.</returns>
    public int IncrementStatTrackValue(int itemId)
    {
        // Unlike GetItems, this does not check that the player is signed in, so the service must
        // already exist.
        var service = ZenkInventoryService.Instance!;
        // The counter falls back to 0, so the first kill on a skin without one stores and returns
        // 1.
        var value = service.GetInventoryItem(itemId).ItemProperties.GetStatTrackValue() + 1;
        service.SetInventoryItemProperty(itemId, InventoryItemExtensions.StatTrackValue, value);
        return value;
    }

    /// <summary>The one display that all weapons share.</summary>
    public StatTrackController CreateStatTrack(Transform parent)
    {
        // Each call clones another display, so the caller must keep the returned one to share it
        // among weapons.
        var counter = Clone(ResourceLoader.Load<StatTrackController>("Inventory/StatTrack"));
        counter.Detach(parent);
        return counter;
    }
}
