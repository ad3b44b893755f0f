using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Statistics that the game server has changed.</summary>
[EventListener("PlayerStatsRemoteEventListener")]
public interface IPlayerStatsRemoteEventListener
{
    [Event("onStatsUpdated")]
    void OnStatsUpdated(PlayerStat[] updatedStats);
}
