/*
 * Shows one friend conversation: the toolbar, an optional party invitation, the messages and the
 * text field. The owner calls Init once with a data source and sets SendHandler before showing a
 * chat. Show reloads messages only when the conversation changes, and Hide forgets the
 * conversation but keeps the unsent text.
 */
using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Chat;

namespace Korvanth.Vashmere.Main.Chat;

/// <summary>A conversation with its messages and a field for new ones.</summary>
public sealed class ChatMessagesView : View
{
    [Field]
    private LobbyInvitePanel _lobbyInvitePanel = null!;

    [Field]
    private ChatMessagesToolbar _toolbar = null!;

    [Field]
    private ChatMessagesScrollView _messagesScrollView = null!;

    [Field]
    private MessageField _textField = null!;

    /// <summary>Whose conversation the text in the field belongs to.</summary>
    private string? _writtenTo;

    public ChatEntry? CurrentChat { get; private set; }
    public LobbyInvitePanel LobbyInvitePanel => _lobbyInvitePanel;

    public Func<string, Task>? SendHandler
    {
        set => _textField.Sent = value;
    }

    public void Init(IPagedDataSource<ZenkChatMessage> source, int pageSize) => _messagesScrollView.SetSource(source, pageSize);

    public void SetFriendActionListener(IFriendActionListener listener) => _toolbar.Listener = listener;

    /// <summary>Shows a conversation. If it is already visible, its messages are not loaded again.</summary>
    public void Show(ChatEntry chat)
    {
        ArgumentNullException.ThrowIfNull(chat);
        Show();
        var isSame = chat.Equals(CurrentChat);
        // This must be set before Reload, because the data source reads CurrentChat to know whose
        // messages to load.
        CurrentChat = chat;
        if (!isSame)
        {
            // Hide doesn't reset _writtenTo, so a draft to friend A survives closing and reopening
            // A's chat, but is cleared when B's is shown.
            if (_writtenTo != chat.Friend.Id)
                _textField.Clear();
            _writtenTo = chat.Friend.Id;
            Reload();
        }
        _toolbar.Show(chat.Chat);
        SetInvitePanelVisible(chat.HasInvite);
        if (chat.Invite is { } invite)
            _lobbyInvitePanel.SetInvite(invite);
    }

    public override void Hide()
    {
        base.Hide();
        _messagesScrollView.SetItems([]);
        // With no current chat, the next Show counts as a change and loads the messages again,
        // even for the same friend.
        CurrentChat = null;
        _toolbar.Hide();
    }

    public void BeginWriting() => _textField.BeginWriting();

    /// <summary>
    /// Index 0 is the newest message, which the list shows at the bottom.
    /// </summary>
    public void AppendMessage(ZenkChatMessage message) => _messagesScrollView.InsertItem(message, 0);

    public void Reload() => _messagesScrollView.Reload();

    public void ShowBlocked() => _messagesScrollView.ShowBlocked();

    public void SetInvitePanelVisible(bool visible) => _lobbyInvitePanel.SetVisible(visible);
}
