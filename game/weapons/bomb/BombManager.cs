using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// The bomb through one round: who carries it, where it lies, whether it ticks, and how it ends. Whoever does something with it asks the
/// room; all clients do the same in the same order, so the first who is right is right everywhere.
/// </summary>
public sealed class BombManager : ScenePhotonBehavior<BombManager>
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

    /// <summary>None when the round began with a planted bomb.</summary>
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

    // ---- who carries it ----

    public bool IsBomberInitialized() => _bomberViewId != NoBomber;

    public bool IsLocalBomber() => _weaponry != null && _weaponry.ViewId == _bomberViewId;

    public bool IsBomber(PhotonPlayer player) => player.actorID == GetBomberActorId();

    public bool IsBomberView(PhotonView view) => view.viewID == _bomberViewId;

    /// <summary>0 for nobody.</summary>
    public int GetBomberActorId() => GetOwnerId(_bomberViewId);

    /// <summary>The local player is the first to carry it in this round.</summary>
    public void SetInitBomberIsMe()
    {
        if (_weaponry == null)
            throw new InvalidOperationException("Player not binded");
        if (IsBomberInitialized())
            throw new InvalidOperationException("Bomber already initialized");
        Send(nameof(SetInitBomberIsMeViaServer), _weaponry.ViewId, _weaponry.CameraPosition, _weaponry.CameraForward);
    }

    [RemoteCall]
    private void SetInitBomberIsMeViaServer(int bomberViewId, Vector3 position, Vector3 direction, PhotonMessageInfo info)
    {
        if (!IsOwn(bomberViewId, info))
            return;
        if (IsBomberInitialized())
        {
            _log.Warning("Init bomber already initialized!");
            return;
        }
        SetBomberId(bomberViewId);
        (_initBomberPosition, _initBomberDirection) = (position, direction);
        GiveBombIfBomber();
    }

    private void SetBomberId(int viewId)
    {
        _bomberViewId = viewId;
        _log.DebugFormat("BomberId changed to {0}", viewId);
    }

    private void GiveBombIfBomber()
    {
        if (IsLocalBomber() && !_weaponry!.HasWeapon(WeaponId.Bomb))
            _weaponry.AddWeaponById(WeaponId.Bomb, WeaponSetMode.SetAndTake);
    }

    private void TakeBombFromBomber()
    {
        if (IsLocalBomber() && _weaponry!.HasWeapon(WeaponId.Bomb))
            _weaponry.ClearByWeaponId(WeaponId.Bomb);
    }

    private void OnWeaponDropped(WeaponDropController drop, WeaponDropMessage message)
    {
        if (message.WeaponId != WeaponId.Bomb)
            return;
        TakeBombFromBomber();
        SetBomberId(NoPlayer);
        var indicator = drop.GetComponentInChildren<BombIndicator>(inactive: true)!;
        indicator.Init();
        indicator.Flare = _extendedParameters.DetonatedIndicatorFlare;
        indicator.Flash(_extendedParameters.IndicatorSignalInterval, _extendedParameters.IndicatorBrigthnes, repeat: true);
    }

    private void OnWeaponTaken(WeaponTakeRequest take, WeaponDropMessage drop)
    {
        if (drop.WeaponId != WeaponId.Bomb)
            return;
        if (_bomberViewId != NoPlayer)
            throw new InvalidOperationException("Invalid state, bomber already changed!");
        SetBomberId(take.takerViewId);
        GiveBombIfBomber();
    }

    // ---- its carrier has left the room ----

    public override void OnPlayerDisconnected(PhotonPlayer otherPlayer)
    {
        if (PhotonNetwork.isMasterClient && IsBomber(otherPlayer))
            FixInactiveBomber();
    }

    public override void OnPlayerActivityChanged(PhotonPlayer otherPlayer)
    {
        if (PhotonNetwork.isMasterClient && otherPlayer.IsInactive && IsBomber(otherPlayer))
            FixInactiveBomber();
    }

    public override void OnMasterClientSwitched(PhotonPlayer newMasterClient)
    {
        if (newMasterClient.IsLocal && IsBomberGone())
            FixInactiveBomber();
    }

    private bool IsBomberGone()
    {
        if (_bomberViewId <= 0)
            return false;
        var view = PhotonView.Find(_bomberViewId);
        return view == null || view.owner is not { IsInactive: false };
    }

    private void FixInactiveBomber()
    {
        _log.Debug("FixInactiveBomber");
        var view = PhotonView.Find(_bomberViewId);
        var (position, direction) =
            view != null && view.GetComponent<WeaponryController>() is { } bomber
                ? (bomber.CameraPosition, bomber.CameraForward)
                : (_initBomberPosition, _initBomberDirection);
        Send(nameof(FixInactiveBomberViaServer), _bomberViewId, position, direction);
    }

    [RemoteCall]
    private void FixInactiveBomberViaServer(int bomberViewId, Vector3 position, Vector3 direction, PhotonMessageInfo info)
    {
        // Who was master when it was said cannot be known later.
        if (!info.replayed && !Equals(info.sender, PhotonNetwork.masterClient))
            return;
        _log.DebugFormat("FixInactiveBomberViaServer position = {0}, direction = {1}", position, direction);
        if (bomberViewId != _bomberViewId)
        {
            _log.Warning("DropBombViaServer ignored!");
            return;
        }
        TakeBombFromBomber();
        _drops!.ExecuteDrop(
            new WeaponDropMessage
            {
                WeaponId = WeaponId.Bomb,
                Position = position,
                Velocity = direction,
            }
        );
    }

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

    // ---- defusing ----

    public bool CanDefuse(float distance)
    {
        if (_weaponry == null)
            throw new InvalidOperationException("Weaponry is null");
        return IsPlanted() && !_isDone && Vector3.Distance(_weaponry.CameraPosition, GetBombPosition()) <= distance;
    }

    public bool IsLocalDefuser() => _weaponry != null && _weaponry.ViewId == _defuserViewId;

    /// <summary>Somebody defuses it who lives and is still here.</summary>
    public bool IsDefuserActive()
    {
        if (_defuserViewId == NoPlayer)
            return false;
        var view = PhotonView.Find(_defuserViewId);
        return view != null && view.owner is { IsInactive: false } defuser && !defuser.IsDead();
    }

    /// <summary>Asks for it; the room says who was first.</summary>
    public void StartDefuse(float distance, float duration)
    {
        if (IsRequestPending || !CanDefuse(distance) || IsDefuserActive())
            return;
        IsRequestPending = true;
        Send(nameof(StartDefuseViaServer), _weaponry!.ViewId, _defuserViewId, duration);
    }

    public void BreakDefuse()
    {
        if (IsRequestPending)
            return;
        IsRequestPending = true;
        Send(nameof(BreakDefuseViaServer), _weaponry!.ViewId);
    }

    [RemoteCall]
    private void StartDefuseViaServer(int defuserViewId, int expectedDefuserViewId, float duration, PhotonMessageInfo info)
    {
        if (!IsOwn(defuserViewId, info))
            return;
        if (IsLocalSender(info))
        {
            IsRequestPending = false;
            _listener?.OnLocalDefuseStarted();
        }
        if (!IsPlanted())
            throw new InvalidOperationException("Bomb is not planted");
        // Somebody else was faster.
        if (expectedDefuserViewId != _defuserViewId || !info.replayed && IsDefuserActive())
            return;
        duration = Math.Max(duration, ShortestDefuse);
        (_defuserViewId, _defuseDuration) = (defuserViewId, duration);
        (DefuseStartTimestamp, DefuseStartTime) = (info.timestamp, LocalTimeOf(info.timestamp));
    }

    [RemoteCall]
    private void BreakDefuseViaServer(int defuserViewId, PhotonMessageInfo info)
    {
        if (!IsOwn(defuserViewId, info))
            return;
        if (defuserViewId == _defuserViewId)
            _defuserViewId = NoPlayer;
        if (IsLocalSender(info))
            IsRequestPending = false;
    }

    // ---- the end ----

    protected override void OnFrame()
    {
        if (_doneSent || _isDone || !IsPlanted())
            return;
        var detonation = _plantedBomb.PlantTime + _bombParameters.DetonationDuration;
        var defused = DefuseStartTime + _defuseDuration;
        if (_defuserViewId != NoPlayer && defused <= Time.Now && IsDefuserActive())
            SendDone(detonation > defused, detonation - defused);
        else if (detonation <= Time.Now)
            SendDone(false, 0);
    }

    private void SendDone(bool defused, float timeLeft)
    {
        _doneSent = true;
        Send(nameof(DoneViaServer), defused, defused ? GetOwnerId(_defuserViewId) : 0, timeLeft);
    }

    /// <summary>Every client says how it ended; the first word counts.</summary>
    [RemoteCall]
    private void DoneViaServer(bool defused, int defuserActorId, float timeLeft, PhotonMessageInfo info)
    {
        if (_isDone || !IsPlanted())
            return;
        if (!(defused ? CanBeDefused(defuserActorId, info) : info.timestamp >= DetonationTimestamp - ClockTolerance))
        {
            // The clocks differ a little: who was too early says it again.
            _doneSent &= !IsLocalSender(info);
            return;
        }
        (_isDone, IsDefused) = (true, defused);
        if (defused)
        {
            _plantedBomb.Defuse();
            Defuser = PhotonPlayer.Find(defuserActorId);
            _listener?.OnBombDefused(Defuser, timeLeft);
            return;
        }
        _plantedBomb.Explode(isOver: info.replayed);
        _listener?.OnBombExploded(Planter);
        // Whoever joins later was not there.
        if (info.replayed)
            return;
        if (PlayerMainCamera.HasInstance)
            PlayerMainCamera.Instance.PlayBombExplosionShake();
        if (_weaponry != null && !_weaponry.Player.IsDead())
            ApplyExplosionDamage();
    }

    /// <summary>On the room's clock, unless somebody defuses it before.</summary>
    private double DetonationTimestamp => PlantTimestamp + _bombParameters.DetonationDuration;

    /// <summary>The player has been at it for long enough, lived to the end of it, and it was not too late.</summary>
    private bool CanBeDefused(int defuserActorId, PhotonMessageInfo info)
    {
        var end = DefuseStartTimestamp + _defuseDuration;
        if (_defuserViewId == NoPlayer || GetOwnerId(_defuserViewId) != defuserActorId || end > DetonationTimestamp + ClockTolerance)
            return false;
        // Who joins later has not seen them die.
        var hasDied =
            !info.replayed && PhotonPlayer.Find(defuserActorId) is { } defuser && defuser.IsDead() && defuser.GetDeathTime() < end;
        return !hasDied && info.timestamp >= end - ClockTolerance;
    }

    /// <summary>To the local player; each client looks after its own.</summary>
    private void ApplyExplosionDamage()
    {
        var way = _weaponry!.Transform.Position - GetBombPosition();
        var distance = way.Length();
        if (distance > _bombParameters.DamageRadius)
            return;
        var part = distance / _bombParameters.DamageRadius;
        var factor = _bombParameters.DamageCurve.Evaluate(part);
        var hit = new BulletHitData
        {
            bone = BipedBone.Spine2,
            damage = (int)(factor * _bombParameters.Damage),
            impulse = factor * _bombParameters.Impulse,
            armorPenetration = _bombParameters.ArmorPenetrationCurve.Evaluate(part) * 100,
        };
        _hitController!.ApplyDamage(
            new NetworkMessage
            {
                weaponId = WeaponId.Bomb,
                direction = Maths.Normalize(way),
                hits = [hit],
            },
            null
        );
    }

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
