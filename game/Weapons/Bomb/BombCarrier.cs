/*
 * Tracks who holds the bomb through one id, BomberViewId, and keeps the local player's inventory
 * in step with it. Begin must run first, because it stores the manager and hooks into the drop
 * manager. SetInitBomberIsMe sends a room message whose handler sets the id; after that, a drop
 * clears it and a take sets it again. When the carrier is gone, FixInactiveBomber sends a message
 * that forces a drop, so the bomb stays available.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>The player who carries the bomb. If they die, drop it or leave the room, it lies in the level until another raider takes it.</summary>
public sealed class BombCarrier : PhotonBehavior
{
    /// <summary>Nobody has been chosen in this round.</summary>
    internal const int NoBomber = -2;
    /// <summary>
    /// Nobody holds the bomb, but the round has already had its first bomber. IsBomberInitialized
    /// is therefore true for -1 and false only for NoBomber, -2.
    /// </summary>
    private const int NoPlayer = -1;

    /// <summary>In metres. A thrown bomb appears in front of the player.</summary>
    private const float DropDistance = 1.5f;

    private static readonly Log _log = Log.GetLogger(nameof(BombCarrier));

    private readonly CarrierWatch _watch = new();
    private BombManager _bomb = null!;
    private BombExtendedParameters _parameters = null!;
    private WeaponDropManager? _drops;

    /// <summary>Where the player got the bomb. A player who cannot keep it puts it back there.</summary>
    private Vector3 _takenAt;
    /// <summary>
    /// Becomes the velocity of a forced drop when the carrier's view can no longer be found.
    /// </summary>
    private Vector3 _initBomberDirection;

    internal int BomberViewId { get; private set; } = NoBomber;

    private WeaponryController? Weaponry => _bomb.LocalWeaponry;

    internal void Begin(BombManager bomb, BombExtendedParameters parameters)
    {
        (_bomb, _parameters, _drops) = (bomb, parameters, WeaponDropManager.Instance);
        _drops.WeaponDropped += OnWeaponDropped;
        _drops.WeaponTaken += OnWeaponTaken;
        _drops.BombDropRule = CanDrop;
        _drops.BombTakeRule = info => bomb.IsFromLiving(Team.Tr, info);
        PhotonNetworkExtension.MessageListeners.Add(this);
    }

    internal void End()
    {
        // Lets the next SetInitBomberIsMe pass its check, which refuses any id other than
        // NoBomber.
        BomberViewId = NoBomber;
        PhotonNetworkExtension.MessageListeners.Remove(this);
        // Still null if Begin has not run, for example when the object is destroyed before the
        // bomb is set up.
        if (_drops == null)
            return;
        _drops.WeaponDropped -= OnWeaponDropped;
        _drops.WeaponTaken -= OnWeaponTaken;
        (_drops.BombDropRule, _drops.BombTakeRule) = (null, null);
    }

    protected override void OnDestroyed() => End();

    protected override void OnFrame()
    {
        if (_watch.IsLost(BomberViewId, _takenAt))
            FixInactiveBomber();
    }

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
        _bomb.Send(nameof(SetInitBomberIsMeViaServer), Weaponry.ViewId, Weaponry.CameraPosition, Weaponry.CameraForward);
    }

    [RemoteCall(Caller.Owner, nameof(bomberViewId))]
    private bool SetInitBomberIsMeViaServer(int bomberViewId, Vector3 position, Vector3 direction, PhotonMessageInfo info)
    {
        // SetInitBomberIsMe checks this too, but two players can both send before either message
        // is handled. The first in the room's order wins, and the second ends here.
        if (IsBomberInitialized())
        {
            _log.Warning("Init bomber already initialized!");
            return false;
        }
        if (!_bomb.IsFromLiving(Team.Tr, info))
            return false;
        // The id must be set before GiveBombIfBomber, which compares it with the local player's
        // view.
        SetBomberId(bomberViewId);
        (_takenAt, _initBomberDirection) = (position, direction);
        GiveBombIfBomber();
        return true;
    }

    /// <summary>The bomb lies somewhere or is planted.</summary>
    internal void Clear() => SetBomberId(NoPlayer);

    private void SetBomberId(int viewId)
    {
        BomberViewId = viewId;
        _log.Debug($"BomberId changed to {viewId}");
    }

    internal void GiveBombIfBomber()
    {
        // Every client gets here, but only the carrier's own client adds the weapon. The HasWeapon
        // test makes repeated calls harmless.
        if (IsLocalBomber() && !Weaponry!.HasWeapon(WeaponId.Bomb))
            Weaponry.AddWeaponById(WeaponId.Bomb, WeaponSetMode.SetAndTake);
    }

    private void TakeBombFromBomber()
    {
        if (IsLocalBomber() && Weaponry!.HasWeapon(WeaponId.Bomb))
            Weaponry.ClearByWeaponId(WeaponId.Bomb);
    }

    /// <summary>Only the player who carries the bomb can drop it, and only where they are.</summary>
    private bool CanDrop(WeaponDropMessage message, PhotonMessageInfo info)
    {
        // The exact match with _takenAt allows the bomb to be put back where it came from, even if
        // the player has since moved farther away than DropDistance.
        if (info.IsFromOwnerOf(BomberViewId) && (info.IsFromNear(message.Position, DropDistance) || message.Position == _takenAt))
            return true;
        // The drop is refused, so the carrier gets the bomb back if their inventory has already
        // lost it.
        GiveBombIfBomber();
        return false;
    }

    private void OnWeaponDropped(WeaponDropController drop, WeaponDropMessage message)
    {
        if (message.WeaponId != WeaponId.Bomb)
            return;
        _takenAt = message.Position;
        // Must come before Clear. Once the id is NoPlayer, IsLocalBomber is false and the bomb
        // would stay in the carrier's inventory.
        TakeBombFromBomber();
        Clear();
        var indicator = drop.GetComponentInChildren<BombIndicator>(inactive: true)!;
        // Flash uses the flare that Init looks up, and the indicator may be inactive and not
        // initialized yet.
        indicator.Init();
        indicator.Flare = _parameters.DetonatedIndicatorFlare;
        indicator.Flash(_parameters.IndicatorSignalInterval, _parameters.IndicatorBrigthnes, repeat: true);
    }

    private void OnWeaponTaken(WeaponTakeRequest take, WeaponDropMessage drop)
    {
        if (drop.WeaponId != WeaponId.Bomb)
            return;
        // A take is valid only after Clear. NoBomber fails here as well, so a bomb that nobody has
        // carried in this round cannot be picked up.
        if (BomberViewId != NoPlayer)
            throw new InvalidOperationException("Invalid state, bomber already changed!");
        SetBomberId(take.takerViewId);
        GiveBombIfBomber();
    }

    public override void OnPlayerDisconnected(PhotonPlayer otherPlayer)
    {
        // Every client hears of the disconnection, but FixInactiveBomberViaServer accepts only the
        // master client as its caller.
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
        // The previous master client may have left before it could report a lost carrier, so the
        // new one checks once more.
        if (newMasterClient.IsLocal && IsBomberGone())
            FixInactiveBomber();
    }

    /// <summary>
    /// Real view ids are positive here; the test leaves out both NoPlayer and NoBomber before the
    /// view is looked up.
    /// </summary>
    private bool IsBomberGone() => BomberViewId > 0 && !CarrierWatch.IsInPlay(PhotonView.Find(BomberViewId));

    private void FixInactiveBomber()
    {
        _log.Debug("FixInactiveBomber");
        var view = PhotonView.Find(BomberViewId);
        // Without a view there is no camera to read, so the last place known to the watch is used
        // with the first bomber's direction.
        var (position, direction) =
            view != null && view.GetComponent<WeaponryController>() is { } bomber
                ? (bomber.CameraPosition, bomber.CameraForward)
                : (_watch.Place, _initBomberDirection);
        _bomb.Send(nameof(FixInactiveBomberViaServer), BomberViewId, position, direction);
    }

    [RemoteCall(Caller.Master)]
    private bool FixInactiveBomberViaServer(int bomberViewId, Vector3 position, Vector3 direction)
    {
        _log.Debug($"FixInactiveBomberViaServer position = {position}, direction = {direction}");
        // The message names the carrier its sender saw. If that was 1001 but a drop was handled
        // first, BomberViewId is now -1 and the late request must not drop a second bomb.
        if (bomberViewId != BomberViewId)
        {
            _log.Warning("DropBombViaServer ignored!");
            return false;
        }
        TakeBombFromBomber();
        // BomberViewId is not changed here; OnWeaponDropped clears it when the drop is reported.
        _drops!.ExecuteDrop(
            new WeaponDropMessage
            {
                WeaponId = WeaponId.Bomb,
                Position = position,
                Velocity = direction,
            }
        );
        return true;
    }
}
