namespace Korvanth.Vashmere.Profile;

/// <summary>Selects the matches for which statistics are shown.</summary>
public enum StatsFilter
{
    /// <summary>Only ranked matches.</summary>
    CompetitiveMode = 0,

    /// <summary>All other matches.</summary>
    CommonMode = 1,
}
