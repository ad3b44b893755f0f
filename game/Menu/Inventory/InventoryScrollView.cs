/*
 * Binds inventory items to their cells. The selection hooks stay empty because
 * InventoryTabController handles clicks through RowClicked.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

public sealed class InventoryScrollView : ScrollView<SkinItemView, ZenkInventoryItem>
{
    protected override void UpdateView(RowData row) => row.View.Bind(row.Item);

    protected override void OnRowSelected(RowData row, PointerEvent e) { }

    protected override void OnRowDeselected(RowData row) { }
}
