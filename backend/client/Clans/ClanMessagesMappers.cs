/*
 * Turns a ClanUserMessage, which can carry a chat message or a log entry, into the client's object
 * for one of them; the caller chooses the mapper that fits. Players are given by id, and
 * ZenkClanMessagesService looks them up afterwards.
 */
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Clans.Mappers;

public sealed class ClanChatMessagesMapper : MessageMapper<ClanUserMessage, ZenkClanChatMessage>
{
    public static readonly ClanChatMessagesMapper Instance = new();

    public override ZenkClanChatMessage ToOriginal(ClanUserMessage proto) =>
        new(proto.ChatMessage.SenderId, proto.ChatMessage.Message, proto.Timestamp);
}

public sealed class ZenkClanLogMessageMapper : MessageMapper<ClanUserMessage, ZenkClanLogMessage>
{
    public static readonly ZenkClanLogMessageMapper Instance = new();

    /// <summary>
    /// Role number 0 means that the entry has no role. Another number is looked up in
    /// ZenkClanService, whose Instance must exist by then.
    /// </summary>
    public override ZenkClanLogMessage ToOriginal(ClanUserMessage proto)
    {
        var log = proto.LogMessage;
        return new ZenkClanLogMessage
        {
            Timestamp = proto.Timestamp,
            ClanLogType = FillLogType(log.ClanLogType),
            ChangedClanType = FillClanType(log.ChangedClanType),
            ChangedClanName = UnlessEmpty(log.ChangedClanName),
            ChangedClanTag = UnlessEmpty(log.ChangedClanTag),
            ChangedClanMemberCount = log.ChangedMaxMemberCount,
            AssignedRole = log.AssignedRole == 0 ? null : ZenkClanService.Instance!.GetRole(log.AssignedRole),
            PrimaryMemberId = UnlessEmpty(log.PrimaryMember),
            SecondaryMemberId = UnlessEmpty(log.SecondaryMember),
        };
    }

    /// <summary>
    /// 1 to 10 are kept and the rest becomes NoneType, so an unfamiliar entry does not make its
    /// page fail.
    /// </summary>
    private static ZenkClanLogType FillLogType(int type) =>
        type is >= 1 and < (int)ZenkClanLogType.NoneType ? (ZenkClanLogType)type : ZenkClanLogType.NoneType;

    /// <summary>
    /// Here 0 is valid (Closed), while 3 and above become NoneType.
    /// </summary>
    private static ZenkClanType FillClanType(int type) =>
        type is >= 0 and < (int)ZenkClanType.NoneType ? (ZenkClanType)type : ZenkClanType.NoneType;

    /// <summary>
    /// Protobuf strings that are not set are empty, never null.
    /// </summary>
    private static string? UnlessEmpty(string text) => text.Length > 0 ? text : null;
}
