/*
 * Shows the item of a trade through the base view and adds the image and name of its collection.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Market.Trade;

/// <summary>Shows the traded item and its collection.</summary>
public sealed class TradeInventoryDefinitionView : InventoryItemView
{
    [Field]
    private Image _collectionImage = null!;

    [Field]
    private Label _collectionNameText = null!;

    public void Show(ZenkMarketplaceTrade trade)
    {
        BindDefinition(trade.Definition!);
        var collection = InventoryManager.Instance.GetCollectionDefinition(trade.Definition!.GetCollection());
        // Both elements are set in either case, so they appear again when an item with a
        // collection follows one without.
        _collectionImage.Enabled = _collectionNameText.Enabled = collection != null;
        if (collection == null)
            return;
        _collectionImage.Sprite = collection.Image;
        _collectionNameText.Text = collection.DisplayName;
    }
}
