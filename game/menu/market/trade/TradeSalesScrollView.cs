using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Market.Trade;

/// <summary>Offers of one kind of item, the cheapest first. What is sold or taken back stays in its place until the next reload, marked.</summary>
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

    /// <summary>Among the first offers.</summary>
    public int CountClosed(int count) => Items.Take(count).Count(offer => _closedRequests.ContainsKey(offer.RequestId));

    public override void Reload()
    {
        _closedRequests.Clear();
        base.Reload();
    }

    protected override void UpdateView(RowData row) => row.View.SetRequest(row.Item, _closedRequests.GetValueOrDefault(row.Item.RequestId));

    protected override void OnRowSelected(RowData row, PointerEvent e)
    {
        var definition = row.Item.Definition!;
        if (InventoryActions.GetAction(InventoryActionId.Inspect) is not { } inspect || !inspect.IsAvailable(definition))
            return;
        // Containers are all alike; anything else is shown as it is offered, with its stickers and its counter.
        if (definition.IsIdInGroupedRanges())
            inspect.Execute(definition);
        else
            InspectController.Instance.IfAlive()?.Open(row.Item);
    }

    protected override void OnRowDeselected(RowData row) { }
}
