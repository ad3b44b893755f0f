/*
 * Displays a name, price and optional picture that its owner fills in, and passes clicks back to
 * that owner. It knows nothing of the purchase itself.
 */
using System.Globalization;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>Something that the shop sells, with its price.</summary>
public sealed class ShopItemView : View, IPointerClick
{
    [Field]
    private Label _priceText = null!;

    [Field]
    private Label _nameText = null!;

    [Field]
    private InventoryPreviewImage? _picture;

    /// <summary>
    /// A plain delegate, not an event: setting it replaces the earlier handler.
    /// </summary>
    public Action<PointerEvent>? Clicked { get; set; }

    public void SetName(string name) => _nameText.Text = name;

    public void SetPicture(int itemId)
    {
        if (_picture != null)
            _picture.ShowItemPreview(itemId);
    }

    /// <summary>Without its fraction.</summary>
    public void SetPrice(float price) => _priceText.Text = ((long)price).ToString(CultureInfo.InvariantCulture);

    public void OnPointerClick(PointerEvent e)
    {
        // The sound comes even when no handler is set.
        SoundManager.Instance.PlayClick();
        Clicked?.Invoke(e);
    }
}
