/*
 * Holds the product ids as exact strings, which must match the store's entries character by
 * character. The constants are compiled into the code that uses them, so other assemblies must be
 * rebuilt after a change.
 */
namespace Korvanth.Zenk.Api;

/// <summary>The ids of what the store sells for real money.</summary>
public static class ProductIds
{
    public const string GoldPack100 = "gold_pack_100";
    public const string GoldPack500 = "gold_pack_500";
    public const string GoldPack1000 = "gold_pack_1000";
    public const string GoldPack3000 = "gold_pack_3000";

    /// <summary>
    /// Holds the gold packs alone, from smallest to largest. A new pack needs a constant and an
    /// entry here, or code that goes through this list will miss it.
    /// </summary>
    public static readonly IReadOnlyList<string> GoldPacks = [GoldPack100, GoldPack500, GoldPack1000, GoldPack3000];

    public const string BronzeAssistance = "medal_assistance_bronze";
    public const string SilverAssistance = "medal_assistance_silver";
    public const string GoldAssistance = "medal_assistance_gold";
    public const string PlatinumAssistance = "medal_assistance_platinum";
    public const string BrilliantAssistance = "medal_assistance_brilliant";

    public const string BronzeCompetitive = "competitive_pack_bronze";
    public const string SilverCompetitive = "competitive_pack_silver";
    public const string GoldCompetitive = "competitive_pack_gold";
    public const string PlatinumCompetitive = "competitive_pack_platinum";
    public const string BrilliantCompetitive = "competitive_pack_brilliant";

    /// <summary>
    /// The strings from here on begin with 4_year_, which the constant names leave out.
    /// </summary>
    public const string GoldPass = "4_year_gold_pass";
    public const string OneLevel = "4_year_get_1_lvl";
    public const string FiveLevels = "4_year_get_5_lvl";
    public const string TenLevels = "4_year_get_10_lvl";
    public const string TwentyLevels = "4_year_get_20_lvl";
}
