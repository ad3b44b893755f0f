using System.Collections.Immutable;

namespace Korvanth.Zenk.Api;

/// <summary>The codes of all exchanges of items and money.</summary>
public static class RecipeCodes
{
    // Rewards of a match.
    public const string DropOnLevel = "RECIPE_DROP_ON_LVL";
    public const string DropOnBonus = "RECIPE_DROP_ON_BONUS";
    public const string DropInGame = "RECIPE_DROP_IN_GAME";
    public const string DropInGamePro = "RECIPE_DROP_IN_GAME_PRO";
    public const string DropInGameRanked = "RECIPE_DROP_IN_GAME_RANKED";

    /// <summary>After a match, its rewards can be claimed for this many seconds.</summary>
    public const int SecondsForRewards = 900;

    /// <summary><see cref="DropInGamePro"/> is for players who have played longer than this many seconds.</summary>
    public const int SecondsForPro = 36000;

    /// <summary>For a watched video.</summary>
    public const string AdPrize = "PRIZE";

    public const string ExchangeGold = "EXCHANGE_GOLD";

    /// <summary>How much gold one exchange takes.</summary>
    public const int ExchangedGold = 10;

    public const string CraftPrefix = "CRAFT_";

    /// <summary>How many skins make a new one.</summary>
    public const int CraftedItems = 10;

    /// <summary>The medals that players get for all their levels, one after the other.</summary>
    public static readonly ImmutableArray<string> VeteranMedals =
    [
        "RECIPE_MEDAL_VETERAN2021_BRONZE",
        "RECIPE_MEDAL_VETERAN2021_SILVER",
        "RECIPE_MEDAL_VETERAN2021_GOLD",
        "RECIPE_MEDAL_VETERAN2021_PLATINUM",
        "RECIPE_MEDAL_VETERAN2021_DIAMOND",
    ];

    /// <summary>The item that the first of these recipes gives. The others follow it.</summary>
    public const int FirstVeteranMedal = 146;

    /// <param name="place">The player's place in the match, from 1 to 3.</param>
    public static string GoodGame(int place) => $"RECIPE_GOOD_GAME_{place}";

    /// <inheritdoc cref="GoodGame"/>
    public static string GoodGameRanked(int place) => $"RECIPE_GOOD_GAME_{place}_RANKED";

    public static string OpenCase(int definition) => $"RECIPE_{definition}";

    public static string OpenGift(int definition) => $"RECIPE_OPEN_GIFT_{definition}";

    public static string Craft(Rarity rarity, string collection, bool isStatTrack) =>
        $"{CraftPrefix}{rarity}_{collection}{(isStatTrack ? "_STATTRACK" : "")}".ToUpperInvariant();
}
