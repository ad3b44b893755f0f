using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Progress in a season that was not caused by a challenge.</summary>
[EventListener("GameEventRemoteEventListener")]
public interface IGameEventRemoteEventListener
{
    [Event("onGamePassChanged")]
    void OnGamePassChanged(OnGamePassChangedEvent gamePassChangedEvent);
}
