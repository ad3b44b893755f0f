namespace Korvanth.Vashmere.Match;

/// <summary>
/// Small services of the room for the match's states: an echo that proves that all sent before it has arrived, the players' rewards
/// after a match, and how long the present state has lasted.
/// </summary>
public sealed class GameRpcHelper : ScenePhotonBehavior<GameRpcHelper>
{
    /// <summary>Hears of every reward, the local player's included.</summary>
    public Action<RewardMessage, PhotonPlayer>? OnRewardHandler { get; set; }

    public bool CallbackRequested { get; private set; }
    public bool CallbackReceived { get; private set; }

    /// <summary>Seconds since the present state began, equal on all clients.</summary>
    public static double GetElapsedTime() => PhotonNetwork.time - PhotonNetwork.room!.GetTime();

    /// <summary>Seconds, never below 0.</summary>
    public static double GetRemainingTime(double duration) => Math.Max(0, duration - GetElapsedTime());

    /// <summary>The first question also SENDS for the echo; ask again until it is there.</summary>
    public bool IsServerCallbackReceived()
    {
        if (CallbackReceived || CallbackRequested)
            return CallbackReceived;
        CallbackRequested = true;
        GetNetworkView().RPC(nameof(CallbackViaServer), PhotonTargets.AllViaServer);
        return false;
    }

    /// <summary>The next question sends anew.</summary>
    public void ResetServerCallback() => CallbackRequested = CallbackReceived = false;

    public void SendReward(RewardMessage reward) =>
        GetNetworkView().RPC(nameof(OnRewardViaServer), PhotonTargets.AllViaServer, reward.ToBytes());

    public override void Deactivate()
    {
        base.Deactivate();
        ResetServerCallback();
    }

    [RemoteCall]
    private void CallbackViaServer(PhotonMessageInfo info)
    {
        if (IsLocalSender(info))
            (CallbackRequested, CallbackReceived) = (false, true);
    }

    [RemoteCall]
    private void OnRewardViaServer(byte[] reward, PhotonMessageInfo info) =>
        OnRewardHandler?.Invoke(NetMessage.FromBytes<RewardMessage>(reward), info.sender!);
}
