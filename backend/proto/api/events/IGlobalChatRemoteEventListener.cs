using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Lines of the global chat room that is subscribed to.</summary>
[EventListener("GlobalChatRemoteEventListener")]
public interface IGlobalChatRemoteEventListener
{
    [Event("onIncomingGlobalChatMessage")]
    void OnIncomingGlobalChatMessage(GlobalChatUserMessage message);
}
