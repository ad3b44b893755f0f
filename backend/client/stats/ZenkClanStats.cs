/*
 * Keeps one clan's statistics and those of its members in memory, found by id. ZenkClanStats takes
 * its own table from the clan's message and hands the members' messages to ZenkClanMembersStats,
 * which wraps each in a ZenkClanMemberStats. Clan and members alike leave lookups and the check of
 * the kind to a StatTable. Getters and cache setters work through FindStat on the very object in
 * the table, so a value that was set is read back until SetStats brings a new table.
 */
using Korvanth.Zenk.Protobuf;
using Korvanth.Zenk.Stats.Exceptions;

namespace Korvanth.Zenk.Stats;

/// <summary>One clan's statistics, and those of its members.</summary>
public sealed class ZenkClanStats
{
    private readonly StatTable<ClanStat> _stats = new(stat => stat.StatId, stat => stat.Type);

    public string ClanId { get; }
    public ZenkClanMembersStats MembersStats { get; }

    public ZenkClanStats(ClanStats stats, IEnumerable<ClanMemberStats> clanMemberStats)
    {
        ArgumentNullException.ThrowIfNull(stats);
        ClanId = stats.ClanId;
        MembersStats = new ZenkClanMembersStats(clanMemberStats);
        SetStats(stats);
    }

    /// <summary>
    /// Replaces the whole table, so a statistic that the new message lacks can no longer be found.
    /// ClanId and MembersStats stay as the constructor set them.
    /// </summary>
    public void SetStats(ClanStats stats)
    {
        ArgumentNullException.ThrowIfNull(stats);
        _stats.Replace(stats.Stats);
    }

    public int GetIntStat(string statId) => FindStat(statId, StatDefType.Int).IntValue;

    /// <summary>
    /// Changes the object in the table and sends nothing. An unknown id throws; it is not added.
    /// </summary>
    public void SetIntStatToCache(string apiName, int value) => FindStat(apiName, StatDefType.Int).IntValue = value;

    public void SetFloatStatToCache(string apiName, float value) => FindStat(apiName, StatDefType.Float).FloatValue = value;

    public void SetLongStatToCache(string apiName, long value) => FindStat(apiName, StatDefType.Long).LongValue = value;

    /// <summary>
    /// With several kinds, any one of them will do. With no kind at all the call throws even for a
    /// known id, because an empty list contains no kind.
    /// </summary>
    public ClanStat FindStat(string statId, params StatDefType[] kinds) => _stats.Find(statId, kinds);
}

/// <summary>What one member has done for his clan.</summary>
public sealed class ZenkClanMemberStats
{
    private readonly StatTable<ClanMemberStat> _stats = new(stat => stat.StatId, stat => stat.Type);

    public string PlayerId { get; }

    public ZenkClanMemberStats(ClanMemberStats stats)
    {
        ArgumentNullException.ThrowIfNull(stats);
        PlayerId = stats.PlayerId;
        SetStats(stats);
    }

    public void SetStats(ClanMemberStats stats)
    {
        ArgumentNullException.ThrowIfNull(stats);
        _stats.Replace(stats.Stats);
    }

    public int GetIntStat(string apiName) => FindStat(apiName, StatDefType.Int).IntValue;

    public void SetIntStatToCache(string apiName, int value) => FindStat(apiName, StatDefType.Int).IntValue = value;

    public void SetFloatStatToCache(string apiName, float value) => FindStat(apiName, StatDefType.Float).FloatValue = value;

    public void SetLongStatToCache(string apiName, long value) => FindStat(apiName, StatDefType.Long).LongValue = value;

    public ClanMemberStat FindStat(string apiName, params StatDefType[] kinds) => _stats.Find(apiName, kinds);
}

public sealed class ZenkClanMembersStats
{
    private readonly ZenkClanMemberStats[] _clanMemberStats;
    /// <summary>
    /// Holds the same objects as the array, so a value set through one is seen through the other.
    /// </summary>
    private readonly Dictionary<string, ZenkClanMemberStats> _clanMemberStatsById;

    public ZenkClanMembersStats(IEnumerable<ClanMemberStats> clanMemberStats)
    {
        _clanMemberStats = [.. clanMemberStats.Select(stats => new ZenkClanMemberStats(stats))];
        // Throws when two messages carry the same player id, so a member may come only once.
        _clanMemberStatsById = _clanMemberStats.ToDictionary(stats => stats.PlayerId);
    }

    public bool Contains(string playerId) => _clanMemberStatsById.ContainsKey(playerId);

    public ZenkClanMemberStats GetById(string playerId) =>
        _clanMemberStatsById.TryGetValue(playerId, out var stats)
            ? stats
            : throw new ZenkStatsException($"Stats for player {playerId} not found");

    /// <summary>In the backend's order. The array is not yours to change.</summary>
    public ZenkClanMemberStats[] AsArray() => _clanMemberStats;
}

/// <summary>Finds statistics by their ids and refuses to take one kind for another.</summary>
internal sealed class StatTable<T>(Func<T, string> id, Func<T, StatDefType> kind)
{
    /// <summary>
    /// Never altered once it is assigned here. A reader on another thread therefore sees the old
    /// table or the complete new one, not a half-filled mixture.
    /// </summary>
    private volatile Dictionary<string, T> _stats = [];

    public void Replace(IEnumerable<T> stats)
    {
        var table = new Dictionary<string, T>();
        // Assigning by index lets the last of two statistics with the same id win, where Add would
        // throw.
        foreach (var stat in stats)
            table[id(stat)] = stat;
        _stats = table;
    }

    public T Find(string statId, StatDefType[] kinds)
    {
        if (!_stats.TryGetValue(statId, out var stat))
            throw new ZenkStatsException($"Stat {statId} not found");
        // An Int statistic that is asked for as Float ends here, with "Stat x is not Float" for
        // the id x.
        return kinds.Contains(kind(stat)) ? stat : throw new ZenkStatsException($"Stat {statId} is not {string.Join(",", kinds)}");
    }
}
