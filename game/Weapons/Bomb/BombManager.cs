using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// The bomb of one round, and the sites where it can be planted. Every action is a message to the room. All clients handle these messages
/// in the same order, so they agree on who was first.
/// </summary>
public sealed class BombManager : ScenePhotonBehavior<BombManager>
{
    /// <summary>In metres.</summary>
    private const float SiteMargin = 0.5f;

    /// <summary>How far in front of them players plant the bomb, in metres.</summary>
    private const float PlantDistance = 1;

    /// <summary>Seconds by which planting can seem shorter or longer, because a message was late or a slow computer has counted fewer.</summary>
    private const double LateStart = 1,
        LateEnd = 5;

    /// <summary>As data for <see cref="ScenePhotonBehavior{T}.Spawn(object[])"/>: both teams can carry and defuse the bomb.</summary>
    public const string ForEverybody = "ForEverybody";

    private static readonly Log _log = Log.GetLogger(nameof(BombManager));

    private bool _isForEverybody;

    /// <summary>Who has last begun to plant the bomb, where and when.</summary>
    private PhotonMessageInfo _plantStart;
    private PlantedBombController _plantedBomb = null!;
    private BombParameters _parameters = null!;

    public BombCarrier Carrier { get; private set; } = null!;
    public BombFuse Fuse { get; private set; } = null!;
    public BombSite[] BombSites { get; private set; } = [];

    /// <summary>Seconds on the room's clock.</summary>
    public double PlantTimestamp { get; private set; }

    /// <summary>Null if the round began with a planted bomb.</summary>
    public PhotonPlayer? Planter { get; private set; }

    /// <summary>
    /// Whether the match allows a plant, by the player and the time on the room's clock. The player is null if nobody has carried the bomb.
    /// </summary>
    public Func<PhotonPlayer?, double, bool> PlantRule { get; set; } = (planter, _) => planter != null;

    internal IBombListener? Listener { get; private set; }

    /// <summary>Null while the local player is not in the level.</summary>
    internal WeaponryController? LocalWeaponry { get; private set; }
    internal PlayerHitController? LocalHit { get; private set; }

    protected override void OnCreated()
    {
        BombSites = Scenes.FindAll<BombSite>();
        if (BombSites.Length == 0)
            throw new InvalidOperationException("BombSite's not found");
        (Carrier, Fuse) = (SceneObject.GetOrAdd<BombCarrier>(), SceneObject.GetOrAdd<BombFuse>());
    }

    protected override void OnInstantiated(object[]? instantiationData)
    {
        (_isForEverybody, _plantStart) = (instantiationData is [ForEverybody], default);
        _parameters = (BombParameters)WeaponResources.LoadParameters(WeaponId.Bomb);
        var sounds = (BombSoundParameters)WeaponResources.LoadSoundParameters(WeaponId.Bomb);
        var extended = WeaponResources.LoadExtendedParameters<BombExtendedParameters>(WeaponId.Bomb);
        var bomb = new SceneObject("Bomb");
        bomb.Transform.SetParent(Transform, keepWorld: false);
        _plantedBomb = bomb.AddComponent<PlantedBombController>();
        _plantedBomb.Initialize(_parameters, sounds, extended);
        Carrier.Begin(this, extended);
        Fuse.Begin(this, _parameters, _plantedBomb);
    }

    public override void Deactivate()
    {
        base.Deactivate();
        Carrier.End();
        Fuse.End();
        _plantedBomb.ResetBomb();
        Destroy(_plantedBomb.SceneObject);
    }

    /// <summary>The local player is in the level.</summary>
    public void BindPlayer(WeaponryController weaponryController, PlayerHitController hitController)
    {
        ArgumentNullException.ThrowIfNull(weaponryController);
        ArgumentNullException.ThrowIfNull(hitController);
        _log.Debug("BindPlayer");
        (LocalWeaponry, LocalHit) = (weaponryController, hitController);
    }

    public void UnbindPlayer(WeaponryController weaponry)
    {
        _log.Debug("UnbindPlayer");
        if (LocalWeaponry == weaponry)
            (LocalWeaponry, LocalHit) = (null, null);
    }

    public void SetListener(IBombListener listener) => Listener = listener;

    public bool IsInBombSite(Transform place) => IsInBombSite(place.Position);

    public bool IsInBombSite(Vector3 point)
    {
        foreach (var site in BombSites)
            if (site.Contains(point))
                return true;
        return false;
    }

