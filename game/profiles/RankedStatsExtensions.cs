using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Profile;

/// <summary>Reads a player's ranked statistics. Only room servers change them.</summary>
public static class RankedStatsExtensions
{
    public const string CurrentMmr = "ranked_current_mmr";
    public const string Rank = "ranked_rank";
    public const string BestRank = "ranked_best_rank";
    public const string PreviousSeasonBestRank = "ranked_best_rank_history1";
    public const string PlayedMatches = "ranked_played_matches";
    public const string WonMatchCount = "ranked_won_match_count";
    public const string CalibrationMatchCount = "ranked_calibration_match_count";
    public const string BannedUntil = "ranked_banned_until";
    public const string BanReason = "ranked_ban_reason";
    public const string LastMatchStatus = "ranked_last_match_status";
    public const string LastMatchStartTime = "ranked_last_match_start_time";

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
