using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Player;

/// <summary>
/// Knows all players of the running match, adds the local one, and reports who enters and leaves. Each match begins with
/// <see cref="Init"/>.
/// </summary>
public sealed class PlayerManager : LazySingleton<PlayerManager>
{
    private static readonly Log _log = Log.GetLogger(nameof(PlayerManager));

    private readonly Dictionary<int, PlayerController> _remotePlayersByActor = [];
    private readonly HashSet<PlayerController> _remotePlayers = [];
    private readonly HashSet<PlayerController> _players = [];
    private readonly Dictionary<string, Material> _untouchableMaterials = [];
    private readonly HashSet<IPlayerListener> _listeners = [];
    private readonly List<Type> _customComponents = [];
    private int _lastLocalViewId;
    private bool _wasInstantiateRequested;

    /// <summary>Raised when the local player's object was created on this client.</summary>
    public event Action<PlayerController>? LocalPlayerCreated;

    /// <summary>Raised when the object is gone, even if it has never been alive.</summary>
    public event Action<PlayerController>? LocalPlayerDestroyed;

    /// <summary>Raised when the room did not accept the local player's new character, because their team had just changed.</summary>
    public event Action? LocalSpawnRefused;

    /// <summary>
    /// Whether a new character of this team may appear where its player has created it. All clients must get the same result.
    /// </summary>
    public Func<Team, PhotonMessageInfo, bool> SpawnRule { get; set; } = (_, _) => true;

    /// <summary>
    /// Whether the sender can get new armour this many seconds after their spawn. All clients must get the same result, also those who join
    /// later.
    /// </summary>
    public Func<double, PhotonMessageInfo, bool> ArmorRule { get; set; } = (_, _) => true;

    /// <summary>Seconds after a spawn in which nobody can hurt the player. The player's own client cannot claim more.</summary>
    public float LongestProtection { get; set; } = 10;

    /// <summary>Raised when a remote player was updated.</summary>
    public event Action<PlayerController, PlayerSnapshot>? SnapshotApplied;

    public PlayerController PlayerTemplate { get; private set; } = null!;
    public PlayerPool CtPool { get; private set; } = null!;
    public PlayerPool TrPool { get; private set; } = null!;

    /// <summary>Null while the player is dead or has not spawned yet.</summary>
    public PlayerController? LocalPlayer { get; private set; }

    /// <summary>
    /// Whether the character that is just dying is the one that a player had before they rejoined. It dies without counting as a death.
    /// </summary>
    public bool IsLostLifeEnding { get; internal set; }
    public IReadOnlyCollection<PlayerController> RemotePlayers => _remotePlayers;

    /// <summary>Includes the local player while they are alive.</summary>
    public IReadOnlyCollection<PlayerController> Players => _players;

    private bool IsInitialized => PlayerTemplate != null;

    /// <param name="ctCount">The number of guards that are created in advance.</param>
    /// <param name="customComponents">Components that the game mode adds to every player.</param>
    public void Init(
        string ctArms,
        PlayerCharacters ctCharacters,
        int ctCount,
        string trArms,
        PlayerCharacters trCharacters,
        int trCount,
        Type[]? customComponents = null,
        string? playerTemplatePath = null,
        string? characterTemplatePath = null
    )
    {
        ArgumentNullException.ThrowIfNull(ctArms);
        ArgumentNullException.ThrowIfNull(ctCharacters);
        ArgumentNullException.ThrowIfNull(trArms);
        ArgumentNullException.ThrowIfNull(trCharacters);
        PlayerTemplate = PlayerAssets.LoadPlayerTemplate(playerTemplatePath);
        _customComponents.AddRange(customComponents ?? []);
        SettingsManager.EnsureCreated();
        Type[] types = [.. _customComponents];
        CtPool = new PlayerPool(PlayerTemplate, ctArms, ctCharacters, ctCount, types, characterTemplatePath);
        TrPool = new PlayerPool(PlayerTemplate, trArms, trCharacters, trCount, types, characterTemplatePath);
        VideoSettingsManager.Instance.ModelDetailChanged += OnModelDetailChanged;
        VideoSettingsManager.Instance.ShaderDetailChanged += OnShaderDetailChanged;
    }

