/*
 * Connects the paged list to its rows: UpdateView fills a row from scratch with Bind, RefreshRow
 * uses Refresh to highlight changes, and selecting a row opens its trade.
 */
using Korvanth.Vashmere.Main.Market.Trade;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Market;

public sealed class TradesSliderView : PagingScrollView<TradeItemView, ZenkMarketplaceTrade>
{
    protected override void UpdateView(RowData row) => row.View.Bind(row.Item);

    protected override void RefreshRow(RowData row) => row.View.Refresh(row.Item);

    protected override void OnRowSelected(RowData row, PointerEvent e) => TradeController.Instance!.Open(row.Item);

    protected override void OnRowDeselected(RowData row) { }
}
