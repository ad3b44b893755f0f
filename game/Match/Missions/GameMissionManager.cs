/*
 * Turns events of a running match into mission progress. Init picks the challenges that can
 * advance here, parses each into a mission and gives it a trigger; the triggers report to
 * OnMissionCounted, which adds points up to the mission's target. Points drop to zero when the
 * round, match or life they belong to ends. Progress goes to GameEventManager on completion, and
 * for Infinity missions also when the match ends or is left. Init has to succeed before
 * FollowTarget does anything.
 */
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Missions.Configuration;
using Korvanth.Vashmere.Player;
using Korvanth.Zenk;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.GameEvents;
using Korvanth.Zenk.Lobby;

namespace Korvanth.Vashmere.Missions;

/// <summary>
/// Counts the progress of the player's missions during a match. Each mission that can make progress has a trigger that reports points. The
/// results go to the backend through the <see cref="GameEventManager"/>, which outlives the match.
/// </summary>
public sealed class GameMissionManager : RoomCallbacks
{
    private static readonly Log _log = Log.GetLogger(nameof(GameMissionManager));
    private static readonly PerApp<GameMissionManager?> _instance = new();

    private readonly List<IGameMissionTrigger> _triggers = [];
    private readonly Dictionary<string, GameMission> _gameMissions = [];
    /// <summary>
    /// Filled by MissionCompeted and emptied in OnFrame. Removing a trigger at once would change
    /// _triggers while OnPlayerPropertiesChanged may be looping over it, which throws.
    /// </summary>
    private readonly List<GameMission> _completedMissions = [];
    private GameMissionView _view = null!;
    private GameMission? _followMission;
    private bool _isInitialized;

    /// <summary>The current match's instance. It is created on first use and destroyed with the match.</summary>
    public static GameMissionManager Instance
    {
        // Reading this creates the scene object when there is none. IsInitialized looks at the
        // field instead, so asking it creates nothing.
        get
        {
            if (_instance.Value == null)
                _instance.Value = new SceneObject(nameof(GameMissionManager)).AddComponent<GameMissionManager>();
            return _instance.Value!;
        }
    }

    /// <summary>Whether missions are counted in this match.</summary>
    public static bool IsInitialized => _instance.Value != null && _instance.Value._isInitialized;

    /// <summary>The season's missions that can make progress in this match.</summary>
    public ZenkGameChallenge[] Challenges { get; private set; } = [];

    /// <summary>
    /// Invoked once, at the end of a successful Init. A handler assigned after that isn't called.
    /// </summary>
    public Action? OnInitializedHandler { get; set; }

    /// <summary>Call this when the match's screens exist. Without an account or a season nothing is counted.</summary>
    public void Init()
    {
        if (!ZenkPlayerApi.IsInitialized || !ZenkPlayerApi.Instance.IsAuthenticated)
            return;
        if (_isInitialized)
        {
            _log.Error("GameMissionManager already initialized", this);
            return;
        }
        // A failure is logged and not passed on to the caller. It leaves _isInitialized false, so
        // FollowTarget and OnQuit do nothing.
        try
        {
            GameEventManager.EnsureCreated();
            if (!GameEventManager.Instance.HasGameEvent())
                return;
            Begin();
        }
        catch (Exception failure)
        {
            _log.Error(failure, this);
            return;
        }
        // Set before the handler runs, because FollowTarget rejects calls while this is false.
        _isInitialized = true;
        OnInitializedHandler?.Invoke();
    }

    private void Begin()
    {
        var alert = GameHud.Instance!.GetView<AlertView>();
        _view = GameHud.Instance.GetView<GameMissionView>();
        // The lambda reads _followMission at the moment of the click, so this one handler serves
        // whichever mission FollowTarget selects later.
        _view.OnClick = () =>
        {
            if (_followMission != null)
                alert.Show(Texts.Get("Missions/Mission"), _followMission.Description);
        };
        // Spreading into an array runs the filter once. The filter also rejects challenges that
        // ParseMission can't parse, which is what the null-forgiving operator in the loop relies
        // on.
        Challenges = [.. GetCandidates().Where(IsChallengeExecutableInGame)];
        foreach (var challenge in Challenges)
            RegisterGameMission(MissionParser.ParseMission(challenge)!);
        // Subscribe after the triggers, so that a won round is counted before its missions are reset.
        var match = GameController.Instance;
        match.GameExitEvent.AddListener(_ => StoreUnfinished());
        match.GameStateChangedEvent.AddListener(GameStateChanged);
        match.LocalPlayerDeadEvent.AddListener(OnLocalPlayerDead);
        // Lets OnPlayerPropertiesChanged receive Photon's messages. OnDestroyed removes the entry
        // again, or the list would keep a destroyed object.
        PhotonNetworkExtension.MessageListeners.Add(this);
    }

