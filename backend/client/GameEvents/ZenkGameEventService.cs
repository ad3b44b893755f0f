/*
 * Holds the current seasons and, by event id, their challenges. Load fetches both into new
 * collections and only then replaces the fields, which lookups read without a lock. Between loads
 * the held objects are changed in place: by SetGameChallengeProgress from the backend's answer, by
 * SaveChallengeDefinitionAsync, and by the listener when a pass changes. Progress and pass changes
 * also hand their rewards to ZenkInventoryService, whose Instance must exist by then. The getters
 * give out the held objects themselves, so callers see these changes.
 */
using Korvanth.Zenk.Api;
using Korvanth.Zenk.GameEvents.Events;
using Korvanth.Zenk.GameEvents.Mappers;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Inventory.Mappers;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.GameEvents;

/// <summary>The current seasons of the battle pass with the player's progress and missions.</summary>
public sealed class ZenkGameEventService : ZenkService<ZenkGameEventService>
{
    /// <summary>
    /// GetCurrentWeek adds one less than this before it divides, which rounds up: day 7 gives 13 /
    /// 7 = 1, and day 8 gives 14 / 7 = 2.
    /// </summary>
    private const int DaysOfWeek = 7;

    public readonly ZenkEvent<GamePassChangedEventArgs> GamePassChangedEvent = new();

    private readonly GameEventRemoteService _gameEventRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    private readonly GameEventRemoteEventListener _remoteEventListener;

    // Always replaced as a whole, because screens read it while it is loaded.
    private volatile ZenkGameEvent[] _gameEvents = [];
    /// <summary>
    /// After a load it has a key for each loaded event, even for one without challenges.
    /// </summary>
    private volatile Dictionary<string, ZenkGameChallenge[]> _gameChallenges = [];

    public ZenkGameEventService() => _remoteEventListener = new GameEventRemoteEventListener(this);

    public override void Load()
    {
        // Everything goes into local variables first. If a request fails, both fields keep the
        // result of the last load.
        var events = GameEventMapper.Instance.ToOriginalArray(_gameEventRemoteService.GetPlayerCurrentGameEvents(default).GameEvents);
        var challenges = new Dictionary<string, ZenkGameChallenge[]>();
        foreach (var gameEvent in events)
        {
            var request = new GetCurrentChallengesRequest { GameEventId = gameEvent.Id, Completed = true };
            // One request per event. Add throws if the backend lists the same event id twice.
            challenges.Add(gameEvent.Id, ToOriginal(_gameEventRemoteService.GetCurrentChallenges(request, default).Challenges));
        }
        (_gameEvents, _gameChallenges) = (events, challenges);
    }

    protected override object[] Listeners => [_remoteEventListener];

    public ZenkGameEvent[] GetGameEvents() => _gameEvents;

    /// <summary>By event id.</summary>
    public Dictionary<string, ZenkGameChallenge[]> GetGameChallenges() => _gameChallenges;

    /// <summary>
    /// Throws a KeyNotFoundException for an event that isn't loaded, so before the first load for
    /// any id.
    /// </summary>
    public ZenkGameChallenge[] GetGameChallenges(string gameEventId) => _gameChallenges[gameEventId];

    public ZenkGameChallenge[] GetGameChallenges(string gameEventId, string type) =>
        Array.FindAll(GetGameChallenges(gameEventId), challenge => challenge.Type == type);

    public ZenkGameEvent? GetGameEvent(string gameEventId) => Array.Find(_gameEvents, gameEvent => gameEvent.Id == gameEventId);

    /// <summary>
    /// Searches the passes of all loaded events, so the caller needs no event id. Null if there is
    /// no match.
    /// </summary>
    public ZenkGamePass? GetGamePass(string gamePassId) =>
        _gameEvents.SelectMany(gameEvent => gameEvent.GamePasses).FirstOrDefault(pass => pass.Id == gamePassId);

    /// <summary>
    /// An unknown challenge gives null, but an unknown event throws, as in the lookup it uses.
    /// </summary>
    public ZenkGameChallenge? GetGameChallenge(string gameEventId, string gameChallengeId) =>
        Array.Find(GetGameChallenges(gameEventId), challenge => challenge.Id == gameChallengeId);

    /// <summary>
    /// The event must be loaded. An unknown id ends in a NullReferenceException, here and in
    /// GetCurrentWeek.
    /// </summary>
    public int GetCurrentDay(string gameEventId) => GetGameEvent(gameEventId)!.CurrentDay;

    /// <summary>Days 1 to 7 are week 1.</summary>
    public int GetCurrentWeek(string gameEventId) => (GetCurrentDay(gameEventId) + DaysOfWeek - 1) / DaysOfWeek;

