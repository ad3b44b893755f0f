namespace Korvanth.Vashmere.Profile;

/// <summary>Selects the matches for which statistics are shown.</summary>
public enum StatsFilter
{
    /// <summary>Only ranked matches.</summary>
    CompetitiveMode = 0,

    /// <summary>Matches of Defusal and Team Deathmatch. No total contains the other modes.</summary>
    CommonMode = 1,
}
