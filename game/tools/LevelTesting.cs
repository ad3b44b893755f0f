/*
 * Joins a network room named after the version and level, loads that level and lets a local player
 * live and respawn in it, with a tools window, a pause menu and an optional bomb. Control runs
 * from OnStarted through Connect and the lobby callbacks to OnJoinedRoom, which starts SetUp the
 * first time and Enter afterwards. From then on OnFrame drives it: it starts Reconnect when the
 * room is lost and calls Spawn when _isSpawnDue is set. _suspendReconnect holds both back while
 * connecting or leaving. A change of level goes through Begin, which leaves the choice in static
 * fields and loads the scene anew.
 */
using System.Globalization;
using Korvanth.Vashmere.Cameras;
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.Training;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Player.Test;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Sound.Ambient;
using Korvanth.Vashmere.Start;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tools;

/// <summary>
/// Plays one level outside of a match. Everybody who starts the same level meets in one room; whoever loses the room finds his way back
/// by himself.
/// </summary>
public class LevelTesting : RoomCallbacks, IPlayerListener, IBombListener
{
    private const string SceneName = "LevelTesting";

    /// <summary>Whose zones a level shows here.</summary>
    private const string GameMode = "Defuse";
    private const int SendsPerSecond = 15;
    /// <summary>
    /// Stays below the 25 seconds of PlayerTtl in Options. After those the room gives up a lost
    /// player's seat, and there would be nothing to rejoin.
    /// </summary>
    private const float RejoinSeconds = 20;
    private const float RejoinPause = 0.5f;

    /// <summary>In metres.</summary>
    private const float EyeHeight = 1.6f;

    /// <summary>Seconds in which one sees how the bomb ended.</summary>
    private const float BombResetPause = 3;

    /// <summary>Whoever tries a level wants to look at them for as long as he likes.</summary>
    private readonly RagdollSettings _ragdolls = new() { AutoRelease = false, ReleaseLocalKills = false };

    /// <summary>
    /// Written by Begin and read by OnCreated of the scene it loads. While null, the level set on
    /// the component stays in force.
    /// </summary>
    private static readonly PerApp<LevelDefinition?> _chosenLevel = new();
    private static readonly PerApp<string?> _notice = new();

    [Field]
    private SceneObject _canvas = null!;

    [Field]
    private Camera _mainCamera = null!;

    [Field]
    private Camera _fpsCamera = null!;

    [Field]
    private string _version = "";

    /// <summary>None for either, anew each time.</summary>
    [Field]
    private Team _currentTeam;

    [Field]
    private ViewMode _viewMode = ViewMode.FPS;

    [Field]
    private byte _maxTeamSize = 10;

    /// <summary>What every life begins with; the second one lies in the hand.</summary>
    [Field]
    private WeaponId _primaryWeapon;

    [Field]
    private WeaponId _secondaryWeapon;

    [Field]
    private InventoryId _gloves;

    /// <summary>How the local player's weapons look.</summary>
    [Field]
    private EquipSkin[] _equipSkins = [];

    /// <summary>Whoever comes first carries the bomb, and everybody can defuse it.</summary>
    [Field]
    private bool _bombEnabled;

    [Field]
    private LevelDefinition _levelDefinition = null!;

    [Field]
    private LevelTestingTools _toolsWindow = null!;

    [Field]
    private FpsCounter _fpsCounter = null!;

    [Field]
    private PlayerDebugView _measures = null!;

    /// <summary>For looking at others: nobody comes to life here by himself, and whoever joins is shown from inside and outside.</summary>
    [Field]
    private bool _inspectorMode;

    /// <summary>
    /// Not null while the loading screen is up, and OnFrame ignores the keys for that long.
    /// </summary>
    private LevelLoadingView? _loading;
    private PauseMenu _menu = null!;
    /// <summary>
    /// Null between two lives. OnLocalPlayerInstantiated sets it; Spawn and OnLocalPlayerDestroyed
    /// clear it.
    /// </summary>
    private PlayerController? _player;

    protected PlayerController? Player => _player;