    /// <summary>The bomb can be planted here. The game mode also hears the answer.</summary>
    public bool CheckPlantPlace(BombController bomb)
    {
        var isInside = IsInBombSite(bomb.Transform);
        if (isInside)
            Listener?.OnPlantStarted();
        else
            Listener?.OnPlantOutsideSite();
        return isInside;
    }

    public BombSite GetBombSite(BombSiteType type) => BombSites.First(site => site.Type == type);

    /// <summary>The player begins to plant the bomb, and must stay there until it is done.</summary>
    public void StartPlant() => Send(nameof(StartPlantViaServer), Carrier.BomberViewId);

    [RemoteCall(Caller.Owner, nameof(bomberViewId))]
    private bool StartPlantViaServer(int bomberViewId, PhotonMessageInfo info)
    {
        if (bomberViewId != Carrier.BomberViewId)
            return false;
        _plantStart = info;
        return true;
    }

    /// <param name="yaw">In degrees.</param>
    public void PlantBomb(Vector3 point, float yaw)
    {
        _log.Debug("PlantBomb");
        Send(nameof(PlantBombViaServer), Carrier.BomberViewId, point, yaw);
    }

    [RemoteCall(Caller.Anybody)]
    private bool PlantBombViaServer(int bomberViewId, Vector3 position, float yaw, PhotonMessageInfo info)
    {
        // In Escalation the master client begins the round with a planted bomb that nobody has carried.
        var isCarried = bomberViewId != BombCarrier.NoBomber;
        if (bomberViewId != Carrier.BomberViewId || (isCarried ? !info.IsFromOwnerOf(bomberViewId) : !info.isFromMaster))
            throw new InvalidOperationException($"Invalid bomber, expected {Carrier.BomberViewId}, actual {bomberViewId}");
        // A bomb outside of a site could not be reached. At the start of a round the bomb lies a little above the ground.
        if (!IsInBombSite(position) && !IsInBombSite(position + new Vector3(0, SiteMargin, 0)))
            throw new InvalidOperationException($"The bomb cannot be planted at {position}.");
        // What the room has kept was valid.
        if (!info.replayed && (!PlantRule(isCarried ? info.sender : null, info.timestamp) || isCarried && !CanPlant(position, info)))
            return false;
        _plantedBomb.Plant(position, yaw, info.timestamp, OnBeep);
        Planter = isCarried ? info.sender : null;
        Carrier.Clear();
        PlantTimestamp = info.timestamp;
        if (!info.replayed)
            Listener?.OnBombPlanted(Planter, _parameters.DetonationDuration);
        return true;
    }

    private bool CanPlant(Vector3 position, PhotonMessageInfo info)
    {
        if (IsFromLiving(Team.Tr, info) && info.IsFromNear(position, PlantDistance) && HasTakenItsTime(info))
            return true;
        // The player has put the bomb away already.
        Carrier.GiveBombIfBomber();
        return false;
    }

    private bool HasTakenItsTime(PhotonMessageInfo end)
    {
        var late = end.timestamp - _plantStart.timestamp - _parameters.PlantDuration;
        return Equals(end.sender, _plantStart.sender)
            && _plantStart.place is { } start
            && end.IsFromNear(start, 0)
            && late is >= -LateStart and <= LateEnd;
    }

    /// <summary>Whether the sender is alive and in the team that does this in a match.</summary>
    internal bool IsFromLiving(Team team, PhotonMessageInfo info) => info.IsFromLiving(_isForEverybody ? Team.None : team);

    private void OnBeep() => Listener?.OnBombBeep();

    public bool IsPlanted() => _plantedBomb.IsPlanted;

    public IReadOnlyList<MeshRenderer> PlantedBombRenderers => _plantedBomb.LodGroup.GetRenderers();

    /// <summary>Fails if the bomb is not planted.</summary>
    public Transform GetBombTransform() =>
        IsPlanted() ? _plantedBomb.BombTransform : throw new InvalidOperationException("Bomb is not planted");

    public Vector3 GetBombPosition() => GetBombTransform().Position;

    public MeshRenderer GetBombRenderer() => _plantedBomb.LodGroup.GetRenderers()[0];

    /// <summary>Converts a time of the room's clock to this client's, so that everybody counts down alike.</summary>
    internal static float LocalTimeOf(double timestamp) => Time.Now - (float)Math.Max(0, PhotonNetwork.time - timestamp);

    internal void Send(string call, params object[] arguments) => GetNetworkView().RPC(call, PhotonTargets.AllGlobalBuffered, arguments);
}