    public GameMission? GetGameMission(string id) => _gameMissions.GetValueOrDefault(id);

    protected override void OnDestroyed()
    {
        PhotonNetworkExtension.MessageListeners.Remove(this);
        // Clears the field only if it still holds this object, so that a manager destroyed late
        // doesn't drop its successor.
        if (ReferenceEquals(_instance.Value, this))
            _instance.Value = null;
    }

    private static IEnumerable<ZenkGameChallenge> GetCandidates()
    {
        var events = GameEventManager.Instance;
        return TesterUtility.IsTester() ? events.GetAllChallenges() : events.GetDailyChallenges().Concat(events.GetWeeklyChallenges());
    }

    /// <summary>
    /// The tests run left to right, and mission is only available once parsing has succeeded. An
    /// empty Level accepts every level, while the game mode has to match exactly.
    /// </summary>
    private static bool IsChallengeExecutableInGame(ZenkGameChallenge challenge) =>
        !challenge.IsCompleted()
        && GameEventManager.Instance.IsUnlocked(challenge)
        && MissionParser.ParseMission(challenge) is { } mission
        && (mission.Level.Length == 0 || mission.Level == GameController.Instance.GetLevelName())
        && mission.GameMode == GameController.Instance.GetGameMode()
        && IsLobbyOk(mission);

    private static bool IsLobbyOk(GameMission mission)
    {
        // The party must be larger than FriendsCount, which leaves a place for the player: with
        // FriendsCount 2, a party of 3 passes and a party of 2 fails. This returns at once, so the
        // clan rule isn't checked for a friend mission.
        if (mission.IsFriend)
            return GetPartySize() > mission.FriendsCount;
        return !mission.IsClan
            || ZenkClanService.Instance!.IsInClan() && ZenkLobbyService.Instance!.PresentLobby?.Name == LobbyKeys.ClanLobby;
    }

    /// <summary>
    /// Prefers the present lobby. Without one it counts the players in the room that share the
    /// local player's lobby id. Without an id the result is 0, which fails a friend mission even
    /// when FriendsCount is 0.
    /// </summary>
    private static int GetPartySize()
    {
        if (ZenkLobbyService.Instance!.PresentLobby is { } lobby)
            return lobby.LobbyMembers.Count();
        var party = PhotonNetwork.player.GetLobbyId();
        return party == null ? 0 : PhotonNetwork.playerList.Count(player => player.GetLobbyId() == party);
    }

    private void RegisterGameMission(GameMission mission)
    {
        var trigger = mission.Action.Trigger;
        // The training trigger also gets ResetPoints, so that it can put points back to zero
        // itself and not only report new ones.
        IGameMissionTrigger? made = trigger.Type switch
        {
            GameMissionTriggerType.Hit => new HitMissionTrigger(mission, trigger.Hit, OnMissionCounted),
            GameMissionTriggerType.Grenade => new GrenadeMissionTrigger(mission, trigger.Grenade, OnMissionCounted),
            GameMissionTriggerType.PlayerAssist => new PlayerAssistTrigger(mission, trigger.Assist, OnMissionCounted),
            GameMissionTriggerType.Score => new ScoreTrigger(mission, trigger.Score, OnMissionCounted),
            GameMissionTriggerType.RoundFinished => new RoundFinishedTrigger(mission, trigger.RoundFinished, OnMissionCounted),
            GameMissionTriggerType.GameFinished => new GameFinishedTrigger(mission, trigger.GameFinished, OnMissionCounted),
            GameMissionTriggerType.MoneyEarned => new MoneyEarnedTrigger(mission, trigger.MoneyEarned, OnMissionCounted),
            GameMissionTriggerType.Training => new TrainingTrigger(mission, trigger.Training, OnMissionCounted, ResetPoints),
            _ => null,
        };
        // A trigger type without a case gives null. Such a mission is still found by
        // GetGameMission, but it has nothing to report points and FollowTarget can't show it.
        if (made != null)
            _triggers.Add(made);
        _gameMissions[mission.Id] = mission;
    }

    public override void OnPlayerPropertiesChanged(object[] playerAndUpdatedProps)
    {
        // The message is an untyped array. Anything but exactly a player followed by a hashtable
        // is ignored.
        if (playerAndUpdatedProps is [PhotonPlayer player, Hashtable changes])
            foreach (var trigger in _triggers)
                trigger.OnPlayerPropertiesChanged(changes, player);
    }

