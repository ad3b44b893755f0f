/*
 * Builds a list from one chosen skin and the owned skins that match it, lets clicks toggle the
 * entries, and enables the craft button at exactly the required count. The list exists from Open
 * until OnClose and holds the selection; the count is derived from it after each change. Crafting
 * sends the selected items to the inventory manager, then closes the page and opens the inspector
 * with the result.
 */
using Korvanth.Vashmere.Analytics;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>Lets the player exchange ten skins of the same rarity for one of the next rarity.</summary>
public sealed class CraftController : OverlayTabController<CraftController>
{
    [Field]
    private CraftScrollView _scrollView = null!;

    [Field]
    private Label _selectedCountText = null!;

    /// <summary>The format of the counter. {0} is the number of selected skins.</summary>
    [Field]
    private string _pattern = "{0}";

    [Field]
    private ButtonWithProgress _craftButton = null!;

    /// <summary>
    /// Null while the page is closed. OnOpen counts its entries, so it must be assigned before the
    /// page is opened.
    /// </summary>
    private CraftItem[]? _craftItems;
    private int _selectedCount;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _craftButton.Clicked = OnCraft;
        _scrollView.RowClicked = OnItemClick;
    }

    public void Open(ZenkInventoryItem item)
    {
        // The chosen skin comes first and is already selected, so the counter starts at 1.
        _craftItems = [new(item, selected: true), .. GetInventoryItems(item).Select(other => new CraftItem(other, selected: false))];
        Open();
        _scrollView.SetItems(_craftItems);
    }

    /// <summary>Returns the skins that can be exchanged together with this one. They can be from any collection.</summary>
    private static IEnumerable<ZenkInventoryItem> GetInventoryItems(ZenkInventoryItem item)
    {
        var items = InventoryManager.Instance;
        var (value, isStatTrack) = (item.Definition!.GetSkinValue(), items.IsStatTrack(item.DefinitionId));
        // The chosen skin is left out by its id, because Open adds it itself. Ordinary and
        // StatTrack skins are never mixed.
        return items
            .GetSkinItems()
            .Where(other =>
                other.Id != item.Id
                && other.Definition!.IsCraftable()
                && other.Definition!.GetSkinValue() == value
                && items.IsStatTrack(other.DefinitionId) == isStatTrack
            );
    }

    protected override void OnOpen() => RefreshCount();

    protected override void OnClose() => _craftItems = null;

    private void RefreshCount()
    {
        _selectedCount = _craftItems!.Count(item => item.Selected);
        _selectedCountText.Text = $"{Texts.Get("Common/Selected")}  {TextUtils.Format(_pattern, _selectedCount)}";
        _craftButton.Interactable = _selectedCount == InventoryManager.CraftItemsCount;
    }

    private void OnItemClick(CraftItemView view, CraftItem item, PointerEvent e)
    {
        // At the limit a click can only deselect, so the count can't go above what crafting needs.
        if (!item.Selected && _selectedCount >= InventoryManager.CraftItemsCount)
            return;
        item.Selected = !item.Selected;
        view.Refresh(item);
        RefreshCount();
    }

    /// <summary>
    /// Nothing awaits this handler, so failures have to be caught and reported here.
    /// </summary>
    private async void OnCraft()
    {
        _craftButton.SetInProgress(true);
        try
        {
            // Copied into an array before the first await, because closing the page sets the list
            // to null.
            ZenkInventoryItem[] items = [.. _craftItems!.Where(item => item.Selected).Select(item => item.Item)];
            // Crafting starts only after the charms are off. If this step fails, the exchange is
            // skipped.
            await InventoryManager.Instance.UnequipCharms(items);
            var result = await InventoryManager.Instance.Craft(items);
            var crafted = result.InventoryItems[0];
            Close();
            InspectController.Instance.IfAlive()?.Open(crafted);
            AnalyticsEvents.SendItemCrafted(crafted.Definition!);
        }
        catch (Exception failure)
        {
            AsyncDialogs.Report(failure, "Inventory/CraftError");
            Close();
        }
        finally
        {
            // The page may have been destroyed during the awaits, and its button with it.
            if (this != null)
                _craftButton.SetInProgress(false);
        }
    }
}
