using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>The list of the crafting page. The page handles the selection, because several items can be selected at once.</summary>
public sealed class CraftScrollView : ScrollView<CraftItemView, CraftItem>
{
    protected override void UpdateView(RowData row) => row.View.Refresh(row.Item);

    protected override void OnRowSelected(RowData row, PointerEvent e) { }

    protected override void OnRowDeselected(RowData row) { }
}