    /// <summary>Seconds between two lives.</summary>
    protected virtual float SpawnPause => 0;
    /// <summary>
    /// Decides in OnJoinedRoom whether the level and its managers still have to be set up or the
    /// room can be entered at once.
    /// </summary>
    private bool _isSetUp;
    /// <summary>
    /// A request to OnFrame, which calls Spawn as soon as there is a room to spawn in.
    /// </summary>
    private bool _isSpawnDue;

    private CastDebugger? _rays;
    private bool _showsValues;

    /// <summary>
    /// Where the last player object vanished. It counts only once Reconnect copies it to
    /// _lostPlace; after an ordinary death the spawn zones decide.
    /// </summary>
    private SpawnPoint? _place;

    /// <summary>Whoever lost the room goes on where he was.</summary>
    private SpawnPoint? _lostPlace;
    /// <summary>
    /// The main camera's first parent, remembered so that WatchFrom can put the camera back under
    /// it.
    /// </summary>
    private Transform _cameraParent = null!;
    private WeaponId _lastWeaponId = WeaponId.Knife;
    private int _spawnHealth = PlayerController.MaxHealth;
    /// <summary>
    /// True while having no room is expected: before the first Enter, during Reconnect and after
    /// Leave. Otherwise OnFrame would start another Reconnect in each frame without a room.
    /// </summary>
    private bool _suspendReconnect = true;

    /// <summary>The room is named after it, too.</summary>
    private string Version => $"{_version} {_levelDefinition.Name}";

    /// <summary>Ends whatever is played now.</summary>
    /// <param name="notice">What to tell the player when he is there.</param>
    public static void Begin(LevelDefinition level, string? notice = null)
    {
        (_chosenLevel.Value, _notice.Value) = (level, notice);
        // Comes after the two fields are set, because the loaded scene reads them in OnCreated and
        // SetUp.
        Scenes.Load(SceneName, additive: false);
    }

    // ---- into the room ----

    protected override void OnCreated()
    {
        // Has to happen before OnStarted, where both the loading screen and the room name from
        // Version take the level from this field.
        if (_chosenLevel.Value != null)
            _levelDefinition = _chosenLevel.Value;
        _cameraParent = _mainCamera.Transform.Parent!;
        SettingsManager.EnsureCreated();
        _fpsCounter.Initialize();
        SoundManager.Instance.Loader.LoadGamePlayBanks();
    }

    protected override void OnStarted()
    {
        _loading = LevelLoadingView.Create();
        _loading.SetLevel(_levelDefinition);
        _loading.Show();
        _loading.SetLoadingText(Texts.Get("LevelLoadingView/Loading"));
        Connect();
    }

    private void Connect()
    {
        // OnJoinedRoom takes this out again. From then on OnFrame notices a lost room by looking
        // at inRoom, and Reconnect calls Enter itself.
        PhotonNetworkExtension.MessageListeners.Add(this);
        PhotonNetwork.sendRate = PhotonNetwork.sendRateOnSerialize = SendsPerSecond;
        // A new id for each Connect makes this client a new player to the room, so several clients
        // on one machine can meet there. FindWayBack runs without passing here and so keeps the
        // id.
        PhotonNetwork.authentication = new AuthenticationValues { UserId = Guid.NewGuid().ToString() };
        PhotonNetwork.ConnectToMaster(PhotonConstants.EuropeIp, EmbeddedRooms.Port, PhotonConstants.AppId, Version);
    }

    public override void OnConnectedToMaster() => PhotonNetwork.JoinLobby(TypedLobby.Default);

    /// <summary>
    /// The first to come creates the room with Options; those after him join it under the same
    /// name, and their options have no effect.
    /// </summary>
    public override void OnJoinedLobby() => PhotonNetwork.JoinOrCreateRoom(Version, Options, TypedLobby.Default, null);

    /// <summary>
    /// A team size of 10 gives 20 places. The times are in milliseconds: a lost player keeps his
    /// seat for 25 seconds, and an empty room lasts 50, so somebody who was alone can still return
    /// to it.
    /// </summary>
    private RoomOptions Options =>
        new()
        {
            MaxPlayers = (byte)(2 * _maxTeamSize),
            // Whoever looks for a match does not look for this.
            IsVisible = false,
            PlayerTtl = 25000,
            EmptyRoomTtl = 50000,
        };

