using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Messages about the player's own account. The game closes after each of them.</summary>
[EventListener("InternalRemoteEventListener")]
public interface IInternalRemoteEventListener
{
    [Event("onPlayerKicked")]
    void OnPlayerKicked(OnPlayerKicked e);

    [Event("onPlayerBanned")]
    void OnPlayerBanned(OnPlayerBanned e);

    [Event("onDeviceBanned")]
    void OnDeviceBanned(OnDeviceBanned e);
}
