/*
 * Lists the processing and open requests of one request type, and builds the list anew whenever
 * the market reports a request opened, closed or newly processing. The listeners are added on
 * opening and removed on closing, so the two sets must match. An event serves only as a signal:
 * its data is ignored, and Refresh reads both tables from the service again.
 */
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Marketplace.Events;

namespace Korvanth.Vashmere.Main.Market.Requests;

/// <summary>Requests that stand on the market, and those that the backend is working on.</summary>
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
        base.OnOpen();
        var market = ZenkMarketplaceService.Instance!;
        market.PlayerRequestOpenedEvent.AddListener(OnRequestOpened);
        market.PlayerRequestClosedEvent.AddListener(OnRequestClosed);
        market.NewProcessingRequestEvent.AddListener(OnNewProcessingRequest);
    }

    protected override void OnClose()
    {
        base.OnClose();
        // Cleared before the service is checked, so the rows go even when no service is left to
        // unsubscribe from.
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

    // The list may be scrolled when a request ends: it stays where it is.
    protected override void Refresh() => _requestsScrollView.UpdateItems(GetRequests());

    private ZenkMarketplaceRequest[] GetRequests()
    {
        var market = ZenkMarketplaceService.Instance!;
        var processing = market.GetProcessingRequests(RequestType);
        // A request that is being cancelled is in both tables.
        var ids = processing.Select(request => request.RequestId).ToHashSet();
        // Processing requests come first, and win over their open twin: processing A, B and open
        // B, C give A, B, C.
        return [.. processing, .. market.GetOpenRequests(RequestType).Where(request => !ids.Contains(request.RequestId))];
    }
}
