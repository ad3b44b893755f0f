/*
 * Fills each row from its request and opens the action menu at the pointer when a row is selected;
 * deselecting a row changes nothing here.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Market.Requests;

public sealed class OpenRequestsScrollView : ScrollView<OpenRequestItemView, ZenkMarketplaceRequest>
{
    [Field]
    private MarketplaceActionPopupMenu _popupMenu = null!;

    protected override void UpdateView(RowData row) => row.View.SetRequest(row.Item);

    protected override void OnRowSelected(RowData row, PointerEvent e) => _popupMenu.Show(row.Item, e.Position);

    protected override void OnRowDeselected(RowData row) { }
}
