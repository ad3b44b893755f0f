using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Market.Trade;

/// <summary>The offers for an item, cheapest first. Closed offers stay in the list, with a note, until the next reload.</summary>
public sealed class TradeSalesScrollView : PagingScrollView<TradeSaleItemView, ZenkMarketplaceOpenRequest>
{
    private readonly Dictionary<string, ZenkMarketplaceClosedRequest> _closedRequests = [];

    public void SetBuyHandler(Action<ZenkMarketplaceOpenRequest> handler)
    {
        foreach (var row in GetRows())
            row.View.BuyHandler = handler;
    }

    public void SetCancelHandler(Action<ZenkMarketplaceOpenRequest> handler)
    {
        foreach (var row in GetRows())
            row.View.CancelHandler = handler;
    }

    public void AddClosedRequest(ZenkMarketplaceClosedRequest request)
    {
        if (request.IsPurchaseRequest)
            throw new ArgumentException("Expected Sale Request");
        _closedRequests[request.RequestId] = request;
    }

    /// <summary>Returns how many of the first offers are closed.</summary>
    public int CountClosed(int count) => Items.Take(count).Count(offer => _closedRequests.ContainsKey(offer.RequestId));

    public override void Reload()
    {
        _closedRequests.Clear();
        base.Reload();
    }

    protected override bool IsSame(ZenkMarketplaceOpenRequest a, ZenkMarketplaceOpenRequest b) => a.RequestId == b.RequestId;

    protected override void UpdateView(RowData row) => row.View.SetRequest(row.Item, _closedRequests.GetValueOrDefault(row.Item.RequestId));

    protected override void OnRowSelected(RowData row, PointerEvent e)
    {
        var definition = row.Item.Definition!;
        if (InventoryActions.GetAction(InventoryActionId.Inspect) is not { } inspect || !inspect.IsAvailable(definition))
            return;
        // Copies of a case are all equal. Other items are shown with their own stickers and kill counter.
        if (definition.IsIdInGroupedRanges())
            inspect.Execute(definition);
        else
            InspectController.Instance.IfAlive()?.Open(row.Item);
    }

    protected override void OnRowDeselected(RowData row) { }
}
