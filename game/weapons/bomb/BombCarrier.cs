/*
 * Tracks who has the bomb as a view ID in BomberViewId and keeps the local player's weapons in
 * step with it. The first carrier is claimed by a message, a drop sets the ID to NoPlayer and a
 * pickup sets it to the taker. When the carrier leaves or becomes inactive, the master client
 * sends a message that has the bomb dropped for them. Begin must come first, since it supplies the
 * manager and subscribes to the drop events; End unsubscribes and returns to NoBomber.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>The player who carries the bomb. If they die, drop it or leave the room, it lies in the level until another raider takes it.</summary>
public sealed class BombCarrier : PhotonBehavior
{
    /// <summary>Nobody has been chosen in this round.</summary>
    internal const int NoBomber = -2;
    /// <summary>
    /// The first carrier has been chosen but nobody holds the bomb now. It differs from NoBomber,
    /// so IsBomberInitialized stays true and a second first carrier is refused.
    /// </summary>
    private const int NoPlayer = -1;

    private static readonly Log _log = Log.GetLogger(typeof(BombCarrier));

    private BombManager _bomb = null!;
    private BombExtendedParameters _parameters = null!;
    private WeaponDropManager? _drops;

    /// <summary>Where the bomb appears if its first carrier has left without a trace.</summary>
    private Vector3 _initBomberPosition;
    private Vector3 _initBomberDirection;

    internal int BomberViewId { get; private set; } = NoBomber;

    private WeaponryController? Weaponry => _bomb.LocalWeaponry;

    /// <summary>
    /// Call it once before each End. A second subscription would run OnWeaponTaken twice for one
    /// pickup, and the second run would throw because BomberViewId is no longer NoPlayer.
    /// </summary>
    internal void Begin(BombManager bomb, BombExtendedParameters parameters)
    {
        (_bomb, _parameters, _drops) = (bomb, parameters, WeaponDropManager.Instance);
        _drops.WeaponDropped += OnWeaponDropped;
        _drops.WeaponTaken += OnWeaponTaken;
        PhotonNetworkExtension.MessageListeners.Add(this);
    }

    internal void End()
    {
        BomberViewId = NoBomber;
        PhotonNetworkExtension.MessageListeners.Remove(this);
        if (_drops == null)
            return;
        _drops.WeaponDropped -= OnWeaponDropped;
        _drops.WeaponTaken -= OnWeaponTaken;
    }

    protected override void OnDestroyed() => End();

    public bool IsBomberInitialized() => BomberViewId != NoBomber;

    public bool IsLocalBomber() => Weaponry != null && Weaponry.ViewId == BomberViewId;

    public bool IsBomber(PhotonPlayer player) => player.actorID == GetBomberActorId();

    public bool IsBomberView(PhotonView view) => view.viewID == BomberViewId;

    /// <summary>0 for nobody.</summary>
    public int GetBomberActorId() => GetOwnerId(BomberViewId);

    /// <summary>The local player is the first to carry it in this round.</summary>
    public void SetInitBomberIsMe()
    {
        if (Weaponry == null)
            throw new InvalidOperationException("Player not binded");
        if (IsBomberInitialized())
            throw new InvalidOperationException("Bomber already initialized");
        // The ID changes only when the message is handled, so two players can both pass the checks
        // above. The handler then keeps the first claim and logs the other.
        _bomb.Send(nameof(SetInitBomberIsMeViaServer), Weaponry.ViewId, Weaponry.CameraPosition, Weaponry.CameraForward);
    }

    [RemoteCall(Caller.Owner, nameof(bomberViewId))]
    private void SetInitBomberIsMeViaServer(int bomberViewId, Vector3 position, Vector3 direction, PhotonMessageInfo info)
    {
        if (!BombManager.IsOwn(bomberViewId, info))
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

    /// <summary>The bomb lies somewhere or is planted.</summary>
    internal void Clear() => SetBomberId(NoPlayer);

    private void SetBomberId(int viewId)
    {
        BomberViewId = viewId;
        _log.DebugFormat("BomberId changed to {0}", viewId);
    }

    private void GiveBombIfBomber()
    {
        if (IsLocalBomber() && !Weaponry!.HasWeapon(WeaponId.Bomb))
            Weaponry.AddWeaponById(WeaponId.Bomb, WeaponSetMode.SetAndTake);
    }

    private void TakeBombFromBomber()
    {
        if (IsLocalBomber() && Weaponry!.HasWeapon(WeaponId.Bomb))
            Weaponry.ClearByWeaponId(WeaponId.Bomb);
    }

    private void OnWeaponDropped(WeaponDropController drop, WeaponDropMessage message)
    {
        if (message.WeaponId != WeaponId.Bomb)
            return;
        // Must run before Clear: once the ID is NoPlayer, IsLocalBomber is false and the bomb
        // would stay in the carrier's weapons.
        TakeBombFromBomber();
        Clear();
        var indicator = drop.GetComponentInChildren<BombIndicator>(inactive: true)!;
        indicator.Init();
        indicator.Flare = _parameters.DetonatedIndicatorFlare;
        indicator.Flash(_parameters.IndicatorSignalInterval, _parameters.IndicatorBrigthnes, repeat: true);
    }

    private void OnWeaponTaken(WeaponTakeRequest take, WeaponDropMessage drop)
    {
        if (drop.WeaponId != WeaponId.Bomb)
            return;
        // A bomb can be taken only while it lies in the level, so NoBomber is refused here as well
        // as another carrier.
        if (BomberViewId != NoPlayer)
            throw new InvalidOperationException("Invalid state, bomber already changed!");
        SetBomberId(take.takerViewId);
        GiveBombIfBomber();
    }

    public override void OnPlayerDisconnected(PhotonPlayer otherPlayer)
    {
        // Only the master client reacts, so that the clients do not each send a drop.
        if (PhotonNetwork.isMasterClient && IsBomber(otherPlayer))
            FixInactiveBomber();
    }

    public override void OnPlayerActivityChanged(PhotonPlayer otherPlayer)
    {
        if (PhotonNetwork.isMasterClient && otherPlayer.IsInactive && IsBomber(otherPlayer))
            FixInactiveBomber();
    }

    /// <summary>
    /// The carrier may have gone while the former master client could no longer act, so the new one
    /// looks at the present state.
    /// </summary>
    public override void OnMasterClientSwitched(PhotonPlayer newMasterClient)
    {
        if (newMasterClient.IsLocal && IsBomberGone())
            FixInactiveBomber();
    }

    private bool IsBomberGone()
    {
        // NoBomber (-2) and NoPlayer (-1) end here: with no carrier, nobody can be gone.
        if (BomberViewId <= 0)
            return false;
        var view = PhotonView.Find(BomberViewId);
        // The pattern also matches a missing owner: null and an inactive owner both count as gone,
        // only an active one does not.
        return view == null || view.owner is not { IsInactive: false };
    }

    private void FixInactiveBomber()
    {
        _log.Debug("FixInactiveBomber");
        var view = PhotonView.Find(BomberViewId);
        var (position, direction) =
            view != null && view.GetComponent<WeaponryController>() is { } bomber
                ? (bomber.CameraPosition, bomber.CameraForward)
                : (_initBomberPosition, _initBomberDirection);
        _bomb.Send(nameof(FixInactiveBomberViaServer), BomberViewId, position, direction);
    }

    [RemoteCall(Caller.Master)]
    private void FixInactiveBomberViaServer(int bomberViewId, Vector3 position, Vector3 direction, PhotonMessageInfo info)
    {
        // For a replayed message it is unknown who was master client when it was sent.
        if (!info.replayed && !Equals(info.sender, PhotonNetwork.masterClient))
            return;
        _log.DebugFormat("FixInactiveBomberViaServer position = {0}, direction = {1}", position, direction);
        // The ID names the carrier the sender meant. If the bomb has changed hands since, say from
        // 1001 to 2001, the late request must not take it from the new one.
        if (bomberViewId != BomberViewId)
        {
            _log.Warning("DropBombViaServer ignored!");
            return;
        }
        TakeBombFromBomber();
        // BomberViewId is left alone here; it becomes NoPlayer in OnWeaponDropped when the drop is
        // reported.
        _drops!.ExecuteDrop(
            new WeaponDropMessage
            {
                WeaponId = WeaponId.Bomb,
                Position = position,
                Velocity = direction,
            }
        );
    }
}
