using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Items;

/// <summary>Shows the value of a skin's kill counter. It is hidden for items without a counter.</summary>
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
