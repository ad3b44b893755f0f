/*
 * Turns the raw integer statistics of a clan or of one member into values that callers can use
 * directly. Each key repeats a constant from StatKeys, and a getter reads it from the object it is
 * given, so nothing is cached here. The level calculations also depend on ClanProfileManager,
 * whose settings hold the experience per level. ClanRankedProfileManager reads calibration
 * progress and the local member's last match through these getters.
 */
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Clan;

/// <summary>The keys of the statistics of clans and their members. Only room servers change these statistics.</summary>
public static class ClanStatKeys
{
    public const string CurrentMmr = StatKeys.ClanCurrentMmr;
    public const string Rank = StatKeys.ClanRank;
    public const string BestRank = StatKeys.ClanBestRank;
    public const string PlayedMatches = StatKeys.ClanPlayedMatches;
    public const string WonMatches = StatKeys.ClanWonMatches;
    public const string CalibrationMatches = StatKeys.ClanCalibrationMatches;
    public const string Xp = StatKeys.ClanXp;
    public const string MemberXp = StatKeys.MemberXp;
    public const string MemberPlayedMatches = StatKeys.MemberPlayedMatches;
    public const string MemberWonMatches = StatKeys.MemberWonMatches;
    public const string MemberLastMatchStatus = StatKeys.MemberLastMatchStatus;
    public const string MemberLastMatchStartTime = StatKeys.MemberLastMatchStartTime;

    /// <summary>
    /// Read from the settings at each use, so ClanProfileManager must have loaded them before a
    /// level is calculated. It is a divisor: 0 would throw.
    /// </summary>
    private static int XpPerLevel => ClanProfileManager.Instance.XpPerLevel;

    public static int GetCurrentMmr(ZenkClanStats stats) => stats.GetIntStat(CurrentMmr);

    /// <summary>−1 if the clan has no rank yet.</summary>
    public static int GetRankedRank(ZenkClanStats stats) => stats.GetIntStat(Rank);

    public static int GetBestRank(ZenkClanStats stats) => stats.GetIntStat(BestRank);

    public static int GetPlayedMatches(ZenkClanStats stats) => stats.GetIntStat(PlayedMatches);

    public static int GetWonMatches(ZenkClanStats stats) => stats.GetIntStat(WonMatches);

    /// <summary>
    /// ClanRankedProfileManager treats the clan as calibrating while this is below the count in its
    /// rules.
    /// </summary>
    public static int GetCalibrationMatches(ZenkClanStats stats) => stats.GetIntStat(CalibrationMatches);

    public static int GetXp(ZenkClanStats stats) => stats.GetIntStat(Xp);

    /// <summary>The first level is 1.</summary>
    public static int GetLevel(ZenkClanStats stats) => GetXp(stats) / XpPerLevel + 1;

    /// <summary>
    /// The remainder that GetLevel drops. With 1,000,000 per level, 2,500,000 experience gives
    /// level 3 and a progress of 500,000.
    /// </summary>
    public static int GetLevelProgressXp(ZenkClanStats stats) => GetXp(stats) % XpPerLevel;

    public static int GetMemberXp(ZenkClanMemberStats stats) => stats.GetIntStat(MemberXp);

    public static int GetMemberPlayedMatches(ZenkClanMemberStats stats) => stats.GetIntStat(MemberPlayedMatches);

    public static int GetMemberWonMatches(ZenkClanMemberStats stats) => stats.GetIntStat(MemberWonMatches);

    /// <summary>True if the member can still rejoin their last match.</summary>
    public static bool IsMemberInMatch(ZenkClanMemberStats stats) => stats.GetIntStat(MemberLastMatchStatus) == 1;

    /// <summary>In Unix seconds.</summary>
    public static long GetMemberLastMatchStartTime(ZenkClanMemberStats stats) => stats.GetIntStat(MemberLastMatchStartTime);

    /// <summary>Returns the part of won matches, in percent.</summary>
    public static int GetWinRate(int won, int played) => played < 1 ? 0 : won * 100 / played;
}
