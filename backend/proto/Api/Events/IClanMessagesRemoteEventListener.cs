using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Messages of the clan's chat, including the player's own.</summary>
[EventListener("ClanMessagesRemoteEventListener")]
public interface IClanMessagesRemoteEventListener
{
    [Event("onIncomingClanChatMessage")]
    void OnIncomingClanChatMessage(ClanUserMessage clanUserMessage);
}
