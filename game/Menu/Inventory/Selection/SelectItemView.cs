using Korvanth.Vashmere.Items;

namespace Korvanth.Vashmere.Main.Inventory.ItemSelect;

/// <summary>An item on the selection screen. If it is selected, a check mark replaces the markers of the teams.</summary>
public class SelectItemView : InventoryItemView
{
    [Field]
    private SceneObject _selectedIndicator = null!;

    [Field]
    private SceneObject _equippedCtMarker = null!;

    [Field]
    private SceneObject _equippedTrMarker = null!;

    public void Bind(SelectableItem row)
    {
        Bind(row.Item);
        _selectedIndicator.SetActive(row.Selected);
        _equippedCtMarker.SetActive(!row.Selected && row.Item.HasFlag(Team.Ct));
        _equippedTrMarker.SetActive(!row.Selected && row.Item.HasFlag(Team.Tr));
    }
}
