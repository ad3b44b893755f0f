/*
 * Runs one level as a shared sandbox scene with respawning players. Begin stores the level and
 * loads the scene, OnCreated builds the helper objects, and OnStarted opens the room. The first
 * join runs SetUp, which ends in Enter; once set-up is complete, a later join runs Enter alone.
 * Enter marks a life as due, OnFrame spawns it, and the PlayerManager callbacks equip the player
 * and close the loading screen. When the player is destroyed, the next life becomes due after
 * SpawnPause, so TestLives holds the state that links these steps.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.Training;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Sound.Ambient;
using Korvanth.Vashmere.Start;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tools;

/// <summary>Lets a developer play one level without a match. Everybody who starts the same level meets there.</summary>
public class LevelTesting : Component, IPlayerListener
{
    private const string SceneName = "LevelTesting";

    /// <summary>The level has the zones and sounds of this mode.</summary>
    private const string GameMode = ModeNames.Defuse;

    /// <summary>In metres.</summary>
    private const float EyeHeight = 1.6f;

    /// <summary>Seconds between the end of the bomb and the reset of the level.</summary>
    private const float BombResetPause = 3;

    private static readonly Log _log = Log.GetLogger(nameof(LevelTesting));
    /// <summary>
    /// Static, because Begin sets both values before the component of the newly loaded scene
    /// exists. A null level means that nobody called Begin, and the level from the field is used.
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

    /// <summary>None for a random team in each life.</summary>
    [Field]
    private Team _currentTeam;

    [Field]
    private ViewMode _viewMode = ViewMode.FPS;

    [Field]
    private byte _maxTeamSize = 10;

    /// <summary>Every life begins with both weapons.</summary>
    [Field]
    private WeaponId _primaryWeapon;

    [Field]
    private WeaponId _secondaryWeapon;

    [Field]
    private InventoryId _gloves;

    /// <summary>The skins of the local player's weapons.</summary>
    [Field]
    private EquipSkin[] _equipSkins = [];

    /// <summary>Guns never need to be reloaded.</summary>
    [Field]
    private bool _infinityMagazine;

    /// <summary>The first player carries the bomb, and everybody can defuse it.</summary>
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

    /// <summary>For looking at others: the local player does not spawn, and the developer controls the player who joins.</summary>
    [Field]
    private bool _inspectorMode;

    private readonly TestBomb _bomb = new();
    /// <summary>
    /// Null once the loading screen is closed. OnFrame ignores the keys until then.
    /// </summary>
    private LevelLoadingView? _loading;
    private TestRoom _room = null!;
    private TestServices _services = null!;
    private TestInstruments _instruments = null!;
    private TestLives _lives = null!;
    private TestView _view = null!;
    /// <summary>
    /// Decides whether a join needs the whole set-up or only Enter.
    /// </summary>
    private bool _isSetUp;
    /// <summary>
    /// The weapon that the key P gives: the knife until another is chosen in the tools window.
    /// </summary>
    private WeaponId _lastWeaponId = WeaponId.Knife;

    protected PlayerController? Player => _lives.Player;

    /// <summary>Seconds between two lives.</summary>
    protected virtual float SpawnPause => 0;

    /// <summary>Leaves the current scene.</summary>
    /// <param name="notice">A message for the player once the level is loaded.</param>
    public static void Begin(LevelDefinition level, string? notice = null)
    {
        (_chosenLevel.Value, _notice.Value) = (level, notice);
        Scenes.Load(SceneName, additive: false);
    }

    protected override void OnCreated()
    {
        if (_chosenLevel.Value != null)
            _levelDefinition = _chosenLevel.Value;
        _view = new TestView(_mainCamera, _fpsCamera);
        _lives = new TestLives(_currentTeam);
        _services = new TestServices(_levelDefinition, _maxTeamSize, _bombEnabled);
        // The player is looked up at each call, so the instruments follow the current life and
        // need no update after a respawn.
        _instruments = new TestInstruments(_mainCamera.Transform, () => Player.IfAlive());
        _bomb.Ended += () => After(BombResetPause, ResetScene);
        SettingsManager.EnsureCreated();
        _fpsCounter.Initialize();
        SoundManager.Instance.Loader.LoadGameBanks(GameModeLoader.LoadGameMode(GameMode), _levelDefinition);
    }

    protected override void OnStarted()
    {
        _loading = LevelLoadingView.Create();
        _loading.SetLevel(_levelDefinition);
        _loading.Show();
        _loading.SetLoadingText(Texts.Get("LevelLoadingView/Loading"));
        _room = AddComponent<TestRoom>();
        // After a lost connection, a player who is gone continues where the last life ended.
        // Before the first life there is no such place, so an ordinary spawn point is picked.
        _room.Joined += wasLost =>
        {
            if (wasLost && Player == null)
                _lives.ContinueThere();
            StartRoutine(_isSetUp ? Enter() : SetUp());
        };
        // The name joins version and level, so only developers with the same pair meet. A team
        // size of 10 gives a room for 20.
        _room.Open($"{_version} {_levelDefinition.Name}", (byte)(2 * _maxTeamSize));
    }

    protected override void OnDestroyed() => CloseLoadingScreen();

    private void CloseLoadingScreen()
    {
        if (_loading != null)
            Destroy(_loading.SceneObject);
        _loading = null;
    }

    private IEnumerator SetUp()
    {
        // Holds back network messages while the level loads, since the objects they concern may
        // not exist yet. Enter lets them through again.
        PhotonNetwork.isMessageQueueRunning = false;
        yield return LoadLevel();

        yield return Wait.FrameEnd;
        _services.Init(_mainCamera, _equipSkins, _infinityMagazine);
        yield return TestServices.CreateMarkers(_canvas.Transform, _mainCamera);
        yield return PlayerControls.Load(_canvas.Transform, PlayerControls.Scene);
        PlayerControls.Instance!.Hud.AddComponent(_measures);
        yield return CreatePauseScreen();
        SetUpTools();
        yield return LevelLoading.AwaitLight(_loading!.SetProgress);
        _loading.SetProgress(1);
        _loading.SetLoadingText(Texts.Get("LevelLoadingView/InitWaiting"));

        // Network objects and the listener must be registered before Enter resumes the messages,
        // or players announced by the waiting messages would be missed here.
        _services.RegisterNetworkObjects();
        PlayerManager.Instance.AddListener(this);
        AmbientSound.Setup();
        // Set before Enter runs, so that a connection lost during Enter leads to another Enter and
        // not to a second set-up.
        _isSetUp = true;
        yield return Enter();
        if (_notice.Value is { } notice)
            Tell(notice);
    }

    private IEnumerator CreatePauseScreen()
    {
        yield return PauseHud.Load(_canvas.Transform);
        var pause = PauseHud.Instance!;
        pause.Initialize();
        pause.VisibilityChanged += isVisible => TakeInput(pause, isVisible);
        var page = LevelTabController.Create(pause.Content, _levelDefinition);
        page.VisitRequested = next => StartRoutine(LeaveFor(next));
        page.MatchRequested = (mode, next) => StartRoutine(LeaveForMatch(mode, next));
        pause.ReplaceMatchPages(page);
        yield return new SettingsPausePage().Load(pause);
    }

    /// <summary>Starts to play. A level may take long to load, so the connection may be lost by now: then the room is joined anew.</summary>
    private IEnumerator Enter()
    {
        PhotonNetwork.isMessageQueueRunning = true;
        yield return null;
        var services = StartRoutine(_services.Spawn());
        // Ends when the services have spawned or the room is lost. In the second case the
        // unfinished routine is stopped below, and the next join starts it from the beginning.
        while (services.IsRunning && PhotonNetwork.inRoom)
            yield return null;
        StopRoutine(services);
        // A player who is still in the level keeps the current life. In inspector mode no life
        // becomes due here.
        _lives.IsDue = Player == null && !_inspectorMode;
        _room.Watch();
    }

    private IEnumerator LoadLevel()
    {
        yield return LevelLoading.Load(_levelDefinition);
        Scenes.Active = Scenes.Get(_levelDefinition.SceneName)!;
        // Keeps the zones that list Defuse active and switches off the others, so that zones of
        // several modes do not overlap.
        foreach (var zones in Scenes.FindAll<GameModeZones>())
            zones.SceneObject.SetActive(zones.GameModes.Values.Contains(GameMode));
    }

    private IEnumerator LeaveFor(LevelDefinition next)
    {
        yield return Leave();
        Begin(next);
    }

    /// <summary>After the match the player returns to its level.</summary>
    private IEnumerator LeaveForMatch(GameMode mode, LevelDefinition next)
    {
        yield return Leave();
        // Begin is static, so the callback can return to the level even when this scene is gone.
        // The error, if there is one, becomes the notice shown there.
        var entering = QuickMatch.Play(mode.Name, next, (_, error) => Begin(next, error));
        while (!entering.IsCompleted)
            yield return null;
        // A failed task carries the real cause in its inner exception. The player goes back to the
        // chosen level instead of staying in a scene whose room was already left.
        if (entering.IsFaulted)
        {
            _log.Warning($"The match could not be joined: {entering.Exception.InnerException!.Message}");
            Begin(next, Texts.Get("GameExitMessages/JoinFailed"));
        }
    }

    private IEnumerator Leave()
    {
        PauseHud.Instance!.Close();
        // Removed before the room is left, so that a player destroyed by leaving does not schedule
        // another life.
        PlayerManager.Instance.RemoveListener(this);
        yield return _room.Leave();
    }

    private void Tell(string notice)
    {
        // The notice itself is the key of the blocker, so the same string must be passed to remove
        // it when the dialog closes.
        PlayerControls.Instance!.AddControlsBlocker(notice);
        Dialogs.Message(Texts.Get("Common/Attention"), notice, () => PlayerControls.Instance.RemoveControlsBlocker(notice));
    }

    private void SetUpTools()
    {
        _toolsWindow.VisibilityChanged += isVisible => TakeInput(_toolsWindow, isVisible);
        _toolsWindow.ResetWanted += ResetScene;
        // The health stays in TestLives and also applies to later lives, until another button
        // changes it. Spawn ends a running life first, and the new one follows through
        // OnLocalPlayerDestroyed and OnFrame.
        _toolsWindow.RespawnWanted += health =>
        {
            _lives.Health = health;
            _lives.Spawn();
        };
        // The choice is remembered even between two lives, when GiveWeapon does nothing; P can
        // then give it in the next life.
        _toolsWindow.WeaponChosen += weapon =>
        {
            _lastWeaponId = weapon;
            GiveWeapon();
        };
        _toolsWindow.RecoilWallWanted += _instruments.ToggleRecoilWall;
        _toolsWindow.ValuesWanted += _instruments.ToggleValues;
        _toolsWindow.RaysWanted += _instruments.ToggleRays;
        _toolsWindow.CopiesWanted += _instruments.ToggleCopies;
        _toolsWindow.ViewChangeWanted += ToggleView;
        PlayerControls.Instance!.InputReady = input =>
        {
            // Forced fire is merged in first, so the instruments also record the shots that no key
            // caused.
            input.Fire |= _toolsWindow.FiresNonStop;
            if (input.Fire)
                _instruments.OnFire();
        };
        Scenes.FindFirst<AimTrainingInteractableScreen>().IfAlive()?.ShowToolsButton(() => SetToolsVisible(true));
    }

    public void SetToolsVisible(bool visible)
    {
        if (visible)
            _toolsWindow.Transform.SetLast();
        _toolsWindow.SetVisible(visible);
    }

    /// <summary>
    /// Reads Player, so TestLives.Begin must have run. A default weapon id stands for an empty slot
    /// and is skipped.
    /// </summary>
    private void Arm()
    {
        foreach (var weapon in (ReadOnlySpan<WeaponId>)[_primaryWeapon, _secondaryWeapon])
            if (weapon != default)
                Player!.Weaponry.AddWeaponById(weapon);
        Player!.GetController<GlovesController>().SetGloves(_gloves);
    }

    private void GiveWeapon()
    {
        if (Player != null)
            Player.Weaponry.AddWeaponById(_lastWeaponId);
    }

    public void OnLocalPlayerInstantiated(PlayerController player)
    {
        // Must come first, because Arm and ToggleView reach the player through TestLives.
        _lives.Begin(player);
        _view.Show(player);
        if (_viewMode == ViewMode.TPS)
            ToggleView();
        Arm();
        // A recoil wall left from the previous life still refers to the old player, so it is given
        // the new one.
        if (RecoilConfigTool.Instance is var wall && wall != null)
            wall.SetPlayer(player);
        if (_bombEnabled)
            _bomb.GiveTo(player);
        CloseLoadingScreen();
    }

    public void OnLocalPlayerDestroyed(PlayerController player)
    {
        // Records the place of death before the pause starts. With a SpawnPause of 4, as in
        // RagdollTesting, the next life is due four seconds later.
        _lives.End(player);
        PlayerControls.Instance!.SetPlayer(null);
        After(SpawnPause, () => _lives.IsDue = true);
    }

    public void OnRemotePlayerInstantiated(PlayerController player)
    {
        // In inspector mode no local player appears to close the loading screen, so a joining
        // player does it.
        if (!_inspectorMode)
            return;
        _view.Show(player);
        CloseLoadingScreen();
    }

    public void OnRemotePlayerDestroyed(PlayerController player) { }

    /// <summary>Clears the level and starts the player's next life.</summary>
    private void ResetScene()
    {
        // Only the master client respawns the shared objects, so they are not created once per
        // client. Each client restarts just its own player.
        if (PhotonNetwork.isMasterClient)
            _services.Respawn();
        _lives.Spawn();
    }

    protected override void OnFrame()
    {
        // Must stay above the check of the loading screen: that screen closes only when a player
        // appears, so the opposite order would never spawn the first one.
        if (_lives.IsDue && _room.IsWatched && PhotonNetwork.inRoom)
            _lives.Spawn();
        if (_loading != null)
            return;
        // While the tools are open, only the closing keys count. The return also keeps the same
        // release of Escape from opening the pause screen.
        if (_toolsWindow.IsVisible)
        {
            if (Input.KeyUp(Key.Escape) || Input.KeyDown(Key.M))
                SetToolsVisible(false);
            return;
        }
        // The keys belong to the open screen, which may have a text field.
        if (PlayerControls.Instance is not { IsBlocked: false })
            return;
        if (Input.KeyUp(Key.Escape))
            PauseHud.Instance!.OpenIfClosed();
        else if (Input.KeyDown(Key.M))
            SetToolsVisible(true);
        else
            OnKeys();
    }

    /// <summary>Keys that act on the player.</summary>
    protected virtual void OnKeys()
    {
        if (Input.KeyDown(Key.P))
            GiveWeapon();
        if (Input.KeyDown(Key.L))
            ToggleView();
        if (Input.KeyDown(Key.I) && Player != null)
            ShootHead();
    }

    /// <summary>
    /// The damage of 1000 is ten times the usual health of 100, but tiny against the 1000000000 of
    /// the unlimited button. The direction is the player's own velocity, so the body is pushed the
    /// way it was running.
    /// </summary>
    private void ShootHead() =>
        Shoot(
            WeaponId.Deagle,
            Player!.Movement.Velocity(),
            new BulletHitData
            {
                bone = BipedBone.Head,
                impulse = 300,
                damage = 1000,
                armorPenetration = 300,
                penetrated = true,
                point = Player.Transform.Position + Vector3.UnitY * EyeHeight,
            }
        );

    /// <summary>Hits the player as another player's shot would.</summary>
    protected void Shoot(WeaponId weapon, Vector3 direction, BulletHitData hit) =>
        Player!.Hit.ApplyDamage(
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
    /// The screen is its own key, so two open screens block the controls independently and each
    /// must report its closing.
    /// </summary>
    private static void TakeInput(Component screen, bool isVisible)
    {
        if (isVisible)
            PlayerControls.Instance!.AddControlsBlocker(screen);
        else
            PlayerControls.Instance!.RemoveControlsBlocker(screen);
    }

    private void ToggleView()
    {
        if (Player != null)
            _view.Toggle(Player);
    }

    /// <summary>
    /// Needs a player in the level, so callers check Player first, as RagdollTesting does.
    /// </summary>
    protected void WatchFrom(Vector3 place, Quaternion view) => _view.WatchFrom(Player!, place, view);
}
