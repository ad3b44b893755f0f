using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Items;

/// <summary>Says how many kills a skin has counted; hidden for those that don't count.</summary>
public sealed class StatTrackValuePanel : View
{
    [Field]
    private Label _kills = null!;

    public void SetItem(ZenkInventoryItem item)
    {
        _kills.Text = $"KILLS: {item.ItemProperties.GetStatTrackValue()}";
        SetVisible(InventoryManager.Instance.IsStatTrack(item.DefinitionId));
    }
}
