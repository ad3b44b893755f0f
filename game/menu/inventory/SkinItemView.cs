using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>One of the player's own items: also whether it is new, and who wears it.</summary>
public sealed class SkinItemView : InventoryItemView
{
    [Field]
    private SceneObject _newMarker = null!;

    /// <summary>For what both teams wear alike, such as a medal.</summary>
    [Field]
    private SceneObject _equippedMarker = null!;

    [Field]
    private SceneObject _equippedForCtMarker = null!;

    [Field]
    private SceneObject _equippedForTrMarker = null!;

    public override void Bind(ZenkInventoryItem item)
    {
        base.Bind(item);
        var isWornByTeams = item.Definition!.IsHighIdItem() || item.Definition!.IsId3000To3999();
        _equippedForCtMarker.SetActive(isWornByTeams && item.HasFlag(Team.Ct));
        _equippedForTrMarker.SetActive(isWornByTeams && item.HasFlag(Team.Tr));
        _equippedMarker.SetActive(!isWornByTeams && InventoryItemFlags.IsEquipped(item.Flags));
        SetNewMarker(item.TestItemFlags());
    }

    public void SetNewMarker(bool shown) => _newMarker.SetActive(shown);
}
