/*
 * Models a match whose participants are either single players or clans. The constructor fixes the
 * kind, and the getters for Players and Clans throw when the match is of the other kind, so
 * callers ask IsClanMatch first. Clans contain their own ZenkMatchPlayers, the same collection
 * that a player match uses directly. Both collections look up by id and keep the order of
 * insertion.
 */
using Korvanth.Base;
using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Common;

namespace Korvanth.Zenk.Matches;

public enum ZenkMatchState
{
    Finished = 0,
    Canceled = 1,
    Annulled = 2,
}

/// <summary>A finished match between players or between clans.</summary>
public sealed class ZenkMatch
{
    /// <summary>
    /// At most one of these two fields is set, since each is filled by a different constructor and
    /// is readonly.
    /// </summary>
    private readonly ZenkMatchPlayers? _players;
    private readonly ZenkMatchClans? _clans;

    /// <summary>Milliseconds since 1970, like the end.</summary>
    public long StartTime { get; set; } = CurrentTime;
    public long FinishTime { get; set; }
    public ZenkProperties Properties { get; }
    public ZenkMatchState State { get; set; } = ZenkMatchState.Finished;
    public string MatchId { get; set; } = "";
    public string CreatorId { get; set; } = "";
    public string Region { get; set; } = "";
    public string Version { get; set; }
    public string SeasonId { get; set; } = "";

    /// <summary>
    /// Leaves both players and clans null; the other constructors run this one first. Null
    /// properties become an empty set.
    /// </summary>
    public ZenkMatch(string version, ZenkProperty[]? properties) => (Version, Properties) = (version, new ZenkProperties(properties ?? []));

    public ZenkMatch(ZenkMatchClan[] clans, string version, ZenkProperty[]? properties)
        : this(version, properties) => _clans = new ZenkMatchClans(clans);

    public ZenkMatch(ZenkMatchPlayer[] players, string version, ZenkProperty[]? properties)
        : this(version, properties) => _players = new ZenkMatchPlayers(players);

    /// <summary>
    /// Read from the app's clock rather than the system's, for example 1000 at one second after the
    /// start of 1970. Each new match reads it for StartTime, even if a mapper then overwrites the
    /// value.
    /// </summary>
    public static long CurrentTime => AppScope.Current.Clock.GetUtcNow().ToUnixTimeMilliseconds();

    /// <summary>
    /// Null if the match was created with neither players nor clans.
    /// </summary>
    public ZenkMatchPlayers? Players =>
        _clans == null ? _players : throw new NotSupportedException("Clans already initialized, please remove clans property");

    public ZenkMatchClans? Clans =>
        _players == null ? _clans : throw new NotSupportedException("Players already initialized, please remove players property");

    /// <summary>
    /// Also false for a match that has no participants at all.
    /// </summary>
    public bool IsClanMatch() => _clans != null;
}

public sealed class ZenkMatchClan(string id, ZenkMatchPlayer[] players, ZenkProperty[] properties)
{
    public string Id { get; } = id;
    public string Tag { get; set; } = "";
    public string Name { get; set; } = "";
    public ZenkAvatar? Avatar { get; set; }
    public ZenkMatchPlayers Players { get; } = new(players);
    public ZenkProperties Properties { get; } = new(properties);
}

public sealed class ZenkMatchPlayer(string playerId, ZenkProperty[] properties)
{
    public string PlayerId { get; } = playerId;
    public string Uid { get; set; } = "";
    public string Name { get; set; } = "";
    public ZenkAvatar? Avatar { get; set; }
    public ZenkProperties Properties { get; } = new(properties);
}

/// <summary>The two clans of a match.</summary>
public sealed class ZenkMatchClans(ZenkMatchClan[] clans)
{
    /// <summary>
    /// Two clans with the same id make the constructor throw an ArgumentException.
    /// </summary>
    private readonly OrderedDictionary<string, ZenkMatchClan> _clans = new(clans.Select(clan => KeyValuePair.Create(clan.Id, clan)));

    public ZenkMatchClan[] AsArray() => [.. _clans.Values];

    public bool HasClan(string clanId) => _clans.ContainsKey(clanId);

    public ZenkMatchClan GetClan(string clanId) =>
        _clans.TryGetValue(clanId, out var clan) ? clan : throw new KeyNotFoundException($"Clan with ID {clanId} not found");
}

/// <summary>All players, in the order of the backend.</summary>
public sealed class ZenkMatchPlayers
{
    private readonly OrderedDictionary<string, ZenkMatchPlayer> _players = [];

    public ZenkMatchPlayers(ZenkMatchPlayer[] players)
    {
        foreach (var player in players)
            AddPlayer(player);
    }

    /// <summary>
    /// A live view: adding a player during enumeration makes the enumerator throw. AsArray copies
    /// the list instead, though the player objects stay shared.
    /// </summary>
    public IEnumerable<ZenkMatchPlayer> Players => _players.Values;

    public ZenkMatchPlayer[] AsArray() => [.. _players.Values];

    /// <summary>
    /// Throws on an id that is already present, so a duplicate in the constructor's array fails
    /// too.
    /// </summary>
    public void AddPlayer(ZenkMatchPlayer player) => _players.Add(player.PlayerId, player);

    public bool HasPlayer(string playerId)
    {
        ArgumentNullException.ThrowIfNull(playerId);
        return _players.ContainsKey(playerId);
    }

    /// <summary>
    /// A null id fails in HasPlayer with an ArgumentNullException, an unknown one here with a
    /// KeyNotFoundException.
    /// </summary>
    public ZenkMatchPlayer GetPlayer(string playerId) =>
        HasPlayer(playerId) ? _players[playerId] : throw new KeyNotFoundException($"Player with ID {playerId} not found");
}
