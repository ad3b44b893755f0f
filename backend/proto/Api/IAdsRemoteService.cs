using Korvanth.RpcSupport;

namespace Korvanth.Zenk.Api;

/// <summary>Requests the reward for a watched video. It arrives as an event.</summary>
[RpcService("AdsRemoteService")]
public interface IAdsRemoteService
{
    [Rpc("giveAdReward")]
    void GiveAdReward(string conditions, CancellationToken ct);
}