    /// <summary>
    /// SetUp ends in Enter too, so both ways lead there. The second is taken when Reconnect had to
    /// start over with Connect while the level was already loaded.
    /// </summary>
    public override void OnJoinedRoom()
    {
        EngineLog.Info("OnJoinedRoom");
        PhotonNetworkExtension.MessageListeners.Remove(this);
        StartRoutine(_isSetUp ? Enter() : SetUp());
    }

    /// <summary>
    /// Tries again a second later, and goes on so for as long as connecting fails.
    /// </summary>
    public override void OnFailedToConnectToService(DisconnectCause cause) => After(1, Connect);

    protected override void OnDestroyed()
    {
        PhotonNetworkExtension.MessageListeners.Remove(this);
        CloseLoadingScreen();
    }

    /// <summary>
    /// May be called repeatedly, since each new life calls it: the field is null after the first
    /// time, and nothing is destroyed twice.
    /// </summary>
    private void CloseLoadingScreen()
    {
        if (_loading != null)
            Destroy(_loading.SceneObject);
        _loading = null;
    }

    // ---- the world ----

    private IEnumerator SetUp()
    {
        // Holds back what the room sends until Enter lets it through. Objects of other players
        // would otherwise arrive before the level, the managers and the object pool are there.
        PhotonNetwork.isMessageQueueRunning = false;
        yield return LoadLevel();

        yield return Wait.FrameEnd;
        var level = _levelDefinition;
        (Layers.UseBulletLayer, Layers.UseDynamicOcclusionLayer) = (level.UseBulletLayer, level.UseDynamicOcclusion);
        WeaponManager.Instance.InitWithAllWeapons();
        GlovesManager.EnsureCreated();
        WeaponMaterialManager.Instance.SetEquippedSkins(new EquippedSkins(_equipSkins.Select(skin => skin.Make())));
        PlayerManager.Instance.Init(level.CtArms, level.CtCharacters, _maxTeamSize, level.TrArms, level.TrCharacters, _maxTeamSize);
        // With _currentTeam set, everybody may be on the same team, and without friendly fire they
        // could not hurt each other.
        HitManager.Instance.Initialize(friendlyFire: true);
        RagdollManager.Instance.Init(level.CtCharacters, level.TrCharacters, _maxTeamSize, _ragdolls);
        EffectsInitializer.InitializeAll(_mainCamera);
        yield return PlayerControls.Load(_canvas.Transform, "Controls");
        PlayerControls.Instance!.Hud.AddComponent(_measures);
        // Both callbacks start a routine, because Leave has to wait over several frames for the
        // connection to close.
        _menu = PauseMenu.Create(level, next => StartRoutine(LeaveFor(next)), (mode, next) => StartRoutine(LeaveForMatch(mode, next)));
        _menu.VisibilityChanged += isVisible => TakeInput(_menu, isVisible);
        SetUpTools();
        // The loading screen is still there at this point: the callbacks that close it come
        // through the listener added further down.
        yield return LevelLoading.AwaitLight(_loading!.SetProgress);
        _loading.SetProgress(1);
        _loading.SetLoadingText(Texts.Get("LevelLoadingView/InitWaiting"));

        var pool = new Player.NetworkObjectPool();
        pool.RegisterSingleton<WeaponDropManager>();
        pool.RegisterSingleton<GrenadeManager>();
        if (_bombEnabled)
            pool.RegisterSingleton<BombManager>();
        // Must be in place before Enter, which lets the room's messages through and spawns the
        // managers registered here. The bomb is registered under the same condition as in
        // CallServices.
        PhotonNetwork.ObjectPool = pool;
        PlayerManager.Instance.AddListener(this);
        AmbientSound.Setup();
        // Set before Enter, which may find the room gone. The next OnJoinedRoom then goes straight
        // to Enter and does not load the level a second time.
        _isSetUp = true;
        yield return Enter();
        if (_notice.Value is { } notice)
            Tell(notice);
    }

