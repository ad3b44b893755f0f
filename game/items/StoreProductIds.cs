/*
 * Lists the store's product ids and translates between them and the game's own terms: inventory
 * ids, amounts of gold and categories for analytics. Medals are kept in a map that is read in both
 * directions, while gold packs and four-year products are plain lists. The checks for four-year
 * products and gold compare whole ids, but those for medal and competitive products look only at
 * the prefix.
 */
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Items;

/// <summary>The store's ids of all products that are sold for real money.</summary>
public static class StoreProductIds
{
    private const string Medal = "medal_";
    private const string Competitive = "competitive_";

    /// <summary>
    /// GetProductId reads this by key and GetMedalId searches it by value, so each product id may
    /// stand here only once; of two equal ones, the search would find just one.
    /// </summary>
    private static readonly IReadOnlyDictionary<InventoryId, string> _items = new Dictionary<InventoryId, string>
    {
        [InventoryId.MedalAssistanceBronze] = "medal_assistance_bronze",
        [InventoryId.MedalAssistanceSilver] = "medal_assistance_silver",
        [InventoryId.MedalAssistanceGold] = "medal_assistance_gold",
        [InventoryId.MedalAssistancePlatinum] = "medal_assistance_platinum",
        [InventoryId.MedalAssistanceBrilliant] = "medal_assistance_brilliant",
        [InventoryId.MedalCompetitiveBronze] = "competitive_pack_bronze",
        [InventoryId.MedalCompetitiveSilver] = "competitive_pack_silver",
        [InventoryId.MedalCompetitiveGold] = "competitive_pack_gold",
        [InventoryId.MedalCompetitivePlatinum] = "competitive_pack_platinum",
        [InventoryId.MedalCompetitiveBrilliant] = "competitive_pack_brilliant",
    };

    /// <summary>
    /// GetGold parses what follows the last underscore, so each id here must end in a whole number,
    /// or int.Parse throws. "gold_pack_3000" gives 3000.
    /// </summary>
    public static readonly IReadOnlyList<string> GoldPacks = ["gold_pack_100", "gold_pack_500", "gold_pack_1000", "gold_pack_3000"];

    public const string FourYearGoldPass = "4_year_gold_pass";

    /// <summary>
    /// The number of levels is not parsed here; these ids are only compared as a whole.
    /// </summary>
    public static readonly IReadOnlyList<string> FourYearLevels =
    [
        "4_year_get_1_lvl",
        "4_year_get_5_lvl",
        "4_year_get_10_lvl",
        "4_year_get_20_lvl",
    ];

    /// <summary>
    /// Put together anew at each call from the map and the lists, so a product added to one of them
    /// is included without a change here.
    /// </summary>
    public static IEnumerable<string> All => [.. _items.Values, .. GoldPacks, FourYearGoldPass, .. FourYearLevels];

    /// <summary>Returns how much gold a product contains, such as 500 for "gold_pack_500". 0 if it is no pack of gold.</summary>
    public static int GetGold(string productId) =>
        GoldPacks.Contains(productId) ? int.Parse(productId[(productId.LastIndexOf('_') + 1)..]) : 0;

    public static bool IsMedalProduct(string productId) => productId.StartsWith(Medal, StringComparison.Ordinal);

    /// <summary>
    /// The prefix alone decides, so an unlisted id can pass too. GetProductCategory therefore also
    /// requires that the id is among the values of _items.
    /// </summary>
    public static bool IsCompetitiveProduct(string productId) => productId.StartsWith(Competitive, StringComparison.Ordinal);

    /// <summary>
    /// An unlisted id that merely begins with "4_year_" gives false.
    /// </summary>
    public static bool IsFourYearProduct(string productId) => productId == FourYearGoldPass || FourYearLevels.Contains(productId);

    /// <summary>
    /// Only items in the map have a product id here; another id throws, so call this just for items
    /// that are sold.
    /// </summary>
    public static string GetProductId(InventoryId id) =>
        _items.GetValueOrDefault(id) ?? throw new ArgumentException($"Inventory {id} is not salable");

    /// <summary>Returns <see cref="InventoryId.None"/> if the product is not a medal.</summary>
    public static InventoryId GetMedalId(string productId) =>
        IsMedalProduct(productId) ? _items.FirstOrDefault(item => item.Value == productId).Key : InventoryId.None;

    /// <summary>Returns the category of a purchase for the analytics.</summary>
    public static string GetProductCategory(string productId) =>
        GoldPacks.Contains(productId) ? "Gold"
        : _items.Values.Contains(productId) && IsCompetitiveProduct(productId) ? "Competitive"
        : productId == FourYearGoldPass ? "FourYearGoldPass"
        : FourYearLevels.Contains(productId) ? "FourYearLvl"
        : "Unknown";
}
