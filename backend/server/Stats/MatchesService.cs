/*
 * Keeps records of finished matches and serves them by match, player or clan. Add takes a reported
 * match, refuses malformed ones through Check, stores the record once in match and indexes it in
 * match_of under each player and clan concerned, then notifies them. The reading methods go
 * through Find for one id, or through Get, which pages over that index. The three property tables
 * at the top decide which property names and types a record may carry.
 */
using MatchType = Korvanth.Zenk.Protobuf.MatchType;

namespace Korvanth.Zenk.Server.Stats;

/// <summary>Finished matches to look back on.</summary>
internal sealed class MatchesService(Backend backend) : Service(backend), IMatchesRemoteService
{
    // One invalid record would make the client's whole list fail, so only these properties are stored.
    private static readonly Dictionary<string, PropertyType> _ofMatch = new()
    {
        [MatchRecordKeys.LevelName] = PropertyType.String,
        [MatchRecordKeys.GameMode] = PropertyType.String,
        [MatchRecordKeys.WinTeam] = PropertyType.Int,
        [MatchRecordKeys.TrScore] = PropertyType.Int,
        [MatchRecordKeys.CtScore] = PropertyType.Int,
        [MatchRecordKeys.IsGiveUp] = PropertyType.Boolean,
    };

    /// <summary>
    /// Applies to players listed directly in a match and to those listed inside its clans.
    /// </summary>
    private static readonly Dictionary<string, PropertyType> _ofPlayer = new()
    {
        [MatchRecordKeys.LobbyId] = PropertyType.String,
        [MatchRecordKeys.Team] = PropertyType.Int,
        [MatchRecordKeys.Score] = PropertyType.Int,
        [MatchRecordKeys.Kills] = PropertyType.Int,
        [MatchRecordKeys.Deaths] = PropertyType.Int,
        [MatchRecordKeys.Assists] = PropertyType.Int,
        [MatchRecordKeys.Mvp] = PropertyType.Int,
        [MatchRecordKeys.Ping] = PropertyType.Int,
        [MatchRecordKeys.Rank] = PropertyType.Int,
        [MatchRecordKeys.Mmr] = PropertyType.Int,
        [MatchRecordKeys.DeltaMmr] = PropertyType.Int,
        [MatchRecordKeys.Status] = PropertyType.Int,
    };

    /// <summary>
    /// Check also compares the Team values of the clans, so that key must stay here for clan
    /// battles to be accepted.
    /// </summary>
    private static readonly Dictionary<string, PropertyType> _ofClan = new()
    {
        [MatchRecordKeys.Team] = PropertyType.Int,
        [MatchRecordKeys.Rank] = PropertyType.Int,
        [MatchRecordKeys.DeltaMmr] = PropertyType.Int,
    };

    public GetMatchResponse GetMatch(GetMatchRequest request, CancellationToken ct) =>
        new() { Match = Find(request.MatchId) ?? throw Refused.UnknownMatch };

    /// <summary>
    /// Each kind is looked up separately with a page of one. If there is none, the field stays
    /// null.
    /// </summary>
    public GetCurrentPlayerLastMatchResponse GetCurrentPlayerLastMatch(GetCurrentPlayerLastMatchRequest request, CancellationToken ct) =>
        new() { PlayerMatch = Get(Me, isBattle: false, 0, 1).FirstOrDefault(), ClanMatch = Get(Me, isBattle: true, 0, 1).FirstOrDefault() };

    public GetPlayerMatchesResponse GetPlayerMatches(GetPlayerMatchesRequest request, CancellationToken ct) =>
        new() { Matches = { Get(request.PlayerId, isBattle: false, request.Offset) } };

    public GetClanMatchesResponse GetClanMatches(GetClanMatchesRequest request, CancellationToken ct) =>
        new() { Matches = { Get(request.ClanId, isBattle: true, request.Offset) } };

