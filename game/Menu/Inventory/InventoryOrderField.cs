/*
 * Holds the chosen inventory order, shows its name and lets the player change it through a popup
 * menu. A click fills the menu on first use, and picking an entry passes its order to SetValue.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>Shows how the inventory is sorted. A click opens a menu with all orders.</summary>
public sealed class InventoryOrderField : Field<InventoryOrder>, IPointerClick
{
    [Field]
    private Label _text = null!;

    [Field]
    private PopupMenu _menu = null!;

    /// <summary>
    /// Leads from a menu entry back to its order. It is empty until the first click, which also
    /// tells OnPointerClick whether the menu has been filled.
    /// </summary>
    private readonly Dictionary<PopupMenuItem, InventoryOrder> _orders = [];

    protected override void ApplyValue(InventoryOrder value)
    {
        _text.Text = NameOf(value);
        base.ApplyValue(value);
    }

    public void OnPointerClick(PointerEvent e)
    {
        _menu.SceneObject.SetActive(true);
        if (_orders.Count == 0)
            FillMenu();
        _menu.Show(e.Position.X, e.Position.Y, preferRight: true);
    }

    private void FillMenu()
    {
        foreach (var order in Enum.GetValues<InventoryOrder>())
        {
            var item = new PopupMenuItem { Text = NameOf(order) };
            _menu.AddItem(item);
            _orders[item] = order;
        }
        // Only entries added above can be picked, so the lookup finds its order.
        _menu.ItemSelected = item => SetValue(_orders[item]);
    }

    private static string NameOf(InventoryOrder order) => Texts.Get("InventoryOrders/" + order);
}
