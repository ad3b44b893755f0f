/*
 * Holds the statistics of one clan as two levels of tables: one for the clan itself and one for
 * each member, found by player id. The constructors build them from the backend's messages and
 * keep the message objects as entries, so a later Update changes those objects. A change goes to
 * the clan's table directly, or through MembersStats to the table of the member.
 */
using Korvanth.Zenk.Protobuf;
using Korvanth.Zenk.Stats.Exceptions;

namespace Korvanth.Zenk.Stats;

/// <summary>The statistics of a clan and its members.</summary>
public sealed class ZenkClanStats : StatTable<ClanStat>
{
    public string ClanId { get; }
    public ZenkClanMembersStats MembersStats { get; }

    public ZenkClanStats(ClanStats stats, IEnumerable<ClanMemberStats> clanMemberStats)
        : base(stat => stat.StatId)
    {
        ArgumentNullException.ThrowIfNull(stats);
        ClanId = stats.ClanId;
        MembersStats = new ZenkClanMembersStats(clanMemberStats);
        SetStats(stats);
    }

    /// <summary>
    /// Replaces the clan's own values only. ClanId and MembersStats stay as the constructor set
    /// them.
    /// </summary>
    public void SetStats(ClanStats stats)
    {
        ArgumentNullException.ThrowIfNull(stats);
        Replace(stats.Stats);
    }
}

/// <summary>The contribution of one member to their clan.</summary>
public sealed class ZenkClanMemberStats : StatTable<ClanMemberStat>
{
    public string PlayerId { get; }

    public ZenkClanMemberStats(ClanMemberStats stats)
        : base(stat => stat.StatId)
    {
        ArgumentNullException.ThrowIfNull(stats);
        PlayerId = stats.PlayerId;
        SetStats(stats);
    }

    public void SetStats(ClanMemberStats stats)
    {
        ArgumentNullException.ThrowIfNull(stats);
        Replace(stats.Stats);
    }
}

public sealed class ZenkClanMembersStats
{
    /// <summary>
    /// Refers to the same objects as the dictionary below, so an update made through GetById also
    /// shows in the array.
    /// </summary>
    private readonly ZenkClanMemberStats[] _clanMemberStats;
    private readonly Dictionary<string, ZenkClanMemberStats> _clanMemberStatsById;

    public ZenkClanMembersStats(IEnumerable<ClanMemberStats> clanMemberStats)
    {
        _clanMemberStats = [.. clanMemberStats.Select(stats => new ZenkClanMemberStats(stats))];
        // Throws an ArgumentException if a player occurs twice, so the ids in the list must be
        // unique.
        _clanMemberStatsById = _clanMemberStats.ToDictionary(stats => stats.PlayerId);
    }

    /// <summary>
    /// Lets callers test an id first, since GetById throws for a player without an entry.
    /// </summary>
    public bool Contains(string playerId) => _clanMemberStatsById.ContainsKey(playerId);

    public ZenkClanMemberStats GetById(string playerId) =>
        _clanMemberStatsById.TryGetValue(playerId, out var stats)
            ? stats
            : throw new ZenkStatsException($"Stats for player {playerId} not found");

    /// <summary>In the order of the backend. Callers must not change the array.</summary>
    public ZenkClanMemberStats[] AsArray() => _clanMemberStats;
}