    /// <summary>Must be called before the players are created.</summary>
    public void AddCustomComponent(Type type)
    {
        if (IsInitialized)
            throw new InvalidOperationException("AddCustom can work only before initialization");
        _customComponents.Add(type);
    }

    /// <summary>The names under which the room can create players.</summary>
    public string[] GetIds() =>
        [
            .. TrPool.Skins.Select(skin => PlayerAssets.MakePlayerId(Team.Tr, skin)),
            .. CtPool.Skins.Select(skin => PlayerAssets.MakePlayerId(Team.Ct, skin)),
        ];

    public void AddListener(IPlayerListener listener) => _listeners.Add(listener);

    public void RemoveListener(IPlayerListener listener) => _listeners.Remove(listener);

    /// <summary>Spawns the local player for everybody.</summary>
    /// <param name="untouchableDuration">In seconds.</param>
    public void InstantiateLocalPlayer(
        Team team,
        Vector3 position,
        Quaternion rotation,
        int health,
        int armor,
        bool helmet,
        bool untouchable,
        float untouchableDuration
    )
    {
        if (LocalPlayer != null)
            throw new InvalidOperationException("Player already instantiated, destroy before");
        _wasInstantiateRequested = true;
        var player = PhotonNetwork.player;
        player.SetHealth(0);
        player.SetArmor(0);
        player.SetHelmet(false);
        player.SetUntouchable(false);
        var id = PlayerAssets.MakePlayerId(team, PoolOf(team).ChooseSkin());
        var made = PhotonNetwork.Instantiate(id, position, rotation, group: 0)!;
        made.GetRequireComponent<PlayerController>().Life.SendInstantiate(health, armor, helmet, untouchable, untouchableDuration);
    }

    /// <summary>Null if the player is not in the match.</summary>
    public PlayerController? GetPlayerByActorId(int actorId) =>
        actorId == PhotonNetwork.player.actorID ? LocalPlayer : _remotePlayersByActor.GetValueOrDefault(actorId);

    public bool HasRemotePlayer(int actorId) => _remotePlayersByActor.ContainsKey(actorId);

    /// <summary>The material of protected players with this skin.</summary>
    public Material GetUntouchableMaterial(CharacterLodGroup group, Material reference)
    {
        if (!_untouchableMaterials.TryGetValue(group.SkinName, out var material))
        {
            _untouchableMaterials[group.SkinName] = material = new Material(reference);
            material.MainTexture = group.Material.IfAlive()?.MainTexture;
        }
        return material;
    }

    internal SceneObject TakeFromPool(string id, Vector3 position, Quaternion rotation)
    {
        var (team, skin) = PlayerAssets.ParsePlayerId(id);
        var player = PoolOf(team).Take(skin);
        player.SceneObject.Name = id;
        player.SceneObject.SetActive(true);
        player.Transform.Position = position;
        player.Transform.Rotation = rotation;
        player.AssignTeam(team);
        return player.SceneObject;
    }

    internal void ReturnToPool(SceneObject sceneObject)
    {
        var player = sceneObject.GetComponent<PlayerController>();
        if (player == null)
        {
            _log.Error($"Can't return to pool {sceneObject}, Player not found");
            return;
        }
        var (team, _) = PlayerAssets.ParsePlayerId(sceneObject.Name);
        player.Release();
        sceneObject.SetActive(false);
        PoolOf(team).Return(player);
    }

    private PlayerPool PoolOf(Team team) =>
        team switch
        {
            Team.None => throw new InvalidOperationException("Can't get Player for None team"),
            Team.Ct => CtPool,
            _ => TrPool,
        };

