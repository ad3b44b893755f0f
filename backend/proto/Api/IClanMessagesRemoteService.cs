/*
 * Declares the calls for a clan's two message streams, the chat and the log. Each stream has its
 * own calls to load, mark as read and count unread messages, but only the chat can be written to.
 * No call takes a clan id, so the clan follows from the connection's player.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>The chat and the log of a clan.</summary>
[RpcService("ClanMessagesRemoteService")]
public interface IClanMessagesRemoteService
{
    [Rpc("sendClanChatMessage")]
    void SendClanChatMessage(string message, CancellationToken ct);

    /// <summary>
    /// The range is a start and a count, not a page: from 20 with count 10 asks for ten messages
    /// starting at 20.
    /// </summary>
    [Rpc("getClanChatMessages")]
    ClanUserMessage[] GetClanChatMessages(int from, int count, CancellationToken ct);

    [Rpc("getClanLogMessages")]
    ClanUserMessage[] GetClanLogMessages(int from, int count, CancellationToken ct);

    [Rpc("readClanChatMessages")]
    void ReadClanChatMessages(CancellationToken ct);

    [Rpc("readClanLogMessages")]
    void ReadClanLogMessages(CancellationToken ct);

    [Rpc("getUnreadChatMessagesCount")]
    int GetUnreadChatMessagesCount(CancellationToken ct);

    [Rpc("getUnreadLogMessagesCount")]
    int GetUnreadLogMessagesCount(CancellationToken ct);

    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("getClanMessages")]
    ClanUserMessage[] GetClanMessages(int from, int count, CancellationToken ct) => throw new NotImplementedException();
}
