/*
 * Shows one item in the crafting list, with either its selection mark or the marks of the teams
 * that have it equipped.
 */
using Korvanth.Vashmere.Items;

namespace Korvanth.Vashmere.Main.Store;

public sealed class CraftItemView : InventoryItemView
{
    [Field]
    private SceneObject _selectedIndicator = null!;

    [Field]
    private SceneObject _equippedCtMarker = null!;

    [Field]
    private SceneObject _equippedTrMarker = null!;

    public void Refresh(CraftItem craftItem)
    {
        Bind(craftItem.Item);
        _selectedIndicator.SetActive(craftItem.Selected);
        // Selection hides both team marks: an item equipped for Ct shows that mark only until it
        // is selected.
        _equippedCtMarker.SetActive(!craftItem.Selected && craftItem.Item.HasFlag(Team.Ct));
        _equippedTrMarker.SetActive(!craftItem.Selected && craftItem.Item.HasFlag(Team.Tr));
    }
}
