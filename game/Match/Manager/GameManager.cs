using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Match.Defuse;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.Missions.Configuration;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Match;

/// <summary>Called once when the player has left a match.</summary>
/// <param name="gameFinished">Whether the match was over.</param>
/// <param name="error">A message for the player, or null.</param>
public delegate void GameExitHandler(bool gameFinished, string? error);

/// <summary>
/// Takes the player from a room into its match and out again. <see cref="LoadGame"/> starts it once the player is in the room. Then this
/// object loads the level and the mode, runs the match, and reconnects if the connection is lost.
/// </summary>
public sealed partial class GameManager : RoomCallbacks
{
    /// <summary>How full the loading bar is before the level is read, and when only its light is missing.</summary>
    private const float ShareOfReading = 0.05f;
    private const float ShareOfSetUp = 0.25f;

    private const string SceneName = "Game";
    private const int SendsPerSecond = 15;
    private const int DisconnectTimeoutMs = 15000;
    private const float KeptPlacesSeconds = 10;

    /// <summary>How long to wait for the master client, in seconds. The server replaces one who does nothing long before that.</summary>
    private const float LongestWaitForStart = 60;

    private const string TutorialKey = "tutorial";

    private static readonly Log _log = Log.GetLogger(nameof(GameManager));
    private static readonly PerApp<GameManager?> _instance = new();

    // These values outlive the scene, because the next match needs them.
    private static readonly PerApp<PlayerAttributes?> _playerAttributes = new();
    private static readonly PerApp<GameExitHandler?> _exitHandler = new();
    private static readonly PerApp<GameMission?> _mission = new();

    [Field]
    private GameHudContainer _gameHudContainer = null!;

    [Field]
    private ReconnectHud _reconnectHud = null!;

    [Field]
    private FpsCounter _fpsCounter = null!;

    [Field]
    private TutorialView? _tutorialView;

    private GameMode _gameMode = null!;
    private LevelDefinition _level = null!;
    private GameController? _controller;
    private LevelLoadingView? _loading;
    private bool _hasLoadingMusic;

    public static bool IsInGame => _instance.Value != null;

    public static GameManager Instance => IsInGame ? _instance.Value! : throw new InvalidOperationException("Are you in game?");

    /// <inheritdoc cref="LoadGame(GameMission?, PlayerAttributes, GameExitHandler)"/>
    public static void LoadGame(PlayerAttributes playerAttributes, GameExitHandler exitHandler) =>
        LoadGame(null, playerAttributes, exitHandler);

    /// <summary>Loads a match. The client must already be in its room.</summary>
    /// <param name="mission">The mission that the match displays, or null.</param>
    public static void LoadGame(GameMission? mission, PlayerAttributes playerAttributes, GameExitHandler exitHandler)
    {
        ArgumentNullException.ThrowIfNull(playerAttributes, "playerAttr");
        ArgumentNullException.ThrowIfNull(exitHandler);
        (_mission.Value, _playerAttributes.Value, _exitHandler.Value) = (mission, playerAttributes, exitHandler);
        // Hold back the room's messages until the level is loaded.
        PhotonNetwork.isMessageQueueRunning = false;
        PhotonNetwork.sendRate = PhotonNetwork.sendRateOnSerialize = SendsPerSecond;
        PhotonNetwork.disconnectTimeout = DisconnectTimeoutMs;
        if (VideoSettingsManager.HasInstance)
            VideoSettingsManager.Instance.UseScaledResolution();
        _log.Info("Loading scene Game ...");
        Scenes.Load(SceneName, additive: false);
    }

    /// <summary>Loads the match again, because the room has changed its level or the player has changed the room.</summary>
    public void ReloadGame() => LoadGame(_playerAttributes.Value!, _exitHandler.Value!);

    /// <summary>Loads the next match of a series with the same mission.</summary>
    public static void ReloadGameWithMission() => LoadGame(_mission.Value, _playerAttributes.Value!, _exitHandler.Value!);

    protected override void OnStarted()
    {
        _instance.Value = this;
        if (!PhotonNetwork.inRoom)
        {
            Leave(Texts.Get("GameExitMessages/Disconnected"));
            return;
        }
        try
        {
            Begin();
        }
        catch (Exception failure)
        {
            LeaveBecause(failure);
        }
    }

