/*
 * Gives the game access to the local player's statistics and exchanges them with the backend. Load
 * fills Stats, the getters and setters forward to that object, and StoreStats sends the changes
 * collected in it. Changes pushed by the backend arrive at the nested listener, which writes them
 * with the ToCache setters so that they are not sent back. Requests for other players or seasons
 * return separate objects, whose changes StoreStats does not send.
 */
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Stats;

/// <summary>The backend has changed some of the player's own statistics.</summary>
public sealed record OnStatsUpdatedEventArgs;

/// <summary>The local player's statistics, and access to those of other players and past seasons.</summary>
public sealed class ZenkPlayerStatsService : ZenkService<ZenkPlayerStatsService>
{
    public readonly ZenkEvent<OnStatsUpdatedEventArgs> OnStatsUpdatedEvent = new();

    private readonly PlayerStatsRemoteService _statsRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    private readonly SeasonalStatsRemoteService _seasonalStatsRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    private readonly StatsRemoteEventListener _statsRemoteEventListener;

    public ZenkPlayerStatsService() => _statsRemoteEventListener = new StatsRemoteEventListener(this);

    /// <summary>The same object from the first sign-in on.</summary>
    public ZenkPlayerStats? Stats { get; set; }

    /// <summary>
    /// Guards the forwarding members: using them before the first successful Load throws a clear
    /// error instead of a null reference.
    /// </summary>
    private ZenkPlayerStats Loaded => Stats ?? throw new ZenkPlayerStatsException("Stats are not loaded");

    public override void Load()
    {
        // Requested before anything is changed, so a failed call leaves the present statistics as
        // they are.
        var stats = _statsRemoteService.GetStats(default);
        // An existing object is refilled and not replaced. References held elsewhere stay valid,
        // and its unsent changes survive a new sign-in.
        if (Stats == null)
            Stats = new ZenkPlayerStats("", stats);
        else
            Stats.SetStats(stats);
    }

    protected override object[] Listeners => [_statsRemoteEventListener];

    public int GetIntStat(string apiName) => Loaded.GetIntStat(apiName);

    public long GetLongState(string apiName) => Loaded.GetLongStat(apiName);

    public float GetFloatStat(string apiName) => Loaded.GetFloatStat(apiName);

    public void SetIntStat(string apiName, int value) => Loaded.SetIntStat(apiName, value);

    public void SetLongState(string apiName, long value) => Loaded.SetLongState(apiName, value);

    public void SetFloatStat(string apiName, float value) => Loaded.SetFloatStat(apiName, value);

    /// <summary>
    /// Changes the local value only, so StoreStats has nothing to send for it.
    /// </summary>
    public void SetIntStatToCache(string apiName, int value) => Loaded.SetIntStatToCache(apiName, value);

    public void SetLongStateToCache(string apiName, long value) => Loaded.SetLongStatToCache(apiName, value);

    public void SetFloatStatToCache(string apiName, float value) => Loaded.SetFloatStatToCache(apiName, value);

    /// <summary>Sends all changes. After an error they remain for the next attempt.</summary>
    public Task StoreStats()
    {
        // Read on the caller's thread, so missing statistics throw at once and not through the
        // task. The worker then keeps to this object.
        var stats = Loaded;
        return ZenkApi.Async(() =>
        {
            // The same records are sent and then reset. The game may go on setting values during
            // the call, and those newer changes are kept. If the call throws, the reset is skipped
            // and everything remains unsent.
            var changes = stats.GetChanges();
            _statsRemoteService.StoreStats(changes, [], default);
            stats.ResetChanges(changes);
        });
    }

    public Task<ZenkPlayerStats> GetPlayerStatsByIdAsync(string playerId) => ZenkApi.Async(() => GetPlayerStatsById(playerId));

    /// <summary>
    /// Blocks during the request. The async variant runs the same code on a worker thread.
    /// </summary>
    public ZenkPlayerStats GetPlayerStatsById(string playerId) => new(playerId, _statsRemoteService.GetPlayerStats(playerId, default));

    public ZenkPlayerStats GetSeasonalStats(string seasonId)
    {
        var response = _seasonalStatsRemoteService.GetStatsForSeason(new GetStatsForSeasonRequest { SeasonId = seasonId }, default);
        // The response is not asked for an id, so the local player's own is used. The player must
        // therefore be loaded already.
        return new ZenkPlayerStats(ZenkPlayerService.Instance!.Player!.Id, response.Stat, seasonId);
    }

    public Task<ZenkPlayerStats> GetPlayerSeasonalStatsAsync(string playerId, string seasonId) =>
        ZenkApi.Async(() => GetPlayerSeasonalStats(playerId, seasonId));

    /// <summary>
    /// Uses a different request for the local player than for others: the own one names only the
    /// season, the other also the player.
    /// </summary>
    public ZenkPlayerStats GetPlayerSeasonalStats(string playerId, string seasonId)
    {
        if (playerId == ZenkPlayerService.Instance?.Player?.Id)
            return GetSeasonalStats(seasonId);
        var request = new GetPlayerStatsForSeasonRequest { SeasonId = seasonId, PlayerId = playerId };
        return new ZenkPlayerStats(playerId, _seasonalStatsRemoteService.GetPlayerStatsForSeason(request, default).Stat, seasonId);
    }

    public void InvokeOnStatsUpdatedEvent() => OnStatsUpdatedEvent.Invoke(new OnStatsUpdatedEventArgs());

    private sealed class StatsRemoteEventListener(ZenkPlayerStatsService service) : IPlayerStatsRemoteEventListener
    {
        public void OnStatsUpdated(PlayerStat[] updatedStats)
        {
            // Changes are applied one after another, and the event follows once for the whole
            // batch. An exception, for instance for an unknown name, ends the batch before the
            // event.
            foreach (var stat in updatedStats)
                Update(stat);
            service.InvokeOnStatsUpdatedEvent();
        }

        private void Update(PlayerStat stat)
        {
            // The type decides which value field of the message is read and which setter receives
            // it.
            switch (stat.Type)
            {
                case StatDefType.Int:
                    service.SetIntStatToCache(stat.Name, stat.IntValue);
                    break;
                case StatDefType.Long:
                    service.SetLongStateToCache(stat.Name, stat.LongValue);
                    break;
                case StatDefType.Float or StatDefType.Avgrate:
                    service.SetFloatStatToCache(stat.Name, stat.FloatValue);
                    break;
                default:
                    throw new ArgumentOutOfRangeException(nameof(stat), stat.Type, "Unknown kind of statistic");
            }
        }
    }
}
