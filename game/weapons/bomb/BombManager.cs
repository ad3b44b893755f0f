using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// The bomb in one round: who carries it, where it lies, whether it ticks, and how it ends. Every action is a message to the room. All
/// clients handle them in the same order, so they agree on who was first.
/// </summary>
public sealed partial class BombManager : ScenePhotonBehavior<BombManager>
{
    /// <summary>Nobody has been chosen in this round.</summary>
    private const int NoBomber = -2;
    private const int NoPlayer = -1;

    /// <summary>Seconds by which a client's clock may be ahead of the room's.</summary>
    private const double ClockTolerance = 0.5;

    /// <summary>Seconds that the best kit takes.</summary>
    private const float ShortestDefuse = 5;

    /// <summary>Metres.</summary>
    private const float SiteMargin = 0.5f;

    private static readonly Log _log = Log.GetLogger(typeof(BombManager));

    private int _bomberViewId = NoBomber;

    /// <summary>Where the bomb lies when its first carrier is gone without a trace.</summary>
    private Vector3 _initBomberPosition;
    private Vector3 _initBomberDirection;
    private int _defuserViewId = NoPlayer;
    private float _defuseDuration;
    private WeaponryController? _weaponry;
    private PlayerHitController? _hitController;
    private IBombListener? _listener;
    private WeaponDropManager? _drops;
    private PlantedBombController _plantedBomb = null!;
    private BombParameters _bombParameters = null!;
    private BombSoundParameters _soundParameters = null!;
    private BombExtendedParameters _extendedParameters = null!;
    private bool _doneSent;
    private bool _isDone;

    public BombSite[] BombSites { get; private set; } = [];

    /// <summary>The local player has begun or ended a defuse, and the room has not answered yet.</summary>
    public bool IsRequestPending { get; private set; }

    /// <summary>On the room's clock.</summary>
    public double DefuseStartTimestamp { get; private set; }

    /// <summary>The same on the engine's.</summary>
    public float DefuseStartTime { get; private set; }

    /// <summary>On the room's clock.</summary>
    public double PlantTimestamp { get; private set; }
    public bool IsDefused { get; private set; }

    /// <summary>Null if the round began with a planted bomb.</summary>
    public PhotonPlayer? Planter { get; private set; }
    public PhotonPlayer? Defuser { get; private set; }

    // ---- it comes and goes ----

    protected override void OnCreated()
    {
        BombSites = Scenes.FindAll<BombSite>();
        if (BombSites.Length == 0)
            throw new InvalidOperationException("BombSite's not found");
    }

    protected override void OnInstantiated(object[]? instantiationData)
    {
        _bombParameters = (BombParameters)WeaponResources.LoadParameters(WeaponId.Bomb);
        _soundParameters = (BombSoundParameters)WeaponResources.LoadSoundParameters(WeaponId.Bomb);
        _extendedParameters = WeaponResources.LoadExtendedParameters<BombExtendedParameters>(WeaponId.Bomb);
        var bomb = new SceneObject("Bomb");
        bomb.Transform.SetParent(Transform, keepWorld: false);
        _plantedBomb = bomb.AddComponent<PlantedBombController>();
        _plantedBomb.Initialize(_bombParameters, _soundParameters, _extendedParameters);
        _drops = WeaponDropManager.Instance;
        _drops.WeaponDropped += OnWeaponDropped;
        _drops.WeaponTaken += OnWeaponTaken;
        PhotonNetworkExtension.MessageListeners.Add(this);
    }

    public override void Deactivate()
    {
        base.Deactivate();
        StopListening();
        ResetState();
        Destroy(_plantedBomb.SceneObject);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        StopListening();
    }

    private void StopListening()
    {
        PhotonNetworkExtension.MessageListeners.Remove(this);
        if (_drops == null)
            return;
        _drops.WeaponDropped -= OnWeaponDropped;
        _drops.WeaponTaken -= OnWeaponTaken;
    }

    private void ResetState()
    {
        (_bomberViewId, _defuserViewId) = (NoBomber, NoPlayer);
        _doneSent = _isDone = IsDefused = IsRequestPending = false;
        _plantedBomb.ResetBomb();
    }

    /// <summary>The local player is in the match.</summary>
    public void BindPlayer(WeaponryController weaponryController, PlayerHitController hitController)
    {
        ArgumentNullException.ThrowIfNull(weaponryController);
        ArgumentNullException.ThrowIfNull(hitController);
        _log.Debug("BindPlayer");
        (_weaponry, _hitController) = (weaponryController, hitController);
    }

