/*
 * Binds selectable items to their cells. SelectController keeps the selection itself, so the
 * selection hooks stay empty.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Inventory.ItemSelect;

public sealed class SelectItemScrollView : ScrollView<SelectItemView, SelectableItem>
{
    protected override void UpdateView(RowData row) => row.View.Bind(row.Item);

    protected override void OnRowSelected(RowData row, PointerEvent e) { }

    protected override void OnRowDeselected(RowData row) { }
}
