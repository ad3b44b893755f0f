/*
 * Declares one event that delivers a private message as it arrives, complementing the calls in
 * IChatRemoteService.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Private messages of other players.</summary>
[EventListener("MessagesRemoteEventListener")]
public interface IMessagesRemoteEventListener
{
    [Event("onMsgFromFriend")]
    void OnMsgFromFriend(UserMessage userMessage);
}