    /// <summary>Into the room, unless it is gone by now: a level may take long to load. Then he finds his way back from here.</summary>
    private IEnumerator Enter()
    {
        // Lets through what SetUp held back, and the frame that follows gives it time to arrive
        // before the managers are called.
        PhotonNetwork.isMessageQueueRunning = true;
        yield return null;
        var services = StartRoutine(CallServices());
        while (services.IsRunning && PhotonNetwork.inRoom)
            yield return null;
        // Ends the wait for managers when the room was lost meanwhile. The next line is reached
        // either way: it asks for a player if there is none and lets OnFrame look after the room
        // again, so a lost room leads to Reconnect and not to a spawn.
        StopRoutine(services);
        (_isSpawnDue, _suspendReconnect) = (_player == null && !_inspectorMode, false);
    }

    private IEnumerator CallServices()
    {
        var weapons = WeaponManager.Instance.GetAllWeaponParameters();
        yield return WeaponDropManager.Spawn(weapons);
        if (_bombEnabled)
            yield return BombManager.Spawn();
        yield return GrenadeManager.Spawn(weapons);
    }

    private IEnumerator LoadLevel()
    {
        yield return LevelLoading.Load(_levelDefinition);
        Scenes.Active = Scenes.Get(_levelDefinition.SceneName)!;
        // A level may hold zones for several modes; those that do not list "Defuse" are switched
        // off.
        foreach (var zones in Scenes.FindAll<GameModeZones>())
            zones.SceneObject.SetActive(zones.GameModes.Values.Contains(GameMode));
    }

    private IEnumerator LeaveFor(LevelDefinition next)
    {
        yield return Leave();
        Begin(next);
    }

    /// <summary>When the match is over, he is back in its level.</summary>
    private IEnumerator LeaveForMatch(GameMode mode, LevelDefinition next)
    {
        yield return Leave();
        // The callback serves the end of the match and returns to the same level with the error,
        // if any, as the notice. The loop below polls the task because a routine cannot await it.
        var entering = QuickMatch.Play(mode.Name, next, (_, error) => Begin(next, error));
        while (!entering.IsCompleted)
            yield return null;
        if (entering.IsFaulted)
        {
            // A faulted task wraps its cause in an AggregateException, so the message worth
            // logging is that of the inner exception.
            EngineLog.Warning($"The match could not be joined: {entering.Exception.InnerException!.Message}");
            Begin(next, Texts.Get("GameExitMessages/JoinFailed"));
        }
    }

    private IEnumerator Leave()
    {
        // Comes first, or OnFrame would take the disconnection for a lost room and go back in.
        // Removing the listener likewise keeps the vanishing player from asking for a new life.
        _suspendReconnect = true;
        PlayerManager.Instance.RemoveListener(this);
        yield return PhotonAsync.Disconnect();
    }

    private void Tell(string notice)
    {
        // The text itself is the key of the blocker, so closing the dialog has to remove it with
        // the same text.
        PlayerControls.Instance!.AddControlsBlocker(notice);
        Dialogs.Message(Texts.Get("Common/Attention"), notice, () => PlayerControls.Instance.RemoveControlsBlocker(notice));
    }

    private void SetUpTools()
    {
        _toolsWindow.VisibilityChanged += isVisible => TakeInput(_toolsWindow, isVisible);
        _toolsWindow.ResetWanted += ResetScene;
        _toolsWindow.RespawnWanted += health =>
        {
            // Stays in force for all later lives, not just the one asked for here, until another
            // value is chosen.
            _spawnHealth = health;
            Spawn();
        };
        _toolsWindow.WeaponChosen += weapon =>
        {
            _lastWeaponId = weapon;
            GiveWeapon();
        };
        _toolsWindow.RecoilWallWanted += ToggleRecoilWall;
        _toolsWindow.ValuesWanted += ToggleValues;
        _toolsWindow.RaysWanted += ToggleRays;
        // The window can be used between two lives, and ToggleFreeView needs a player.
        _toolsWindow.ViewChangeWanted += () =>
        {
            if (_player != null)
                ToggleFreeView();
        };
        // Needs the controls that SetUp has loaded before. Nonstop fire is added to the player's
        // own trigger and does not replace it, and the ray is recorded from the combined result.
        PlayerControls.Instance!.InputReady = input =>
        {
            input.Fire |= _toolsWindow.FiresNonStop;
            if (input.Fire && _rays != null)
                RecordRay(_rays);
        };
        // Not every level has such a screen; without one, nothing happens.
        Scenes.FindFirst<AimTrainingInteractableScreen>().IfAlive()?.ShowToolsButton(() => SetToolsVisible(true));
    }