    private void OnMissionCounted(GameMission mission, int triggerPoints)
    {
        // The completion test matters because a finished mission's trigger stays subscribed until
        // the next OnFrame and can report again before that.
        if (mission.IsCompleted || !HasMatchBegun || !CheckPlayer(mission.Action.Player))
            return;
        // A hit for 80 damage adds 80 if the mission takes trigger points, and 1 if it counts
        // events.
        var points = mission.GiveTriggerPoints ? triggerPoints : 1;
        // The sum is made as a long, so that it can't overflow before it is capped. With a target
        // of 500, 450 + 80 gives 530 and is stored as 500, so the equality test below catches
        // overshoots too.
        mission.CurrentPoints = (int)Math.Min(mission.TargetPoints, (long)mission.CurrentPoints + points);
        if (mission == _followMission)
            _view.SetPoints(mission.CurrentPoints);
        if (mission.CurrentPoints == mission.TargetPoints)
            MissionCompeted(mission);
    }

    /// <summary>
    /// Relies on state ids rising in the order of the match. Up to and including LastBeforeMatch,
    /// points are not counted and deaths reset nothing.
    /// </summary>
    private static bool HasMatchBegun => GameController.Instance.CurrentStateId > MatchStates.LastBeforeMatch;

    /// <summary>Whether the player meets a condition. A dead player never does.</summary>
    private static bool CheckPlayer(PlayerCondition condition)
    {
        // With all three conditions off, the player isn't looked at, so a dead or absent one
        // passes too. The death test below applies only when at least one condition is on.
        if (!condition.State.Enabled && !condition.Health.Enabled && !condition.Armor.Enabled)
            return true;
        return PlayerManager.Instance.LocalPlayer is { IsDead: false } player
            && condition.State.Accepts(player.Movement.CurrentStateId())
            && condition.Health.Accepts(player.Health)
            && condition.Armor.Accepts(player.Armor);
    }

    private void MissionCompeted(GameMission mission)
    {
        if (mission == _followMission)
            _view.MissionCompeted();
        // Set before StoreProgress, so that the mission is handed over already marked as
        // completed.
        mission.IsCompleted = true;
        GameEventManager.Instance.StoreProgress(mission);
        _completedMissions.Add(mission);
    }

    protected override void OnFrame()
    {
        // Do this later, because the trigger may still be handling its event.
        foreach (var mission in _completedMissions)
        {
            // Detach first, then remove: taking the trigger off the list alone would leave it
            // subscribed to the match's events.
            _triggers.Find(trigger => trigger.GameMission == mission)?.DisableTrigger();
            _triggers.RemoveAll(trigger => trigger.GameMission == mission);
        }
        _completedMissions.Clear();
    }

    /// <summary>
    /// Round missions restart at RoundEnd and match missions at Statistics. Each later state stores
    /// the Infinity missions, and so do leaving the match and quitting, so StoreProgress can
    /// receive the same mission several times.
    /// </summary>
    private void GameStateChanged(IGameStateHandler state)
    {
        if (state.Id == MatchStates.RoundEnd)
            ResetPoints(GameMissionTime.RoundTime);
        else if (state.Id == MatchStates.Statistics)
            ResetPoints(GameMissionTime.MatchTime);
        else if (state.Id > MatchStates.Statistics)
            StoreUnfinished();
    }

    private void OnLocalPlayerDead(HitEvent? hit)
    {
        if (HasMatchBegun)
            ResetPoints(GameMissionTime.PlayerTime);
    }

    private void ResetPoints(GameMissionTime time)
    {
        foreach (var mission in _gameMissions.Values)
            if (mission.MissionTime == time)
                ResetPoints(mission);
    }

    private void ResetPoints(GameMission mission)
    {
        // A completed mission stays completed.
        if (mission.IsCompleted)
            return;
        // The mission keeps its trigger, so counting starts again from zero with the next report.
        mission.CurrentPoints = 0;
        if (mission == _followMission)
            _view.SetPoints(0);
    }

    /// <summary>
    /// Only Infinity missions are stored with partial points. The other kinds have to be finished
    /// within one life, round or match, so their partial points are left out.
    /// </summary>
    private void StoreUnfinished()
    {
        foreach (var mission in _gameMissions.Values)
            if (mission.MissionTime == GameMissionTime.Infinity)
                GameEventManager.Instance.StoreProgress(mission);
    }

    /// <summary>Called when the game is closed during a match.</summary>
    protected override void OnQuit()
    {
        // Init creates the GameEventManager, so without a successful Init there are no missions
        // here to store.
        if (!_isInitialized)
            return;
        StoreUnfinished();
        // Comes last, so that it covers the progress stored just above.
        GameEventManager.Instance.Flush();
    }

    /// <summary>Shows a mission in the match, if it can make progress here.</summary>
    public void FollowTarget(string id)
    {
        if (!_isInitialized)
        {
            _log.Error("GameMissionManager not initialized", this);
            return;
        }
        // Searches the triggers and not _gameMissions, so a completed mission whose trigger is
        // gone isn't found. An unknown id therefore ends the following and leaves the view hidden.
        _followMission = _triggers.Find(trigger => trigger.GameMission.Id == id)?.GameMission;
        _view.Hide();
        if (_followMission == null)
            return;
        _view.SetMission(_followMission);
        _view.Show();
    }
}
