using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Market;

/// <summary>An item on the marketplace, with the number of offers and the lowest price.</summary>
public sealed class TradeItemView : MarketItemView
{
    [Field]
    private Label _countText = null!;

    [Field]
    private Label _priceText = null!;

    /// <summary>Contains the price and the currency's symbol.</summary>
    [Field]
    private SceneObject _price = null!;

    /// <summary>Shown after the price has changed. It points up or down.</summary>
    [Field]
    private SceneObject _arrow = null!;

    private int _salesCount;
    private float _salePrice;

    public void Bind(ZenkMarketplaceTrade trade)
    {
        BindDefinition(trade.Definition!);
        _salePrice = trade.SalePrice;
        SetCount(trade.SalesCount);
        ShowPrice();
        _arrow.SetActive(false);
    }

    /// <summary>Updates the same trade, and highlights what has changed.</summary>
    public void Refresh(ZenkMarketplaceTrade trade)
    {
        BindDefinition(trade.Definition!);
        if (trade.SalesCount != _salesCount)
        {
            SetCount(trade.SalesCount);
            Restart(_countText.SceneObject);
        }
        if (Maths.Approximately(trade.SalePrice, _salePrice))
        {
            ShowPrice();
            return;
        }
        _arrow.Transform.LocalRotation = Maths.Euler(0, 0, trade.SalePrice > _salePrice ? 0 : 180);
        _salePrice = trade.SalePrice;
        ShowPrice();
        if (_salesCount > 0)
            Restart(_arrow);
    }

    public void SetCount(int count)
    {
        _salesCount = count;
        _countText.Text = count < 1 ? Texts.Get("Marketplace/NoSales") : TextUtils.Format(Texts.Get("Marketplace/QuantityPcs"), count);
    }

    private void ShowPrice()
    {
        _price.SetActive(_salesCount > 0);
        _priceText.Text = MarketPriceText.Format(_salePrice);
    }

    private static void Restart(SceneObject part)
    {
        part.SetActive(false);
        part.SetActive(true);
    }
}
