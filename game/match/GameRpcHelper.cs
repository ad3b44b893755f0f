namespace Korvanth.Vashmere.Match;

/// <summary>
/// Small services that the match states share: an echo which proves that all earlier messages have arrived, the players' rewards after a
/// match, and the time since the current state began.
/// </summary>
public sealed class GameRpcHelper : ScenePhotonBehavior<GameRpcHelper>
{
    /// <summary>Called for every reward, also the local player's own.</summary>
    public Action<RewardMessage, PhotonPlayer>? OnRewardHandler { get; set; }

    public bool CallbackRequested { get; private set; }
    public bool CallbackReceived { get; private set; }

    /// <summary>Seconds since the current state began, the same on all clients.</summary>
    public static double GetElapsedTime() => PhotonNetwork.time - PhotonNetwork.room!.GetTime();

    /// <summary>Seconds, never below 0.</summary>
    public static double GetRemainingTime(double duration) => Math.Max(0, duration - GetElapsedTime());

    /// <summary>The first call also requests the echo. Call again until it returns true.</summary>
    public bool IsServerCallbackReceived()
    {
        if (CallbackReceived || CallbackRequested)
            return CallbackReceived;
        CallbackRequested = true;
        GetNetworkView().RPC(nameof(CallbackViaServer), PhotonTargets.AllViaServer);
        return false;
    }

    /// <summary>The next call of <see cref="IsServerCallbackReceived"/> requests a new echo.</summary>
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
