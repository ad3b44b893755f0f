/*
 * Defines which statistics exist for players, clans and clan members, and the value each has
 * before anything is stored. The clan sets are fixed, while the player set is built in the
 * constructor from the ranked names, the level, and one counter for each combination of mode, gun
 * and statistic. Other services use the keys to reject or drop unknown names and the values to
 * fill gaps in their answers.
 */
using Korvanth.Zenk.Server.Tables;

namespace Korvanth.Zenk.Server.Stats;

/// <summary>All statistics. Clients throw an exception if one is missing, so every answer contains all of them.</summary>
internal sealed class StatNames
{
    private static readonly string[] _ofMode =
    [
        StatKeys.Kills,
        StatKeys.Deaths,
        StatKeys.Assists,
        StatKeys.Shots,
        StatKeys.Hits,
        StatKeys.Headshots,
        StatKeys.Damage,
        StatKeys.GamesPlayed,
    ];
    private static readonly string[] _ofGun = [StatKeys.Kills, StatKeys.Shots, StatKeys.Hits, StatKeys.Headshots, StatKeys.Damage];

    /// <summary>
    /// This serves both as initial values and as the test in IsRanked, so a name added here can no
    /// longer be stored by clients through StoreStats.
    /// </summary>
    private static readonly Dictionary<string, int> _ranked = new()
    {
        [StatKeys.CurrentMmr] = StatKeys.FirstMmr,
        [StatKeys.Rank] = StatKeys.NoRank,
        [StatKeys.BestRank] = StatKeys.NoRank,
        [StatKeys.PreviousSeasonBestRank] = StatKeys.NoRank,
        [StatKeys.PlayedMatches] = 0,
        [StatKeys.WonMatches] = 0,
        [StatKeys.CalibrationMatches] = 0,
        [StatKeys.BannedUntil] = 0,
        [StatKeys.BanReason] = 0,
        [StatKeys.LastMatchStatus] = 0,
        [StatKeys.LastMatchStartTime] = 0,
    };

    /// <summary>
    /// ClanStatsService answers with exactly these keys in a clan's own part, and ignores others
    /// when storing.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, int> OfClan = new Dictionary<string, int>
    {
        [StatKeys.ClanCurrentMmr] = StatKeys.FirstMmr,
        [StatKeys.ClanRank] = StatKeys.NoRank,
        [StatKeys.ClanBestRank] = StatKeys.NoRank,
        [StatKeys.ClanPlayedMatches] = 0,
        [StatKeys.ClanWonMatches] = 0,
        [StatKeys.ClanCalibrationMatches] = 0,
        [StatKeys.ClanXp] = 0,
    };

    public static readonly IReadOnlyDictionary<string, int> OfClanMember = new Dictionary<string, int>
    {
        [StatKeys.MemberXp] = 0,
        [StatKeys.MemberPlayedMatches] = 0,
        [StatKeys.MemberWonMatches] = 0,
        [StatKeys.MemberLastMatchStatus] = 0,
        [StatKeys.MemberLastMatchStartTime] = 0,
    };

    public StatNames()
    {
        // A copy is extended, because adding to _ranked itself would make IsRanked true for the
        // level and the counters.
        var first = new Dictionary<string, int>(_ranked) { [StatKeys.LevelId] = 0, [StatKeys.LevelXp] = 0 };
        // Weapons numbered above LastGun get no counters, so their names are unknown statistics.
        var guns = Table.Read("weapons").Lines.Where(line => line.Int("number") <= StatKeys.LastGun).Select(line => line["name"]).ToArray();
        foreach (var mode in ModeNames.All)
        {
            // Add throws on a repeated name, so keys must differ between modes and guns. With 10
            // guns, a mode contributes 8 + 5 × 10 = 58 names.
            foreach (var stat in _ofMode)
                first.Add(StatKeys.OfMode(stat, mode), 0);
            foreach (var gun in guns)
            foreach (var stat in _ofGun)
                first.Add(StatKeys.OfGun(stat, mode, gun), 0);
        }
        OfPlayer = first;
    }

    /// <summary>With their initial values.</summary>
    public IReadOnlyDictionary<string, int> OfPlayer { get; }

    /// <summary>Only the room server can change these.</summary>
    public static bool IsRanked(string name) => _ranked.ContainsKey(name);
}
