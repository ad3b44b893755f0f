/*
 * Reads and writes the statistics of players, kept in stat as one row per player, season and name.
 * Answers list the names in StatNames.OfPlayer, with initial values where no row exists. Clients
 * write through StoreStats, which refuses ranked names and lets Experience limit the level; Store
 * takes ranked values too and notifies the player. Both write with Set, which works on the
 * player's own season, not on the backend's current one.
 */
namespace Korvanth.Zenk.Server.Stats;

/// <summary>
/// Players' statistics. A client counts those of its own player and stores the totals. Only the room server can change the ranked ones.
/// </summary>
internal sealed class StatsService(Backend backend) : Service(backend), IPlayerStatsRemoteService, ISeasonalStatsRemoteService
{
    public Protobuf.Stats GetStats(CancellationToken ct) => Describe(Me);

    public Protobuf.Stats GetPlayerStats(string playerId, CancellationToken ct) => Describe(playerId);

    /// <summary>The client always sends an empty list of achievements, which must not delete any.</summary>
    public void StoreStats(StorePlayerStat[] storeStats, StoreAchievement[] storeAchievements, CancellationToken ct)
    {
        // All names are checked before the first write, so one bad name means that nothing of the
        // request is stored.
        foreach (var stat in storeStats)
        {
            if (!Backend.StatNames.OfPlayer.ContainsKey(stat.Name))
                throw With(Refused.UnknownStat, (FailureParameters.StatId, stat.Name));
            if (StatNames.IsRanked(stat.Name))
                throw With(
                    Refused.NotYourStat,
                    (FailureParameters.StatId, stat.Name),
                    (FailureParameters.OwnerExpected, "GAME_SERVER"),
                    (FailureParameters.OwnerActual, "CLIENT")
                );
        }
        // If a name is sent twice, the first value counts. Without DistinctBy, ToDictionary would
        // throw.
        var values = storeStats.DistinctBy(stat => stat.Name).ToDictionary(stat => stat.Name, stat => stat.StoreInt);
        // Cut changes the dictionary in place and compares it with the stored level, so it must
        // run before the writes. If only the level or only its experience was sent, it adds the
        // other.
        Backend.Experience.Cut(Me, values);
        foreach (var (name, value) in values)
            Set(Me, name, value);
    }

    public GetPlayerStatsForSeasonResponse GetStatsForSeason(GetStatsForSeasonRequest request, CancellationToken ct) =>
        Describe(Me, request.SeasonId);

    public GetPlayerStatsForSeasonResponse GetPlayerStatsForSeason(GetPlayerStatsForSeasonRequest request, CancellationToken ct) =>
        Describe(request.PlayerId, request.SeasonId);

    public int Get(string player, string name) => Get(player, Backend.Seasons.GetSeasonOf(player), name);

    /// <summary>
    /// The nullable cast tells a missing row from a stored 0; only the former gives the initial
    /// value. An unknown name without a row throws.
    /// </summary>
    public int Get(string player, int season, string name) =>
        Db.First($"SELECT value FROM stat WHERE player = {player} AND season = {season} AND name = {name}", row => (int?)row.Int(0))
        ?? Backend.StatNames.OfPlayer[name];

    /// <summary>
    /// The season comes from the player's row, so Seasons.Advance must update that row before it
    /// sets values for the new season. For an unknown player, the SELECT is empty and nothing is
    /// stored.
    /// </summary>
    public void Set(string player, string name, int value) =>
        Db.Execute($"INSERT OR REPLACE INTO stat SELECT id, season, {name}, {value} FROM player WHERE id = {player}");

    /// <summary>Stores values from the room server and notifies the player's client.</summary>
    public void Store(string player, IReadOnlyDictionary<string, int> values)
    {
        // Ranked names are accepted here, unlike in StoreStats. Unknown ones are refused.
        foreach (var (name, value) in values)
            Set(
                player,
                Backend.StatNames.OfPlayer.ContainsKey(name) ? name : throw With(Refused.UnknownStat, (FailureParameters.StatId, name)),
                value
            );
        To<IPlayerStatsRemoteEventListener>(player).OnStatsUpdated([.. values.Select(stat => Describe(stat.Key, stat.Value))]);
    }

    private Protobuf.Stats Describe(string player)
    {
        var season = Backend.Seasons.GetSeasonOf(player);
        // Seasons count from 1, so 0 stands for a player who wasn't found.
        if (season == 0)
            throw Refused.UnknownPlayer;
        return new Protobuf.Stats { SeasonId = RankedSeasons.GetId(season), Stat = { Describe(player, season, isPlayed: true) } };
    }

    private GetPlayerStatsForSeasonResponse Describe(string player, string seasonId)
    {
        // An invalid id becomes 0 and isn't refused.
        var season = Seasons.Parse(seasonId);
        // The player's present season counts as played even without rows, so new players see
        // initial values.
        var isPlayed =
            season == Backend.Seasons.GetSeasonOf(player) || Db.Any($"SELECT 1 FROM stat WHERE player = {player} AND season = {season}");
        return new GetPlayerStatsForSeasonResponse { Stat = { Describe(player, season, isPlayed) } };
    }

    private IEnumerable<PlayerStat> Describe(string player, int season, bool isPlayed)
    {
        var values = Db.All($"SELECT name, value FROM stat WHERE player = {player} AND season = {season}", row => (row.Text(0), row.Int(1)))
            .ToDictionary();
        // In a season that wasn't played, positive initial values are lowered to 0 and negative
        // ones stay: 500 would be answered as 0, but -1 as -1. This keeps a starting rating from
        // looking like a result.
        return Backend.StatNames.OfPlayer.Select(stat =>
            Describe(
                stat.Key,
                values.TryGetValue(stat.Key, out var value) ? value
                    : isPlayed ? stat.Value
                    : Math.Min(0, stat.Value)
            )
        );
    }

    private static PlayerStat Describe(string name, int value) => new() { Name = name, IntValue = value };

    /// <summary>
    /// Returns the exception so that callers can fill and throw it in one expression.
    /// </summary>
    private static RpcException With(RpcException refusal, params (string, string)[] parameters)
    {
        refusal.Parameters = parameters.ToDictionary();
        return refusal;
    }
}
