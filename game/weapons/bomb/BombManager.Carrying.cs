/*
 * Follows the bomb from player to player through _bomberViewId, and adds it to or removes it from
 * _weaponry when the local player is the one concerned. Claims by the first carrier and drops for
 * an absent one travel through Send and take effect in the ViaServer handlers; ordinary drops and
 * pickups arrive in OnWeaponDropped and OnWeaponTaken. Giving the bomb needs the new ID to be set,
 * taking it needs the old one still in place.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Who carries the bomb, also when its carrier leaves the room.</summary>
public sealed partial class BombManager
{
    // ---- who carries it ----

    public bool IsBomberInitialized() => _bomberViewId != NoBomber;

    /// <summary>
    /// False while no weaponry is bound, which lets the give and take methods below use _weaponry
    /// without a check of their own.
    /// </summary>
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
        // Nothing is set locally yet. Until the handler has run, IsBomberInitialized stays false
        // and a repeated call would send another claim.
        Send(nameof(SetInitBomberIsMeViaServer), _weaponry.ViewId, _weaponry.CameraPosition, _weaponry.CameraForward);
    }

    [RemoteCall]
    private void SetInitBomberIsMeViaServer(int bomberViewId, Vector3 position, Vector3 direction, PhotonMessageInfo info)
    {
        if (!IsOwn(bomberViewId, info))
            return;
        // Claims can cross on the way, so a late one is logged and dropped instead of throwing;
        // the first one handled stands.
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
        // Inactive children are searched too. A dropped bomb needs a BombIndicator, or Init fails
        // on null.
        var indicator = drop.GetComponentInChildren<BombIndicator>(inactive: true)!;
        indicator.Init();
        indicator.Flare = _extendedParameters.DetonatedIndicatorFlare;
        indicator.Flash(_extendedParameters.IndicatorSignalInterval, _extendedParameters.IndicatorBrigthnes, repeat: true);
    }

    private void OnWeaponTaken(WeaponTakeRequest take, WeaponDropMessage drop)
    {
        if (drop.WeaponId != WeaponId.Bomb)
            return;
        // Relies on the drop having been handled first, which sets NoPlayer; a second taker of the
        // same bomb throws.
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
        // This also fires when a player comes back, hence the check of IsInactive.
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
        // A carrier whose object still exists drops the bomb where they stand; otherwise it
        // appears where the first carrier claimed it, even if others have carried it since.
        var (position, direction) =
            view != null && view.GetComponent<WeaponryController>() is { } bomber
                ? (bomber.CameraPosition, bomber.CameraForward)
                : (_initBomberPosition, _initBomberDirection);
        Send(nameof(FixInactiveBomberViaServer), _bomberViewId, position, direction);
    }

    [RemoteCall]
    private void FixInactiveBomberViaServer(int bomberViewId, Vector3 position, Vector3 direction, PhotonMessageInfo info)
    {
        // For a replayed message it is unknown who was master client when it was sent.
        if (!info.replayed && !Equals(info.sender, PhotonNetwork.masterClient))
            return;
        _log.DebugFormat("FixInactiveBomberViaServer position = {0}, direction = {1}", position, direction);
        // A second request for the same carrier is dropped once OnWeaponDropped has changed the
        // ID.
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
}
