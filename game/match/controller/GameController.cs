using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Game.UI.Final;
using Korvanth.Vashmere.Game.UI.TeamSelect;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Sound.Ambient;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match;

/// <summary>
/// The running match on this client, and what every game mode is made of: a mode derives from it, says which states it has and who may
/// spawn and buy, and changes what else it needs. The other files of this class follow a match: its services, its display, players who
/// come into the level and die, kills, teams, weapons.
/// </summary>
public abstract partial class GameController : RoomCallbacks, IGameStateListener, IHitEventListener, IPlayerListener, IWeaponDropListener
{
    private static readonly Log _log = Log.GetLogger(typeof(GameController));
    private static readonly PerApp<GameController?> _instance = new();

    /// <summary>Players can hurt their own team.</summary>
    [Field]
    private bool _friendlyFireOn;

    /// <summary>Places in a room, also for those who only watch.</summary>
    [Field]
    private byte _maxPlayers;

    /// <summary>How many players of a team are built before the match.</summary>
    [Field]
    private byte _ctPoolSize = 5;

    /// <summary>Terrorists that are kept ready when the match loads.</summary>
    [Field]
    private byte _trPoolSize = 5;

    /// <summary>Experience for each point of the score.</summary>
    [Field]
    private float _levelUpXpMultiplier;

    private readonly Dictionary<string, AudioEvent> _soundEvents = [];
    private GameStateMachine? _stateMachine;
    private Routine? _stateMachineRoutine;

    public static bool HasInstance => _instance.Value != null;

    public static GameController Instance => HasInstance ? _instance.Value! : throw new InvalidOperationException("There is no match.");

    // ---- what others can listen to ----

    public GameEvent<GameInitInfo> GameInitEvent { get; } = new();
    public GameEvent<GameExitInfo> GameExitEvent { get; } = new();
    public GameEvent<GameFinishedInfo> GameFinishedEvent { get; } = new();
    public GameEvent<IGameStateHandler> GameStateChangedEvent { get; } = new();

    /// <summary>Somebody has killed the local player.</summary>
    public GameEvent<HitEvent> PlayerWasKilledEvent { get; } = new();

    /// <summary>The local player has killed somebody.</summary>
    public GameEvent<HitEvent> PlayerKilledEvent { get; } = new();
    public GameEvent<HitEvent> PlayerAssistEvent { get; } = new();

    /// <summary>The local player is dead; without a hit when he did it himself.</summary>
    public GameEvent<HitEvent?> LocalPlayerDeadEvent { get; } = new();

    // ---- what it is ----

    public LevelDefinition Level { get; private set; } = null!;
    public virtual byte MaxPlayers => _maxPlayers;

    /// <summary>-1 where there are none.</summary>
    public virtual int MaxRounds => -1;

    public IGameStateHandler? CurrentState => _stateMachine?.CurrentState;

    /// <summary>0 before the first state.</summary>
    public byte CurrentStateId => CurrentState?.Id ?? 0;

    /// <summary>What happens now is only a warm-up, and counts for nobody.</summary>
    public bool IsCurrentStateIdBelow14 => CurrentStateId <= MatchStates.RoomFill;

    public string GetGameMode() => PhotonNetwork.room!.GetGameMode();

    public string GetLevelName() => PhotonNetwork.room!.GetLevelName();

    /// <summary>Friends among themselves: they may also watch.</summary>
    public bool IsGameTypeSet => PhotonNetwork.room!.GetGameType() != GameType.Public;

    /// <summary>Anybody may join, as long as there are places. Otherwise they are kept for those who belong to the match.</summary>
    public virtual bool IsRoomOpenForAll => true;

    /// <summary>Players who leave may come back to their place.</summary>
    public virtual bool KeepsPlaceOfLeavers => false;

    public PhotonPlayer GetLocalPlayer() => PhotonNetwork.player;

    public Team GetLocalTeam() => GetLocalPlayer().GetTeam();

    // ---- the match begins: Init, InitNetwork, StartGame ----

    public IEnumerator Init(LevelDefinition level)
    {
        ArgumentNullException.ThrowIfNull(level);
        if (HasInstance)
            throw new InvalidOperationException("GameController already initialized");
        _instance.Value = this;
        Level = level;
        Display = new MatchDisplay(this);
        ActivateGameModeZones();
        InitWeapons();
        Cameras = new MatchCameras(this);
        InitManagers();
        OnManagersInitialized();
        InstantiateSceneObjects();
        InitSpawnZones();
        InitZones();
        Shop = CreateShop();
        InitTeams();
        PhotonNetworkExtension.MessageListeners.Add(this);
        StartRoutine(PlayerPropertyExtensions.UpdatePing());
        yield return InitHud();
        InitHudViews();
        GameInitEvent.Raise(new GameInitInfo(GetGameMode(), GetLevelName(), MaxPlayers));
    }

    public IEnumerator InitNetwork()
    {
        yield return InitNetworkManagers();
    }

