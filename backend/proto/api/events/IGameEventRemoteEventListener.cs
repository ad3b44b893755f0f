using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Progress in a game event that no challenge of the player's own brought about.</summary>
[EventListener("GameEventRemoteEventListener")]
public interface IGameEventRemoteEventListener
{
    [Event("onGamePassChanged")]
    void OnGamePassChanged(OnGamePassChangedEvent gamePassChangedEvent);
}
