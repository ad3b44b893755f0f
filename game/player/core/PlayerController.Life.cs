/*
 * Leads a pooled player through one life and shares its state by remote calls. AssignTeam prepares
 * the hidden object, OnNetworkInstantiate binds it to its owner, FinishInstantiate brings it into
 * the match and Release clears it for the next life. The Send methods write no health or armor to
 * the owner themselves: they send a call through the server, and the matching ViaServer method
 * applies it on each client, the sender's included, if it came from the owner.
 */
using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Player;

/// <summary>A life of the player, and what every client is told about it.</summary>
public sealed partial class PlayerController
{
    // ---- a life ----

    /// <summary>Takes the player from the pool into this team.</summary>
    public void AssignTeam(Team team)
    {
        Team = team;
        // Cleared before SwitchToTps, because SetActiveBiped ends by applying IsBodyEnabled; a
        // true left from the last life would show the model here.
        IsBodyEnabled = IsReconnectedCopy = false;
        SwitchToTps();
        foreach (var controller in _controllers)
            controller.OnTeamAssigned(team);
        // Only now has every component been reset, whatever their order.
        Weaponry.TakeKnife();
        // Applied again so that the knife just taken is hidden too.
        SetBodyEnabled(false);
    }

    public override void OnNetworkInstantiate(PhotonMessageInfo info)
    {
        (Owner, ViewId) = (View.owner, View.viewID);
        OwnerActorId = Owner!.actorID;
        if (IsMine)
            PlayerManager.Instance.NotifyLocalCreated(this);
    }

    /// <summary>
    /// The player has entered the match on this client. For the local player that is when the room confirms it, for others when they are
    /// first visible.
    /// </summary>
    public void FinishInstantiate()
    {
        SetBodyEnabled(true);
        foreach (var controller in _controllers)
            controller.OnInstantiated();
        if (IsMine)
            PlayerManager.Instance.OnLocalInstantiateEvent(this);
        else
            PlayerManager.Instance.OnRemoteInstantiateEvent(this);
        // Set last, so the hooks and event handlers above still read false from this property.
        IsInstantiated = true;
    }

    /// <summary>Returns the player to the pool.</summary>
    public void Release()
    {
        // Handlers run first, while Owner, the ids and the controllers are still set. The cleanup
        // is in finally so that a throwing handler does not skip it; the exception still reaches
        // the caller.
        try
        {
            if (Owner!.IsLocal)
                PlayerManager.Instance.OnLocalDestroyEvent(this);
            else
                PlayerManager.Instance.OnRemoteDestroyEvent(this, OwnerActorId);
        }
        finally
        {
            DetachCameras();
            // SetBodyEnabled may have disabled the capsule of a remote player, and it does not
            // touch the capsule while Owner is null or local. Without this line, a local player
            // who gets the object next could not walk.
            _body.Enabled = true;
            foreach (var controller in _controllers)
                controller.OnReleased();
            // If this stayed TPS, SwitchToTps would return early in the next AssignTeam and leave
            // ActiveBiped null.
            ViewMode = ViewMode.None;
            if (ActiveBiped != null)
                PlayerTrash.Instance.Stash(ActiveBiped);
            ActiveBiped = null;
            Owner = null;
            (OwnerActorId, ViewId) = (-1, -1);
            IsInstantiated = _hasLife = false;
            (_expectedArmor, _expectedHelmet) = (null, null);
        }
    }

    /// <summary>Only the player's own client calls it. The copies on other clients go with it.</summary>
    public void DestroyNetworkObject()
    {
        if (IsMine)
            PhotonNetwork.Destroy(SceneObject);
        else
            _log.Error("Can't destroy remote player");
    }

    /// <summary>Only the player's own client calls it, after a kill.</summary>
    public void Die()
    {
        if (!IsReconnectedCopy)
            Weaponry.DropAllWeapons();
        DestroyNetworkObject();
    }

    // ---- what is told to everybody ----