    public void StartGame()
    {
        HitManager.Instance.AddListener(this);
        CreateStateMachine();
        StartStateMachine();
        AmbientSound.Setup();
    }

    protected override void OnDestroyed()
    {
        Teams?.Stop();
        PhotonNetworkExtension.MessageListeners.Remove(this);
        if (_networkObjectPool != null && PhotonNetwork.ObjectPool == _networkObjectPool)
        {
            _networkObjectPool.ClearTemplateCache();
            PhotonNetwork.ObjectPool = null;
        }
        if (ReferenceEquals(_instance.Value, this))
            _instance.Value = null;
    }

    // ---- what the player sees ----

    public MatchDisplay Display { get; private set; } = null!;
    public GameHud GameHud => Display.GameHud;
    public GameButtons GameButtons => Display.GameButtons;
    public PlayerControls PlayerControls => Display.PlayerControls;

    /// <summary>Builds the screens of the match.</summary>
    protected virtual IEnumerator InitHud() => Display.Create();

    /// <summary>All screens exist. The mode shows the views that it needs.</summary>
    protected virtual void InitHudViews() => Display.InitViews();

    /// <summary>Asks whether the player really wants to leave.</summary>
    public Dialog CreateExitDialog() => Dialogs.Confirm(Texts.Get("Common/Confirmation"), Texts.Get("Dialogs/ExitGameConfirmation"));

    // ---- its states ----

    protected abstract StateRouter CreateStateRouter();

    protected abstract void RegisterStates(GameStateMachine machine);

    public void CreateStateMachine()
    {
        _stateMachine = new GameStateMachine(CreateStateRouter(), this);
        RegisterStates(_stateMachine);
        _stateMachine.Bind(this);
    }

    /// <summary>Also after a reconnection.</summary>
    public void StartStateMachine()
    {
        if (_stateMachineRoutine != null)
        {
            _log.Warning("StateMachine already started");
            return;
        }
        _log.Debug("StartStateMachine");
        _stateMachineRoutine = StartRoutine(_stateMachine!.Run());
    }

    public void StopStateMachine()
    {
        if (_stateMachineRoutine == null)
        {
            _log.Warning("StateMachine is not started");
            return;
        }
        _log.Debug("StopStateMachine");
        StopRoutine(_stateMachineRoutine);
        _stateMachineRoutine = null;
    }

    public virtual void OnGameInit()
    {
        // Who comes so late sees only how it has ended.
        if (!CanChangeTeam || FinalHud.Instance!.IsOpened)
            return;
        PlaceOverviewCamera();
        if (GetLocalTeam() == Team.None)
            TeamSelectHud.Instance!.OpenIfClosed();
    }

    public virtual void OnGameStateChanged(IGameStateHandler state) => GameStateChangedEvent.Raise(state);

    public void OnGameFinished()
    {
        RaiseGameFinished();
        GameManager.Instance.Leave(gameFinished: true);
    }

    public void RaiseGameFinished() => GameFinishedEvent.Raise(new GameFinishedInfo());

    /// <summary>The player is about to leave.</summary>
    public void RaiseGameExit() => GameExitEvent.Raise(new GameExitInfo());

    // ---- while it runs ----

    protected override void OnFrame()
    {
        if (_stateMachineRoutine == null)
            return;
        if (!PhotonNetwork.inRoom)
        {
            StopStateMachine();
            GameManager.Instance.Reconnect();
        }
        else if (Level.Name != GetLevelName())
            GameManager.Instance.ReloadGame();
        else
            OnMatchUpdate();
    }

    /// <summary>Once a frame while the match runs.</summary>
    protected virtual void OnMatchUpdate() { }

    public override void OnCustomRoomPropertiesChanged(Hashtable propertiesThatChanged)
    {
        foreach (var team in (Team[])[Team.Ct, Team.Tr])
            if (propertiesThatChanged.ContainsKey(RoomPropertiesExtensions.TeamScoreKey(team)))
                OnTeamScoreChanged(team);
        if (!propertiesThatChanged.ContainsKey(MatchKeys.State) || PhotonNetwork.isMasterClient)
            return;
        _log.Debug("State was changed, update state machine");
        if (_stateMachineRoutine != null)
            _stateMachine!.Tick();
    }

    protected virtual void OnTeamScoreChanged(Team team) { }

    // ---- sounds of the mode ----

    public void LoadSoundEvent(string path) => _soundEvents[path] = Audio.GetEvent(path);

    public AudioEvent GetSoundEvent(string path) => _soundEvents[path];

    /// <summary>Seconds.</summary>
    public float GetSoundEventLength(string path) => GetSoundEvent(path).Length;

    /// <summary>A sound that cannot be played is a line in the log, and nothing else.</summary>
    public void PlaySoundEvent(string path)
    {
        try
        {
            if (!_soundEvents.ContainsKey(path))
                LoadSoundEvent(path);
            var sound = _soundEvents[path].Create();
            sound.Start();
            sound.Release();
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure, this);
        }
    }
}