    private void Begin()
    {
        var room = PhotonNetwork.room!;
        _level = LevelCatalog.GetLevel(room.GetLevelName());
        _gameMode = GameModeLoader.LoadGameMode(room.GetGameMode());
        SoundManager.Instance.StartLevelLoading(_gameMode, _level);
        _hasLoadingMusic = true;
        PublishPlayer(_playerAttributes.Value!);
        (Layers.UseBulletLayer, Layers.UseDynamicOcclusionLayer) = (_level.UseBulletLayer, _level.UseDynamicOcclusion);
        Device.KeepAwake(true);
        Load();
        PhotonNetworkExtension.MessageListeners.Add(this);
        PhotonNetwork.RegisterEvent(MatchEvents.Removed, OnKicked);
    }

    private static void PublishPlayer(PlayerAttributes attributes)
    {
        PhotonNetwork.playerName = attributes.Name;
        var player = PhotonNetwork.player;
        player.SetUid(attributes.Uid);
        player.SetBadgeId((int)attributes.BadgeId);
        player.SetClanTag(attributes.ClanTag);
        player.SetClanName(attributes.ClanName);
        player.SetBot(attributes.IsBot);
        player.SetFromLobby(attributes.FromLobby);
        player.SetHasLoaded(false);
        AvatarManager.SetLocalAvatar(attributes.Avatar);
    }

    /// <summary>Loads the match. If that fails, the player leaves it instead of staying on the loading screen.</summary>
    private async void Load()
    {
        try
        {
            await StartRoutine(LoadMatch()).AsTask();
        }
        catch (Exception failure) when (this != null)
        {
            LeaveBecause(failure);
        }
    }

    /// <summary>Leaves because of an exception. If the room is lost, that is the real reason for it.</summary>
    private void LeaveBecause(Exception failure)
    {
        if (PhotonNetwork.inRoom)
        {
            _log.Error(failure, this);
            Leave(Texts.Get("Common/SomethingWentWrong"));
            return;
        }
        _log.Warning($"The connection was lost while the match was loading: {failure.Message}");
        Leave(Texts.Get("Dialogs/ConnectionHasBeenLost"));
    }

    private IEnumerator LoadMatch()
    {
        _loading = LevelLoadingView.Create();
        _loading.SetLevel(_level);
        _loading.SetGameMode(_gameMode);
        _loading.Show();
        _loading.SetLoadingText(Texts.Get("LevelLoadingView/Loading"));
        yield return null;
        SettingsManager.EnsureCreated();
        _fpsCounter.Initialize();
        _gameHudContainer.Init();
        _loading.SetProgress(ShareOfReading);
        yield return LevelLoading.Load(_level);
        var bodies = PlayerAssets.Prepare(_level);
        while (bodies.Count(body => body.IsCompleted) is var done && done < bodies.Length)
        {
            _loading.SetProgress(Maths.Lerp(ShareOfReading, ShareOfSetUp, (float)done / bodies.Length));
            yield return null;
        }
        if (HasLostRoom())
            yield break;

        _controller = Clone(_gameMode.Controller);
        // The match has its own camera.
        Destroy(Camera.Main!.SceneObject);
        Assets.ReleaseUnused();
        yield return _controller.Init(_level);
        _reconnectHud.VisibilityChanged += HoldPlayer;
        if (HasLostRoom())
            yield break;
        _loading.SetProgress(ShareOfSetUp);
        if (_controller is DefuseController)
            _loading.ShowSites(_level.Schema);
        yield return LevelLoading.AwaitLight(light => _loading.SetProgress(Maths.Lerp(ShareOfSetUp, 1, light)));
        _loading.SetProgress(1);
        _loading.SetLoadingText(Texts.Get("LevelLoadingView/InitWaiting"));
        PhotonNetwork.player.SetHasLoaded(true);
        PhotonNetwork.isMessageQueueRunning = true;
        // Another player may have become the master client meanwhile. The next frame reads that.
        yield return null;
        yield return StartMatch(_controller);
    }

