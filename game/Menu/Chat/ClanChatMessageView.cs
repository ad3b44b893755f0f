/*
 * Shows the clan's messages with their senders' roles, and a field for new ones. The view holds no
 * state about the clan: its owner supplies the data source and handlers, and appends or clears
 * messages.
 */
using Korvanth.Vashmere.Main.Clan;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;

namespace Korvanth.Vashmere.Main.Chat;

public sealed class ClanChatMessageView : View
{
    [Field]
    private ClanChatMessagesScrollView _messagesScrollView = null!;

    [Field]
    private MessageField _textField = null!;

    public Func<string, Task>? SendHandler
    {
        set => _textField.Sent = value;
    }

    public Action<ZenkClanChatMessage, PointerEvent>? MessageClickHandler
    {
        // The list also passes the row's view, which is dropped here. A null handler makes clicks
        // do nothing.
        set => _messagesScrollView.RowClicked = (_, message, e) => value?.Invoke(message, e);
    }

    public void Init(IPageNumberDataSource<ZenkClanChatMessage> source, int pageSize) => _messagesScrollView.SetSource(source, pageSize);

    public void Reload() => _messagesScrollView.Reload();

    public void AppendMessage(ZenkClanChatMessage message) => _messagesScrollView.InsertItem(message, 0);

    public void Clear() => _messagesScrollView.SetItems([]);
}

public sealed class ClanChatMessagesScrollView : MessagesScrollView<ClanChatMessageRowView, ZenkClanChatMessage>
{
    /// <summary>
    /// The date stands above the oldest loaded message even if more can be loaded, whereas friend
    /// chats wait until everything is loaded.
    /// </summary>
    protected override bool IsDateShownOnLast => true;
}

/// <summary>A message with the sender's role in the clan.</summary>
public sealed class ClanChatMessageRowView : ChatMessageRowView
{
    [Field]
    private Label _roleText = null!;

    [Field]
    private Color _leaderColor;

    [Field]
    private Color _commonColor;

    public override void SetMessage(Korvanth.Zenk.Chat.ZenkChatMessage message, DateTime time, string separator)
    {
        base.SetMessage(message, time, separator);
        // The cast requires clan messages, which ClanChatMessagesScrollView guarantees by its type
        // argument. A null member gets the text for someone outside the clan and the common
        // colour.
        var member = ((ZenkClanChatMessage)message).ClanMember;
        _roleText.Text = member == null ? Texts.Get("Clan/NotInTheClan") : ClanRoles.GetRoleName(member.RoleId);
        _roleText.Color = member != null && ClanRoles.IsLeader(member.RoleId) ? _leaderColor : _commonColor;
    }
}
