using Korvanth.RpcSupport;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Missions.Configuration;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk;
using Korvanth.Zenk.Api.Exceptions;
using Korvanth.Zenk.GameEvents;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Missions;

/// <summary>
/// The present season: what the backend tells of it, with the look that the game gives it. It notices when a new day brings other
/// missions, or another season, and it keeps the player's progress until the backend has it.
/// </summary>
public sealed class GameEventManager : Singleton<GameEventManager>
{
    private const long Day = 24 * 60 * 60 * 1000;
    private const long ReloadPause = 60 * 1000;
    private const int StoreAttempts = 3;
    private const int StorePauseMs = 1000;

    /// <summary>Seconds that a player who closes the game waits for a silent backend.</summary>
    private const int LongestFlush = 3;

    private static readonly Log _log = Log.GetLogger(typeof(GameEventManager));

    private readonly Dictionary<string, (GameMission Mission, int Points)> _unsaved = [];
    private GameEventDefinition[] _definitions = [];
    private bool _isStoring;
    private long _nextReload;

    /// <summary>A day has begun, or another season.</summary>
    public event Action? Changed;

    protected override void Initialize()
    {
        SceneObject.KeepAcrossScenes();
        _definitions = ResourceLoader.LoadAll<GameEventDefinition>("GameEvents");
    }

    private static ZenkGameEventService Service => ZenkGameEventService.Instance!;

    // The service replaces its records whenever it loads, so nothing of them is kept here.
    private (GameEventDefinition Definition, ZenkGameEvent Event)? Find()
    {
        if (!ZenkPlayerApi.IsInitialized || ZenkGameEventService.Instance == null)
            return null;
        foreach (var definition in _definitions)
        foreach (var running in Service.GetGameEvents())
            // An event without a free pass has nothing to show.
            if (running.Code == definition.Code && running.GamePasses.Any(pass => pass.KeyItemDefinitionId == 0))
                return (definition, running);
        return null;
    }

    private (GameEventDefinition Definition, ZenkGameEvent Event) Current =>
        Find() ?? throw new InvalidOperationException("GameEvent not found");

    public bool HasGameEvent() => Find() != null;

    public ZenkGameEvent GetGameEvent() => Current.Event;

    public GameEventDefinition GetDefinition() => Current.Definition;

    // ---- passes and levels ----

    public ZenkGamePass GetFreePass() => GetGameEvent().GamePasses.First(pass => pass.KeyItemDefinitionId == 0);

    /// <summary>The free pass in a season without a gold one.</summary>
    public ZenkGamePass GetGoldPass()
    {
        var (definition, running) = Current;
        return Array.Find(running.GamePasses, pass => pass.KeyItemDefinitionId == (int)definition.GoldPass) ?? GetFreePass();
    }

    public int GetPoints() => GetGameEvent().Points;

    public int GetDaysLeft() => GetGameEvent().DaysLeft;

    public int GetCurrentDay() => Service.GetCurrentDay(GetGameEvent().Id);

    public int GetCurrentWeek() => Service.GetCurrentWeek(GetGameEvent().Id);

    /// <summary>Both passes share it.</summary>
    public int GetCurrentLevel() => GetGameEvent().GamePasses[0].CurrentLevel;

    public ZenkGamePassLevel? GetCurrentFreeLevel() => GetFreePass().GetGamePassLevel(GetCurrentLevel());

    public ZenkGamePassLevel? GetCurrentGoldLevel() => GetGoldPass() is var pass ? pass.GetGamePassLevel(pass.CurrentLevel) : null;

    /// <summary>None at the top.</summary>
    public ZenkGamePassLevel? GetNextLevel() => GetFreePass().GetGamePassLevel(GetCurrentLevel() + 1);

    public int GetLastLevel() => GetFreePass().GamePassLevels is [.., var last] ? last.Level : 0;

    public bool IsMaxLevel() => GetCurrentLevel() >= GetLastLevel();

    public bool CanBuyLevels(int count) => GetLastLevel() >= GetCurrentLevel() + count;

    public bool IsGoldPassOwned() => IsOwned(GetGoldPass().KeyItemDefinitionId);

    /// <summary>Some missions are only for owners of the gold pass.</summary>
    public bool IsUnlocked(ZenkGameChallenge challenge) => challenge.KeyItemDefinitionId < 1 || IsOwned(challenge.KeyItemDefinitionId);

    private static bool IsOwned(int keyItem) => InventoryManager.Instance.HasAnyInventoryItem((InventoryId)keyItem);

    /// <summary>The next level that gives something. At the top, the last one.</summary>
    public ZenkGamePassLevel? GetNextRewardLevel(bool gold)
    {
        var (pass, found) = gold ? (GetGoldPass(), GetCurrentGoldLevel()) : (GetFreePass(), GetCurrentFreeLevel());
        for (var number = GetCurrentLevel() + 1; pass.GetGamePassLevel(number) is { } level; number++)
        {
            found = level;
            if (!level.Reward.IsEmpty)
                break;
        }
        return found;
    }

    /// <summary>Null if the reward's item has its own picture.</summary>
    public BattlePassRewardDefinition? GetRewardDefinition(ZenkGamePassLevel level) =>
        Array.Find(GetDefinition().ItemDefinitions, entry => IsPictureOf(entry, level.Reward));

