using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match.ArmsRace;

/// <summary>
/// Sends every change of a player's level. Players who join later receive all of them again and end up with the same levels.
/// </summary>
public sealed class ArmsRaceRpcHelper : ScenePhotonBehavior<ArmsRaceRpcHelper>, IHitEventListener
{
    /// <summary>The numbers of the players who have killed somebody since their last level.</summary>
    private readonly HashSet<int> _killers = [];

    /// <summary>Called after a player's level has changed on this client.</summary>
    public Action<PhotonPlayer>? LevelUpApplied { get; set; }
    public Action<PhotonPlayer>? LevelDownApplied { get; set; }

    public override void OnNetworkInstantiate(PhotonMessageInfo info)
    {
        base.OnNetworkInstantiate(info);
        HitManager.Instance.AddListener(this);
        _killers.Clear();
        // This client does not know who has killed somebody before it joined.
        if (info.replayed)
            _killers.UnionWith(PhotonNetwork.playerList.Where(player => !player.IsLocal).Select(player => player.actorID));
    }

    public void OnHitEvent(HitEvent hit)
    {
        if (hit.Victim.IsDead() && hit.Shooter != hit.Victim)
            _killers.Add(hit.Shooter.actorID);
    }

    public void OnSuicideEvent(PhotonPlayer player) { }

    public void RequestLevelUp() => Send(nameof(LevelUpViaServer), +1);

    public void RequestLevelDown() => Send(nameof(LevelDownViaServer), -1);

    private void Send(string call, int step) =>
        GetNetworkView().RPC(call, PhotonTargets.AllBufferedViaServer, PhotonNetwork.player.GetLevel() + step);

    [RemoteCall(Caller.Anybody)]
    private bool LevelUpViaServer(int level, PhotonMessageInfo info)
    {
        if (FindSender(info) is not { } player || level < 0 || level > Math.Min(player.GetLevel() + 1, Top))
            return false;
        // Every level takes a kill.
        if (!info.replayed && !_killers.Remove(player.actorID))
            return false;
        player.ApplyLevelUp(info.timestamp, level);
        LevelUpApplied?.Invoke(player);
        return true;
    }

    [RemoteCall(Caller.Anybody)]
    private void LevelDownViaServer(int level, PhotonMessageInfo info)
    {
        if (FindSender(info) is not { } player || level > player.GetLevel())
            return;
        player.ApplyLevelDown(info.timestamp, level);
        LevelDownApplied?.Invoke(player);
    }

    private static int Top =>
        GameController.HasInstance && GameController.Instance is ArmsRaceController match ? match.Ladder.Length : int.MaxValue;

    /// <summary>Null if the sender has left.</summary>
    private static PhotonPlayer? FindSender(PhotonMessageInfo info) => info.sender is { } sender ? PhotonPlayer.Find(sender.actorID) : null;
}
