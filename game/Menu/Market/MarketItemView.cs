using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Market;

/// <summary>An item in a list of the marketplace. Its rarity is shown below its name.</summary>
public abstract class MarketItemView : InventoryItemView
{
    [Field]
    private Label _rarityText = null!;

    public override void BindDefinition(ZenkInventoryItemDefinition definition)
    {
        base.BindDefinition(definition);
        var rarity = definition.GetSkinValue();
        _rarityText.Text = rarity == SkinValue.None ? ItemFamily.Of(definition) : rarity.ToString();
        _rarityText.Color = PanelColor;
    }
}