    internal void NotifyLocalCreated(PlayerController player) => PhotonNetworkExtension.Safe(() => LocalPlayerCreated?.Invoke(player));

    /// <summary>Removes the character that does not count on any client.</summary>
    internal void OnLocalSpawnRefused(PlayerController player)
    {
        _log.Warning("The room did not accept the new character.");
        player.DestroyNetworkObject();
        PhotonNetworkExtension.Safe(() => LocalSpawnRefused?.Invoke());
    }

    internal void NotifySnapshotApplied(PlayerController player, PlayerSnapshot snapshot)
    {
        if (SnapshotApplied != null)
            TellSnapshotApplied(player, snapshot);
    }

    // A method of its own, because a lambda's variables are allocated in every call of its method.
    private void TellSnapshotApplied(PlayerController player, PlayerSnapshot snapshot) =>
        PhotonNetworkExtension.Safe(() => SnapshotApplied?.Invoke(player, snapshot));

    internal void OnLocalInstantiateEvent(PlayerController player)
    {
        if (!player.IsMine)
        {
            _log.Error("Incorent local instantiate event, actual remote player");
            return;
        }
        if (player == LocalPlayer)
        {
            _log.Warning("OnLocalInstantiateEvent already called.");
            return;
        }
        if (LocalPlayer != null)
            LocalPlayer.DestroyNetworkObject();
        LocalPlayer = player;
        if (_wasInstantiateRequested && _lastLocalViewId != player.ViewId)
        {
            _lastLocalViewId = player.ViewId;
            _players.Add(player);
            Notify(listener => listener.OnLocalPlayerInstantiated(player));
            return;
        }
        // After a reconnection the room may report a player again who is already dead.
        _log.Warning("Reconnected player detected");
        player.Life.SendEndLostLife();
        LocalPlayer = null;
    }

    internal void OnRemoteInstantiateEvent(PlayerController player)
    {
        _remotePlayersByActor[player.OwnerActorId] = player;
        _remotePlayers.Add(player);
        _players.Add(player);
        Notify(listener => listener.OnRemotePlayerInstantiated(player));
    }

    internal void OnLocalDestroyEvent(PlayerController player)
    {
        var hasLived = player == LocalPlayer;
        if (hasLived)
            LocalPlayer = null;
        _players.Remove(player);
        PhotonNetworkExtension.Safe(() => LocalPlayerDestroyed?.Invoke(player));
        // The listeners have never heard of the copy that a lost connection leaves behind.
        if (!hasLived)
            return;
        Notify(listener => listener.OnLocalPlayerDestroyed(player));
    }

    internal void OnRemoteDestroyEvent(PlayerController player, int actorId)
    {
        if (_remotePlayersByActor.GetValueOrDefault(actorId) == player)
            _remotePlayersByActor.Remove(actorId);
        _remotePlayers.Remove(player);
        _players.Remove(player);
        Notify(listener => listener.OnRemotePlayerDestroyed(player));
    }

    private void Notify(Action<IPlayerListener> tell)
    {
        foreach (var listener in _listeners.ToArray())
            PhotonNetworkExtension.Safe(() => tell(listener));
    }

    private void OnModelDetailChanged()
    {
        CtPool.ReapplyQualityLevel();
        TrPool.ReapplyQualityLevel();
        BumpEpoch();
    }

    private void OnShaderDetailChanged()
    {
        CtPool.RefreshAll();
        TrPool.RefreshAll();
        BumpEpoch();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!IsInitialized || !VideoSettingsManager.HasInstance)
            return;
        VideoSettingsManager.Instance.ModelDetailChanged -= OnModelDetailChanged;
        VideoSettingsManager.Instance.ShaderDetailChanged -= OnShaderDetailChanged;
    }

    protected override void OnPaused(bool paused) => BumpEpoch();

    protected override void OnFocusChanged(bool focused) => BumpEpoch();

    private void BumpEpoch()
    {
        if (LocalPlayer != null)
            LocalPlayer.Network.BumpEpoch();
    }
}
