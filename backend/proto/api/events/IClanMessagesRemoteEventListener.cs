using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Lines of the clan chat, the player's own included.</summary>
[EventListener("ClanMessagesRemoteEventListener")]
public interface IClanMessagesRemoteEventListener
{
    [Event("onIncomingClanChatMessage")]
    void OnIncomingClanChatMessage(ClanUserMessage clanUserMessage);
}
