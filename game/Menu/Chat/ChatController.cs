/*
 * Hosts the friend, clan and global chat tabs on one page and routes requests to open a
 * conversation to the friend tab. Initialize binds the tabs to their buttons and passes on the
 * count changes of the friend and clan tabs. Opening the page selects the friend tab, whichever
 * tab was in use before. The friend tab owns the selected and pending conversation, so this class
 * stores the friend there first and then opens or refreshes that tab.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Chat;
using Korvanth.Zenk.Chat.Events;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Main.Chat;

/// <summary>The page with all chats: friends, clan and the public chat. The menu and the pause screen of a match both have one.</summary>
public sealed class ChatController : OverlayTabController<ChatController>, IReloadable
{
    public const string Scene = "MessagesController";

    [Field]
    private ChatTabBar _chatTabBar = null!;

    [Field]
    private FriendChatTabController _friendChatTabController = null!;

    [Field]
    private GlobalChatTabController _globalChatTabController = null!;

    [Field]
    private ClanChatTabController _clanChatTabController = null!;

    /// <summary>
    /// The global chat adds nothing to this sum, so only the other two tabs need to raise changes
    /// in Initialize.
    /// </summary>
    public override int NotificationCount => _friendChatTabController.NotificationCount + _clanChatTabController.NotificationCount;

    public override void Initialize()
    {
        base.Initialize();
        _chatTabBar.AddPrivateTab(_friendChatTabController);
        _chatTabBar.AddClanTab(_clanChatTabController);
        _chatTabBar.AddGlobalTab(_globalChatTabController);
        ZenkChatService.Instance!.MessageFromFriendEvent.AddListener(OnMessageFromFriendEvent);
        _friendChatTabController.NotificationCountChanged += RaiseNotificationCountChanged;
        _clanChatTabController.NotificationCountChanged += RaiseNotificationCountChanged;
    }

    public override void Deinitialize()
    {
        base.Deinitialize();
        ZenkChatService.Instance?.MessageFromFriendEvent.RemoveListener(OnMessageFromFriendEvent);
    }

    protected override void OnOpen()
    {
        ShowClanTabIfInClan();
        SelectFriendTab();
    }

    protected override void OnClose() => _chatTabBar.Deselect();

    public override void SetVisible(bool visible)
    {
        // MarkAsRead does nothing while the page's IsVisible is false, so it has to come after the
        // base call.
        base.SetVisible(visible);
        // Messages may have arrived while a profile covered the chat.
        if (visible && IsOpened)
            _friendChatTabController.MarkAsRead();
    }

    private void ShowClanTabIfInClan() => _chatTabBar.SetTabButtonVisible(_clanChatTabController, ZenkClanService.Instance!.IsInClan());

    public void Reload()
    {
        // Both values are read before Deselect, because the friend tab forgets its selected
        // conversation when it closes.
        var (tab, friend) = (_chatTabBar.CurrentTab!, _friendChatTabController.SelectedChat?.Friend);
        _chatTabBar.Deselect();
        ShowClanTabIfInClan();
        // The clan tab's button may have just been hidden, if the player is no longer in a clan.
        // The friend tab then takes its place.
        _chatTabBar.Select(_chatTabBar.IsTabButtonVisible(tab) ? tab : _friendChatTabController);
        if (friend == null)
            return;
        // Closing the tab also cleared the pending friend. Setting it again makes the list select
        // that conversation and focus its text field.
        _friendChatTabController.PendingFriend = friend;
        _friendChatTabController.ShowPendingFriend();
    }

    /// <summary>Opens the chat with a friend. Other players have to be passed as a <see cref="ZenkFriend"/>.</summary>
    public void OpenChat(string friendId)
    {
        // An id that the friends service doesn't know leaves the previous pending friend in place.
        _friendChatTabController.SetPendingFriend(friendId);
        OpenFriendTab();
    }

    public void OpenChat(ZenkFriend friend)
    {
        _friendChatTabController.PendingFriend = friend;
        OpenFriendTab();
    }

    public void CloseFriendChat(string friendId) => _friendChatTabController.CloseFriendChat(friendId);

    public bool IsFriendChatSelected(string friendId) => _friendChatTabController.IsFriendChatSelected(friendId);

    public void SelectFriendTab() => _chatTabBar.Select(_friendChatTabController);

    /// <summary>
    /// Expects the pending friend to be set already. A closed page shows it through OnOpen, and
    /// another tab gives way to the friend tab, whose own OnOpen reloads the list. If the friend
    /// tab is already open, selecting it would not run OnOpen, so it is refreshed directly.
    /// </summary>
    private void OpenFriendTab()
    {
        // Close a profile that covers the chat.
        while (IsOpened && TabBar!.TopOverlay is { } above && !ReferenceEquals(above, this))
            above.Close();
        if (!IsOpened)
            Open();
        else if (_friendChatTabController.IsOpened)
            _friendChatTabController.ShowPendingFriend();
        else
            SelectFriendTab();
    }

    private void OnMessageFromFriendEvent(IncomingChatMsgEventArgs e)
    {
        // No notification appears while the friend tab is in view, even if a different
        // conversation is selected there. A message without a sender is skipped.
        if (!(_friendChatTabController.IsOpened && IsVisible) && e.ChatMessage.Sender is { } sender)
            NotificationController.Notify(sender, TextUtils.ToMessage(e.ChatMessage.Message), () => OpenChat(sender));
    }
}

public sealed class ChatTabBar : TabBar
{
    [Field]
    private TabButton _privateChatTabButton = null!;

    [Field]
    private TabButton _clanChatTabButton = null!;

    [Field]
    private TabButton _globalChatTabButton = null!;

    public void AddPrivateTab(FriendChatTabController tab) => Add(_privateChatTabButton, tab);

    public void AddClanTab(ClanChatTabController tab) => Add(_clanChatTabButton, tab);

    public void AddGlobalTab(GlobalChatTabController tab) => Add(_globalChatTabButton, tab);
}