    private void ToggleRecoilWall()
    {
        // The wall is looked up through its static Instance. A wall that outlives the player is
        // given the next one in OnLocalPlayerInstantiated.
        if (RecoilConfigTool.Instance is var wall && wall != null)
            Destroy(wall.SceneObject);
        else
            Clone(ResourceLoader.Load<RecoilConfigTool>("Tools/RecoilWall")).SetPlayer(_player!);
    }

    private void ToggleValues()
    {
        _showsValues = !_showsValues;
        // Runs on switching on as well, so no value is watched twice. The functions below read
        // _player when they are asked, so they follow it from life to life and give null in
        // between.
        ValuesChecker.Clear();
        if (!_showsValues)
            return;
        ValuesChecker.Watch("Health", () => _player.IfAlive()?.Health);
        ValuesChecker.Watch("Speed", () => _player.IfAlive()?.Movement.Velocity().Length().ToString("0.0", CultureInfo.InvariantCulture));
        ValuesChecker.Watch("Place", () => _player.IfAlive()?.Transform.Position.ToString("0.0", CultureInfo.InvariantCulture));
        ValuesChecker.Watch("Ping", () => PhotonNetwork.GetPing());
    }

    private void ToggleRays()
    {
        if (_rays != null)
            Destroy(_rays.SceneObject);
        else
            _rays = CastDebugger.Create();
    }

    /// <summary>Where the player aims while they fire.</summary>
    private void RecordRay(CastDebugger rays)
    {
        const float length = 100;
        var eye = _mainCamera.Transform;
        var hasHit = Physics.RayCast(eye.Position, eye.Forward, out var hit, length);
        // A miss is drawn at full length: from (0, 1.6, 0) looking along X, the ray ends at (100,
        // 1.6, 0).
        rays.Add(new(eye.Position, hasHit ? hit.Point : eye.Position + eye.Forward * length, hasHit));
    }

    public void SetToolsVisible(bool visible)
    {
        if (visible)
            _toolsWindow.Transform.SetLast();
        _toolsWindow.SetVisible(visible);
    }

    // ---- the local player ----

    /// <summary>Anew, when he is there already.</summary>
    private void Spawn()
    {
        // With a player alive this merely removes him. OnLocalPlayerDestroyed then sets
        // _isSpawnDue after SpawnPause, and OnFrame calls this method again, now without a player.
        if (_player != null)
        {
            var player = _player;
            _player = null;
            player.DestroyNetworkObject();
            return;
        }
        // Cleared before the player is made, or OnFrame would ask for a second one.
        _isSpawnDue = false;
        // Whoever comes back after losing the room keeps his team. Otherwise _currentTeam decides,
        // and if that is None, chance does.
        var team =
            _lostPlace != null ? PhotonNetwork.player.GetTeam()
            : _currentTeam != Team.None ? _currentTeam
            : Rand.Range(0, 2) == 0 ? Team.Tr
            : Team.Ct;
        PhotonNetwork.player.SetTeam(team);
        EngineLog.Info("## Instantiating !!!");
        var (position, rotation) = _lostPlace ?? new SpawnZonePicker().GetSpawnPoint(team);
        // Good for one life; the next one starts in a spawn zone again.
        _lostPlace = null;
        PlayerManager.Instance.InstantiateLocalPlayer(
            team,
            position,
            rotation,
            _spawnHealth,
            armor: 100,
            helmet: true,
            untouchable: false,
            untouchableDuration: float.MaxValue
        );
    }

    /// <summary>
    /// Needs _player, which OnLocalPlayerInstantiated sets before calling this. A weapon left at
    /// its default is skipped.
    /// </summary>
    private void Arm()
    {
        foreach (var weapon in (ReadOnlySpan<WeaponId>)[_primaryWeapon, _secondaryWeapon])
            if (weapon != default)
                _player!.Weaponry.AddWeaponById(weapon);
        _player!.GetController<GlovesController>().SetGloves(_gloves);
    }