    public Task<ZenkGameChallenge[]> GetAllGameChallengesAsync(string gameEventId) =>
        ZenkApi.Async(() => GetAllGameChallenges(gameEventId));

    /// <summary>
    /// Asks the backend on the calling thread each time. The result consists of new objects and
    /// isn't kept, so later progress doesn't show in it.
    /// </summary>
    public ZenkGameChallenge[] GetAllGameChallenges(string gameEventId) =>
        ToOriginal(_gameEventRemoteService.GetAllChallenges(new GetAllChallengesRequest { GameEventId = gameEventId }, default).Challenges);

    /// <param name="points">The total progress, not the difference.</param>
    public Task SetGameChallengeProgressAsync(string gameEventId, string gameChallengeId, int points) =>
        ZenkApi.Async(() => SetGameChallengeProgress(gameEventId, gameChallengeId, points));

    /// <inheritdoc cref="SetGameChallengeProgressAsync"/>
    public void SetGameChallengeProgress(string gameEventId, string gameChallengeId, int points)
    {
        // The backend only gets the challenge id. The event id serves to find the local objects
        // below.
        var request = new ProgressChallengeRequest { GameEventChallengeId = gameChallengeId, Points = points };
        var response = ProgressChallengeResponseMapper.Instance.ToOriginal(_gameEventRemoteService.SetChallengeProgress(request, default));

        // Points and levels are taken over only when the mission is completed. They are totals
        // that replace the old values: with 90 points before and 120 in the answer, the season has
        // 120.
        if (response.Completed && GetGameEvent(gameEventId) is { } gameEvent)
        {
            gameEvent.Points = response.EventPoints;
            foreach (var (id, level) in response.Levels)
                if (GetGamePass(id) is { } pass)
                    pass.CurrentLevel = level;
        }
        // Done for unfinished missions too, so that partial progress shows without a new load.
        if (GetGameChallenge(gameEventId, gameChallengeId) is { } challenge)
            challenge.CurrentPoints = response.ChallengePoints;

        // The rewards of the mission and of the season are collected in one set of operations and
        // applied together.
        var ops = ZenkInventoryService.Instance!.CreateInventoryOps();
        ops.Add(response.ChallengeRewardCurrencies, response.ChallengeRewardInventoryItems);
        ops.Add(response.EventRewardCurrencies, response.EventRewardInventoryItems);
        ops.Apply();
    }

    /// <summary>Changes a mission for all players. The backend only accepts it from testers.</summary>
    public Task SaveChallengeDefinitionAsync(string code, string action, int targetPoints) =>
        ZenkApi.Async(() =>
        {
            // Sent first, so that the loaded missions stay unchanged if the backend refuses.
            _gameEventRemoteService.SaveChallenge2(code, action, targetPoints, default);
            // Several events can have a mission with this code, so each match is changed.
            foreach (
                var challenge in _gameChallenges.Values.SelectMany(challenges => challenges).Where(challenge => challenge.Code == code)
            )
                (challenge.Action, challenge.TargetPoints) = (action, targetPoints);
        });

    private static ZenkGameChallenge[] ToOriginal(IEnumerable<CurrentChallenge> challenges) =>
        GameChallengeMapper.Instance.ToOriginalArray(challenges);

    private sealed class GameEventRemoteEventListener(ZenkGameEventService service) : IGameEventRemoteEventListener
    {
        public void OnGamePassChanged(OnGamePassChangedEvent gamePassChangedEvent)
        {
            var e = gamePassChangedEvent;
            // A season that isn't loaded has no objects to update, so the event ends here.
            if (service.GetGameEvent(e.EventId) is not { } gameEvent)
                return;
            gameEvent.Points = e.Points;
            // A pass that is missing from the message keeps its level.
            foreach (var pass in gameEvent.GamePasses)
                if (e.Levels.TryGetValue(pass.Id, out var level))
                    pass.CurrentLevel = level;

            // An empty reward replaces a missing one, so the code below needs no null checks and
            // the event carries empty arrays.
            var reward = e.Reward ?? new GivenReward();
            var ops = ZenkInventoryService.Instance!.CreateInventoryOps();
            ops.Add(
                CurrencyAmountMapper.Instance.ToOriginalArray(reward.Currencies),
                InventoryItemMapper.Instance.ToOriginalArray(reward.Items)
            );
            ops.Apply();
            // Raised last, so that handlers find the new points and levels and the rewards already
            // applied. Levels and rewards are copied into new collections for them.
            service.GamePassChangedEvent.Invoke(
                new GamePassChangedEventArgs
                {
                    EventId = e.EventId,
                    Points = e.Points,
                    Levels = new(e.Levels),
                    RewardCurrencies = [.. reward.Currencies],
                    RewardInventoryItems = [.. reward.Items],
                }
            );
        }
    }
}
