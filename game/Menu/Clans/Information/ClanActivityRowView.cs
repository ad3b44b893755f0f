/*
 * Turns an entry of the clan's log into a row with the affected player, who caused it, what
 * happened and when. SetLogMessage works out the two players, and Describe maps the type of the
 * entry to a text and a color. Entries without a player, or with a type not listed there, still
 * give a readable row.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Main.Clan.Information;

/// <summary>An entry of the clan's log.</summary>
public sealed class ClanActivityRowView : View
{
    [Field]
    private AvatarImage _targetPlayerAvatar = null!;

    /// <summary>Contains the player's avatar and its frame.</summary>
    [Field]
    private SceneObject _targetPlayer = null!;

    [Field]
    private Label _targetPlayerId = null!;

    [Field]
    private Label _targetPlayerName = null!;

    [Field]
    private Label _initiatorPlayerName = null!;

    [Field]
    private Label _logActionText = null!;

    [Field]
    private Label _dateText = null!;

    [Field]
    private Color _grayColor;

    [Field]
    private Color _blueColor;

    [Field]
    private Color _orangeColor;

    /// <summary>
    /// The time must already be local, as it is formatted without conversion.
    /// </summary>
    public void SetLogMessage(ZenkClanLogMessage message, DateTime localTime)
    {
        // The member's data is preferred, and the separate friend entry is used if there is no
        // member. Both can be missing, which leaves null.
        var primary = message.PrimaryMember?.Friend ?? message.PrimaryFriend;
        var secondary = message.SecondaryMember?.Friend ?? message.SecondaryFriend;
        // If just the secondary player is known, they are shown as the target, so the row isn't
        // left without a player.
        ShowTarget(primary ?? secondary);
        // Named only if two different players are involved. If Ann kicks Bob, the row shows Bob
        // and names Ann; if Bob leaves and is given as both players, this text stays empty.
        // Setting "" also clears the name from a reused row.
        _initiatorPlayerName.Text =
            primary != null && secondary != null && primary.Id != secondary.Id ? Format("Clan/ByMember", secondary.Name) : "";
        _dateText.Text = $"{TimeUtils.FormatDate(localTime)}, {TimeUtils.FormatTime(localTime)}";
        (_logActionText.Text, _logActionText.Color) = Describe(message);
    }

    private void ShowTarget(ZenkFriend? target)
    {
        // Rows are reused, so the group must be shown again as well as hidden.
        _targetPlayer.SetActive(target != null);
        if (target == null)
            return;
        _targetPlayerId.Text = "ID " + target.Uid;
        _targetPlayerName.Text = target.Name;
        _targetPlayerAvatar.SetAvatar(target.Avatar);
    }

    /// <summary>
    /// Returns text and color together, so that a new type can't get one without the other. Missing
    /// values have replacements: a null tag gives "[]" and a null role gives "?".
    /// </summary>
    private (string Text, Color Color) Describe(ZenkClanLogMessage message) =>
        message.ClanLogType switch
        {
            ZenkClanLogType.ClanNameAndTagChanged => (
                Format("Clan/ChangedNameAndTag", $"{ClanRoles.FormatTag(message.ChangedClanTag ?? "")} {message.ChangedClanName}"),
                _blueColor
            ),
            ZenkClanLogType.ClanDescriptionChanged => (Texts.Get("Clan/ChangedClanDescription"), _blueColor),
            ZenkClanLogType.ClanTypeChanged => (Format("Clan/ChangedClanType", $"\"{NameOf(message.ChangedClanType)}\""), _blueColor),
            ZenkClanLogType.ClanAvatarChanged => (Texts.Get("Clan/ChangedClanAvatar"), _blueColor),
            ZenkClanLogType.ClanLeaderChanged => (Texts.Get("Clan/BecameALeader"), _orangeColor),
            ZenkClanLogType.ClanMaxMembersCountChanged => (
                Format("Clan/ChangedMembersCount", message.ChangedClanMemberCount),
                _orangeColor
            ),
            ZenkClanLogType.RoleAssigned => (Format("Clan/AssignedRoleLog", message.AssignedRole?.Name ?? "?"), Color.White),
            ZenkClanLogType.LeftFromClan => (Texts.Get("Clan/LeftClanLog"), _grayColor),
            ZenkClanLogType.JoinedToClan => (Texts.Get("Clan/JoinedClanLog"), _blueColor),
            ZenkClanLogType.KickedFromClan => (Texts.Get("Clan/KickedByMemberLog"), _grayColor),
            _ => (@"Something happened ¯\_(ツ)_/¯", _grayColor),
        };

    /// <summary>
    /// The translated term is the format, and the value fills its placeholder.
    /// </summary>
    private static string Format(string term, object value) => TextUtils.Format(Texts.Get(term), value);

    /// <summary>
    /// The default keeps the row readable if the backend sends a type that isn't listed here.
    /// </summary>
    private static string NameOf(ZenkClanType type) =>
        type switch
        {
            ZenkClanType.Closed => Texts.Get("Clan/Closed"),
            ZenkClanType.ByRequest => Texts.Get("Clan/ByRequestType"),
            ZenkClanType.Opened => Texts.Get("Clan/TypeOpen"),
            _ => "Unknown",
        };
}
