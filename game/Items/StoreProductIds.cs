/*
 * Links inventory items to store product ids and sorts product ids into kinds: gold packs, medals,
 * competitive products, and the four-year pass with its levels. GetProductId goes from item to
 * product, and GetMedalId goes back. Medals and competitive products are told by the prefix of
 * their id, the other kinds by comparison with known ids.
 */
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Api;

namespace Korvanth.Vashmere.Items;

/// <summary>The store's ids of all products that are sold for real money.</summary>
public static class StoreProductIds
{
    private const string Medal = "medal_";
    private const string Competitive = "competitive_";

    /// <summary>
    /// Read in both directions: GetProductId looks up the key, while GetMedalId scans the values
    /// and takes the first match, so a product id must occur only once. A new entry also joins All.
    /// </summary>
    private static readonly IReadOnlyDictionary<InventoryId, string> _items = new Dictionary<InventoryId, string>
    {
        [InventoryId.MedalAssistanceBronze] = ProductIds.BronzeAssistance,
        [InventoryId.MedalAssistanceSilver] = ProductIds.SilverAssistance,
        [InventoryId.MedalAssistanceGold] = ProductIds.GoldAssistance,
        [InventoryId.MedalAssistancePlatinum] = ProductIds.PlatinumAssistance,
        [InventoryId.MedalAssistanceBrilliant] = ProductIds.BrilliantAssistance,
        [InventoryId.MedalCompetitiveBronze] = ProductIds.BronzeCompetitive,
        [InventoryId.MedalCompetitiveSilver] = ProductIds.SilverCompetitive,
        [InventoryId.MedalCompetitiveGold] = ProductIds.GoldCompetitive,
        [InventoryId.MedalCompetitivePlatinum] = ProductIds.PlatinumCompetitive,
        [InventoryId.MedalCompetitiveBrilliant] = ProductIds.BrilliantCompetitive,
    };

    /// <summary>
    /// The gold pass is not in this list, so All and IsFourYearProduct add it themselves, and
    /// GetProductCategory gives it its own category.
    /// </summary>
    public static readonly IReadOnlyList<string> FourYearLevels =
    [
        ProductIds.OneLevel,
        ProductIds.FiveLevels,
        ProductIds.TenLevels,
        ProductIds.TwentyLevels,
    ];

    /// <summary>
    /// Builds a new collection on every read.
    /// </summary>
    public static IEnumerable<string> All => [.. _items.Values, .. ProductIds.GoldPacks, ProductIds.GoldPass, .. FourYearLevels];

    /// <summary>Returns how much gold a product contains, such as 500 for "gold_pack_500". 0 if it is no pack of gold.</summary>
    public static int GetGold(string productId) =>
        ProductIds.GoldPacks.Contains(productId) ? int.Parse(productId[(productId.LastIndexOf('_') + 1)..]) : 0;

    /// <summary>
    /// Tests only the prefix, with exact case, so an unlisted id such as "medal_x" passes too.
    /// </summary>
    public static bool IsMedalProduct(string productId) => productId.StartsWith(Medal, StringComparison.Ordinal);

    public static bool IsCompetitiveProduct(string productId) => productId.StartsWith(Competitive, StringComparison.Ordinal);

    public static bool IsFourYearProduct(string productId) => productId == ProductIds.GoldPass || FourYearLevels.Contains(productId);

    /// <summary>
    /// The lookup gives null for an item without an entry, and that becomes the exception.
    /// </summary>
    public static string GetProductId(InventoryId id) =>
        _items.GetValueOrDefault(id) ?? throw new ArgumentException($"Inventory {id} is not salable");

    /// <summary>Returns <see cref="InventoryId.None"/> if the product is not a medal.</summary>
    public static InventoryId GetMedalId(string productId) =>
        IsMedalProduct(productId) ? _items.FirstOrDefault(item => item.Value == productId).Key : InventoryId.None;

    /// <summary>Returns the category of a purchase for the analytics.</summary>
    public static string GetProductCategory(string productId) =>
        ProductIds.GoldPacks.Contains(productId) ? "Gold"
        : _items.Values.Contains(productId) && IsCompetitiveProduct(productId) ? "Competitive"
        : productId == ProductIds.GoldPass ? "FourYearGoldPass"
        : FourYearLevels.Contains(productId) ? "FourYearLvl"
        : "Unknown";
}
