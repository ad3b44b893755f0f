/*
 * Shows one paged list of clan requests that switches between inbound and outbound, with a counter
 * on both buttons. Show stores the direction and reloads the scroll view, which gets its pages
 * through Load; GetRequests then picks the service call from the direction and the player's clan
 * membership. Events of ZenkClanService refresh the counters and reload an open list only if its
 * contents no longer fit the counts. OnInitialize needs an existing ZenkClanService, because it
 * subscribes to its events, and Deinitialize ends those subscriptions.
 */
using Korvanth.Vashmere.Main.Clan.Requests.Actions;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Clans.Events;
using Korvanth.Zenk.Clans.Exceptions;

namespace Korvanth.Vashmere.Main.Clan.Requests;

/// <summary>
/// Lists requests in both directions. Clan members see the clan's join requests and invitations, other players see their own.
/// </summary>
public sealed class ClanRequestsTabController
    : TabController<ClanRequestsTabController>,
        IPagedDataSource<ZenkClanRequest>,
        IClanRequestActionListener
{
    [Field]
    private SimpleTabButton _inboundButton = null!;

    [Field]
    private SimpleTabButton _outboundButton = null!;

    [Field]
    private ClanRequestsScrollView _requestsScrollView = null!;

    private bool _showInbound = true;

    /// <summary>
    /// Checks the service first, since both counts go through Clans and would dereference null
    /// without it.
    /// </summary>
    public override int NotificationCount => ZenkClanService.Instance == null ? 0 : InboundCount + OutboundUnreadCount;

    private static ZenkClanService Clans => ZenkClanService.Instance!;

    /// <summary>
    /// Counts what waits for an answer on this side: join requests for a player in a clan,
    /// invitations for a player without one.
    /// </summary>
    private static int InboundCount => Clans.IsInClan() ? Clans.GetClanJoinRequestsCount() : Clans.GetPlayerInviteRequestsCount();

    private static int OutboundUnreadCount =>
        Clans.IsInClan() ? Clans.GetClanUnreadInviteRequestsCount() : Clans.GetPlayerUnreadJoinRequestsCount();

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _inboundButton.ButtonControl.Clicked += () => Show(inbound: true);
        _outboundButton.ButtonControl.Clicked += () => Show(inbound: false);
        _requestsScrollView.SetSource(this);
        _requestsScrollView.SetListener(this);
        ListenToCounts(true);
    }

    public override void Deinitialize()
    {
        ListenToCounts(false);
        base.Deinitialize();
    }

    private void ListenToCounts(bool isListening)
    {
        // Clan and player events are both needed, because the player can join or leave a clan
        // while the tab exists.
        Clans.OnClanJoinRequestsCountChangedEvent.Listen(OnCountChanged, isListening);
        Clans.OnClanUnreadRequestsCountChangedEvent.Listen(OnCountChanged, isListening);
        Clans.OnPlayerInviteRequestsCountChangedEvent.Listen(OnCountChanged, isListening);
        Clans.OnPlayerUnreadJoinRequestsCountChangedEvent.Listen(OnCountChanged, isListening);
        Clans.OnClanMemberJoinedEvent.Listen(OnMemberJoined, isListening);
    }

    /// <summary>
    /// Generic, so that one handler fits events with different argument types. The argument is
    /// ignored and the counts are read anew from the service.
    /// </summary>
    private void OnCountChanged<T>(T _)
    {
        try
        {
            UpdateCounters();
            // A closed tab needs no reload here, because OnOpen reloads the list through Show.
            if (IsOpened && IsOutdated())
                _requestsScrollView.Reload();
        }
        catch (IsNotInClanException)
        {
            // The player is just leaving the clan. An event with their own counts follows.
        }
    }

    /// <summary>
    /// Requests that the player has answered stay in the list. If the number of the others is wrong, somebody else has sent, withdrawn or
    /// declined one.
    /// </summary>
    private bool IsOutdated()
    {
        // With 3 unanswered inbound requests in the list and a count of 3, nothing happens; if the
        // count becomes 4, the list is reloaded.
        var others = _requestsScrollView.Items.Where(request => request.ExecutionState == ZenkClanRequestExecutionState.None);
        return _showInbound
            ? others.Count() != InboundCount
            : others.Count(request => request.RequestType == ZenkClanRequestType.ClosedRequest) != OutboundUnreadCount;
    }

    /// <summary>The new member may have accepted an invitation.</summary>
    private void OnMemberJoined(ClanMemberJoinedEventArgs _)
    {
        if (IsOpened && !_showInbound)
            _requestsScrollView.Reload();
    }

    protected override void OnOpen()
    {
        UpdateCounters();
        Show(inbound: true);
    }

    protected override void OnClose() { }

    private void Show(bool inbound)
    {
        // Must be set before Reload, because GetRequests reads it to choose the request.
        _showInbound = inbound;
        _inboundButton.SetSelected(inbound);
        _outboundButton.SetSelected(!inbound);
        _requestsScrollView.Reload();
    }

    private void UpdateCounters()
    {
        RaiseNotificationCountChanged();
        _inboundButton.SetNotificationCount(InboundCount);
        _outboundButton.SetNotificationCount(OutboundUnreadCount);
    }

    /// <summary>
    /// The caller can't await an async void method, so a failure has to reach it through the
    /// callback. The catch also covers an exception thrown by the success callback itself.
    /// </summary>
    public async void Load(Paging paging, Action<ZenkClanRequest[]> success, Action<Exception> failed)
    {
        try
        {
            success(await GetRequests(paging.Offset, paging.Limit));
        }
        catch (Exception failure)
        {
            failed(failure);
        }
    }

    private async Task<ZenkClanRequest[]> GetRequests(int offset, int limit) =>
        (_showInbound, Clans.IsInClan()) switch
        {
            (true, true) => await Clans.GetClanJoinRequestsAsync(offset, limit, default),
            (true, false) => await Clans.GetPlayerInviteRequestsAsync(offset, limit, default),
            (false, true) => await Clans.GetClanInviteRequestsAsync(offset, limit, default),
            (false, false) => await Clans.GetPlayerJoinRequestsAsync(offset, limit, default),
        };

    public void OnActionExecuted(ClanRequestActionType id, ZenkClanRequest request)
    {
        // Redraws the row of this request only, because a full reload would fetch the list again
        // and could remove the row.
        _requestsScrollView.UpdateView(request);
        UpdateCounters();
    }
}
