using Korvanth.Vashmere.Profile;

namespace Korvanth.Vashmere.Match;

/// <summary>Loads game modes and their texts by name.</summary>
public static class GameModeLoader
{
    public static GameMode LoadGameMode(string name) => ResourceLoader.Load<GameMode>("GameModes/" + name);

    public static string GetGameModeName(string name) => Texts.Get("GameMode/" + name);

    public static string GetGameModeDescription(string name) => Texts.Get($"GameMode/{name}Description");

    public static string GetFilterTitle(StatsFilter filter) =>
        filter switch
        {
            StatsFilter.CompetitiveMode => GetGameModeName(ModeNames.RankedDefuse),
            StatsFilter.CommonMode => Texts.Get("Common/CommonStatistics"),
            _ => throw new ArgumentOutOfRangeException(nameof(filter), filter, null),
        };

    /// <summary>Returns the game mode for a filter of the statistics. Empty for the total of all modes.</summary>
    public static string GetFilterGameMode(StatsFilter filter) => filter == StatsFilter.CompetitiveMode ? ModeNames.RankedDefuse : "";
}
