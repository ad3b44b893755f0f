/*
 * Shows the clan's log in pages and reports the number of unread entries for the tab's badge. The
 * scroll view requests pages through Load, while OnOpen marks the log as read and reloads the
 * list. The count itself is kept by ZenkClanMessagesService, and this controller passes on its
 * changes.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Clans.Events;

namespace Korvanth.Vashmere.Main.Clan.Information;

/// <summary>The log of the clan, latest entry first. Opening it marks all entries as read.</summary>
public sealed class ClanActivityTabController : TabController<ClanActivityTabController>, IPagedDataSource<ZenkClanLogMessage>
{
    private const int PageSize = 20;

    private static readonly Log _log = Log.GetLogger(nameof(ClanActivityTabController));

    [Field]
    private ClanActivityScrollView _scrollView = null!;

    /// <summary>
    /// Read from the service each time, so there is no copy to keep in step. Without the service
    /// the count is 0.
    /// </summary>
    public override int NotificationCount => ZenkClanMessagesService.Instance?.GetUnreadLogMessagesCount() ?? 0;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        // Listens from initialization on and not just while open, because the badge must change
        // while the player is on another tab.
        ZenkClanMessagesService.Instance!.OnLogMessagesCountChangedEvent.AddListener(OnCountChanged);
        _scrollView.SetSource(this, PageSize);
    }

    public override void Deinitialize()
    {
        ZenkClanMessagesService.Instance?.OnLogMessagesCountChangedEvent.RemoveListener(OnCountChanged);
        base.Deinitialize();
    }

    protected override void OnOpen()
    {
        // Not awaited: the entries load without waiting for it, and a failure to mark them doesn't
        // keep the log from being shown.
        MarkLogRead();
        _scrollView.Reload();
    }

    protected override void OnClose() { }

    public async void Load(Paging paging, Action<ZenkClanLogMessage[]> success, Action<Exception> failed)
    {
        try
        {
            success(await ZenkClanMessagesService.Instance!.GetClanLogMessages(paging.Offset, paging.Limit));
        }
        catch (Exception failure)
        {
            failed(failure);
        }
    }

    private async void MarkLogRead()
    {
        try
        {
            await ZenkClanMessagesService.Instance!.ReadLogMessagesAsync();
        }
        catch (Exception failure)
        {
            // Just logged, as the player can read the entries anyway. The next opening tries
            // again.
            _log.Warning("The clan's log stays unread: " + failure.Message, this);
        }
        // Runs after a failure too, so the badge is compared with the service's count in both
        // cases.
        RaiseNotificationCountChanged();
    }

    private void OnCountChanged(LogMessagesCountChangedArgs _) => RaiseNotificationCountChanged();
}

public sealed class ClanActivityScrollView : PagingScrollView<ClanActivityRowView, ZenkClanLogMessage>
{
    /// <summary>
    /// The timestamp is in Unix milliseconds and is converted here, because the row expects a
    /// finished date.
    /// </summary>
    protected override void UpdateView(RowData row) =>
        row.View.SetLogMessage(row.Item, TimeUtils.FromUnixTimeMilliseconds(row.Item.Timestamp));

    protected override void OnRowSelected(RowData row, PointerEvent e) { }

    protected override void OnRowDeselected(RowData row) { }
}
