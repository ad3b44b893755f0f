using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>Many can be selected at once: what a click does is the screen's matter.</summary>
public sealed class CraftScrollView : ScrollView<CraftItemView, CraftItem>
{
    protected override void UpdateView(RowData row) => row.View.Refresh(row.Item);

    protected override void OnRowSelected(RowData row, PointerEvent e) { }

    protected override void OnRowDeselected(RowData row) { }
}
