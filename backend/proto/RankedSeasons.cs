namespace Korvanth.Zenk.Api;

/// <summary>The numbers and ids of ranked seasons.</summary>
public static class RankedSeasons
{
    public const int Last = 28;

    /// <summary>Returns an id such as "SEASON_07".</summary>
    public static string GetId(int season) => $"SEASON_{season:00}";
}
