/*
 * Decides which requests are logged and in which form. The Add methods choose the entry, Next
 * hides the empty state and takes a row from a timed pool, and the pool brings the empty state
 * back once all rows are hidden.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Market.Trade;

/// <summary>A log of the latest offers and sales of an item. Each line disappears after some time.</summary>
public sealed class TradeLogsView : View
{
    [Field]
    private TradeLogView _logView = null!;

    /// <summary>How long a line stays visible, in seconds.</summary>
    [Field]
    private float _ttl = 30;

    [Field]
    private int _count = 3;

    [Field]
    private SceneObject _emptyState = null!;

    private TimedViewPool<TradeLogView> _rows = null!;

    /// <summary>
    /// Add and Clear use the pool, so this has to run before them.
    /// </summary>
    protected override void OnCreated()
    {
        _rows = new(_logView, _count, _ttl) { OnAllHidden = ShowEmptyState };
        ShowEmptyState();
    }

    public void Add(ZenkMarketplaceOpenRequest request)
    {
        if (request.IsSaleRequest)
            Next().ShowOpened(request);
    }

    public void Add(ZenkMarketplaceClosedRequest request)
    {
        // A completed trade is logged for sales and purchases alike, a cancellation only for
        // sales. Anything else leaves before Next is called and so takes no row.
        if (request.Reason == ZenkMarketplaceClosingReason.SuccessTransaction)
            Next().ShowSuccess(request);
        else if (request is { IsSaleRequest: true, Reason: ZenkMarketplaceClosingReason.Cancelled })
            Next().ShowCanceled(request);
    }

    public void Clear() => _rows.HideAll();

    private TradeLogView Next()
    {
        _emptyState.SetActive(false);
        return _rows.Get();
    }

    private void ShowEmptyState() => _emptyState.SetActive(true);
}
