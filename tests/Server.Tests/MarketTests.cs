/*
 * Covers the market from offers and orders to trades, cancellations, history and the bots that
 * trade. A request is first opened and later closed, and the players learn of both through events,
 * so the tests read the closing event or poll with Patience before they check balances and items.
 * Players start with 300 gold, and a sale pays the seller nine tenths of the price. Sell is the
 * usual way to put up an offer: it hands the seller a new sticker and returns the id of the sale.
 */
using static Korvanth.Zenk.Server.Tests.Resident;

namespace Korvanth.Zenk.Server.Tests;

public class MarketTests
{
    private const int Sticker = 1246;
    private const int GunSkin = 45302;

    [Fact]
    public void A_sale_matches_a_purchase_request_and_both_players_are_notified()
    {
        using var town = new Town();
        var (seller, buyer) = (town.SignIn("seller"), town.SignIn("buyer"));
        // Changes of a trade are sent to subscribers of this topic, so the buyer must subscribe
        // before the sale is made.
        buyer.Call<IZenkRemoteService>().Subscribe("marketplace_trades", default);

        var sale = Sell(town, seller, 10);
        Assert.Equal(sale, seller.Hears<OnPlayerRequestOpenedEvent>("onPlayerRequestOpened").Request.Id);
        // The pattern with var merely gives the received trade a name inside the expression, so
        // that two of its values can be compared at once.
        Assert.Equal(
            (1, 10f),
            buyer.Hears<OnTradeUpdatedEvent>("onTradeUpdated").Trade is var trade ? (trade.SalesCount, trade.SalesPrice) : default
        );
        // Players cannot buy from themselves, nor cancel the sale of another. The sale must
        // survive both attempts, as it is bought right after them.
        Assert.Equal(3305, Refusal(() => seller.Market.CreatePurchaseRequestBySale(new() { SaleId = sale }, default)));
        Assert.Equal(3306, Refusal(() => buyer.Market.CancelRequest(new() { Id = sale }, default)));
        buyer.Market.CreatePurchaseRequestBySale(new() { SaleId = sale }, default);

        var bought = buyer.Hears<OnPlayerRequestClosedEvent>("onPlayerRequestClosed");
        Assert.Equal(
            (ClosingReason.SuccessTransaction, 10f, Sticker),
            (bought.Request.Reason, bought.Request.Price, bought.Item.ItemDefinitionId)
        );
        // The seller's copy of the request shows what was paid out, 10 less a tenth, while the
        // buyer's shows the full price. Hence 300 + 9 = 309 and 300 - 10 = 290.
        Assert.Equal(9, seller.Hears<OnPlayerRequestClosedEvent>("onPlayerRequestClosed").Request.Price);
        Assert.Equal((309f, 290f), (seller.Gold, buyer.Gold));
        Assert.Equal(bought.Item.Id, buyer.Find(Sticker).Id);
        // The trade of an item disappears with its last open request and is then null, not an
        // entry with zero offers.
        Assert.Null(buyer.Market.GetTrade(new() { Id = Sticker }, default));
        Assert.Equal(1, buyer.Market.GetPlayerClosedRequestsCount(new(), default));
    }

    [Fact]
    public void A_purchase_request_for_three_items_is_filled_at_the_older_price()
    {
        using var town = new Town();
        var (seller, buyer) = (town.SignIn("seller"), town.SignIn("buyer"));
        var order = new CreatePurchaseRequestArgs
        {
            ItemDefinitionId = Sticker,
            Price = 20,
            Quantity = 3,
        };
        buyer.Market.CreatePurchaseRequest(order, default);
        // A second order for the same item is refused while the first is open.
        Assert.Equal(3312, Refusal(() => buyer.Market.CreatePurchaseRequest(order, default)));
        buyer.Hears("onPlayerRequestOpened");

        // One sticker is sold in each round, so the order is filled in parts: 2, 1 and then 0
        // remain open. Each part closes as a request of its own with quantity 1.
        for (var left = 2; left >= 0; left--)
        {
            Sell(town, seller, 5);
            Assert.Equal(
                (1, 20f),
                buyer.Hears<OnPlayerRequestClosedEvent>("onPlayerRequestClosed").Request is var closed
                    ? (closed.Quantity, closed.Price)
                    : default
            );
            Assert.Equal(left, buyer.Market.GetPlayerOpenRequests(default).Sum(request => request.Quantity));
        }
        // The seller asks for 5 but gets the 20 of the older order, less a tenth: 300 + 3 * 18 =
        // 354. The buyer pays 300 - 3 * 20 = 240.
        Assert.Equal((354f, 240f), (seller.Gold, buyer.Gold));
    }

