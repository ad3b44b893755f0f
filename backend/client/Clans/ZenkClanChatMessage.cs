using Korvanth.Zenk.Chat;
using Korvanth.Zenk.Friends;

namespace Korvanth.Zenk.Clans;

/// <summary>A message in the clan's chat.</summary>
public sealed class ZenkClanChatMessage : ZenkChatMessage
{
    /// <summary>Null if the sender has left the clan.</summary>
    public ZenkClanMember? ClanMember { get; set; }
    public string SenderId { get; set; }

    public ZenkClanChatMessage(string senderId, string message, long timestamp) =>
        (SenderId, Message, Timestamp) = (senderId, message, timestamp);
}

public enum ZenkClanLogType
{
    ClanNameAndTagChanged = 1,
    ClanDescriptionChanged = 2,
    ClanTypeChanged = 3,
    ClanAvatarChanged = 4,
    ClanLeaderChanged = 5,
    ClanMaxMembersCountChanged = 6,
    RoleAssigned = 7,
    LeftFromClan = 8,
    JoinedToClan = 9,
    KickedFromClan = 10,
    NoneType = 11,
}

/// <summary>An entry of the clan's log. Only the fields of its type are set.</summary>
public sealed class ZenkClanLogMessage
{
    public long Timestamp { get; set; }
    public ZenkClanLogType ClanLogType { get; set; }
    public ZenkClanType ChangedClanType { get; set; }
    public string? ChangedClanName { get; set; }
    public string? ChangedClanTag { get; set; }
    public int ChangedClanMemberCount { get; set; }
    public ZenkClanMemberRole? AssignedRole { get; set; }
    public string? PrimaryMemberId { get; set; }
    public string? SecondaryMemberId { get; set; }

    // Both members may have left the clan.
    public ZenkClanMember? PrimaryMember { get; set; }
    public ZenkClanMember? SecondaryMember { get; set; }
    public ZenkFriend? PrimaryFriend { get; set; }
    public ZenkFriend? SecondaryFriend { get; set; }
}