    /// <summary>Players without a connection can't move or shoot. Escape still opens the pause screen, so that they can leave.</summary>
    private void HoldPlayer(bool isReconnecting)
    {
        if (isReconnecting)
            _controller!.PlayerControls.AddInputBlocker(_reconnectHud);
        else
            _controller!.PlayerControls.RemoveInputBlocker(_reconnectHud);
    }

    private IEnumerator StartMatch(GameController controller)
    {
        var watch = StartRoutine(WatchStart());
        while (PhotonNetwork.inRoom && !PhotonNetwork.isMasterClient && PhotonNetwork.room!.GetGameStateId() == 0)
            yield return null;
        StopLoadingMusic();
        yield return controller.InitNetwork();
        StopRoutine(watch);
        if (HasLostRoom())
            yield break;
        StartMissions(controller);
        CloseLoadingScreen();
        Scenes.Active = Scenes.Get(_level.SceneName)!;
        controller.StartGame();
        ShowTutorial();
        if (!controller.IsGameTypeSet && controller.IsRoomOpenForAll)
            StartRoutine(FreeKeptPlaces());
    }

    private void StopLoadingMusic()
    {
        if (_hasLoadingMusic)
            SoundManager.Instance.StopLevelLoadingMusic();
        _hasLoadingMusic = false;
    }

    /// <summary>Whether the connection to the room was lost. If so, it makes the player leave.</summary>
    private bool HasLostRoom()
    {
        if (PhotonNetwork.inRoom)
            return false;
        Leave(Texts.Get("Dialogs/ConnectionHasBeenLost"));
        return true;
    }

    /// <summary>Only public matches count for missions.</summary>
    private static void StartMissions(GameController controller)
    {
        if (controller.IsGameTypeSet)
            return;
        GameMissionManager.Instance.Init();
        if (_mission.Value is { } mission && GameMissionManager.IsInitialized)
            GameMissionManager.Instance.FollowTarget(mission.Id);
    }

    /// <summary>Shows the tutorial once on each device. Bots could not close it.</summary>
    private void ShowTutorial()
    {
        if (LocalStore.GetInt(TutorialKey) == 0 && !_playerAttributes.Value!.IsBot)
            _tutorialView!.Show();
        else
            Destroy(_tutorialView!.SceneObject);
        LocalStore.SetInt(TutorialKey, 1);
        _tutorialView = null;
    }

    /// <summary>Leaves if the connection is lost while the match starts, or if its master client never does what all others wait for.</summary>
    private IEnumerator WatchStart()
    {
        for (var start = Time.UnscaledNow; PhotonNetwork.inRoom; )
        {
            yield return null;
            // Bots wait as long as the player does for whom they are there.
            if (Time.UnscaledNow - start < LongestWaitForStart || PhotonNetwork.Client.IsPracticePlayer || !PhotonNetwork.inRoom)
                continue;
            MatchmakingManager.Instance.Avoid(PhotonNetwork.room!.Name);
            Leave(Texts.Get("GameExitMessages/NeverStarted"));
            yield break;
        }
        Leave(Texts.Get("Dialogs/ConnectionHasBeenLost"));
    }

    /// <summary>Releases reserved places after a while.</summary>
    private static IEnumerator FreeKeptPlaces()
    {
        while (true)
        {
            var kept = CountKept();
            yield return new WaitSeconds(KeptPlacesSeconds);
            if (kept > 0 && CountKept() == kept)
                PhotonNetwork.room!.ClearExpectedUsers();
        }

        static int CountKept() => PhotonNetwork.inRoom && PhotonNetwork.isMasterClient ? PhotonNetwork.room!.ExpectedUsers.Length : 0;
    }

    private void CloseLoadingScreen()
    {
        if (_loading != null)
            Destroy(_loading.SceneObject);
        _loading = null;
    }

    protected override void OnDestroyed()
    {
        CloseLoadingScreen();
        if (ReferenceEquals(_instance.Value, this))
            _instance.Value = null;
        PhotonNetworkExtension.MessageListeners.Remove(this);
        PhotonNetwork.Unregister(MatchEvents.Removed, OnKicked);
    }
}