    [Fact]
    public void A_buyer_without_money_does_not_block_the_others()
    {
        using var town = new Town();
        var (seller, poor, rich) = (town.SignIn("seller"), town.SignIn("poor"), town.SignIn("rich"));
        // An order for 500 is accepted from a player with 300 gold, because the money is checked
        // when a sale matches and not when the order is placed.
        poor.Market.CreatePurchaseRequest(
            new()
            {
                ItemDefinitionId = Sticker,
                Price = 500,
                Quantity = 1,
            },
            default
        );
        rich.Market.CreatePurchaseRequest(
            new()
            {
                ItemDefinitionId = Sticker,
                Price = 100,
                Quantity = 1,
            },
            default
        );
        poor.Hears("onPlayerRequestOpened");
        rich.Hears("onPlayerRequestOpened");

        Sell(town, seller, 50);

        Assert.Equal(ClosingReason.NotEnoughFunds, poor.Hears<OnPlayerRequestClosedEvent>("onPlayerRequestClosed").Request.Reason);
        Assert.Equal(ClosingReason.SuccessTransaction, rich.Hears<OnPlayerRequestClosedEvent>("onPlayerRequestClosed").Request.Reason);
        // The higher order is tried first, fails for lack of funds and is closed without a
        // payment. The sale then goes to the next order at its price of 100.
        Assert.Equal((300f, 200f), (poor.Gold, rich.Gold));
    }

    [Fact]
    public void A_cancelled_sale_returns_the_item_even_after_a_restart()
    {
        using var town = new Town();
        var seller = town.SignIn("seller");
        var item = seller.Find(GunSkin).Id;
        // The sticker makes this skin differ from a new one, so the test can tell whether the item
        // itself comes back or just its definition.
        seller.Inventory.MountInventoryItem(
            new()
            {
                ConsumedItemId = town.Give(seller, Sticker),
                ModifiedItemId = item,
                ModificationName = "sticker_1",
            },
            default
        );
        var sale = seller.Market.CreateSaleRequest(new() { ItemId = item, Price = 3 }, default);
        town.Restart();
        seller.Reconnect();

        Assert.Equal(sale, seller.Market.GetPlayerOpenRequests(default).Single().Id);
        seller.Market.CancelRequest(new() { Id = sale }, default);
        // A request can be cancelled once. A second attempt is refused, so the item cannot be
        // returned twice.
        Assert.Equal(3306, Refusal(() => seller.Market.CancelRequest(new() { Id = sale }, default)));
        var closed = seller.Hears<OnPlayerRequestClosedEvent>("onPlayerRequestClosed");
        Assert.Equal(ClosingReason.Cancelled, closed.Request.Reason);
        // The item comes back under a new id, so the old one must not be used after a sale was
        // cancelled.
        Assert.True(closed.Item.Id > item);
        Assert.Equal((closed.Item.Id, Sticker), (seller.Find(GunSkin).Id, seller.Find(GunSkin).Properties["sticker_1"].IntValue));

        // The server ends before the next sale is cancelled.
        sale = seller.Market.CreateSaleRequest(new() { ItemId = closed.Item.Id, Price = 3 }, default);
        seller.Hears("onPlayerRequestOpened");
        // The stopped clock holds the cancellation back until the restart. The item must still be
        // returned afterwards, with its sticker.
        town.Clock.IsRunning = false;
        seller.Market.CancelRequest(new() { Id = sale }, default);
        town.Restart();
        seller.Reconnect();
        Assert.Equal(Sticker, seller.Find(GunSkin).Properties["sticker_1"].IntValue);
    }

