/*
 * Lists the player's sales or purchases, whichever type the base class has selected. While the
 * page is open, each event about the player's requests calls Refresh, which builds the list anew
 * from the processing and the open requests. The listeners added in OnOpen are removed again in
 * OnClose.
 */
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Marketplace.Events;

namespace Korvanth.Vashmere.Main.Market.Requests;

/// <summary>The player's open requests, and those that the backend is still processing.</summary>
public sealed class OpenRequestsTabController : RequestsTabController<OpenRequestsTabController>
{
    [Field]
    private OpenRequestsScrollView _requestsScrollView = null!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _requestsScrollView.Initialize();
    }

    protected override void OnOpen()
    {
        // The base selects the sales and calls Refresh, so the list is already filled when the
        // listeners are added.
        base.OnOpen();
        var market = ZenkMarketplaceService.Instance!;
        market.PlayerRequestOpenedEvent.AddListener(OnRequestOpened);
        market.PlayerRequestClosedEvent.AddListener(OnRequestClosed);
        market.NewProcessingRequestEvent.AddListener(OnNewProcessingRequest);
    }

    protected override void OnClose()
    {
        base.OnClose();
        _requestsScrollView.Clear();
        if (ZenkMarketplaceService.Instance is not { } market)
            return;
        market.PlayerRequestOpenedEvent.RemoveListener(OnRequestOpened);
        market.PlayerRequestClosedEvent.RemoveListener(OnRequestClosed);
        market.NewProcessingRequestEvent.RemoveListener(OnNewProcessingRequest);
    }

    private void OnRequestOpened(PlayerRequestOpenedEventArgs e) => Refresh();

    private void OnRequestClosed(PlayerRequestClosedEventArgs e) => Refresh();

    private void OnNewProcessingRequest(NewProcessingRequestEventArgs e) => Refresh();

    // Keep the scroll position, because a request can end at any time.
    protected override void Refresh() => _requestsScrollView.UpdateItems(GetRequests());

    private ZenkMarketplaceRequest[] GetRequests()
    {
        var market = ZenkMarketplaceService.Instance!;
        var processing = market.GetProcessingRequests(RequestType);
        // A request that is being cancelled is in both lists.
        var ids = processing.Select(request => request.RequestId).ToHashSet();
        // Processing requests come first and win over their open twin. With 7 processing and 7 and
        // 8 open, the result is 7, 8, and the 7 is the one from the processing list.
        return [.. processing, .. market.GetOpenRequests(RequestType).Where(request => !ids.Contains(request.RequestId))];
    }
}
