/*
 * Checks the market's price and ordering rules as plain calls, and the filter, promo code and gold
 * exchange as flows in a running menu. The tests on price text hold an InvariantCulture while they
 * run, so the decimal separator does not depend on the computer. The flow tests open a MarketPlace
 * with one player, read the game's state through Do on that client and send clicks through Input.
 * After a click they run the bench or wait for a visible effect, because the menu reacts only
 * while time passes.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Market;
using Korvanth.Vashmere.Main.Market.Filter;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Tests.Menu;

public class MarketRulesTests
{
    /// <summary>
    /// The plain form keeps two decimals, while the sized form drops trailing zeros. At 12.5, "12."
    /// gets size 33 and the 5 stays at 28; a price below 1 is wholly at 33. 0.005 must round up to
    /// 0.01 in both forms.
    /// </summary>
    [Theory]
    [InlineData(0.5f, "0.50", "<size=33>0.5</size>")]
    [InlineData(1, "1.00", "<size=28><size=33>1</size></size>")]
    [InlineData(12.5f, "12.50", "<size=28><size=33>12.</size>5</size>")]
    [InlineData(0.005f, "0.01", "<size=33>0.01</size>")]
    public void Prices_have_the_same_format_on_all_screens(float price, string plain, string sized)
    {
        using var culture = new InvariantCulture();
        Assert.Equal((plain, sized), (MarketPriceText.Format(price), MarketPriceText.FormatSized(price)));
    }

    /// <summary>
    /// A comma can stand for the decimal point, so "1,5" is 1.5. "1,500" could mean 1.5 or 1500 and
    /// is refused rather than guessed. 1e40 lies beyond the range of a float, about 3.4e38.
    /// </summary>
    [Theory]
    [InlineData("12.5", 12.5f)]
    [InlineData("1,5", 1.5f)]
    [InlineData("1,500", null)]
    [InlineData("1,500.00", null)]
    [InlineData("Infinity", null)]
    [InlineData("1e40", null)]
    [InlineData("", null)]
    public void Only_finite_numbers_are_accepted_as_prices(string text, float? price)
    {
        using var culture = new InvariantCulture();
        Assert.Equal(price, MarketPriceText.TryParse(text, out var read) ? read : null);
    }

    /// <summary>
    /// Items 1 and 3 have no sales, and a plain comparison by price would put them first in
    /// ascending order.
    /// </summary>
    [Fact]
    public void Items_without_offers_come_last_in_both_orders()
    {
        ZenkMarketplaceTrade[] trades =
        [
            new(1),
            new(2) { SalesCount = 1, SalePrice = 9 },
            new(3),
            new(4) { SalesCount = 2, SalePrice = 5 },
        ];
        Assert.Equal(
            [4, 2, 1, 3],
            trades.Order(new TradeComparer(OrderField.Price, OrderType.Asc)).Select(trade => trade.ItemDefinitionId)
        );
        // OrderDescending reverses the comparer's result, so the comparer has to know the
        // direction too: for Desc it must rank items without offers lowest, or they would come out
        // first.
        Assert.Equal(
            [2, 4, 1, 3],
            trades.OrderDescending(new TradeComparer(OrderField.Price, OrderType.Desc)).Select(trade => trade.ItemDefinitionId)
        );
    }

    [Fact]
    public void Filters_take_effect_when_they_are_applied_or_removed()
    {
        using var place = new MarketPlace(1);
        var all = Ids().Length;
        Click("Rare");
        Click("Epic");
        // Choosing Rare and Epic must not change the list yet; the filters take effect with the
        // "Show " button.
        Assert.Equal(all, Ids().Length);
        Click("StatTrack");
        place[0].Input.Click(Labelled("Show "));
        place.Bench.Run(0.5);
        // The "or" belongs to the pattern, so an item must be StatTrack and also either Rare or
        // Epic.
        Assert.All(
            Ids(),
            id =>
                Assert.True(
                    place[0]
                        .Do(() =>
                            InventoryManager.Instance.IsStatTrack(id)
                            && InventoryManager.Instance.GetSkinValue(id) is SkinValue.Rare or SkinValue.Epic
                        )
                )
        );
        Assert.False(place[0].Do(() => FilterController.Instance!.IsOpened));

        // Assert.All also passes on an empty list, so this makes sure that the check above had
        // items to look at.
        Assert.NotEmpty(Ids());

        // Each button above the list removes one filter.
        for (var left = 2; left >= 0; left--)
        {
            // Takes the first remaining button each time, so three rounds undo Rare, Epic and
            // StatTrack.
            place[0].Input.Click(place[0].Do(() => Scenes.FindAll<FilterResultsItemView>()[0]));
            place.Bench.Run(0.1);
        }
        Assert.Equal(all, Ids().Length);

        int[] Ids() => place[0].Do(() => TradesTabController.Instance!.GetInventoryItemDefinitionIds());
        void Click(string title)
        {
            place[0].Input.Click(Labelled(title));
            place.Bench.Run(0.2);
        }
        Component Labelled(string text) =>
            place[0]
                .Do(() =>
                    FilterController
                        .Instance!.GetComponentsInChildren<Button>()
                        .First(button => button.GetComponentInChildren<Label>() is { } label && label.Text.Contains(text))
                );
    }

    [Fact]
    public void A_promo_code_works_once_and_shows_the_result()
    {
        using var place = new MarketPlace(1);
        place[0]
            .Do(() =>
            {
                Korvanth.Vashmere.Main.Inventory.InventoryController.Instance!.ShowShopEvents();
                Scenes.FindFirst<ShopTabBar>()!.Select(PromocodeTabController.Instance!);
            });
        Assert.Equal("Done", Use("WELCOME"));
        Assert.Equal("You've used this code already.", Use("WELCOME"));
        Assert.Equal("This code doesn't exist. Please check it.", Use("WELCOME TO NOTHING"));
        place.AssertTruth(0);

        string Use(string code)
        {
            var page = place[0].Do(() => PromocodeTabController.Instance!.Transform.Find("Content/Card")!);
            place[0].Do(() => page.Find("Field")!.GetComponent<TextField>()!.Text = code);
            place.Bench.Run(0.3);
            // Ten clicks must send the code once. If a second one got through, the answer to a new
            // code would be "You've used this code already." instead of "Done".
            for (var i = 0; i < 10; i++)
                place[0].Input.Click(page.Find("Use")!);
            // The field is emptied once the code has been handled, even if it was refused, so the
            // answer is read only after that.
            place.Bench.Until(() => place[0].Do(() => page.Find("Field")!.GetComponent<TextField>()!.Text == ""), 60);
            return place[0].Do(() => page.Find("Answer")!.GetComponent<Label>()!.Text);
        }
    }

    [Fact]
    public void Ten_clicks_exchange_gold_only_once()
    {
        using var place = new MarketPlace(1);
        var before = place[0].Do(() => InventoryManager.Instance.GetCoins());
        place[0].Do(() => CoinCurrencyController.Instance!.Open());
        place.Bench.Run(0.5);
        var exchange = place[0].Do(() => CoinCurrencyController.Instance!.Transform.Find("Card/Content/Exchange")!);
        for (var i = 0; i < 10; i++)
            place[0].Input.Click(exchange);
        place.Bench.Until(() => place[0].Do(() => !CoinCurrencyController.Instance!.IsOpened), 60);
        // One exchange turns 10 gold into 200 coins: 300 - 10 = 290. A second one would leave 280
        // gold and add 400 coins.
        Assert.Equal((290f, before + 200), (place.Gold(0), place[0].Do(() => InventoryManager.Instance.GetCoins())));
        place.AssertTruth(0);
    }

    private sealed class InvariantCulture : IDisposable
    {
        /// <summary>
        /// Field initializers run before the constructor's body, so this holds the culture from
        /// before the switch, and Dispose can bring it back.
        /// </summary>
        private readonly System.Globalization.CultureInfo _before = System.Globalization.CultureInfo.CurrentCulture;

        public InvariantCulture() => System.Globalization.CultureInfo.CurrentCulture = System.Globalization.CultureInfo.InvariantCulture;

        public void Dispose() => System.Globalization.CultureInfo.CurrentCulture = _before;
    }
}