    public void SendInstantiate(int health, int armor, bool helmet, bool untouchable, float untouchableDuration)
    {
        if (!IsMine)
            _log.Error("Can't Instantiate remote player");
        else if (!IsDead)
            _log.Error("Can't instantiate player, already instantiated!");
        else
            SendToAll(
                nameof(InstantiateViaServer),
                PhotonTargets.AllBufferedViaServer,
                health,
                armor,
                helmet,
                untouchable,
                untouchableDuration
            );
    }

    public void SendSetArmor(int armor, bool helmet)
    {
        if (!IsMine)
            EngineLog.Error("Can't set armor remote player", this);
        else if (IsDead)
            EngineLog.Error("Can't change armor player, already died!", this);
        else
        {
            (_expectedArmor, _expectedHelmet) = (armor, helmet);
            SendToAll(nameof(SetArmorViaServer), PhotonTargets.AllBufferedViaServer, armor, helmet);
        }
    }

    public void SendCancelUntouchable()
    {
        if (IsMine)
            SendToAll(nameof(CancelUntouchableViaServer), PhotonTargets.AllBufferedViaServer);
        else
            _log.Error("Can't cancel untouchable remote player");
    }

    /// <summary>
    /// Not buffered, unlike the other calls, so clients that join later do not receive it.
    /// </summary>
    public void SendDie() => SendToAll(nameof(DieViaServer), PhotonTargets.AllViaServer);

    /// <summary>
    /// Photon finds the receiver by name, so the arguments must match its parameters in order and
    /// type. Photon itself adds the PhotonMessageInfo.
    /// </summary>
    private void SendToAll(string call, PhotonTargets targets, params object?[] arguments) => View.RPC(call, targets, arguments);

    [RemoteCall]
    private void InstantiateViaServer(
        int health,
        int armor,
        bool helmet,
        bool untouchable,
        float untouchableDuration,
        PhotonMessageInfo info
    )
    {
        // Each body has one life.
        if (!IsFromOwner(info) || _hasLife)
            return;
        // Stays true until Release, so a repeated call cannot refill health or protection during
        // the same life.
        _hasLife = true;
        // For example, 250 becomes 100 and -5 becomes 1.
        Owner!.SetHealth(health < 0 ? 1 : Math.Min(health, MaxHealth));
        Owner!.SetArmor(Math.Clamp(armor, 0, MaxArmor));
        Owner!.SetHelmet(helmet);
        Owner!.SetUntouchable(untouchable);
        // The cap applies only to a protected player: 30 seconds become 10.
        Owner!.SetUntouchableDuration(untouchable ? Math.Min(untouchableDuration, LongestProtection) : untouchableDuration);
        Owner!.SetSpawnTime(info.timestamp);
        // Comes after the owner's values are written, so hooks and handlers read the new health
        // and armor.
        if (IsMine)
            FinishInstantiate();
        (_expectedArmor, _expectedHelmet) = (null, null);
    }

    [RemoteCall]
    private void SetArmorViaServer(int armor, bool helmet, PhotonMessageInfo info)
    {
        if (!IsFromOwner(info))
            return;
        Owner!.SetArmor(Math.Clamp(armor, 0, MaxArmor));
        Owner!.SetHelmet(helmet);
        (_expectedArmor, _expectedHelmet) = (null, null);
    }

    [RemoteCall]
    private void CancelUntouchableViaServer(PhotonMessageInfo info)
    {
        if (IsFromOwner(info))
            Owner!.SetUntouchable(false);
    }

    [RemoteCall]
    private void DieViaServer(PhotonMessageInfo info)
    {
        if (!IsFromOwner(info))
            return;
        // Kept in a local because Release sets Owner to null, and Die destroys the object before
        // Suicide needs the player.
        var owner = Owner!;
        if (IsMine)
            Die();
        HitManager.Instance.Suicide(owner);
    }

    /// <summary>Nobody decides over another player's life.</summary>
    private bool IsFromOwner(PhotonMessageInfo info) => Owner != null && info.sender == Owner;
}
