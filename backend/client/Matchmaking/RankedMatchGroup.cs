using Korvanth.Rooms;
using Korvanth.Rooms.Match;
using Korvanth.Zenk.Matchmaking.Protobuf;

namespace Korvanth.Zenk.Matchmaking;

/// <summary>The players and teams that the room of a ranked match must know in advance.</summary>
public sealed class RankedMatchGroup
{
    private const string PlayersKey = "players";

    private readonly MatchGroup _matchGroup;

    public RankedMatchGroup(MatchGroup matchGroup)
    {
        ArgumentNullException.ThrowIfNull(matchGroup);
        if (matchGroup.Teams.Count != 2)
            throw new NotSupportedException($"Invalid Teams count, expected 2 actual {matchGroup.Teams.Count}");
        _matchGroup = matchGroup;
    }

    public List<string> GetPlayerIds() => [.. _matchGroup.Teams.SelectMany(PlayersOf)];

    /// <summary>Returns each player's team by their id. The first team begins as <c>Ct</c>.</summary>
    public Hashtable GetAsPlayers()
    {
        var table = new Hashtable();
        foreach (var id in PlayersOf(_matchGroup.Teams[0]))
            table[id] = (byte)Side.Ct;
        foreach (var id in PlayersOf(_matchGroup.Teams[1]))
            table[id] = (byte)Side.Tr;
        return table;
    }

    /// <summary>Returns each clan's team and players by its id. All players of a clan must have searched as one party.</summary>
    public Hashtable GetAsClans()
    {
        if (_matchGroup.Teams.Any(team => team.Groups.Count != 1))
            throw new InvalidOperationException("Invalid Clan Groups");
        var table = new Hashtable();
        Add(_matchGroup.Teams[0].Groups[0], Side.Ct);
        Add(_matchGroup.Teams[1].Groups[0], Side.Tr);
        return table;

        void Add(Group group, Side side) =>
            table[GetClanId(group)] = new Hashtable
            {
                [MatchKeys.Team] = (byte)side,
                [PlayersKey] = group.Players.Select(player => player.Id).ToArray(),
            };
    }

    public static string GetClanId(Group group)
    {
        var clans = new HashSet<string>();
        foreach (var player in group.Players)
            clans.Add(
                player.ClanId.Length > 0 ? player.ClanId : throw new InvalidOperationException($"Player {player.Id} does not have clanId")
            );
        return clans.Count <= 1 ? clans.Single() : throw new InvalidOperationException("More than one clans in team");
    }

    private static IEnumerable<string> PlayersOf(TeamGroup team) =>
        team.Groups.SelectMany(group => group.Players).Select(player => player.Id);
}
