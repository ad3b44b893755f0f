/*
 * Keeps the chat and the log of each clan in one table, clan_entry, where a flag tells the two
 * apart. Add writes an entry and trims old ones, and Read returns a page, newest first. What a
 * member has seen is a mark in clan_member, chat_read or log_read, and an entry is unread while
 * its id is above that mark. Log is for other services and sends no event, so its callers notify
 * clients themselves.
 */
namespace Korvanth.Zenk.Server.Clans;

/// <summary>The chat and the log of clans. Messages by others since the member has joined count as unread.</summary>
internal sealed class ClanMessagesService(Backend backend) : Service(backend), IClanMessagesRemoteService
{
    /// <summary>
    /// Applies per clan and per kind, so a clan can have 1000 chat messages and 1000 log entries.
    /// </summary>
    private const int KeptEntries = 1000;

    public void SendClanChatMessage(string message, CancellationToken ct)
    {
        var clan = Backend.Clans.GetClanId(Me) ?? throw Refused.NotInClan;
        var text = TextRules.Clean(message, TextLimits.ChatLine);
        Backend.ChatPace.Count(Me);
        var entry = Add(
            clan,
            new ClanUserMessage
            {
                MessageType = MessageType.ChatMessage,
                ChatMessage = new() { SenderId = Me, Message = text },
            }
        );
        To<IClanMessagesRemoteEventListener>(Backend.Clans.GetMembers(clan)).OnIncomingClanChatMessage(entry);
    }

    /// <summary>The first argument is the number of the page.</summary>
    public ClanUserMessage[] GetClanChatMessages(int from, int count, CancellationToken ct) =>
        Read(isLog: false, PageStart(from, count), count);

    /// <summary>The first argument is the number of entries to skip.</summary>
    public ClanUserMessage[] GetClanLogMessages(int from, int count, CancellationToken ct)
    {
        // The result is dropped because the first argument already counts entries. The call is
        // made for its check of the count.
        PageStart(0, count);
        return Read(isLog: true, Math.Max(0, from), count);
    }

    /// <summary>
    /// The maximum covers chat and log together, which works because both take their ids from one
    /// table. With chat entry 5 and log entry 9 the mark becomes 9, and the next chat message has a
    /// higher id.
    /// </summary>
    public void ReadClanChatMessages(CancellationToken ct) =>
        Db.Execute(
            $"UPDATE clan_member SET chat_read = (SELECT MAX(id) FROM clan_entry WHERE clan = clan_member.clan) WHERE player = {Me}"
        );

    public void ReadClanLogMessages(CancellationToken ct) =>
        Db.Execute($"UPDATE clan_member SET log_read = (SELECT MAX(id) FROM clan_entry WHERE clan = clan_member.clan) WHERE player = {Me}");

    /// <summary>
    /// A player without a clan has no row to join, so the result is 0 and not an exception.
    /// </summary>
    public int GetUnreadChatMessagesCount(CancellationToken ct) =>
        (int)
            Db.Long(
                $"""
                SELECT COUNT(*) FROM clan_member m JOIN clan_entry e ON e.clan = m.clan AND e.log = 0 AND e.id > m.chat_read
                WHERE m.player = {Me} AND e.author != {Me}
                """
            );

    public int GetUnreadLogMessagesCount(CancellationToken ct) =>
        (int)
            Db.Long(
                $"""
                SELECT COUNT(*) FROM clan_member m JOIN clan_entry e ON e.clan = m.clan AND e.log = 1 AND e.id > m.log_read
                WHERE m.player = {Me} AND e.author != {Me}
                """
            );

    /// <param name="details">The fields that belong to the type of the entry.</param>
    public void Log(string clan, ClanNews news, ClanLogMessage? details = null)
    {
        details ??= new ClanLogMessage();
        details.ClanLogType = (int)news;
        Add(clan, new ClanUserMessage { MessageType = MessageType.LogMessage, LogMessage = details });
    }

    private ClanUserMessage Add(string clan, ClanUserMessage entry)
    {
        var isLog = entry.LogMessage != null;
        entry.Timestamp = Now;
        // The content is saved before the id is known, so Read has to take the id from its column.
        entry.Id = Db.Long(
                $"INSERT INTO clan_entry (clan, log, author, time, content) VALUES ({clan}, {isLog}, {Me}, {Now}, {entry}) RETURNING id"
            )
            .ToString();
        // OFFSET 1000 in the list from new to old finds the 1001st entry, which is deleted with
        // all older ones. With 1000 or fewer the subquery gives NULL, and nothing is deleted.
        Db.Execute(
            $"""
            DELETE FROM clan_entry WHERE clan = {clan} AND log = {isLog} AND id <=
            (SELECT id FROM clan_entry WHERE clan = {clan} AND log = {isLog} ORDER BY id DESC LIMIT 1 OFFSET {KeptEntries})
            """
        );
        return entry;
    }

    private ClanUserMessage[] Read(bool isLog, long from, int count)
    {
        var clan = Backend.Clans.GetClanId(Me) ?? throw Refused.NotInClan;
        return
        [
            .. Db.All(
                $"SELECT id, content FROM clan_entry WHERE clan = {clan} AND log = {isLog} ORDER BY id DESC LIMIT {count} OFFSET {from}",
                row =>
                {
                    var entry = row.Message<ClanUserMessage>(1);
                    entry.Id = row.Text(0);
                    return entry;
                }
            ),
        ];
    }
}
