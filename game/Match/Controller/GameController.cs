using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Game.UI.Final;
using Korvanth.Vashmere.Game.UI.TeamSelect;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Sound.Ambient;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Match;

/// <summary>
/// The running match on this client and the base class of all game modes. A mode defines its states and who can
/// spawn and buy, and changes what else it needs. The other files of this class follow a match: its services, its display, players who
/// come into the level and die, kills, teams, weapons.
/// </summary>
public abstract partial class GameController : RoomCallbacks, IGameStateListener, IHitEventListener, IPlayerListener, IWeaponDropListener
{
    private static readonly Log _log = Log.GetLogger(nameof(GameController));
    private static readonly PerApp<GameController?> _instance = new();

    /// <summary>Whether players can damage teammates.</summary>
    [Field]
    private bool _friendlyFireOn;

    /// <summary>The number of places in a room, including spectators.</summary>
    [Field]
    private byte _maxPlayers;

    /// <summary>The number of player objects that are created in advance for a team.</summary>
    [Field]
    private byte _ctPoolSize = 5;

    /// <summary>The number of raiders that are created in advance.</summary>
    [Field]
    private byte _trPoolSize = 5;

    /// <summary>The experience for each point of the score.</summary>
    [Field]
    private float _levelUpXpMultiplier;

    private readonly Dictionary<string, AudioEvent> _soundEvents = [];
    private GameStateMachine? _stateMachine;
    private Routine? _stateMachineRoutine;

    public static bool HasInstance => _instance.Value != null;

    public static GameController Instance => HasInstance ? _instance.Value! : throw new InvalidOperationException("There is no match.");

    public GameEvent<GameInitInfo> GameInitEvent { get; } = new();
    public GameEvent<GameExitInfo> GameExitEvent { get; } = new();
    public GameEvent<GameFinishedInfo> GameFinishedEvent { get; } = new();
    public GameEvent<IGameStateHandler> GameStateChangedEvent { get; } = new();

    /// <summary>Raised when another player has killed the local player.</summary>
    public GameEvent<HitEvent> PlayerWasKilledEvent { get; } = new();

    /// <summary>Raised when the local player has killed another player.</summary>
    public GameEvent<HitEvent> PlayerKilledEvent { get; } = new();
    public GameEvent<HitEvent> PlayerAssistEvent { get; } = new();

    /// <summary>Raised when the local player is dead. The hit is null after a suicide.</summary>
    public GameEvent<HitEvent?> LocalPlayerDeadEvent { get; } = new();

    public LevelDefinition Level { get; private set; } = null!;
    public virtual byte MaxPlayers => _maxPlayers;

    /// <summary>The number of rounds, or -1 if the mode has none.</summary>
    public virtual int MaxRounds => -1;

    public IGameStateHandler? CurrentState => _stateMachine?.CurrentState;

    /// <summary>The number of the current state, or 0 before the first one.</summary>
    public byte CurrentStateId => CurrentState?.Id ?? 0;

    /// <summary>Whether the match is still in its warm-up, in which nothing counts.</summary>
    public bool IsCurrentStateIdBelow14 => CurrentStateId <= MatchStates.RoomFill;

    public string GetGameMode() => PhotonNetwork.room!.GetGameMode();

    public string GetLevelName() => PhotonNetwork.room!.GetLevelName();

    /// <summary>Whether this is a private match. In those, players can also be spectators.</summary>
    public bool IsGameTypeSet => PhotonNetwork.room!.GetGameType() != GameType.Public;

    /// <summary>Whether anybody can join while there are places. Otherwise the places are reserved for the players of the match.</summary>
    public virtual bool IsRoomOpenForAll => true;

    /// <summary>Players who leave can return to their place.</summary>
    public virtual bool KeepsPlaceOfLeavers => false;

    public PhotonPlayer GetLocalPlayer() => PhotonNetwork.player;

    public Team GetLocalTeam() => GetLocalPlayer().GetTeam();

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
        PlayerManager.Instance.ArmorRule = (age, info) => Shop?.SellsArmorTo(age, info) == true;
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

    public MatchDisplay Display { get; private set; } = null!;
    public GameHud GameHud => Display.GameHud;
    public GameButtons GameButtons => Display.GameButtons;
    public PlayerControls PlayerControls => Display.PlayerControls;

    /// <summary>Builds the screens of the match.</summary>
    protected virtual IEnumerator InitHud() => Display.Create();

    /// <summary>All screens exist. The mode shows the views that it needs.</summary>
    protected virtual void InitHudViews() => Display.InitViews();

    /// <summary>Asks whether the player really wants to leave. Before the results, that also ends their membership in a party.</summary>
    public Dialog CreateExitDialog()
    {
        var leavesParty = CurrentStateId <= MatchStates.LastOfMatch && ZenkLobbyService.Instance?.IsInLobby() == true;
        var question = leavesParty ? "Dialogs/ExitGameAndPartyConfirmation" : "Dialogs/ExitGameConfirmation";
        return Dialogs.Confirm(Texts.Get("Common/Confirmation"), Texts.Get(question));
    }

    protected abstract StateRouter CreateStateRouter();

    protected abstract void RegisterStates(GameStateMachine machine);

    public void CreateStateMachine()
    {
        _stateMachine = new GameStateMachine(CreateStateRouter(), this);
        RegisterStates(_stateMachine);
        _stateMachine.Bind(this);
    }

    /// <summary>Also called after a reconnection.</summary>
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
        // A player who joins after the end only sees the winners and the results.
        if (!CanChangeTeam || FinalHud.Instance!.IsOpened)
            return;
        PlaceOverviewCamera();
        if (GetLocalTeam() != Team.None || CurrentStateId >= MatchStates.Winners)
            return;
        TeamSelectHud.Instance!.OpenIfClosed();
        if (IsGameTypeSet && IsInvitedToWatch)
            Teams.SelectSpectator();
    }

    /// <summary>Whether the player is a spectator of their party. They can still choose a team later.</summary>
    private static bool IsInvitedToWatch =>
        ZenkPlayerApi.IsInitialized
        && ZenkLobbyService.Instance!.PresentLobby is { } party
        && party.IsLobbySpectator(ZenkPlayerService.Instance!.Player!.Id);

    public virtual void OnGameStateChanged(IGameStateHandler state)
    {
        if (state.Id >= MatchStates.Winners)
            Display.CloseTeams();
        GameStateChangedEvent.Raise(state);
    }

    public void OnGameFinished()
    {
        RaiseGameFinished();
        GameManager.Instance.Leave(gameFinished: true);
    }

    public void RaiseGameFinished() => GameFinishedEvent.Raise(new GameFinishedInfo());

    /// <summary>The player is about to leave.</summary>
    public void RaiseGameExit() => GameExitEvent.Raise(new GameExitInfo());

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

    /// <summary>Called once a frame while the match runs.</summary>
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

    public void LoadSoundEvent(string path) => _soundEvents[path] = Audio.GetEvent(path);

    public AudioEvent GetSoundEvent(string path) => _soundEvents[path];

    /// <summary>In seconds.</summary>
    public float GetSoundEventLength(string path) => GetSoundEvent(path).Length;

    /// <summary>Logs the error if the sound cannot be played.</summary>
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
            _log.Error(failure, this);
        }
    }
}
