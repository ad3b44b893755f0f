/*
 * Makes the inherited binding callable, so that list and page can redraw a row.
 */
using Korvanth.Vashmere.Main.Inventory.ItemSelect;

namespace Korvanth.Vashmere.Main.Store;

public sealed class CraftItemView : SelectItemView
{
    public void Refresh(CraftItem craftItem) => Bind(craftItem);
}
