namespace Korvanth.Vashmere.Profile;

/// <summary>Which matches statistics are about.</summary>
public enum StatsFilter
{
    /// <summary>Ranked defusal alone.</summary>
    CompetitiveMode = 0,

    /// <summary>All others together.</summary>
    CommonMode = 1,
}
