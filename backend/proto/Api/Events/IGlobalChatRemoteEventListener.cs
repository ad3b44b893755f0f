using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Messages of the subscribed room of the public chat.</summary>
[EventListener("GlobalChatRemoteEventListener")]
public interface IGlobalChatRemoteEventListener
{
    [Event("onIncomingGlobalChatMessage")]
    void OnIncomingGlobalChatMessage(GlobalChatUserMessage message);
}
