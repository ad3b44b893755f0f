/*
 * Plays trades between players in the market, from the click on a button to the gold and boxes
 * that each side ends up with. Players start with 300 gold and two boxes, and a seller receives
 * 90% of the price. Most steps wait with Bench.Until for the effect of the step before, since one
 * player's action reaches another only after some time. Where something must not happen, the test
 * runs the bench for a fixed time and then compares the balances. Repeated clicks on one button
 * imitate an impatient player and must count once.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Market.Trade;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Tests.Menu;

public class MarketTests
{
    private const int Box = MarketPlace.Box;
    /// <summary>
    /// The top row of the offer list. The tests append the part that they expect in it: Buy for
    /// another player's offer, Cancel for one's own and Closed after the sale.
    /// </summary>
    private const string FirstOffer = "Main/Card/List/Content/Row0";

    [Fact]
    public void Another_player_sees_an_offer_and_buys_it()
    {
        using var place = new MarketPlace();
        place.OpenTrade(0, Box);
        place.OpenTrade(1, Box);

        place.Sell(0, Box, "12.5");
        // The seller sees the amount after the fee: 12.5 * 0.9 = 11.25.
        Assert.Equal("11.25", place[0].Do(() => place.Find(0, "Sell/Card/Content/Receive").GetComponent<TextField>()!.Text));
        place.Click(0, "Sell/Card/Foot/Create", times: 10);
        place.Bench.Until(() => place.IsSeen(1, FirstOffer + "/Buy"));
        // Ten clicks take one box out of the two; a second offer would leave none.
        Assert.Equal(1, place.Count(0, Box));
        Assert.Equal("12.50 G", place.TextOf(1, FirstOffer + "/Price"));
        place.Bench.Until(() => place.IsSeen(0, FirstOffer + "/Cancel"));
        place.Bench.Until(() => !place.IsSeen(0, "Sell"));

        place.Click(1, FirstOffer + "/Buy");
        place.Bench.Run(0.3);
        place.Click(1, "Buy/Card/Foot/Order", times: 10);
        place.Bench.Until(() => place.IsSeen(0, FirstOffer + "/Closed"));
        place.Bench.Until(() => (place.Gold(0), place.Gold(1)) == (311.25f, 287.5f));
        // The sums were right a moment ago. Another second gives a repeated payment from the ten
        // clicks time to show up before they are compared again.
        place.Bench.Run(1);
        // The seller has 300 + 11.25 and the buyer 300 - 12.5, so the fee goes to neither of them.
        Assert.Equal((311.25f, 287.5f), (place.Gold(0), place.Gold(1)));
        Assert.Equal((1, 3), (place.Count(0, Box), place.Count(1, Box)));
        place.Bench.Until(() => !place.IsSeen(1, "Buy"));
        place.AssertTruth(0);
        place.AssertTruth(1);
    }

    [Fact]
    public void An_item_is_sold_from_its_own_menu_at_the_price_of_the_cheapest_offer()
    {
        using var place = new MarketPlace();
        place.Offer(1, Box, 7.25f);
        // The offer has to be open before the sell window is, because the window takes its price
        // from it.
        place.Bench.Until(() => place[1].Do(() => ZenkMarketplaceService.Instance!.GetOpenSaleRequests(Box).Length == 1));
        place.Act(0, InventoryActionId.Sell, Box);
        place.Bench.Until(() => place.IsSeen(0, "Sell"));
        // No price has been typed, so 7.25 can only come from the other player's offer.
        Assert.Equal("Offer for 7.25 G", place.TextOf(0, "Sell/Card/Foot/Create"));
        place.Click(0, "Sell/Card/Foot/Create");
        place.Bench.Until(() => !place.IsSeen(0, "Sell"));
        Assert.Equal(1, place.Count(0, Box));

        // There is no choice with a single item.
        place.Click(0, "Column/Item/Sell");
        place.Bench.Until(() => place.IsSeen(0, "Sell"));
    }

    [Fact]
    public void A_purchase_request_stays_open_until_it_is_cancelled_or_fulfilled()
    {
        using var place = new MarketPlace();
        place.OpenTrade(0, Box);
        // With no offers in the list, nothing can fulfil the request before it is cancelled.
        place.Bench.Until(() => place.IsSeen(0, "Main/Card/List/Empty"));
        Request("5");
        place.Bench.Until(() => place.IsSeen(0, "Column/Requests/Mine/Cancel"));
        place.Click(0, "Column/Requests/Mine/Cancel");
        place.Bench.Until(() => place.IsSeen(0, "Column/Requests/Mine/Empty"));

        Request("6");
        place.OpenTrade(1, Box);
        place.Sell(1, Box, "6");
        place.Click(1, "Sell/Card/Foot/Create");
        // The offer at 6 meets the open request at 6, so player 0 gets a third box without another
        // click.
        place.Bench.Until(() => place.Count(0, Box) == 3);
        place.Bench.Run(1);
        // Player 0 pays 300 - 6 = 294 and player 1 receives 6 * 0.9 = 5.4. The cancelled request
        // for 5 has cost nothing.
        Assert.Equal((294f, 305.4f), (place.Gold(0), place.Gold(1)));
        place.AssertTruth(0);
        place.AssertTruth(1);

        // Places a request through the window and returns a second after it has closed, so that
        // the effects of the ten clicks have arrived before the test goes on.
        void Request(string price)
        {
            place.Click(0, "Column/Requests/Order");
            place.Bench.Run(0.3);
            place.Type(0, "Request/Card/Content/Price", price);
            place.Click(0, "Request/Card/Foot/Order", times: 10);
            place.Bench.Until(() => !place.IsSeen(0, "Request"));
            place.Bench.Run(1);
        }
    }

    [Fact]
    public void A_player_who_is_too_late_sees_an_error_and_pays_nothing()
    {
        using var place = new MarketPlace(3);
        for (var player = 0; player < 3; player++)
            place.OpenTrade(player, Box);
        place.Sell(0, Box, "10");
        place.Click(0, "Sell/Card/Foot/Create");
        // Both buyers open the purchase window before either of them orders. Player 2 therefore
        // still has the offer on screen after player 1 has bought it.
        for (var player = 1; player < 3; player++)
        {
            place.Bench.Until(() => place.IsSeen(player, FirstOffer + "/Buy"));
            place.Click(player, FirstOffer + "/Buy");
        }
        place.Bench.Run(0.3);
        place.Click(1, "Buy/Card/Foot/Order");
        // This second settles the order of the two purchases; without it, either player could be
        // the first.
        place.Bench.Run(1);
        place.Click(2, "Buy/Card/Foot/Order");
        place.Bench.Until(() => !place.IsSeen(2, "Buy"));
        Assert.Equal((290f, 300f), (place.Gold(1), place.Gold(2)));
        // Looks through the labels of all dialogs, as the window closes after a failure too. The
        // expected text comes from the client itself, so its wording is not repeated here.
        Assert.Contains(
            place[2].Do(() => Scenes.FindAll<Dialog>()).SelectMany(dialog => dialog.GetComponentsInChildren<Label>()),
            label => label.Text == place[2].Do(() => Texts.Get("Marketplace/SaleRequestNotFoundReason"))
        );
    }

    /// <summary>
    /// Each change happens while the buyer's window is open. In the "dearer" case the offer at 10
    /// is replaced by a new one at 20, and the buyer must be told that the old one is gone instead
    /// of paying 20.
    /// </summary>
    [Theory]
    [InlineData("taken back", "Marketplace/SaleRequestNotFoundReason")]
    [InlineData("dearer", "Marketplace/SaleRequestNotFoundReason")]
    [InlineData("the money is gone", "Marketplace/NotEnoughFundsReason")]
    public void Changes_during_a_purchase_cost_nothing_and_are_reported(string change, string told)
    {
        using var place = new MarketPlace();
        place.OpenTrade(0, Box);
        place.OpenTrade(1, Box);
        Offer("10");
        place.Bench.Until(() => place.IsSeen(1, FirstOffer + "/Buy"));
        place.Click(1, FirstOffer + "/Buy");
        place.Bench.Run(0.3);

        var money = 300f;
        if (change == "the money is gone")
        {
            money = 5;
            var buyer = place[1].Do(() => ZenkPlayerService.Instance!.Player!.Id);
            // The backend counts gold in hundredths: 29500 is 295 gold, which leaves 5 of the 300,
            // too little for the offer at 10.
            place.Bench.Backend.Do(backend => backend.Belongings.TryPay(buyer, (int)Currency.Gold, 29500));
        }
        else
        {
            place.Bench.Until(() => place.IsSeen(0, FirstOffer + "/Cancel"));
            place.Click(0, FirstOffer + "/Cancel");
            // The box has to be back before the offer at 20 is made, because Offer takes a count
            // of 1 as its sign of success.
            place.Bench.Until(() => place.Count(0, Box) == 2);
        }
        if (change == "dearer")
            Offer("20");

        place.Click(1, "Buy/Card/Foot/Order", times: 10);
        place.Bench.Until(() => !place.IsSeen(1, "Buy"));
        Assert.Contains(
            place[1].Do(() => Scenes.FindAll<Dialog>()).SelectMany(dialog => dialog.GetComponentsInChildren<Label>()),
            label => label.Text == place[1].Do(() => Texts.Get(told))
        );
        // The backend may have changed the balance without any action in this client, so the
        // client connects anew before its gold and boxes are compared.
        place.Await(place[1], () => ZenkPlayerApi.Instance.ReconnectAsync());
        Assert.Equal((money, 2), (place.Gold(1), place.Count(1, Box)));
        place.AssertTruth(0);

        void Offer(string price)
        {
            place.Sell(0, Box, price);
            place.Click(0, "Sell/Card/Foot/Create");
            place.Bench.Until(() => place.Count(0, Box) == 1 && !place.IsSeen(0, "Sell"));
        }
    }

    [Fact]
    public void Players_only_pay_a_price_that_they_have_seen()
    {
        using var place = new MarketPlace();
        // The player could afford this offer with 300 gold, so an order that slips through would
        // show in the balance.
        place.Offer(1, Box, 100);
        place.OpenTrade(0, Box);
        place.Click(0, "Column/Requests/Order");
        place.Bench.Run(0.3);
        // The click ends the edit, and the field returns to the last valid price. This must not buy anything.
        foreach (var (field, typed) in (ValueTuple<string, string>[])[("Price", "1,500"), ("Price", "0"), ("Quantity", "5000")])
        {
            Write(field, typed);
            place.Click(0, "Request/Card/Foot/Order");
            place.Bench.Run(1);
            // A successful order would close the window, so both the gold and the open window show
            // that the click ordered nothing.
            Assert.Equal((300f, true), (place.Gold(0), place.IsSeen(0, "Request")));
        }
        Write("Price", "12,5");
        // The comma is read as a decimal point. The button has to show the new price before the
        // click that agrees to it.
        Assert.Contains("12.50", place.TextOf(0, "Request/Card/Foot/Order"));
        place.Click(0, "Request/Card/Foot/Order");
        place.Bench.Until(() => !place.IsSeen(0, "Request"));
        // The request stays open because 12.5 is below the only offer, at 100.
        Assert.Equal(12.5f, place[0].Do(() => ZenkMarketplaceService.Instance!.GetOpenPurchaseRequest(Box)!.Price));

        // Clicks into the field and types as on a keyboard, without ending the edit. That way the
        // next click on Order is the one that ends it.
        void Write(string field, string text)
        {
            place.Click(0, "Request/Card/Content/" + field);
            place[0].Input.Type(text);
            place.Bench.Run(0.1);
        }
    }

    [Fact]
    public void Closed_and_new_offers_do_not_hide_or_repeat_others()
    {
        using var place = new MarketPlace();
        // With the two boxes from the start this makes 38, just enough for the 25 offers here and
        // the 13 later.
        place.Give(0, [.. Enumerable.Repeat(Box, 36)]);
        for (var price = 1; price <= 25; price++)
            place.Offer(0, Box, price);
        place.Bench.Run(1);
        place.OpenTrade(1, Box);
        var list = place[1].Do(() => Scenes.FindFirst<TradeSalesScrollView>()!);
        place.Bench.Until(() => place[1].Do(() => list.Items.Count >= 10));
        for (var i = 0; i < 3; i++)
        {
            // Bought offers stay in the list as closed rows, so index i moves on to the next
            // cheapest one: prices 1, 2 and 3.
            var offer = place[1].Do(() => list.Items[i]);
            place.Await(place[1], () => ZenkMarketplaceService.Instance!.CreatePurchaseRequestBySale(offer));
        }
        // The new offers are cheaper than all the others and push them down by 13 places. Pages
        // that were fetched by position alone would now repeat rows.
        for (var i = 0; i < 13; i++)
            place.Offer(0, Box, 0.5f);
        place.Bench.Run(1);
        for (var page = 0; page < 3; page++)
        {
            place[1].Do(list.LoadNextPage);
            place.Bench.Run(1);
        }
        // Expects 13 + 25 = 38 rows in order of price, each once, including the three that were
        // bought.
        Assert.Equal(
            Enumerable.Repeat(0.5f, 13).Concat(Enumerable.Range(1, 25).Select(price => (float)price)),
            place[1].Do(() => list.Items.Select(offer => offer.Price).ToArray())
        );
    }

    [Fact]
    public void After_a_lost_connection_the_popup_waits_and_nothing_is_half_done()
    {
        using var place = new MarketPlace(1);
        place.OpenTrade(0, Box);
        place.Sell(0, Box, "10");
        // The connection breaks after the window has been filled in but before the click, so the
        // request cannot reach the server.
        place[0].Do(() => ZenkPlayerApi.Instance.ClientService.Disconnect());
        place.Click(0, "Sell/Card/Foot/Create");
        place.Bench.Run(1);
        Assert.True(place.IsSeen(0, "Sell/Card/Foot/Waiting"));
        // The box may leave the inventory only with an offer that the server has accepted, so
        // there are still two.
        Assert.Equal(2, place.Count(0, Box));
        place.Click(0, "Sell/Card/Close");
        place.Await(place[0], () => ZenkPlayerApi.Instance.ReconnectAsync());
        place.AssertTruth(0);
    }
}
