using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Profile;

/// <summary>Reads a player's ranked statistics. Only room servers change them.</summary>
public static class RankedStatsExtensions
{
    public const string CurrentMmr = StatKeys.CurrentMmr;
    public const string Rank = StatKeys.Rank;
    public const string BestRank = StatKeys.BestRank;
    public const string PreviousSeasonBestRank = StatKeys.PreviousSeasonBestRank;
    public const string PlayedMatches = StatKeys.PlayedMatches;
    public const string WonMatchCount = StatKeys.WonMatches;
    public const string CalibrationMatchCount = StatKeys.CalibrationMatches;
    public const string BannedUntil = StatKeys.BannedUntil;
    public const string BanReason = StatKeys.BanReason;
    public const string LastMatchStatus = StatKeys.LastMatchStatus;
    public const string LastMatchStartTime = StatKeys.LastMatchStartTime;

    extension(ZenkPlayerStats stats)
    {
        public int GetCurrentMmr() => stats.GetIntStat(CurrentMmr);

        /// <summary>−1 if the player has no rank yet.</summary>
        public int GetRank() => stats.GetIntStat(Rank);

        public int GetBestRank() => stats.GetIntStat(BestRank);

        public int GetPreviousSeasonBestRank() => stats.GetIntStat(PreviousSeasonBestRank);

        public int GetPlayedMatches() => stats.GetIntStat(PlayedMatches);

        public int GetWonMatchCount() => stats.GetIntStat(WonMatchCount);

        public int GetCalibrationMatchCount() => stats.GetIntStat(CalibrationMatchCount);

        /// <summary>Unix seconds.</summary>
        public int GetBannedUntil() => stats.GetIntStat(BannedUntil);

        /// <summary>Negative once the ban is over.</summary>
        public int GetBanSecondsLeft() => (int)(stats.GetBannedUntil() - TimeUtils.GetUnixTimeSeconds());

        /// <summary>True if the player was banned for leaving a match, false if they were voted out.</summary>
        public bool IsBanReasonLeaving() => stats.GetIntStat(BanReason) == 0;

        /// <summary>True if the player can still rejoin their last ranked match.</summary>
        public bool IsLastMatchOpen() => stats.GetIntStat(LastMatchStatus) == 1;

        /// <summary>Unix seconds.</summary>
        public long GetLastMatchStartTime() => stats.GetIntStat(LastMatchStartTime);
    }
}
