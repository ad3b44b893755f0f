/*
 * Translates between the records of the match rules and the protobuf messages of the room server
 * services. Each public method wraps its service call in a lambda and gives it to Run, which
 * passes it to the injected delegate, so that delegate decides where the work executes. A few
 * expected refusals become return values; other exceptions are not caught here. Clan statistics
 * are read and written under a version: the number that GetClanStats returns has to come back in
 * SaveClanStats.
 */
using Korvanth.Rooms.Match;
using Korvanth.Zenk.Api.Exceptions;
using MatchType = Korvanth.Zenk.Protobuf.MatchType;

namespace Korvanth.Zenk.Server.RoomServer;

/// <summary>The backend for the match rules. It uses the same calls as a room server in another process.</summary>
/// <param name="run">Runs a call on a suitable thread.</param>
internal sealed class MatchBackend(
    IGameServerPlayerRemoteService players,
    IGameServerStatsRemoteService stats,
    IGSClanStatsRemoteService clanStats,
    IGSMatchesRemoteService matches,
    Func<Func<object?>, Task<object?>> run
) : IMatchBackend
{
    /// <summary>
    /// Authenticate compares these codes instead of exception types, so they are read once from new
    /// exception objects.
    /// </summary>
    private static readonly int[] _bans = [new PlayerIsBannedRpcException().Code, new DeviceIsBannedRpcException().Code];

    public Task<RoomUser?> Authenticate(string ticket) =>
        Run(() =>
        {
            try
            {
                var player = players.AuthenticatePlayer(ticket, default);
                return new RoomUser(player.Id);
            }
            catch (RpcException e) when (e.Code == Refused.UnknownTicket.Code)
            {
                // Null stands for an unknown ticket, so callers can tell it from a ban, which
                // gives a user with IsBanned set.
                return null;
            }
            catch (RpcException e) when (_bans.Contains(e.Code))
            {
                // The service has thrown instead of returning a player, so no id is known here.
                // Check IsBanned before using the id.
                return new RoomUser("", IsBanned: true);
            }
        });

    public Task<FoundMatch?> GetFoundMatch(string id) =>
        Run(() =>
        {
            var found = players.GetFoundMatch(id, default);
            if (found == null)
                return null;
            return new FoundMatch(
                id,
                [
                    .. found.Teams.Select(team =>
                    {
                        // Groups are flattened in order, so a team with groups of 2 and 3 players
                        // becomes one side of 5.
                        var members = team.Groups.SelectMany(group => group.Players).ToArray();
                        // The clan of the first member stands for the whole side, so a team needs
                        // at least one player. A null or empty ClanId gives a side without a clan.
                        return new FoundSide(
                            members[0].ClanId is { Length: > 0 } clan ? clan : null,
                            [.. members.Select(member => member.Id)]
                        );
                    }),
                ]
            );
        });

    public Task SetRoom(string userId, PlayerRoom? room) =>
        Run(() =>
        {
            // A null room still leads to a call, with a null game, so that the service hears that
            // the player is in no room.
            var game =
                room == null
                    ? null
                    : new PhotonGame
                    {
                        Region = room.Region,
                        RoomId = room.Name,
                        AppVersion = room.GameVersion,
                    };
            players.SetPhotonGame(userId, game, default);
            // Run needs a result type. The value only fills that place, and the plain Task hides
            // it from callers.
            return true;
        });

    /// <summary>
    /// Names must be distinct and known. The service returns one entry for each requested name, so
    /// a repeated name would make ToDictionary throw, and one unknown name refuses the whole
    /// request.
    /// </summary>
    public Task<Rooms.Match.PlayerStats[]> GetStats(string[] userIds, string[] names) =>
        Run(() =>
            stats
                .GetPlayersStats(new GetPlayersStatsRequest { PlayerIds = { userIds }, ApiNames = { names } }, default)
                .PlayersStats.Select(player => new Rooms.Match.PlayerStats(
                    player.PlayerId,
                    player.Stats.Stat.ToDictionary(stat => stat.Name, stat => stat.IntValue)
                ))
                .ToArray()
        );

    public Task StoreStats(Rooms.Match.PlayerStats[] values) =>
        Run(() =>
        {
            // Values of players and of clan members can be mixed here. The service separates them
            // by name and stores the latter with the clan.
            var stored = values.Select(player => new StorePlayerStats
            {
                PlayerId = player.UserId,
                Stats = { player.Values.Select(stat => new StorePlayerStat { Name = stat.Key, StoreInt = stat.Value }) },
            });
            stats.StorePlayersStats(new StorePlayersStatsRequest { StorePlayersStats = { stored } }, default);
            return true;
        });

    public Task<Rooms.Match.ClanStats?> GetClanStats(string clanId, string[] memberIds) =>
        Run(() =>
        {
            GSGetClanStatsResponse answer;
            try
            {
                // ClanStatIds stays empty, which the service takes as a wish for all statistics of
                // the clan. Members are the opposite: only those listed are returned, so an empty
                // list returns none.
                answer = clanStats.GetClanStats(new GSGetClanStatsRequest { ClanId = clanId, ClanMemberIds = { memberIds } }, default);
            }
            catch (RpcException e) when (e.Code == Refused.UnknownClan.Code)
            {
                return null;
            }
            return new Rooms.Match.ClanStats(
                clanId,
                (int)answer.Version,
                answer.ClanStats.Stats.ToDictionary(stat => stat.StatId, stat => stat.IntValue),
                [
                    .. answer.ClanMemberStats.Select(member => new Rooms.Match.PlayerStats(
                        member.PlayerId,
                        member.Stats.ToDictionary(stat => stat.StatId, stat => stat.IntValue)
                    )),
                ]
            );
        });

    public Task SaveClanStats(Rooms.Match.ClanStats values) =>
        Run(() =>
        {
            var members = values.Members.Select(member => new ClanMemberStats
            {
                PlayerId = member.UserId,
                Stats = { member.Values.Select(stat => new ClanMemberStat { StatId = stat.Key, IntValue = stat.Value }) },
            });
            // Version tells which state the values were based on. If the stored version differs,
            // the service throws NewerValuesExist and stores nothing. That is not caught here, so
            // the caller has to read again and repeat its change.
            clanStats.SaveClanStats(
                new GSSaveClanStatsRequest
                {
                    ClanStats = new Protobuf.ClanStats
                    {
                        ClanId = values.ClanId,
                        Stats = { values.Values.Select(stat => new ClanStat { StatId = stat.Key, IntValue = stat.Value }) },
                    },
                    ClanMemberStats = { members },
                    Version = values.Version,
                },
                default
            );
            return true;
        });

    public Task<string> FinishMatch(MatchReport report) =>
        Run(() => matches.FinishMatch(new FinishMatchRequest { Match = Describe(report) }, default).MatchId);

    /// <summary>
    /// The delegate only knows object, so the result is cast back to T. A null passes for reference
    /// types such as RoomUser, but would throw for a value type.
    /// </summary>
    private async Task<T> Run<T>(Func<T> call) => (T)(await run(() => call()))!;

    private static FinishedMatch Describe(MatchReport report)
    {
        var isBattle = report.Kind == MatchKind.ClanBattle;
        // The service subtracts these dates and compares the result with a limit in milliseconds.
        // A match of 90 seconds gives 90000, which is below 120000 and counts as short.
        var match = new FinishedMatch
        {
            MatchId = report.Id,
            MatchType = isBattle ? MatchType.ClanBattle : MatchType.Regular,
            StartDate = report.StartedAt.ToUnixTimeMilliseconds(),
            FinishDate = report.FinishedAt.ToUnixTimeMilliseconds(),
            Properties = { Describe(report.Properties) },
        };
        // In a clan battle the players are listed under their clans below. The service joins both
        // lists, so adding them here too would process them twice.
        if (!isBattle)
            match.Players.Add(report.Players.Select(Describe));
        // Players join the clan whose Team property equals theirs. The values are boxed, so Equals
        // is needed: == would compare references, and two boxed 1s would differ. The lookup throws
        // if a player or clan has no Team, and a player whose team matches no clan is left out.
        foreach (var clan in report.Clans)
            match.Clans.Add(
                new MatchClan
                {
                    ClanId = clan.ClanId,
                    ClanName = clan.Name,
                    ClanTag = clan.Tag,
                    Properties = { Describe(clan.Properties) },
                    Players =
                    {
                        report
                            .Players.Where(player => Equals(player.Properties[MatchRecordKeys.Team], clan.Properties[MatchRecordKeys.Team]))
                            .Select(Describe),
                    },
                }
            );
        return match;
    }

    private static MatchPlayer Describe(ReportedPlayer player) =>
        new()
        {
            PlayerId = player.UserId,
            PlayerName = player.Name,
            Properties = { Describe(player.Properties) },
        };

    /// <summary>
    /// Type has to name the field that is filled. Other types throw, even a long such as 5L, and so
    /// does null, which the message calls "nothing". The query runs while the message is being
    /// built, so a bad value stops the report before it is sent.
    /// </summary>
    private static IEnumerable<Property> Describe(Dictionary<string, object> properties) =>
        properties.Select(property =>
            property.Value switch
            {
                int value => new Property
                {
                    Name = property.Key,
                    Type = PropertyType.Int,
                    IntValue = value,
                },
                bool value => new Property
                {
                    Name = property.Key,
                    Type = PropertyType.Boolean,
                    BooleanValue = value,
                },
                string value => new Property
                {
                    Name = property.Key,
                    Type = PropertyType.String,
                    StringValue = value,
                },
                var value => throw new ArgumentException($"A match can't report {property.Key} as {value?.GetType().Name ?? "nothing"}"),
            }
        );
}
