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
/// Knows the current season, and sends the player's progress in missions to the backend. It also notices when a new day or a new season
/// begins, and then loads the new missions.
/// </summary>
public sealed class GameEventManager : Singleton<GameEventManager>
{
    private const long Day = 24 * 60 * 60 * 1000;
    private const long ReloadPause = 60 * 1000;
    private const int StoreAttempts = 3;
    private const int StorePauseMs = 1000;

    /// <summary>How long closing the game waits for the backend, in seconds.</summary>
    private const int LongestFlush = 3;

    private static readonly Log _log = Log.GetLogger(nameof(GameEventManager));

    // The last number is what the backend knows.
    private readonly Dictionary<string, (GameMission Mission, int Points, int Stored)> _unsaved = [];
    private GameEventDefinition[] _definitions = [];
    private bool _isStoring;
    private long _nextReload;

    /// <summary>Raised when a new day or a new season has begun.</summary>
    public event Action? Changed;

    protected override void Initialize()
    {
        SceneObject.KeepAcrossScenes();
        _definitions = ResourceLoader.LoadAll<GameEventDefinition>("GameEvents");
    }

    private static ZenkGameEventService Service => ZenkGameEventService.Instance!;

    // Search for the event each time, because the service replaces its objects when it reloads them.
    private (GameEventDefinition Definition, ZenkGameEvent Event)? Find()
    {
        if (!ZenkPlayerApi.IsInitialized || ZenkGameEventService.Instance == null)
            return null;
        foreach (var definition in _definitions)
        foreach (var running in Service.GetGameEvents())
            // Ignore events without a free pass.
            if (running.Code == definition.Code && running.GamePasses.Any(pass => pass.KeyItemDefinitionId == 0))
                return (definition, running);
        return null;
    }

    private (GameEventDefinition Definition, ZenkGameEvent Event) Current =>
        Find() ?? throw new InvalidOperationException("GameEvent not found");

    public bool HasGameEvent() => Find() != null;

    public ZenkGameEvent GetGameEvent() => Current.Event;

    public GameEventDefinition GetDefinition() => Current.Definition;

    public ZenkGamePass GetFreePass() => GetGameEvent().GamePasses.First(pass => pass.KeyItemDefinitionId == 0);

    /// <summary>Returns the free pass if the season has no gold pass.</summary>
    public ZenkGamePass GetGoldPass()
    {
        var (definition, running) = Current;
        return Array.Find(running.GamePasses, pass => pass.KeyItemDefinitionId == (int)definition.GoldPass) ?? GetFreePass();
    }

    public int GetPoints() => GetGameEvent().Points;

    public int GetDaysLeft() => GetGameEvent().DaysLeft;

    public int GetCurrentDay() => Service.GetCurrentDay(GetGameEvent().Id);

    // A computer's clock may be behind the start of the season.
    public int GetCurrentWeek() => Math.Max(1, Service.GetCurrentWeek(GetGameEvent().Id));

    /// <summary>Returns the player's level, which is the same for both passes.</summary>
    public int GetCurrentLevel() => GetGameEvent().GamePasses[0].CurrentLevel;

    public ZenkGamePassLevel? GetCurrentFreeLevel() => GetFreePass().GetGamePassLevel(GetCurrentLevel());

    public ZenkGamePassLevel? GetCurrentGoldLevel() => GetGoldPass() is var pass ? pass.GetGamePassLevel(pass.CurrentLevel) : null;

    /// <summary>Returns null if the player has reached the last level.</summary>
    public ZenkGamePassLevel? GetNextLevel() => GetFreePass().GetGamePassLevel(GetCurrentLevel() + 1);

    public int GetLastLevel() => GetFreePass().GamePassLevels is [.., var last] ? last.Level : 0;

    public bool IsMaxLevel() => GetCurrentLevel() >= GetLastLevel();

    public bool CanBuyLevels(int count) => GetLastLevel() >= GetCurrentLevel() + count;

    public bool IsGoldPassOwned() => IsOwned(GetGoldPass().KeyItemDefinitionId);

    /// <summary>False for a mission that needs the gold pass if the player does not have it.</summary>
    public bool IsUnlocked(ZenkGameChallenge challenge) => challenge.KeyItemDefinitionId < 1 || IsOwned(challenge.KeyItemDefinitionId);

    private static bool IsOwned(int keyItem) => InventoryManager.Instance.HasAnyInventoryItem((InventoryId)keyItem);

    /// <summary>Returns the next level with a reward, or the last level if there is none.</summary>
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

    /// <summary>Returns the season's picture for a reward. Null if the picture of the item should be used.</summary>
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

    public ZenkGameChallenge[] GetWeeklyChallenges() => Service.GetGameChallenges(GetGameEvent().Id, "W");

    /// <summary>Returns the missions of the current day.</summary>
    public ZenkGameChallenge[] GetDailyChallenges() => Service.GetGameChallenges(GetGameEvent().Id, "D");

    public ZenkGameChallenge[] GetWeekMissions(int week) =>
        Array.FindAll(GetWeeklyChallenges(), challenge => challenge.DayRange!.From + 6 == week * 7);

    public ZenkGameChallenge[] GetAllChallenges() => Service.GetAllGameChallenges(GetGameEvent().Id);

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
                // The gold pass disappears from the inventory when its season ends.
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

    /// <summary>
    /// Sends the mission's points to the backend. If the connection is lost, they are sent later, even after the match. Only one request runs
    /// at a time, so that a reward is never given twice.
    /// </summary>
    public void StoreProgress(GameMission mission)
    {
        if (mission.IsSaved)
            return;
        var known = FindChallenge(mission);
        var stored = _unsaved.TryGetValue(mission.Id, out var waiting) ? waiting.Stored : known?.CurrentPoints ?? 0;
        _unsaved[mission.Id] = (mission, mission.CurrentPoints, stored);
        // Update the local object too, so that screens and the next match use the new points at once.
        if (known != null)
            known.CurrentPoints = mission.CurrentPoints;
        if (!_isStoring)
            StoreAll();
    }

    private static ZenkGameChallenge? FindChallenge(GameMission mission) =>
        Service.GetGameEvent(mission.EventId) == null ? null : Service.GetGameChallenge(mission.EventId, mission.Id);

    private async void StoreAll()
    {
        _isStoring = true;
        for (var attempt = 1; this != null && _unsaved.Count > 0; )
        {
            var (mission, points, stored) = _unsaved.Values.First();
            if (await TryStore(mission, points) is not { } isSettled)
            {
                await Task.Delay(TimeSpan.FromMilliseconds(StorePauseMs), App.Current.Clock);
                continue;
            }
            if (!isSettled && attempt++ < StoreAttempts)
                continue;
            attempt = 1;
            if (isSettled)
                stored = points;
            // Keep the mission if it has received more points meanwhile.
            if (_unsaved.TryGetValue(mission.Id, out var latest) && latest.Points != points)
            {
                _unsaved[mission.Id] = latest with { Stored = stored };
                continue;
            }
            _unsaved.Remove(mission.Id);
            // Screens must not show points that the backend has refused.
            if (!isSettled && FindChallenge(mission) is { } refused)
                refused.CurrentPoints = stored;
        }
        _isStoring = false;
    }

    /// <returns>True if the points were stored, false if the backend has refused them, null if there is no connection.</returns>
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
            // The request had arrived before the connection was lost.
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

    /// <summary>Sends all remaining points when the game closes.</summary>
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
            // The same points were already being sent when the game closed.
        }
        catch (Exception failure)
        {
            _log.Warning(failure);
        }
    }
}