    public void UnbindPlayer(WeaponryController weaponry)
    {
        _log.Debug("UnbindPlayer");
        if (_weaponry == weaponry)
            (_weaponry, _hitController) = (null, null);
    }

    public void SetListener(IBombListener listener) => _listener = listener;

    // ---- planting ----

    public bool IsInBombSite(Transform place) => IsInBombSite(place.Position);

    public bool IsInBombSite(Vector3 point)
    {
        foreach (var site in BombSites)
            if (site.Contains(point))
                return true;
        return false;
    }

    /// <summary>Asked by the bomb whose carrier wants to plant it; the game mode hears the answer, too.</summary>
    public bool CheckPlantPlace(BombController bomb)
    {
        var isInside = IsInBombSite(bomb.Transform);
        if (isInside)
            _listener?.OnPlantStarted();
        else
            _listener?.OnPlantOutsideSite();
        return isInside;
    }

    public BombSite GetBombSite(BombSiteType type) => BombSites.First(site => site.Type == type);

    /// <param name="yaw">Degrees.</param>
    public void PlantBomb(Vector3 point, float yaw)
    {
        _log.Debug("PlantBomb");
        Send(nameof(PlantBombViaServer), _bomberViewId, point, yaw);
    }

    [RemoteCall]
    private void PlantBombViaServer(int bomberViewId, Vector3 position, float yaw, PhotonMessageInfo info)
    {
        // Before anybody has been chosen, the round itself may begin with a planted bomb.
        if (bomberViewId != _bomberViewId || bomberViewId != NoBomber && !IsOwn(bomberViewId, info))
            throw new InvalidOperationException($"Invalid bomber, expected {_bomberViewId}, actual {bomberViewId}");
        // Nobody could reach it elsewhere. The bomb of the round's beginning lies a little above the ground.
        if (!IsInBombSite(position) && !IsInBombSite(position + new Vector3(0, SiteMargin, 0)))
            throw new InvalidOperationException($"The bomb cannot be planted at {position}.");
        _plantedBomb.Plant(position, yaw, info.timestamp, OnBeep);
        Planter = bomberViewId == NoBomber ? null : info.sender;
        SetBomberId(NoPlayer);
        PlantTimestamp = info.timestamp;
        _listener?.OnBombPlanted(Planter, _bombParameters.DetonationDuration);
    }

    private void OnBeep() => _listener?.OnBombBeep();

    // ---- what others ask ----

    public bool IsPlanted() => _plantedBomb.IsPlanted;

    public IReadOnlyList<MeshRenderer> PlantedBombRenderers => _plantedBomb.LodGroup.GetRenderers();

    public bool IsDetonated() => _isDone && !IsDefused;

    /// <summary>When it exploded, on the room's clock; fails while it ticks.</summary>
    public double GetDetonationTime() =>
        IsDetonated() ? PlantTimestamp + _bombParameters.DetonationDuration : throw new InvalidOperationException("Bomb is not detonated");

    /// <summary>When it was defused, on the room's clock; fails if it was not.</summary>
    public double GetDefuseEndTime() =>
        _isDone && IsDefused ? DefuseStartTimestamp + _defuseDuration : throw new InvalidOperationException("Bomb is not defused");

    /// <summary>Of the planted bomb.</summary>
    public Transform GetBombTransform() =>
        IsPlanted() ? _plantedBomb.BombTransform : throw new InvalidOperationException("Bomb is not planted");

    public Vector3 GetBombPosition() => GetBombTransform().Position;

    public MeshRenderer GetBombRenderer() => _plantedBomb.LodGroup.GetRenderers()[0];

    /// <summary>When something of the room happened, on the engine's clock: so a late client counts down with all others.</summary>
    internal static float LocalTimeOf(double timestamp) => Time.Now - (float)Math.Max(0, PhotonNetwork.time - timestamp);

    private void Send(string call, params object[] arguments) => GetNetworkView().RPC(call, PhotonTargets.AllGlobalBuffered, arguments);

    /// <summary>Nobody speaks in another's name.</summary>
    private static bool IsOwn(int viewId, PhotonMessageInfo info) => viewId > 0 && GetOwnerId(viewId) == info.sender?.actorID;
}