    private void GiveWeapon()
    {
        if (_player != null)
            _player.Weaponry.AddWeaponById(_lastWeaponId);
    }

    /// <summary>
    /// The second half of Spawn. _player is set first because arming, the free view and the bomb
    /// use it. Inspect shows him from inside and so must precede ToggleFreeView, which would
    /// otherwise not know which way to switch.
    /// </summary>
    public void OnLocalPlayerInstantiated(PlayerController player)
    {
        _player = player;
        (Inspector.FpsCamera, Inspector.MainCamera) = (_fpsCamera, _mainCamera);
        Inspector.Inspect(player);
        if (_viewMode == ViewMode.TPS)
            ToggleFreeView();
        Arm();
        if (RecoilConfigTool.Instance is var wall && wall != null)
            wall.SetPlayer(player);
        if (_bombEnabled)
            TakePartInBomb();
        CloseLoadingScreen();
    }

    public void OnLocalPlayerDestroyed(PlayerController player)
    {
        _player = null;
        PlayerControls.Instance!.SetPlayer(null);
        // Asks for a life and does not spawn directly, since the room may be gone when the pause
        // is over.
        After(SpawnPause, () => _isSpawnDue = true);
        // The room may be going with him; then he comes back to this place.
        _place = new SpawnPoint(player.Transform.Position, player.Transform.Rotation);
    }

    /// <summary>
    /// Matters in inspector mode alone. No local player comes by himself there, so the loading
    /// screen has to be closed here; the latest to join takes over the view.
    /// </summary>
    public void OnRemotePlayerInstantiated(PlayerController player)
    {
        if (!_inspectorMode)
            return;
        (Inspector.FpsCamera, Inspector.MainCamera) = (_fpsCamera, _mainCamera);
        Inspector.Inspect(player);
        CloseLoadingScreen();
    }

    public void OnRemotePlayerDestroyed(PlayerController player) { }

    private static TestCharacaterInspector Inspector => TestCharacaterInspector.Instance;

    // ---- the bomb ----

    private void TakePartInBomb()
    {
        BombManager.Instance.SetListener(this);
        // Whoever finds no bomber yet takes the role. Those who come later, and later lives, leave
        // it as it is, but the defuser is given in each life.
        if (!BombManager.Instance.IsBomberInitialized())
            BombManager.Instance.SetInitBomberIsMe();
        _player!.Weaponry.AddWeaponById(WeaponId.Defuser);
    }

    public void OnBombExploded(PhotonPlayer? planter) => After(BombResetPause, ResetScene);

    public void OnBombDefused(PhotonPlayer? defuser, float timeLeft) => After(BombResetPause, ResetScene);

    public void OnPlantOutsideSite() { }

    public void OnPlantStarted() { }

    public void OnBombPlanted(PhotonPlayer? planter, float duration) { }

    public void OnBombBeep() { }

    public void OnLocalDefuseStarted() { }

    /// <summary>Nothing lies about any more, and everybody begins anew.</summary>
    private void ResetScene()
    {
        // The dropped weapons, the bomb and the grenades are shared by the room, so one client
        // alone renews them. The player below is each client's own.
        if (PhotonNetwork.isMasterClient)
        {
            WeaponDropManager.Instance.Respawn();
            if (_bombEnabled)
                BombManager.Instance.Respawn();
            GrenadeManager.Instance.Respawn();
        }
        Spawn();
    }

    // ---- keys ----

    protected override void OnFrame()
    {
        // The room is checked before the spawn, so a life that is due waits until the way back is
        // found. Reconnect sets _suspendReconnect as its first step, which keeps the next frame
        // from starting another.
        if (!_suspendReconnect && !PhotonNetwork.inRoom)
            StartRoutine(Reconnect());
        else if (!_suspendReconnect && _isSpawnDue)
            Spawn();
        // This also protects _menu, which SetUp creates before the loading screen can close.
        if (_loading != null)
            return;
        // Closes the tools window if it is open; the menu's turn comes with the next press.
        if (Input.KeyDown(Key.Escape))
        {
            Input.Use(Key.Escape);
            if (_toolsWindow.IsVisible)
                SetToolsVisible(false);
            else
                _menu.SetVisible(!_menu.IsVisible);
        }
        if (Input.KeyDown(Key.M) && !_menu.IsVisible)
            SetToolsVisible(true);
        OnKeys();
    }

