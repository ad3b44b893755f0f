/*
 * Prepares the level in two stages. InitManagers sets up the local managers and effects, sized by
 * the team limits, then fills the network pool and hands it to PhotonNetwork. InitNetworkManagers
 * spawns the shared managers one by one and calls a hook after some of them, where handlers are
 * attached. Weapon drop and grenades take part only where the mode supports them; the same
 * conditions guard registering, spawning and respawning, so the three must change together.
 */
using Korvanth.Vashmere.Effects;
using Korvanth.Vashmere.Game.Radar;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Markers;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match;

/// <summary>What must stand before anybody comes into the level: pools, effects, and the services of which every room has one.</summary>
public abstract partial class GameController
{
    private const string SceneObjectsFolder = "SceneObjects";

    private Player.NetworkObjectPool? _networkObjectPool;

    /// <summary>How many can play on a team.</summary>
    public virtual int TrTeamSize => MaxPlayers / 2;
    /// <summary>
    /// Whole-number division: 10 players give 5 a side, and 9 give 4. Modes with uneven teams
    /// override one or both.
    /// </summary>
    public virtual int CtTeamSize => MaxPlayers / 2;

    /// <summary>
    /// Pools that do not know which team will need them take the larger size: teams of 1 and 8 give
    /// 8.
    /// </summary>
    public int GetMaxTeamSize() => Math.Max(TrTeamSize, CtTeamSize);

    /// <summary>Parts of the level that belong to other modes are switched off.</summary>
    private void ActivateGameModeZones()
    {
        // Inactive zones are searched too; otherwise one that is already switched off could never
        // be switched on for its own mode.
        foreach (var zones in Scenes.FindAll<GameModeZones>(inactive: true))
            zones.SceneObject.SetActive(zones.GameModes.Values.Contains(GetGameMode()));
    }

    /// <summary>The mode finds its own places in the level.</summary>
    protected virtual void InitZones() { }

    protected void InstantiateSceneObjects()
    {
        // Each template in the folder is cloned as a child of this controller, so adding one there
        // is enough to have it in every match.
        foreach (var template in ResourceLoader.LoadAll<SceneObject>(SceneObjectsFolder))
            Clone(template, Transform);
    }

    protected virtual void InitManagers()
    {
        InventoryManager.EnsureCreated();
        ProfileManager.EnsureCreated();
        RankedProfileManager.EnsureCreated();
        WeaponManager.Instance.Init(Weapons, Equipment, GetMaxTeamSize());
        GlovesManager.EnsureCreated();
        SurfaceImpactsEmitter.Instance.Initialize();
        CharacterImpactsEmitter.Instance.Initialize();
        MuzzleFlashEmitter.Instance.Initialize();
        BulletTraceEmitter.Instance.Initialize(MainCamera);
        RagdollManager.Instance.Init(Level.CtCharacters, Level.TrCharacters, GetMaxTeamSize(), new RagdollSettings());
        PlayerManager.Instance.Init(
            Level.CtArms,
            Level.CtCharacters,
            _ctPoolSize,
            Level.TrArms,
            Level.TrCharacters,
            _trPoolSize,
            GetPlayerComponentTypes()
        );
        // The controller can listen only after Init has set up the manager with the characters,
        // arms and pool sizes of both teams.
        PlayerManager.Instance.AddListener(this);
        AvatarManager.Instance.Init(MaxPlayers);
        HitManager.Instance.Initialize(_friendlyFireOn);
        VotingManager.Init();
        _networkObjectPool = new Player.NetworkObjectPool();
        // The pool is filled before PhotonNetwork gets it, so no network object is asked for while
        // its type is still unregistered.
        RegisterNetworkObjects(_networkObjectPool);
        PhotonNetwork.ObjectPool = _networkObjectPool;
        // Resets the physics settings, so values that an earlier mode has changed do not carry
        // over. An override should call the base first and then set its own.
        InitMovementConstants();
    }

    protected virtual void OnManagersInitialized() { }

    /// <summary>How heavy the world is. Modes may change it afterwards.</summary>
    protected virtual void InitMovementConstants() => PlayerPhysicsSettings.Reset();

    /// <summary>Components that the mode adds to every player.</summary>
    protected virtual Type[] GetPlayerComponentTypes() => IsGrenadsSupported ? [typeof(PlayerGrenadeCollisionController)] : [];

    // ---- over the network ----

    protected bool IsGrenadsSupported => Array.Exists(Weapons, weapon => weapon is GrenadeParameters);

    protected virtual void RegisterNetworkObjects(Photon.NetworkObjectPool pool)
    {
        // Whatever InitNetworkManagers spawns must be registered here, under the same condition.
        pool.RegisterSingleton<GameRpcHelper>();
        pool.RegisterSingleton<NextLevelVoteRpcHelper>();
        if (IsWeaponDropSupported)
            pool.RegisterSingleton<WeaponDropManager>();
        if (IsGrenadsSupported)
            pool.RegisterSingleton<GrenadeManager>();
        pool.RegisterSingleton<RadarManager>();
        pool.RegisterSingleton<ChatManager>();
    }

    /// <summary>Ends when all managers exist: the master client creates them, the others wait for them.</summary>
    protected virtual IEnumerator InitNetworkManagers()
    {
        // Each manager is waited for before the next one starts, so a Ready hook can use its
        // Instance at once.
        yield return GameRpcHelper.Spawn();
        yield return NextLevelVoteRpcHelper.Spawn();
        if (IsWeaponDropSupported)
        {
            yield return WeaponDropManager.Spawn(Weapons);
            OnWeaponDropManagerReady();
        }
        if (IsGrenadsSupported)
        {
            yield return GrenadeManager.Spawn(Weapons);
            OnGrenadeManagerReady();
        }
        yield return RadarManager.Spawn();
        OnRadarManagerReady();
        yield return ChatManager.Spawn();
        OnChatManagerReady();
    }

    protected virtual void OnGrenadeManagerReady() { }

    protected virtual void OnWeaponDropManagerReady()
    {
        // Joins dropped weapons to this controller and to the markers: each gets a trigger, and
        // the manager finds the marked weapon through the highlighted one.
        WeaponDropManager.Instance.Listener = this;
        WeaponDropManager.Instance.AddComponentToAll<WeaponMarkerTrigger>();
        WeaponDropManager.Instance.FindMarked = WeaponMarkerTrigger.FindHighlighted;
    }

    protected virtual void OnRadarManagerReady() { }

    protected virtual void OnChatManagerReady()
    {
        ChatManager.Instance.MessageReceived += Display.GameLogsView.AddChatMessage;
        // A mute changes what the scoreboard shows, but a hidden one is not refreshed.
        ChatManager.Instance.MuteChanged += (_, _) =>
        {
            if (Display.StatisticsView.IsVisible)
                Display.StatisticsView.Refresh();
        };
    }

    /// <summary>Clears what lies about in the level. Only the master can.</summary>
    public virtual void RecreateRoundManagers()
    {
        // The conditions match those in InitNetworkManagers, so a manager that was never spawned
        // is not touched. Chat, votes and GameRpcHelper are left alone and keep their state
        // between rounds.
        if (IsWeaponDropSupported)
            WeaponDropManager.Instance.Respawn();
        if (IsGrenadsSupported)
            GrenadeManager.Instance.Respawn();
        RadarManager.Instance.Respawn();
    }
}
