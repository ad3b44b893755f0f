/*
 * Declares the calls behind private conversations: list the partners, load messages, send, mark as
 * read and delete. A conversation is identified by the other player's id alone, since the
 * connection already belongs to the player. New messages arrive separately through
 * IMessagesRemoteEventListener. Calls with a throwing body are known by name but not served.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Private conversations between two players.</summary>
[RpcService("ChatRemoteService")]
public interface IChatRemoteService
{
    [Rpc("getChatUsers")]
    ChatUser[] GetChatUsers(CancellationToken ct);

    [Rpc("getUnreadChatUsersCount")]
    int GetUnreadChatUsersCount(CancellationToken ct);

    [Rpc("sendFriendMsg")]
    void SendFriendMsg(string friendId, string msg, CancellationToken ct);

    /// <summary>
    /// The overloads of GetFriendMsgs differ in C# by their parameters and on the wire by their
    /// names, so the string decides which one is called.
    /// </summary>
    [Rpc("getFriendMsgsByOffset")]
    UserMessage[] GetFriendMsgs(string friendId, Offset offset, CancellationToken ct);

    [Rpc("readFriendMsgs")]
    void ReadFriendMsgs(string friendId, CancellationToken ct);

    [Rpc("deleteFriendMsgs")]
    void DeleteFriendMsgs(string friendId, CancellationToken ct);

    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("getFriendMsgsByPage")]
    UserMessage[] GetFriendMsgs(string friendId, Page page, CancellationToken ct) => throw new NotImplementedException();

    /// <summary>
    /// Takes page and size as plain numbers, where the overload above takes a Page object.
    /// </summary>
    [Rpc("getFriendMsgs")]
    UserMessage[] GetFriendMsgs(string friendId, int page, int size, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("getGroupMsgs")]
    UserMessage[] GetGroupMsgs(string groupId, int page, int pageSize, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("sendGroupMsg")]
    void SendGroupMsg(string groupId, string msg, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("readGroupMsgs")]
    void ReadGroupMsgs(string groupId, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("deleteGroupMsgs")]
    void DeleteGroupMsgs(string groupId, CancellationToken ct) => throw new NotImplementedException();
}
