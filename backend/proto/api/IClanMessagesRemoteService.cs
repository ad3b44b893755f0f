using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>A clan's chat, and its log of who did what.</summary>
[RpcService("ClanMessagesRemoteService")]
public interface IClanMessagesRemoteService
{
    [Rpc("sendClanChatMessage")]
    void SendClanChatMessage(string message, CancellationToken ct);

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

    // Calls that no client of ours makes; the backend answers that it does not know them.

    [Rpc("getClanMessages")]
    ClanUserMessage[] GetClanMessages(int from, int count, CancellationToken ct) => throw new NotImplementedException();
}
