namespace Korvanth.Zenk.Api;

/// <summary>The names of the queues for ranked matches. Each region has one for players, and one for clans.</summary>
public static class MatchmakingProfiles
{
    /// <summary>The names of test regions begin with this. Two players are enough for a match there.</summary>
    public const string TestRegion = "testfra";

    public const string LocalTestRegion = TestRegion + "-local";

    private const string Clans = "_clan_ranked_defuse";

    public static string Ranked(string region) => region + "_ranked_defuse";

    public static string ClanRanked(string region) => region + Clans;

    public static bool IsOfClans(string profile) => profile.EndsWith(Clans, StringComparison.Ordinal);
}
