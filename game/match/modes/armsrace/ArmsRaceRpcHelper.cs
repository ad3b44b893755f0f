namespace Korvanth.Vashmere.Match.ArmsRace;

/// <summary>Tells everybody who has climbed or fallen. Who joins later hears all of it once more and comes to the same ladder.</summary>
public sealed class ArmsRaceRpcHelper : ScenePhotonBehavior<ArmsRaceRpcHelper>
{
    /// <summary>After a player's rung has changed on this client.</summary>
    public Action<PhotonPlayer>? LevelUpApplied { get; set; }
    public Action<PhotonPlayer>? LevelDownApplied { get; set; }

    public void RequestLevelUp() => Send(nameof(LevelUpViaServer), +1);

    public void RequestLevelDown() => Send(nameof(LevelDownViaServer), -1);

    private void Send(string call, int step) =>
        GetNetworkView().RPC(call, PhotonTargets.AllBufferedViaServer, PhotonNetwork.player.GetLevel() + step);

    [RemoteCall]
    private void LevelUpViaServer(int level, PhotonMessageInfo info)
    {
        if (FindSender(info) is not { } player || level < 0 || level > Math.Min(player.GetLevel() + 1, Top))
            return;
        player.ApplyLevelUp(info.timestamp, level);
        LevelUpApplied?.Invoke(player);
    }

    [RemoteCall]
    private void LevelDownViaServer(int level, PhotonMessageInfo info)
    {
        if (FindSender(info) is not { } player || level > player.GetLevel())
            return;
        player.ApplyLevelDown(info.timestamp, level);
        LevelDownApplied?.Invoke(player);
    }

    private static int Top =>
        GameController.HasInstance && GameController.Instance is ArmsRaceController match ? match.Ladder.Length : int.MaxValue;

    /// <summary>None when he has left meanwhile.</summary>
    private static PhotonPlayer? FindSender(PhotonMessageInfo info) => info.sender is { } sender ? PhotonPlayer.Find(sender.actorID) : null;
}
