/*
 * Holds whether the button is selected and in which direction it sorts. A click works out the next
 * state, applies it through SetState and reports the direction. SetState itself raises no event,
 * so an owner can reset the button silently.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Market;

/// <summary>Sorts the trades by one property, highest first. Another click reverses the order.</summary>
public sealed class OrderButtonView : View
{
    [Field]
    private Color _defaultColor;

    [Field]
    private Color _selectedColor;

    [Field]
    private Panel _backgroundImage = null!;

    /// <summary>Points up if the lowest value is first.</summary>
    [Field]
    private Image _ascDescImage = null!;

    private bool _isSelected;
    private OrderType _orderType;

    public Action<OrderType>? OrderTypeChanged { get; set; }

    protected override void OnCreated() => this.GetRequireComponent<Button>().Clicked += OnClick;

    private void OnClick()
    {
        // An unselected button goes to Desc whatever direction it stored. Further clicks
        // alternate: Asc, Desc, Asc.
        SetState(true, _isSelected && _orderType == OrderType.Desc ? OrderType.Asc : OrderType.Desc);
        OrderTypeChanged?.Invoke(_orderType);
    }

    public void SetState(bool isSelected, OrderType orderType)
    {
        (_isSelected, _orderType) = (isSelected, orderType);
        _ascDescImage.SceneObject.SetActive(isSelected);
        _backgroundImage.Color = isSelected ? _selectedColor : _defaultColor;
        if (isSelected)
            _ascDescImage.Transform.LocalRotation = Maths.Euler(0, 0, orderType == OrderType.Asc ? 0 : 180);
    }
}
