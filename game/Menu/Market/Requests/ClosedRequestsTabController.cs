/*
 * Acts as the page source of its own scroll view. It registers itself once with the page size, and
 * Load then fetches a page from the service and answers through a callback. Refresh reloads the
 * view, and closing the tab clears it.
 */
using Korvanth.RpcSupport;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Market.Requests;

/// <summary>The player's completed sales and purchases, latest first.</summary>
public sealed class ClosedRequestsTabController
    : RequestsTabController<ClosedRequestsTabController>,
        IPageNumberDataSource<ZenkMarketplaceClosedRequest>
{
    private const int PageSize = 20;

    private static readonly Log _log = Log.GetLogger(nameof(ClosedRequestsTabController));

    [Field]
    private ClosedRequestsScrollView _closedRequestsScrollView = null!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _closedRequestsScrollView.SetSource(this, PageSize);
    }

    protected override void OnClose()
    {
        base.OnClose();
        _closedRequestsScrollView.Clear();
    }

    protected override void Refresh() => _closedRequestsScrollView.Reload();

    /// <summary>
    /// The caller can't await this method, so it learns the outcome only from success or failed.
    /// </summary>
    public async void Load(int page, int size, Action<ZenkMarketplaceClosedRequest[]> success, Action<Exception> failed)
    {
        ZenkMarketplaceClosedRequest[] requests;
        try
        {
            requests = await ZenkMarketplaceService.Instance!.GetClosedRequestsAsync(
                RequestType,
                ZenkMarketplaceClosingReason.SuccessTransaction,
                page,
                size
            );
        }
        catch (Exception failure)
        {
            // A lost connection is reported to the caller like other failures, but it isn't logged
            // as an error.
            if (failure is not ConnectionFailedException)
                _log.Error(failure, this);
            failed(failure);
            return;
        }
        // This stands outside the try block, so an exception from the callback isn't reported as a
        // failed load.
        success(requests);
    }
}
