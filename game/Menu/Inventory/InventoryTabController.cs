/*
 * Lists the player's items by kind, search text and order, and handles clicks on them. While the
 * tab is open, a change to a filter field or to the inventory runs Reload, which builds the list
 * anew through GetItems. A change of equipment only rebinds the cells. OnOpen attaches the
 * handlers and OnClose removes them, so a closed tab does no work and catches up when it opens.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>Shows all items that the player owns. A click on an item opens its context menu.</summary>
public sealed class InventoryTabController : TabController<InventoryTabController>
{
    [Field]
    private InventoryScrollView _inventoryScrollView = null!;

    /// <summary>Visible while the inventory is blocked because the player owes gold.</summary>
    [Field]
    private SceneObject _inventoryBlockedHighlight = null!;

    [Field]
    private InventoryActionPopupMenu _popupMenu = null!;

    [Field]
    private InventoryFilterGroup _kinds = null!;

    [Field]
    private SearchField _search = null!;

    [Field]
    private InventoryOrderField _order = null!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _inventoryScrollView.RowClicked = OnItemClicked;
        _kinds.SetModels(Enum.GetValues<InventoryFilter>());
        // The handlers are attached only in OnOpen, so setting the three fields here does not load
        // the list yet.
        ResetFilter();
    }

    protected override void OnOpen()
    {
        InventoryManager.Instance.InventoryUpdated += Reload;
        InventoryManager.Instance.EquipmentChanged += Refresh;
        InventoryManager.Instance.CurrenciesUpdated += UpdateBlockedHighlight;
        _kinds.ValueChanged = _ => Reload();
        _order.ValueChanged = _ => Reload();
        _search.OnValueChanged = _ => Reload();
        _search.ChangedHandler = Reload;
        UpdateBlockedHighlight();
        // The inventory and the filter may have changed while the tab was closed and nobody was
        // listening.
        Reload();
    }

    protected override void OnClose()
    {
        (_kinds.ValueChanged, _order.ValueChanged, _search.OnValueChanged, _search.ChangedHandler) = (null, null, null, null);
        // The fields above are cleared in any case, but the events can be removed only while the
        // manager still exists.
        if (!InventoryManager.HasInstance)
            return;
        InventoryManager.Instance.InventoryUpdated -= Reload;
        InventoryManager.Instance.EquipmentChanged -= Refresh;
        InventoryManager.Instance.CurrenciesUpdated -= UpdateBlockedHighlight;
    }

    /// <summary>Lists all items, the new ones first.</summary>
    public void ResetFilter()
    {
        _search.SetText("");
        _kinds.SetValue(InventoryFilter.All);
        _order.SetValue(InventoryOrder.NewFirst);
    }

    /// <summary>Returns the items that fit the filter and the search text, sorted as the player has chosen.</summary>
    public ZenkInventoryItem[] GetItems() =>
        [
            .. _order.Value.Sort(
                InventoryManager
                    .Instance.GetItems()
                    .Where(item => _kinds.Value.Includes(item.Definition!))
                    .Where(item => item.Definition!.DisplayName.Contains(_search.Text.Trim(), StringComparison.CurrentCultureIgnoreCase))
            ),
        ];

    /// <summary>
    /// The search text is trimmed and compared without regard to case, so " ak " also finds a name
    /// with "AK".
    /// </summary>
    private void Reload() => _inventoryScrollView.SetItems(GetItems());

    private void UpdateBlockedHighlight() => _inventoryBlockedHighlight.SetActive(InventoryManager.Instance.IsInventoryBlocked);

    /// <summary>Updates the markers of all visible items.</summary>
    private void Refresh() => _inventoryScrollView.RebindAll();

    private void OnItemClicked(SkinItemView view, ZenkInventoryItem item, PointerEvent e)
    {
        // While the inventory is blocked, a click opens no menu and leaves the item marked as new.
        if (InventoryManager.Instance.IsInventoryBlocked)
            return;
        _popupMenu.Show(item, e.Position);
        // This is the same test by which SkinItemView shows the marker, so items without one need
        // no MarkAsSeen.
        if (!item.TestItemFlags())
            return;
        // Hides the marker in the clicked cell directly, without rebuilding the list.
        view.SetNewMarker(false);
        InventoryManager.Instance.MarkAsSeen(item);
    }
}
