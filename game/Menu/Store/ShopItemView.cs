using System.Globalization;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>An item in the shop with its price.</summary>
public sealed class ShopItemView : View, IPointerClick
{
    [Field]
    private Label _priceText = null!;

    [Field]
    private Label _nameText = null!;

    [Field]
    private InventoryPreviewImage? _picture;

    public Action<PointerEvent>? Clicked { get; set; }

    /// <param name="currency">The currency of the price.</param>
    public void Bind(ZenkInventoryItemDefinition definition, Currency currency)
    {
        _nameText.Text = definition.DisplayName;
        SetPrice(definition.BuyPrice[(int)currency]);
        if (_picture != null)
            _picture.ShowDefinitionPreview(definition);
    }

    /// <summary>Shows the price as a whole number.</summary>
    public void SetPrice(float price) => _priceText.Text = ((long)price).ToString(CultureInfo.InvariantCulture);

    public void OnPointerClick(PointerEvent e)
    {
        SoundManager.Instance.PlayClick();
        Clicked?.Invoke(e);
    }
}
