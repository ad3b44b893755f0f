namespace Korvanth.Vashmere.Player;

/// <summary>How the player enters the match and leaves it.</summary>
public sealed partial class PlayerController
{
    /// <summary>Takes the player from the pool into this team.</summary>
    public void AssignTeam(Team team)
    {
        Team = team;
        IsBodyEnabled = IsReconnectedCopy = false;
        SwitchToTps();
        foreach (var controller in _controllers)
            controller.OnTeamAssigned(team);
        // Now all controllers are reset, in whatever order.
        Weaponry.TakeKnife();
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
    /// The player enters the match on this client. The local player enters when the room confirms it, others when they are first visible.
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
        IsInstantiated = true;
    }

    /// <summary>Returns the player to the pool.</summary>
    public void Release()
    {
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
            _body.Enabled = true;
            foreach (var controller in _controllers)
                controller.OnReleased();
            ViewMode = ViewMode.None;
            if (ActiveBiped != null)
                PlayerTrash.Instance.Stash(ActiveBiped);
            ActiveBiped = null;
            Owner = null;
            (OwnerActorId, ViewId) = (-1, -1);
            IsInstantiated = false;
        }
    }

    /// <summary>Only called by the player's own client. Also removes the player on all others.</summary>
    public void DestroyNetworkObject()
    {
        if (IsMine)
            PhotonNetwork.Destroy(SceneObject);
        else
            _log.Error("Can't destroy remote player");
    }

    /// <summary>Only called by the player's own client, after a kill.</summary>
    public void Die()
    {
        if (!IsReconnectedCopy)
            Weaponry.DropAllWeapons();
        DestroyNetworkObject();
    }
}
