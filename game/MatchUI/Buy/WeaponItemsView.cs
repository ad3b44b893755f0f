/*
 * Shows the items of one category in pooled rows and turns clicks into events that carry the item.
 * Init must supply the shop before SetItems, which fills the rows and calls Refresh; Refresh then
 * asks the shop for cost, ownership and availability. The item at an index of _items belongs to
 * the shown view at the same index, and Refresh depends on that.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.UI.Weaponary;

/// <summary>The items of one category. The match decides on prices and on what is available.</summary>
public sealed class WeaponItemsView : View
{
    /// <summary>
    /// Ten rows use up the digit keys; an eleventh would be labelled 1 again.
    /// </summary>
    private const int MaxItems = 10;

    [Field]
    private WeaponItemView _prefab = null!;

    private ViewPool<WeaponItemView> _pool = null!;
    private WeaponShop? _shop;
    private InventoryParameters[] _items = [];
    private WeaponItemView? _selectedItem;

    public event Action<InventoryParameters>? BuyClicked;
    public event Action<InventoryParameters>? DetailsClicked;

    public bool ShowPrices { get; set; }

    protected override void OnCreated() => _pool = new(_prefab, MaxItems);

    public void Init(WeaponShop shop)
    {
        ArgumentNullException.ThrowIfNull(shop);
        _shop = shop;
    }

    public void SetItems(InventoryParameters[] weapons)
    {
        ArgumentNullException.ThrowIfNull(weapons);
        if (_shop == null)
            throw new InvalidOperationException("View not initialized");
        _items = weapons;
        var rows = _pool.GetMany(Math.Min(weapons.Length, MaxItems));
        for (var i = 0; i < rows.Length; i++)
        {
            rows[i].SetItem(weapons[i], key: i + 1);
            rows[i].SetSelected(false);
        }
        // The rows have just been unmarked and may now hold other items, so the old selection is
        // forgotten.
        _selectedItem = null;
        Refresh();
    }

    /// <summary>Shows equipment with its translated names.</summary>
    public void SetEquipmentItems(InventoryParameters[] equipment)
    {
        // This must come first, because it writes the untranslated names that the loop replaces.
        SetItems(equipment);
        for (var i = 0; i < _pool.ShownViews.Length; i++)
            _pool.ShownViews[i].SetName(GetName(equipment[i]));
    }

    /// <summary>
    /// Falls back to the display name if the translation is null or empty.
    /// </summary>
    public static string GetName(InventoryParameters item) =>
        Texts.Get($"Equipment/{item.DisplayName}") is { Length: > 0 } name ? name : item.DisplayName;

    /// <summary>Updates which items the player can buy.</summary>
    public void Refresh()
    {
        for (var i = 0; i < _pool.ShownViews.Length; i++)
        {
            var (item, row) = (_items[i], _pool.ShownViews[i]);
            // The shop cannot be null here: rows only appear through SetItems, which throws
            // without one.
            row.SetPrice(_shop!.GetItemCost(item));
            row.SetPriceVisible(ShowPrices);
            row.SetState(_shop.HasPlayerInventory(item), _shop.CanTakeWeapon(item));
            // Rows are reused for other categories, so the callbacks are replaced to capture the
            // item that the row shows now.
            row.BuyClicked = () => Buy(item, row);
            row.DetailsClicked = () => ShowDetails(item, row);
        }
    }

    /// <summary>Does the same as a click on a row.</summary>
    /// <param name="row">The index of the row. Ignored if it does not exist.</param>
    public void Click(int row)
    {
        // Only the upper end is checked, so callers must not pass a negative index.
        if (row < _pool.ShownViews.Length)
            _pool.ShownViews[row].Click();
    }

    private void Buy(InventoryParameters item, WeaponItemView row)
    {
        // The shop is asked again because the state of the row is only as recent as the last
        // Refresh.
        if (!_shop!.CanTakeWeapon(item))
            return;
        Select(row);
        BuyClicked?.Invoke(item);
        // Handlers of the event may change what the player owns or can afford, so the rows are
        // updated after them.
        Refresh();
    }

    private void ShowDetails(InventoryParameters item, WeaponItemView row)
    {
        Select(row);
        DetailsClicked?.Invoke(item);
    }

    private void Select(WeaponItemView row)
    {
        if (_selectedItem != null)
            _selectedItem.SetSelected(false);
        _selectedItem = row;
        row.SetSelected(true);
    }
}
