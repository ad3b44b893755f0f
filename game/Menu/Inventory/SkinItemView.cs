using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>An item of the player, with markers for new items and for the teams that have it equipped.</summary>
public sealed class SkinItemView : InventoryItemView
{
    [Field]
    private SceneObject _newMarker = null!;

    /// <summary>For items that are not equipped for a single team, such as medals.</summary>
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
