namespace Korvanth.Vashmere.Match;

/// <summary>
/// Room messages for the match's states: an echo that confirms that all earlier messages have arrived, the players' rewards
/// after a match, and the time since the current state began.
/// </summary>
public sealed class GameRpcHelper : ScenePhotonBehavior<GameRpcHelper>
{
    /// <summary>
    /// Called for every reward, including the local player's. Rewards can arrive until the match ends, because some players ask for theirs late.
    /// </summary>
    public Action<RewardMessage, PhotonPlayer>? OnRewardHandler { get; set; }

    public bool CallbackRequested { get; private set; }
    public bool CallbackReceived { get; private set; }

    /// <summary>The time since the current state began, in seconds. It is the same on all clients.</summary>
    public static double GetElapsedTime() => PhotonNetwork.time - PhotonNetwork.room!.GetTime();

    /// <summary>The remaining time in seconds, never negative.</summary>
    public static double GetRemainingTime(double duration) => Math.Max(0, duration - GetElapsedTime());

    /// <summary>Whether the echo has arrived. The first call also requests it, so call this repeatedly.</summary>
    public bool IsServerCallbackReceived()
    {
        if (CallbackReceived || CallbackRequested)
            return CallbackReceived;
        CallbackRequested = true;
        GetNetworkView().RPC(nameof(CallbackViaServer), PhotonTargets.AllViaServer);
        return false;
    }

    /// <summary>Resets the echo, so that the next call requests a new one.</summary>
    public void ResetServerCallback() => CallbackRequested = CallbackReceived = false;

    public void SendReward(RewardMessage reward) =>
        GetNetworkView().RPC(nameof(OnRewardViaServer), PhotonTargets.AllViaServer, reward.ToBytes());

    public override void Deactivate()
    {
        base.Deactivate();
        ResetServerCallback();
        OnRewardHandler = null;
    }

    [RemoteCall(Caller.Anybody)]
    private void CallbackViaServer(PhotonMessageInfo info)
    {
        if (IsLocalSender(info))
            (CallbackRequested, CallbackReceived) = (false, true);
    }

    [RemoteCall(Caller.Anybody)]
    private void OnRewardViaServer(byte[] reward, PhotonMessageInfo info) =>
        OnRewardHandler?.Invoke(NetMessage.FromBytes<RewardMessage>(reward), info.sender!);
}
