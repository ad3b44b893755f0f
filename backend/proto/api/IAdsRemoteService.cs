using Korvanth.RpcSupport;

namespace Korvanth.Zenk.Api;

/// <summary>Claims the reward for a watched video. The reward itself comes as an event.</summary>
[RpcService("AdsRemoteService")]
public interface IAdsRemoteService
{
    [Rpc("giveAdReward")]
    void GiveAdReward(string conditions, CancellationToken ct);
}