    [Fact]
    public void A_long_history_loses_its_oldest_requests()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        town.Server.Do(backend =>
        {
            // Prices are given in hundredths here and rise with each request, from 0.02 to 12.01,
            // so a price tells how old a request is.
            for (var i = 0; i < 1200; i++)
                backend.OrderBook.Add(ada.Id, MarketRequestType.PurchaseRequest, Sticker, i + 2, 1, saleId: "sold");
            return true;
        });
        // The requests are handled in the background, so the history is complete once none is
        // being processed.
        Patience.Until(() => ada.Market.GetPlayerProcessingRequests(default).Length == 0, () => { });
        // Those of the same millisecond go together.
        Assert.InRange(ada.Market.GetPlayerClosedRequestsCount(new(), default), 1000, 1100);
        // The last request has i = 1199 and so a price of 1201 hundredths. Finding it shows that
        // the newest requests were kept.
        Assert.Equal(12.01f, ada.Market.GetPlayerClosedRequests(new() { Size = 1000 }, default).Max(request => request.Price));
    }

    /// <summary>
    /// 0.02 is the lowest price, and 1.005 has one decimal too many. A float cannot hold 123456.78
    /// exactly, the nearest value being 123456.78125, so the check has to allow for rounding. NaN
    /// needs attention because comparisons with it are false, which lets it slip through simple
    /// range checks.
    /// </summary>
    [Theory]
    [InlineData(0, 3307)]
    [InlineData(0.01f, 3307)]
    [InlineData(0.02f, 0)]
    [InlineData(1.005f, 3307)]
    [InlineData(123456.78f, 0)]
    [InlineData(1000000, 3307)]
    [InlineData(float.NaN, 3307)]
    public void Prices_have_two_decimals_and_limits(float price, int refusal)
    {
        using var town = new Town();
        var seller = town.SignIn("seller");
        var item = town.Give(seller, Sticker);
        Assert.Equal(refusal, Refusal(() => seller.Market.CreateSaleRequest(new() { ItemId = item, Price = price }, default)));
    }

    [Fact]
    public void Bots_sell_and_buy_everything_that_can_be_traded()
    {
        using var town = new Town(options => options with { HasPracticeTraders = true });
        var player = town.SignIn("nadia");
        var tradable = player
            .Inventory.GetInventoryItemDefinitions(default)
            .Where(item => item.CanBeTraded)
            .Select(item => item.Id)
            .ToArray();

        Trade[] trades = [];
        // The bots add their offers as time passes, so the clock is moved on by a second between
        // attempts until there is a trade for each item.
        Patience.Until(
            () => (trades = player.Market.GetTrades(new() { ItemDefinitionIds = { tradable } }, default)).Length == tradable.Length,
            () => town.Clock.Skip(TimeSpan.FromSeconds(1))
        );
        // If a bot bought at or above the price at which it sells, its own requests would match
        // each other.
        Assert.All(trades, trade => Assert.True(trade.SalesPrice > trade.PurchasesPrice));
    }

    [Fact]
    public void Bots_only_buy_at_a_fair_price()
    {
        using var town = new Town(options => options with { HasPracticeTraders = true });
        var player = town.SignIn("seller");
        Trade? trade = null;
        // Waits until both sides of the trade are filled, since the price chosen below lies
        // between them.
        Patience.Until(
            () => (trade = player.Market.GetTrade(new() { Id = Sticker }, default)) is { SalesCount: > 0, PurchasesCount: > 0 },
            () => town.Clock.Skip(TimeSpan.FromSeconds(1))
        );
        // The price is too high for the open purchase requests, but lower than all other offers.
        var fairPrice = MathF.Round(trade!.SalesPrice - 0.01f, 2);
        var (fair, dear) = (Sell(town, player, fairPrice), Sell(town, player, 5000));

        List<string> sold = [];
        Patience.Until(
            () => (sold = [.. player.Market.GetPlayerClosedRequests(new() { Size = 10 }, default).Select(sale => sale.OriginId)]).Count > 0,
            () => town.Clock.Skip(TimeSpan.FromSeconds(10))
        );
        // The sale at 5000 was open during the same time, so the bots had the chance to buy it and
        // did not.
        Assert.Equal([fair], sold);
        Assert.Equal(dear, Assert.Single(player.Market.GetPlayerOpenRequests(default)).Id);
    }

    /// <summary>
    /// Gives the seller a new sticker first, so it can be called repeatedly without regard to the
    /// inventory. The result is the id of the sale request, not that of the item.
    /// </summary>
    private static string Sell(Town town, Resident seller, float price) =>
        seller.Market.CreateSaleRequest(new() { ItemId = town.Give(seller, Sticker), Price = price }, default);
}