    /// <summary>Stores a match and notifies its players. Returns false if it is already stored.</summary>
    public bool Add(FinishedMatch match)
    {
        // An empty id is refused first, since the id is what tells matches apart.
        if (match.MatchId.Length == 0)
            throw Refused.OutOfRange;
        // Reporting a match again has no effect: the first record stays, and no second event is
        // sent. This comes before Check, so even a malformed repeat just returns false.
        if (Find(match.MatchId) != null)
            return false;
        // Nothing is written until the whole record has passed, so a refused match leaves no rows.
        Check(match);
        Db.Execute($"INSERT INTO match VALUES ({match.MatchId}, {match.FinishDate}, {match})");

        var isBattle = match.MatchType == MatchType.ClanBattle;
        // Check has made sure that only one of the two lists is filled, so joining them gives the
        // players of either kind of match.
        var players = match.Players.Concat(match.Clans.SelectMany(clan => clan.Players)).Select(player => player.PlayerId).ToArray();
        // Players and clans share the subject column, so the same query serves both. Distinct
        // prevents a second row for a player who is listed in both clans.
        foreach (var subject in players.Concat(match.Clans.Select(clan => clan.ClanId)).Distinct())
            Db.Execute($"INSERT INTO match_of VALUES ({subject}, {isBattle}, {match.FinishDate}, {match.MatchId})");
        // In a clan battle, the current members of both clans are told, even those who didn't
        // play. Otherwise only the players are.
        var concerned = isBattle ? match.Clans.SelectMany(clan => Backend.Clans.GetMembers(clan.ClanId)) : players;
        To<IMatchesRemoteEventListener>(concerned.Distinct()).OnMatchFinished(new OnMatchFinishedEvent { Match = match });
        return true;
    }

    private FinishedMatch? Find(string id) => Db.First($"SELECT record FROM match WHERE id = {id}", row => row.Message<FinishedMatch>(0));

    /// <summary>
    /// A negative start counts as 0. Without an offset, both start and length are 0.
    /// </summary>
    private IEnumerable<FinishedMatch> Get(string subject, bool isBattle, Offset? offset) =>
        Get(subject, isBattle, Math.Max(0, offset?.Offset_ ?? 0), offset?.Length ?? 0);

    private IEnumerable<FinishedMatch> Get(string subject, bool isBattle, int from, int count)
    {
        PageStart(0, count);
        // Newest matches come first. The id settles equal finish times, so that pages neither
        // repeat nor skip a match while no new one arrives.
        return Db.All(
            $"""
            SELECT record FROM match_of JOIN match ON id = match
            WHERE subject = {subject} AND battle = {isBattle} ORDER BY match_of.finished DESC, id LIMIT {count} OFFSET {from}
            """,
            row => row.Message<FinishedMatch>(0)
        );
    }

    private static void Check(FinishedMatch match)
    {
        var isBattle = match.MatchType == MatchType.ClanBattle;
        // A clan battle has exactly two clans and no direct players; other matches have at least
        // one player and no clans. The last condition wants different teams: clans with teams 1
        // and 1 give one distinct value for two clans and are refused, as are two clans that both
        // lack a team. Without clans it compares 0 with 0 and holds.
        var isSound =
            (int)match.State is >= 0 and <= 2
            && (isBattle ? match.Players.Count == 0 && match.Clans.Count == 2 : match.Players.Count > 0 && match.Clans.Count == 0)
            && match.Players.Select(player => player.PlayerId).Distinct().Count() == match.Players.Count
            && match.Clans.Select(clan => clan.ClanId).Distinct().Count() == match.Clans.Count
            && AreKnown(match.Properties, _ofMatch)
            && match.Players.Concat(match.Clans.SelectMany(clan => clan.Players)).All(player => AreKnown(player.Properties, _ofPlayer))
            && match.Clans.All(clan => AreKnown(clan.Properties, _ofClan))
            && match
                .Clans.Select(clan => clan.Properties.FirstOrDefault(property => property.Name == MatchRecordKeys.Team)?.IntValue)
                .Distinct()
                .Count() == match.Clans.Count;
        if (!isSound)
            throw Refused.OutOfRange;
    }

    /// <summary>
    /// Properties may be missing, but none may be unknown, of another type than listed, or given
    /// twice.
    /// </summary>
    private static bool AreKnown(IReadOnlyCollection<Property> properties, Dictionary<string, PropertyType> known) =>
        properties.All(property => known.TryGetValue(property.Name, out var type) && type == property.Type)
        && properties.Select(property => property.Name).Distinct().Count() == properties.Count;
}