    /// <summary>What a developer does with the player.</summary>
    protected virtual void OnKeys()
    {
        // Works without this method checking for a player, as GiveWeapon does so itself; the keys
        // below rely on the check in between.
        if (Input.KeyDown(Key.P))
            GiveWeapon();
        if (_player == null)
            return;
        if (Input.KeyDown(Key.L))
            ToggleFreeView();
        if (Input.KeyDown(Key.I))
            ShootHead();
    }

    /// <summary>
    /// The hit lies at eye height above the player's position: for (2, 0, 3) that is (2, 1.6, 3).
    /// Its direction is his own velocity, which is zero while he stands.
    /// </summary>
    private void ShootHead() =>
        Shoot(
            WeaponId.Deagle,
            _player!.Movement.Velocity(),
            new BulletHitData
            {
                bone = BipedBone.Head,
                impulse = 300,
                damage = 1000,
                armorPenetration = 300,
                penetrated = true,
                point = _player.Transform.Position + Vector3.UnitY * EyeHeight,
            }
        );

    /// <summary>As if somebody had hit the player.</summary>
    protected void Shoot(WeaponId weapon, Vector3 direction, BulletHitData hit) =>
        _player!.Hit.ApplyDamage(
            new NetworkMessage
            {
                weaponId = weapon,
                direction = direction,
                playerId = PhotonNetwork.player.actorID,
                hits = [hit],
            },
            null
        );

    /// <summary>
    /// Each screen is the key of its own blocker, so closing one does not lift the block of another
    /// that is still open.
    /// </summary>
    private void TakeInput(View screen, bool isVisible)
    {
        if (isVisible)
            PlayerControls.Instance!.AddControlsBlocker(screen);
        else
            PlayerControls.Instance!.RemoveControlsBlocker(screen);
    }

    /// <summary>From over the player's shoulder, and back.</summary>
    private void ToggleFreeView()
    {
        var follower = _mainCamera.GetOrAdd<CameraCharacterFollower>();
        if (_player!.ViewMode != ViewMode.FPS)
        {
            // Stopped before Inspect takes the camera back, or it would go on moving it.
            follower.Enabled = false;
            Inspector.Inspect(_player);
            return;
        }
        // The camera's pose is read before WatchFrom detaches it, so the outside view begins where
        // the player was looking from.
        WatchFrom(_mainCamera.Transform.Position, _mainCamera.Transform.Rotation);
        follower.SetTarget(_player.Transform);
    }

    protected void WatchFrom(Vector3 place, Quaternion view)
    {
        // The parent is moved to the wanted pose and the camera laid onto it without any offset.
        // The camera must be detached from the player before it gets its new parent.
        var eye = _mainCamera.Transform;
        (_cameraParent.Position, _cameraParent.Rotation) = (place, view);
        _player!.DetachCameras();
        Inspector.ShowThirdPerson();
        eye.SetParent(_cameraParent, keepWorld: false);
        eye.SetLocal(Vector3.Zero, Quaternion.Identity);
    }

    // ---- back into the room ----

    private IEnumerator Reconnect()
    {
        _suspendReconnect = true;
        EngineLog.Info("Reconnect");
        var rejoining = PhotonAsync.FindWayBack(RejoinSeconds, isMessageQueueRunning: true);
        while (!rejoining.IsCompleted)
            yield return null;
        // Read after the wait, because OnLocalPlayerDestroyed may note the place while the
        // connection is breaking down.
        _lostPlace = _place;
        if (PhotonNetwork.inRoom)
        {
            EngineLog.Info("Reconnected successfully");
            // First the room tells of the player who was left behind, and he goes.
            yield return new WaitSeconds(RejoinPause);
            yield return Enter();
            yield break;
        }
        // _suspendReconnect stays true from here until Enter clears it, so OnFrame does not
        // interfere while Connect runs. The level stays loaded.
        EngineLog.Error("Reconnection failed");
        // The window that served the rooms may have been closed: whoever comes first serves them from now on.
        Connect();
    }
}
