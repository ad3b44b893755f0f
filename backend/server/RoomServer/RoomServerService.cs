using System.Security.Cryptography;
using System.Text;
using Korvanth.Zenk.Server.Inventory;
using Korvanth.Zenk.Server.Stats;
using LeavingStatus = Korvanth.Rooms.Match.LeavingStatus;
using MatchGroup = Korvanth.Zenk.Matchmaking.Protobuf.MatchGroup;

namespace Korvanth.Zenk.Server.RoomServer;

/// <summary>
/// The reports of the room server. Only the room server can report results; other clients can only change their own data.
/// </summary>
internal sealed class RoomServerService(Backend backend)
    : Service(backend),
        IGameServerPlayerRemoteService,
        IGameServerStatsRemoteService,
        IGSClanStatsRemoteService,
        IGSMatchesRemoteService
{
    /// <summary>Anybody can open a room and end its match at once. Shorter matches are worth nothing.</summary>
    private const long ShortestMatch = 2L * 60 * 1000;

    /// <summary>Nobody can play more matches than this. Players could otherwise visit the end of each one.</summary>
    private readonly Pace _rewards = new(backend.World, 5, TimeSpan.FromMilliseconds(5 * ShortestMatch));

    public Player AuthenticatePlayer(string ticket, CancellationToken ct)
    {
        var found = Backend.Accounts.FindForMatch(ticket) ?? throw Refused.UnknownTicket;
        Backend.Bans.Refuse(found.PlayerId, found.DeviceId);
        return Backend.Players.Get(found.PlayerId);
    }

    public MatchGroup? GetFoundMatch(string matchId, CancellationToken ct) => Backend.Matchmaking.GetFound(matchId);

    public void SetPhotonGame(string playerId, PhotonGame? photonGame, CancellationToken ct) =>
        Backend.Presence.SetRoom(playerId, photonGame);

    public GetPlayersStatsResponse GetPlayersStats(GetPlayersStatsRequest request, CancellationToken ct)
    {
        var unknown = request.ApiNames.FirstOrDefault(name =>
            !Backend.StatNames.OfPlayer.ContainsKey(name) && !StatNames.OfClanMember.ContainsKey(name)
        );
        if (unknown != null)
            throw Refused.UnknownStat;
        return new GetPlayersStatsResponse
        {
            PlayersStats =
            {
                request.PlayerIds.Select(player => new PlayerStats
                {
                    PlayerId = player,
                    Stats = new Protobuf.Stats
                    {
                        SeasonId = RankedSeasons.GetId(Backend.Seasons.GetSeasonOf(player)),
                        Stat = { request.ApiNames.Select(name => new PlayerStat { Name = name, IntValue = GetStat(player, name) }) },
                    },
                }),
            },
        };
    }

    /// <summary>Contributions of members are counted for their clan. Players without a clan have none.</summary>
    private int GetStat(string player, string name) =>
        !StatNames.OfClanMember.TryGetValue(name, out var first) ? Backend.Stats.Get(player, name)
        : Backend.Clans.GetClanId(player) is not { } clan ? first
        : Backend
            .ClanStats.Describe(clan)
            .Members.Where(member => member.PlayerId == player)
            .SelectMany(member => member.Stats)
            .FirstOrDefault(stat => stat.StatId == name)
            ?.IntValue
            ?? first;

    public void StorePlayersStats(StorePlayersStatsRequest request, CancellationToken ct)
    {
        foreach (var player in request.StorePlayersStats)
        {
            var values = player.Stats.ToDictionary(stat => stat.Name, stat => stat.StoreInt);
            // Statistics of clan members are stored with the clan.
            var forClan = values.Where(stat => StatNames.OfClanMember.ContainsKey(stat.Key)).ToDictionary();
            if (forClan.Count > 0 && Backend.Clans.GetClanId(player.PlayerId) is { } clan)
                Backend.ClanStats.Store(
                    clan,
                    new Dictionary<string, int>(),
                    new Dictionary<string, IReadOnlyDictionary<string, int>> { [player.PlayerId] = forClan }
                );
            var own = values.Where(stat => !forClan.ContainsKey(stat.Key)).ToDictionary();
            if (own.Count > 0)
                Backend.Stats.Store(player.PlayerId, own);
        }
    }

    public GSGetClanStatsResponse GetClanStats(GSGetClanStatsRequest request, CancellationToken ct)
    {
        var (clan, members) = Backend.ClanStats.Describe(request.ClanId);
        return new GSGetClanStatsResponse
        {
            ClanStats = new ClanStats
            {
                ClanId = clan.ClanId,
                Stats = { clan.Stats.Where(stat => request.ClanStatIds.Count == 0 || request.ClanStatIds.Contains(stat.StatId)) },
            },
            ClanMemberStats = { members.Where(member => request.ClanMemberIds.Contains(member.PlayerId)) },
            Version = Backend.ClanStats.GetVersion(request.ClanId),
        };
    }

    /// <summary>Outdated values are refused. The room server then reads them again.</summary>
    public GSSaveClanStatsResponse SaveClanStats(GSSaveClanStatsRequest request, CancellationToken ct)
    {
        var clan = request.ClanStats?.ClanId ?? throw Refused.WrongArguments;
        if (Backend.ClanStats.GetVersion(clan) != request.Version)
            throw Refused.NewerValuesExist;
        Backend.ClanStats.Store(
            clan,
            request.ClanStats.Stats.ToDictionary(stat => stat.StatId, stat => stat.IntValue),
            request.ClanMemberStats.ToDictionary(
                member => member.PlayerId,
                IReadOnlyDictionary<string, int> (member) => member.Stats.ToDictionary(stat => stat.StatId, stat => stat.IntValue)
            )
        );
        return new GSSaveClanStatsResponse();
    }

    /// <summary>Afterwards the players who have stayed can claim their rewards for a while.</summary>
    public FinishMatchResponse FinishMatch(FinishMatchRequest request, CancellationToken ct)
    {
        var match = request.Match ?? throw Refused.WrongArguments;
        var response = new FinishMatchResponse { MatchId = match.MatchId };
        var isShort = match.FinishDate - match.StartDate < ShortestMatch;
        var stayed = GetPlayers(match).Where(HasStayed).Select(player => player.PlayerId).Distinct().ToArray();
        // Clients ask for rewards after every match. They would get what an earlier match has left.
        if (isShort)
            foreach (var player in stayed)
                Backend.Recipes.Withdraw(player);
        // A match that matchmaking has found has changed ratings, so it is always stored.
        if (!Backend.Matchmaking.Close(match.MatchId) && isShort)
            return response;
        if (match.SeasonId.Length == 0)
            match.SeasonId = RankedSeasons.GetId(Backend.Seasons.Current);
        foreach (var player in GetPlayers(match))
            Complete(player);
        foreach (var clan in match.Clans)
            Complete(clan);
        if (!Backend.Matches.Add(match) || isShort)
            return response;

        var isRanked = match.Properties.Any(property =>
            property.Name == MatchRecordKeys.GameMode && ModeNames.IsRanked(property.StringValue)
        );
        foreach (var player in stayed)
        {
            if (!_rewards.TryCount(player))
                continue;
            Backend.Experience.Allow(player, StatKeys.MostXpPerMatch);
            Db.Execute($"DELETE FROM match_reward WHERE player = {player} AND until <= {Now}");
            foreach (var kind in MatchRewards.OfEveryMatch)
                Backend.Recipes.Allow(player, kind, match.MatchId, Now + RecipeCodes.SecondsForRewards * 1000, isRanked);
        }
        return response;
    }

    // Players could otherwise enter all matches for a moment and be rewarded for each of them.
    private static bool HasStayed(MatchPlayer player) =>
        player.Properties.All(property => property.Name != MatchRecordKeys.Status || property.IntValue == (int)LeavingStatus.Stayed);

    private static IEnumerable<MatchPlayer> GetPlayers(FinishedMatch match) =>
        match.Players.Concat(match.Clans.SelectMany(clan => clan.Players));

    // A clan that has been deleted during the match keeps its reported name.
    private void Complete(MatchClan clan)
    {
        if (Backend.Clans.Find(clan.ClanId) is not { } known)
            return;
        (clan.ClanName, clan.ClanTag, clan.AvatarId) = (known.Name, known.Tag, known.AvatarId);
    }

    // Fills in what the room server does not know about the player. Guests have a name and nothing else.
    private void Complete(MatchPlayer player)
    {
        if (Backend.Players.Find(player.PlayerId) is not { } known)
            return;
        player.PlayerUid = known.Uid;
        player.AvatarId = known.AvatarId;
    }
}

/// <summary>The handshake of room servers.</summary>
internal sealed class RoomServerHandshake(Backend backend) : Service(backend), IGameServerRemoteService
{
    public void ServerHandshake(ServerHandshake handshake, CancellationToken ct)
    {
        var isKey = CryptographicOperations.FixedTimeEquals(
            Encoding.UTF8.GetBytes(handshake.ApiKey),
            Encoding.UTF8.GetBytes(Backend.Settings.ApiKey)
        );
        if (!isKey || !Backend.Caller.IsLocal && !Backend.Settings.AllowRemoteRoomServers)
            throw Refused.WrongApiKey;
        Backend.Caller.Bind(Peer.RoomServer);
    }
}
