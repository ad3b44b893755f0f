/*
 * Connects the clan message service to the clan chat view, and keeps the unread count up to date.
 * While the tab is open, incoming messages are marked as read and appended; while it is closed,
 * they just change the count, and the next opening reloads the list. The view asks for pages
 * through Load.
 */
using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Clans.Events;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Chat;

/// <summary>The chat of the player's clan. Opening it marks all messages as read.</summary>
public sealed class ClanChatTabController : TabController<ClanChatTabController>, IPageNumberDataSource<ZenkClanChatMessage>
{
    private const int PageSize = 20;

    private static readonly Log _log = Log.GetLogger(nameof(ClanChatTabController));

    [Field]
    private ClanChatMessageView _messagesView = null!;

    [Field]
    private FriendActionPopupMenu _friendPopup = null!;

    private ZenkClanMessagesService _service = null!;

    /// <summary>Players who have left their clan can't read its messages any more.</summary>
    public override int NotificationCount =>
        ZenkClanService.Instance is { } clans && clans.IsInClan() ? ZenkClanMessagesService.Instance!.GetUnreadChatMessagesCount() : 0;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        // Listen uses this field, so it has to be assigned first.
        _service = ZenkClanMessagesService.Instance!;
        Listen(true);
        _messagesView.Init(this, PageSize);
        // The message comes back from the clan like everybody's.
        _messagesView.SendHandler = _service.SendMessageAsync;
        _messagesView.MessageClickHandler = OnMessageClicked;
    }

    public override void Deinitialize()
    {
        Listen(false);
        base.Deinitialize();
    }

    /// <summary>
    /// Adds or removes the same set of handlers, so that both directions stay in step. A new
    /// subscription belongs here.
    /// </summary>
    private void Listen(bool isListening)
    {
        _service.OnIncomingClanChatMessageEvent.Listen(OnIncomingMessage, isListening);
        _service.OnClanChatMessagesCountChangedEvent.Listen(OnCountChanged, isListening);
        ZenkClanService.Instance?.OnLeftFromClanEvent.Listen(OnCountChanged, isListening);
        ZenkClanService.Instance?.OnKickedFromClanEvent.Listen(OnCountChanged, isListening);
    }

    /// <summary>
    /// The object parameter lets one handler serve events with different argument types. Leaving
    /// the clan or being kicked also matters, since the count then drops to 0.
    /// </summary>
    private void OnCountChanged(object _) => RaiseNotificationCountChanged();

    protected override void OnOpen()
    {
        MarkRead();
        _messagesView.Reload();
    }

    protected override void OnClose() => _messagesView.Clear();

    /// <summary>
    /// Nothing can await this method, so errors go to the failed callback. That includes an
    /// exception thrown by the success callback, which runs inside the try block.
    /// </summary>
    public async void Load(int page, int size, Action<ZenkClanChatMessage[]> success, Action<Exception> failed)
    {
        try
        {
            success(await _service.GetClanChatMessages(page, size));
        }
        catch (Exception failure)
        {
            failed(failure);
        }
    }

    private void OnIncomingMessage(ImcomingClanMessageEventArgs e)
    {
        if (!IsOpened)
        {
            RaiseNotificationCountChanged();
            return;
        }
        // MarkRead raises the count change itself when it ends, so this path doesn't.
        MarkRead();
        _messagesView.AppendMessage(e.Message);
    }

    /// <summary>
    /// Callers go on without waiting for the service. If the call fails, the messages stay unread
    /// and a warning is logged, but listeners are still told to read the count again.
    /// </summary>
    private async void MarkRead()
    {
        try
        {
            await _service.ReadChatMessagesAsync();
        }
        catch (Exception failure)
        {
            _log.Warning("The clan's chat stays unread: " + failure.Message, this);
        }
        // The tab may have been destroyed during the await.
        if (this != null)
            RaiseNotificationCountChanged();
    }

    private void OnMessageClicked(ZenkClanChatMessage message, PointerEvent e)
    {
        // The player's own messages and those without a sender open no menu.
        if (message.Sender is { } sender && !sender.IsLocal())
            _friendPopup.Show(sender, e.Position);
    }
}
