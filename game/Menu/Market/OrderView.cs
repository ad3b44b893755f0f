/*
 * Joins the order buttons into one exclusive choice. A button reports its new direction, and the
 * view stores it with the field, resets the other button and raises OrderChanged. Until the first
 * click the order is None and Desc.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Market;

/// <summary>Lets the player choose the order of the trades.</summary>
public sealed class OrderView : View
{
    [Field]
    private OrderButtonView _orderBySkinValue = null!;

    [Field]
    private OrderButtonView _orderByPrice = null!;

    public OrderField OrderField { get; private set; }
    public OrderType OrderType { get; private set; }
    public Action? OrderChanged { get; set; }

    protected override void OnCreated()
    {
        Bind(_orderBySkinValue, OrderField.SkinValue, other: _orderByPrice);
        Bind(_orderByPrice, OrderField.Price, other: _orderBySkinValue);
    }

    private void Bind(OrderButtonView button, OrderField field, OrderButtonView other)
    {
        button.SetState(false, OrderType.Desc);
        button.OrderTypeChanged = type =>
        {
            (OrderField, OrderType) = (field, type);
            // SetState raises no event, so this reset doesn't call back. Listeners of OrderChanged
            // already read the new pair.
            other.SetState(false, OrderType.Desc);
            OrderChanged?.Invoke();
        };
    }
}