    private static bool IsPictureOf(BattlePassRewardDefinition entry, ZenkRewardInfo reward) =>
        reward switch
        {
            { Currencies: [var money, ..] } => entry.CurrencyReward?.Accepts(money.CurrencyId, money.Value) == true,
            { Items: [var item, ..] } => (int)entry.ItemReward == item.ItemDefinitionId,
            { Recipes: [var recipe, ..] } => entry.ReceiptReward == recipe.Recipe,
            _ => false,
        };

    // ---- missions ----

    public ZenkGameChallenge[] GetWeeklyChallenges() => Service.GetGameChallenges(GetGameEvent().Id, "W");

    /// <summary>Today's.</summary>
    public ZenkGameChallenge[] GetDailyChallenges() => Service.GetGameChallenges(GetGameEvent().Id, "D");

    public ZenkGameChallenge[] GetWeekMissions(int week) =>
        Array.FindAll(GetWeeklyChallenges(), challenge => challenge.DayRange!.From + 6 == week * 7);

    public ZenkGameChallenge[] GetAllChallenges() => Service.GetAllGameChallenges(GetGameEvent().Id);

    // ---- a new day ----

    protected override void OnFrame()
    {
        var now = TimeUtils.GetUnixTimeMilliseconds();
        if (now < _nextReload)
            return;
        _nextReload = now + ReloadPause;
        if (Find() is var (_, running) && now >= running.DateSince + running.CurrentDay * Day)
            Reload();
    }

    private async void Reload()
    {
        if (!ZenkPlayerApi.Instance.IsConnectedAndReady)
            return;
        var (service, inventory) = (Service, ZenkInventoryService.Instance!);
        try
        {
            await ZenkApi.Async(() =>
            {
                service.Load();
                // A season takes its gold pass with it.
                inventory.Load();
            });
            if (this != null)
                Changed?.Invoke();
        }
        catch (Exception failure)
        {
            _log.Warning(failure);
        }
    }

    // ---- progress ----

    /// <summary>
    /// Sends the mission's points as they are now, also after the match, and after a connection that was lost has come back. Each mission
    /// is under way only once, so that nothing can be paid twice.
    /// </summary>
    public void StoreProgress(GameMission mission)
    {
        if (mission.IsSaved)
            return;
        _unsaved[mission.Id] = (mission, mission.CurrentPoints);
        // Screens and the next match go on from there at once.
        if (Service.GetGameEvent(mission.EventId) != null && Service.GetGameChallenge(mission.EventId, mission.Id) is { } challenge)
            challenge.CurrentPoints = mission.CurrentPoints;
        if (!_isStoring)
            StoreAll();
    }

    private async void StoreAll()
    {
        _isStoring = true;
        for (var attempt = 1; this != null && _unsaved.Count > 0; )
        {
            var (mission, points) = _unsaved.Values.First();
            if (await TryStore(mission, points) is not { } isSettled)
            {
                await Task.Delay(TimeSpan.FromMilliseconds(StorePauseMs), App.Current.Clock);
                continue;
            }
            if (!isSettled && attempt++ < StoreAttempts)
                continue;
            attempt = 1;
            // More may have been counted meanwhile.
            if (_unsaved.TryGetValue(mission.Id, out var latest) && latest.Points == points)
                _unsaved.Remove(mission.Id);
        }
        _isStoring = false;
    }

    /// <returns>False if the backend refuses, null if it can't be reached.</returns>
    private static async Task<bool?> TryStore(GameMission mission, int points)
    {
        if (!ZenkPlayerApi.IsInitialized || !ZenkPlayerApi.Instance.IsConnectedAndReady)
            return null;
        try
        {
            await Service.SetGameChallengeProgressAsync(mission.EventId, mission.Id, points);
            mission.IsSaved = mission.IsCompleted;
            return true;
        }
        catch (ChallengeAlreadyCompletedRpcException)
        {
            // It had arrived before the connection broke.
            return mission.IsSaved = true;
        }
        catch (ConnectionFailedException failure)
        {
            _log.Debug(failure);
            return null;
        }
        catch (Exception failure)
        {
            _log.Warning(failure);
            return false;
        }
    }

    /// <summary>The game ends: the last chance for what the backend doesn't have yet.</summary>
    public void Flush()
    {
        var waiting = _unsaved.Values.ToArray();
        _unsaved.Clear();
        if (waiting.Length == 0 || !ZenkPlayerApi.Instance.IsConnectedAndReady)
            return;
        var service = Service;
        Task.Run(() => Array.ForEach(waiting, last => Send(service, last.Mission, last.Points))).Wait(TimeSpan.FromSeconds(LongestFlush));
    }

    private static void Send(ZenkGameEventService service, GameMission mission, int points)
    {
        try
        {
            service.SetGameChallengeProgress(mission.EventId, mission.Id, points);
        }
        catch (ChallengeAlreadyCompletedRpcException)
        {
            // It was on its way when the game ended.
        }
        catch (Exception failure)
        {
            _log.Warning(failure);
        }
    }
}
