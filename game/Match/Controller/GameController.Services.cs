using Korvanth.Vashmere.Effects;
using Korvanth.Vashmere.Game.Radar;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Markers;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match;

/// <summary>Creates everything that must exist before players spawn: pools, effects and the room's services.</summary>
public abstract partial class GameController
{
    private const string SceneObjectsFolder = "SceneObjects";

    private Player.NetworkObjectPool? _networkObjectPool;

    /// <summary>The number of players in a team.</summary>
    public virtual int TrTeamSize => MaxPlayers / 2;
    public virtual int CtTeamSize => MaxPlayers / 2;

    public int GetMaxTeamSize() => Math.Max(TrTeamSize, CtTeamSize);

    /// <summary>The number of places for a team in this room. In matches among friends, there are more than the mode says.</summary>
    public int GetPlaces(Team team)
    {
        var (key, usual) = team == Team.Ct ? (MatchKeys.CtTeamCount, CtTeamSize) : (MatchKeys.TrTeamCount, TrTeamSize);
        // Anybody can open a room with any number.
        return PhotonNetwork.room?.CustomProperties[key] is byte places and > 0
            ? Math.Min(places, usual + MatchmakingManager.MoreOnEachSide)
            : usual;
    }

    /// <summary>Deactivates the parts of the level that belong to other modes.</summary>
    private void ActivateGameModeZones()
    {
        foreach (var zones in Scenes.FindAll<GameModeZones>(inactive: true))
            zones.SceneObject.SetActive(zones.GameModes.Values.Contains(GetGameMode()));
    }

    /// <summary>Lets the mode find its own zones in the level.</summary>
    protected virtual void InitZones() { }

    protected void InstantiateSceneObjects()
    {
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
        var mostPlaces = Math.Max(GetPlaces(Team.Ct), GetPlaces(Team.Tr));
        RagdollManager.Instance.Init(Level.CtCharacters, Level.TrCharacters, mostPlaces, GetRagdollSettings());
        PlayerManager.Instance.Init(
            Level.CtArms,
            Level.CtCharacters,
            _ctPoolSize,
            Level.TrArms,
            Level.TrCharacters,
            _trPoolSize,
            GetPlayerComponentTypes()
        );
        PlayerManager.Instance.AddListener(this);
        AvatarManager.Instance.Init(MaxPlayers);
        HitManager.Instance.Initialize(_friendlyFireOn);
        VotingManager.Init();
        _networkObjectPool = new Player.NetworkObjectPool();
        RegisterNetworkObjects(_networkObjectPool);
        PhotonNetwork.ObjectPool = _networkObjectPool;
        InitMovementConstants();
    }

    protected virtual void OnManagersInitialized() { }

    protected virtual RagdollSettings GetRagdollSettings() => new();

    /// <summary>Resets gravity and jumps. Modes can change them afterwards.</summary>
    protected virtual void InitMovementConstants() => PlayerPhysicsSettings.Reset();

    /// <summary>Components that the mode adds to every player.</summary>
    protected virtual Type[] GetPlayerComponentTypes() => IsGrenadsSupported ? [typeof(PlayerGrenadeCollisionController)] : [];

    protected bool IsGrenadsSupported => Array.Exists(Weapons, weapon => weapon is GrenadeParameters);

    protected virtual void RegisterNetworkObjects(Photon.NetworkObjectPool pool)
    {
        pool.RegisterSingleton<GameRpcHelper>();
        pool.RegisterSingleton<NextLevelVoteRpcHelper>();
        if (IsWeaponDropSupported)
            pool.RegisterSingleton<WeaponDropManager>();
        if (IsGrenadsSupported)
            pool.RegisterSingleton<GrenadeManager>();
        pool.RegisterSingleton<RadarManager>();
        pool.RegisterSingleton<ChatManager>();
    }

    /// <summary>Waits until all managers exist. The master client creates them.</summary>
    protected virtual IEnumerator InitNetworkManagers()
    {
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
        WeaponDropManager.Instance.Listener = this;
        WeaponDropManager.Instance.AddComponentToAll<WeaponMarkerTrigger>();
        WeaponDropManager.Instance.FindMarked = WeaponMarkerTrigger.FindHighlighted;
    }

    protected virtual void OnRadarManagerReady() { }

    protected virtual void OnChatManagerReady()
    {
        ChatManager.Instance.MessageReceived += Display.GameLogsView.AddChatMessage;
        ChatManager.Instance.MuteChanged += (_, _) =>
        {
            if (Display.StatisticsView.IsVisible)
                Display.StatisticsView.Refresh();
        };
    }

    /// <summary>
    /// Removes what the last round or the warm-up has left on this client: bodies, marks on the walls, and the last news on the screen.
    /// </summary>
    public void ClearTraces()
    {
        BulletHoleDecalsDrawer.Instance.Clear();
        GrenadeDecalsDrawer.Instance.Clear();
        RagdollManager.Instance.ReleaseAll();
        Display.KillFeedView.Clear();
        Display.AlertView.Hide();
    }

    /// <summary>Removes everything that lies on the ground. Only the master client can do that.</summary>
    public virtual void RecreateRoundManagers()
    {
        if (IsWeaponDropSupported)
            WeaponDropManager.Instance.Respawn();
        if (IsGrenadsSupported)
            GrenadeManager.Instance.Respawn();
        RadarManager.Instance.Respawn();
    }
}
