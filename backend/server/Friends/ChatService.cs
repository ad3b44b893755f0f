/*
 * Keeps two kinds of rows: a line for each message, shared by both players, and a conversation row
 * for each side with its unread count, its newest line and the line up to which that side has
 * hidden the chat. Sending stores a line, updates both conversation rows and then notifies the
 * receiver. The lists compare last with hidden, so a deleted chat comes back with the next message
 * but shows only what is newer.
 */
namespace Korvanth.Zenk.Server.Friends;

/// <summary>Private conversations. Deleting one only affects the caller.</summary>
internal sealed class ChatService(Backend backend) : Service(backend), IChatRemoteService
{
    private const int KeptLines = 500;

    /// <summary>
    /// Counts conversations, not messages: three unread lines from one friend add 1.
    /// </summary>
    public int GetUnreadChatUsersCount(CancellationToken ct) =>
        (int)Db.Long($"SELECT COUNT(*) FROM conversation WHERE player = {Me} AND unread > 0 AND last > hidden");

    public ChatUser[] GetChatUsers(CancellationToken ct)
    {
        var chats = Db.All(
            $"""
            SELECT v.other, v.unread, l.text, l.time FROM conversation v JOIN line l ON l.id = v.last
            WHERE v.player = {Me} AND v.last > v.hidden ORDER BY v.last DESC LIMIT {LargestPage}
            """,
            row =>
                (
                    Other: row.Text(0),
                    Chat: new ChatUser
                    {
                        UnreadMsgsCount = row.Int(1),
                        Message = row.Text(2),
                        Timestamp = row.Long(3),
                    }
                )
        );
        // The lookup by id keeps the order of the query, newest chat first, whatever order the
        // players come in.
        var players = Backend.Players.GetAsSeenBy(Me, chats.Select(chat => chat.Other)).ToDictionary(friend => friend.Player.Id);
        foreach (var (other, chat) in chats)
            chat.Player = players[other];
        return [.. chats.Select(chat => chat.Chat)];
    }

    public UserMessage[] GetFriendMsgs(string friendId, Offset offset, CancellationToken ct)
    {
        // The returned start is not used, because the client sends an offset in lines instead of a
        // page number.
        PageStart(0, offset.Length);
        var hidden = Db.Long($"SELECT hidden FROM conversation WHERE player = {Me} AND other = {friendId}");
        return
        [
            .. Db.All(
                $"""
                SELECT sender, text, time, read FROM line WHERE pair = {Pair(Me, friendId)} AND id > {hidden}
                ORDER BY id DESC LIMIT {offset.Length} OFFSET {Math.Max(0, offset.Offset_)}
                """,
                Read
            ),
        ];
    }

    public void SendFriendMsg(string friendId, string msg, CancellationToken ct)
    {
        if (friendId == Me)
            throw Refused.OutOfRange;
        if (!Db.Any($"SELECT 1 FROM player WHERE id = {friendId}"))
            throw Refused.UnknownPlayer;
        if (Backend.Friends.IsBlocked(Me, friendId))
            throw Refused.Blocked;
        var text = TextRules.Clean(msg, TextLimits.ChatLine);
        // The limits are counted after the checks above, so a message refused there uses up
        // nothing.
        Backend.ChatPace.Count(Me);
        Backend.Friends.CountStranger(friendId);

        var pair = Pair(Me, friendId);
        var id = Db.Long($"INSERT INTO line (pair, sender, text, time, read) VALUES ({pair}, {Me}, {text}, {Now}, 0) RETURNING id");
        // The subquery finds the 501st newest line of the pair, and that one and all older ones
        // go. With 500 lines or fewer it yields NULL, which matches nothing.
        Db.Execute(
            $"DELETE FROM line WHERE pair = {pair} AND id <= (SELECT id FROM line WHERE pair = {pair} ORDER BY id DESC LIMIT 1 OFFSET {KeptLines})"
        );
        // The sender's row adds 0, so writing does not mark the friend's earlier messages as read.
        Remember(Me, friendId, id, unread: 0);
        Remember(friendId, Me, id, unread: 1);
        To<IMessagesRemoteEventListener>(friendId)
            .OnMsgFromFriend(
                new UserMessage
                {
                    SenderId = Me,
                    Message = text,
                    Timestamp = Now,
                }
            );
    }

    public void ReadFriendMsgs(string friendId, CancellationToken ct)
    {
        // The counter belongs to the caller. The flag on the friend's lines is what both players
        // later get as IsRead.
        Db.Execute($"UPDATE conversation SET unread = 0 WHERE player = {Me} AND other = {friendId}");
        Db.Execute($"UPDATE line SET read = 1 WHERE pair = {Pair(Me, friendId)} AND sender = {friendId} AND read = 0");
    }

    public void DeleteFriendMsgs(string friendId, CancellationToken ct) =>
        Db.Execute($"UPDATE conversation SET hidden = last, unread = 0 WHERE player = {Me} AND other = {friendId}");

    /// <summary>
    /// Puts the ordinally smaller id first, so both directions give the same key: "a", "b" and "b",
    /// "a" both become "ab".
    /// </summary>
    private static string Pair(string one, string other) => string.CompareOrdinal(one, other) < 0 ? one + other : other + one;

    private static UserMessage Read(Row row) =>
        new()
        {
            SenderId = row.Text(0),
            Message = row.Text(1),
            Timestamp = row.Long(2),
            IsRead = row.Flag(3),
        };

    /// <summary>
    /// A new row starts with hidden = 0. An existing one keeps its hidden value, so a deletion
    /// still covers the old lines.
    /// </summary>
    private void Remember(string playerId, string other, long line, int unread) =>
        Db.Execute(
            $"""
            INSERT INTO conversation VALUES ({playerId}, {other}, {unread}, 0, {line})
            ON CONFLICT DO UPDATE SET last = {line}, unread = unread + {unread}
            """
        );
}
