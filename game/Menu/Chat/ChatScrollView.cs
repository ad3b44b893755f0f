/*
 * Fills the rows of the conversation list from ChatEntry objects and highlights the selected one.
 * The scroll view passes each entry to its row, which derives the text, colour, badge and time
 * from it.
 */
using System.Globalization;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Chat;

/// <summary>The list of the player's conversations.</summary>
public sealed class ChatScrollView : ScrollView<ChatRowView, ChatEntry>
{
    protected override void UpdateView(RowData row)
    {
        row.View.SetChat(row.Item);
        // Set together with the content, so a selected row that is updated keeps its highlight.
        row.View.SetSelected(row.Selected);
    }

    protected override void OnRowSelected(RowData row, PointerEvent e) => row.View.SetSelected(true);

    protected override void OnRowDeselected(RowData row) => row.View.SetSelected(false);
}

/// <summary>A conversation in the list, with its last message and the number of unread ones.</summary>
public sealed class ChatRowView : PlayerRowView
{
    [Field]
    private Label _lastMessageText = null!;

    [Field]
    private Color _oldMessageColor;

    [Field]
    private Color _inviteMessageColor;

    [Field]
    private Color _newMessageColor;

    [Field]
    private Label _dateTimeText = null!;

    [Field]
    private Label _unreadMessageCount = null!;

    /// <summary>
    /// An invitation takes precedence over the last message for both text and colour. With two
    /// unread messages and an invitation the badge shows 3, with the invitation alone 1, and at 0
    /// it is hidden.
    /// </summary>
    public void SetChat(ChatEntry chat)
    {
        SetPlayer(chat.Friend);
        // An invitation counts like an unread message.
        var count = chat.UnreadCount + (chat.HasInvite ? 1 : 0);
        _lastMessageText.Text = chat.HasInvite ? Texts.Get("Notifications/LobbyInvite") : TextUtils.CleanText(chat.LastMessage);
        _lastMessageText.Color =
            chat.HasInvite ? _inviteMessageColor
            : count > 0 ? _newMessageColor
            : _oldMessageColor;
        _unreadMessageCount.SceneObject.SetActive(count > 0);
        _unreadMessageCount.Text = count > 0 ? count.ToString(CultureInfo.InvariantCulture) : "";
        // With an invitation, this is the time of the invitation, not of the last message.
        _dateTimeText.Text = TimeUtils.FormatShortDateTime(chat.Timestamp);
    }
}
