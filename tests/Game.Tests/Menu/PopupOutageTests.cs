/*
 * Checks that what players pay for or send from popups happens once or not at all when the backend
 * refuses, the connection breaks or answers are slow. The bench's Line causes the trouble: Refuse
 * answers a call with an error, LoseAnswer drops the reply, Cut and Mend break and restore the
 * connection, and Delay slows it. A table of deals feeds one common test, which takes each deal
 * through three kinds of trouble in a row; the gold pass, founding a clan, and promo codes with
 * ratings have tests of their own. Results are counted at the backend, so that a wrong display in
 * the client cannot hide a double purchase.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Clan;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.Main.Market.Requests;
using Korvanth.Vashmere.Main.Market.Trade;
using Korvanth.Vashmere.Main.Matches;
using Korvanth.Vashmere.Main.Season;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Server;
using Korvanth.Zenk.Server.Events;
using static Korvanth.Vashmere.Tests.Menu.OutageTests;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>In popups players buy, open and sell things, while the backend fails, loses answers or is slow.</summary>
public sealed class PopupOutageTests
{
    private const int Case = (int)InventoryId.OriginCase;
    private const int Gift = 501;
    private const int Skin = 45302;
    private const int Box = 401;
    private const int Coins = 101;
    private const int Gold = 102;
    /// <summary>
    /// Several deals are counted by what is missing from this number, so the test fills the
    /// backend's stock up to it before it starts.
    /// </summary>
    private const int Stock = 60;

    /// <param name="Method">The call to the backend.</param>
    /// <param name="Open">Opens the popup and chooses everything that the button needs.</param>
    /// <param name="Popup">The popup with the button.</param>
    /// <param name="Button">The path of the button in the popup.</param>
    /// <param name="Count">How often the backend has done it.</param>
    /// <param name="Waits">After a lost connection, the popup waits for the backend until the player closes it.</param>
    private sealed record Deal(
        string Method,
        Action<MenuBed> Open,
        Func<Component> Popup,
        string Button,
        Func<Backend, string, int> Count,
        bool Waits = false
    );

    /// <summary>
    /// Count only has to rise by one per deal, whatever it starts from. For a case bought it goes
    /// from 60 to 61; for one opened, from 60 - 60 = 0 to 60 - 59 = 1. Crafting divides by the
    /// skins it uses up: if that is 10, 50 left give (60 - 50) / 10 = 1. Exchanging spends gold, so
    /// the negative balance rises. Popup is a function because the controllers can only be looked
    /// up while running as the player.
    /// </summary>
    private static readonly Dictionary<string, Deal> _deals = new()
    {
        ["buying a case"] = new(
            "buyInventoryItem",
            menu => menu[0].Do(() => BuyCaseController.Instance!.Open(InventoryManager.Instance.GetItemDefinition(Case))),
            () => BuyCaseController.Instance!,
            "Card/Foot/Buy",
            (backend, player) => Owned(backend, player, Case)
        ),
        ["opening a case"] = new(
            "executeRecipe",
            menu => menu[0].Do(() => OpenCaseController.Instance!.Open(Find(Case))),
            () => OpenCaseController.Instance!,
            "Page/Open",
            (backend, player) => Stock - Owned(backend, player, Case)
        ),
        ["opening a gift"] = new(
            "executeRecipe",
            menu => menu[0].Do(() => OpenGiftController.Instance!.Open(Find(Gift))),
            () => OpenGiftController.Instance!,
            "Page/Open",
            (backend, player) => Stock - Owned(backend, player, Gift)
        ),
        ["crafting"] = new(
            "executeRecipe",
            ChooseSkins,
            () => CraftController.Instance!,
            "Foot/Craft",
            (backend, player) => (Stock - Owned(backend, player, Skin)) / InventoryManager.CraftItemsCount
        ),
        ["selling a box"] = new(
            "createSaleRequest",
            OfferBox,
            () => Scenes.FindFirst<CreateSaleController>(inactive: true)!,
            "Card/Foot/Create",
            (backend, player) => Stock - Owned(backend, player, Box),
            Waits: true
        ),
        ["exchanging gold"] = new(
            "executeRecipe",
            menu => menu[0].Do(() => CoinCurrencyController.Instance!.Open(0, null)),
            () => CoinCurrencyController.Instance!,
            "Card/Content/Exchange",
            (backend, player) => -(int)Money(backend, player, Gold) / InventoryManager.GoldExchangeAmount
        ),
        ["buying gold"] = new(
            "confirmGooglePurchase",
            menu => menu[0].Do(() => GoldCurrencyController.Instance!.Open(0, null)),
            () => GoldCurrencyController.Instance!,
            "Card/Content/Pack100/Buy",
            (backend, player) => (int)Money(backend, player, Gold) / 100
        ),
        ["buying a season's level"] = new(
            "confirmGooglePurchase",
            menu =>
                menu[0]
                    .Do(() =>
                    {
                        // The popup for levels is opened from the page of the pass, so that page
                        // has to be open first. It may still be open from an earlier step.
                        BattlePassController.Instance!.OpenIfClosed();
                        BattlePassBuyLevelsController.Instance!.OpenFrom(BattlePassController.Instance);
                    }),
            () => BattlePassBuyLevelsController.Instance!,
            "Card/Content/One",
            (backend, player) => backend.Pass.GetLevels(player)[BattlePass.FreeId]
        ),
    };

    /// <summary>
    /// Asks the backend, not the client, whose view can be out of date after a failure.
    /// </summary>
    private static int Owned(Backend backend, string player, int item) => backend.Belongings.GetItems(player, [item]).Count;

    /// <summary>
    /// Throws if the player does not have exactly one amount for the currency.
    /// </summary>
    private static float Money(Backend backend, string player, int currency) =>
        backend.Belongings.GetMoney(player).Single(amount => amount.CurrencyId == currency).Value;

    /// <summary>
    /// Searches what the client knows and throws if the item is missing, so gifts made at the
    /// backend must have reached the client before. Has to run as the player.
    /// </summary>
    private static ZenkInventoryItem Find(int definition) =>
        InventoryManager.Instance.GetItems().First(item => item.DefinitionId == definition);

    /// <summary>
    /// The popup opens with one skin, and the range adds the rows 1 to 9, which makes ten. Fewer
    /// than ten rows would throw.
    /// </summary>
    private static void ChooseSkins(MenuBed menu)
    {
        menu[0].Do(() => CraftController.Instance!.Open(Find(Skin)));
        menu.Run(0.5);
        foreach (var row in menu[0].Do(() => Scenes.FindFirst<CraftScrollView>()!.GetRows().Select(row => row.View).ToArray())[1..10])
        {
            // Each click gets some frames of its own, so that it is handled before the next one.
            menu[0].Input.Click(row);
            menu.Run(0.1);
        }
    }

    private static void OfferBox(MenuBed menu)
    {
        // The trade has to be fetched from the backend before its page can open, and Await keeps
        // the bench running meanwhile.
        menu.Residents.Await(0, async () => TradeController.Instance!.Open(await ZenkMarketplaceService.Instance!.GetTradeAsync(Box)));
        menu.Until(() => Said(menu).Length == 0);
        menu[0]
            .Do(() =>
            {
                // The popup is still hidden here, so it is only found when inactive objects are
                // searched too.
                var popup = Scenes.FindFirst<CreateSaleController>(inactive: true)!;
                popup.Open(Find(Box));
                var price = popup.Transform.Find("Card/Content/Price")!.GetComponent<TextField>()!;
                // The text is set between BeginEdit and EndEdit, so that the popup gets the price
                // as if a player had entered it.
                price.BeginEdit();
                price.Text = "5";
                price.EndEdit();
            });
    }

    /// <summary>
    /// Only the names are passed on and the test looks up the rest, so a new entry in the table is
    /// tested without further changes.
    /// </summary>
    public static TheoryData<string> Deals => [.. _deals.Keys];

    /// <summary>
    /// The three stages share one player and build on each other: the backend's count has to be
    /// before, then before + 1, then before + 2.
    /// </summary>
    [Theory]
    [MemberData(nameof(Deals))]
    public void A_deal_is_made_once_or_not_at_all(string name)
    {
        var deal = _deals[name];
        using var menu = new MenuBed("Ada");
        var (line, ada) = (menu.Residents.Bench.Line, menu.Residents.IdOf(0));
        menu[0].ForgivesErrors = true;
        menu.Residents.Backend.Do(backend =>
        {
            foreach (var item in (int[])[Case, Gift, Skin, Box])
                for (var i = Owned(backend, ada, item); i < Stock; i++)
                    backend.Belongings.Give(ada, item);
            backend.Belongings.Give(ada, BattlePass.GoldItem);
            backend.Pass.Advance(ada);
            // Enough gold for every deal in the table, including the exchange.
            backend.Belongings.Earn(ada, Gold, 500_000);
            return 0;
        });
        // The stock was put directly into the backend. Reconnecting makes the client load it,
        // which Find and the popups need.
        menu.Residents.Await(0, () => ZenkPlayerApi.Instance.ReconnectAsync());
        menu.Click(0, "Sidebar/Inventory");
        menu.Run(0.5);
        int Count() => menu.Residents.Backend.Do(backend => deal.Count(backend, ada));
        bool IsOpen() => menu[0].Do(() => ((Controller)deal.Popup()).IsOpened);
        var before = Count();

        // The backend refuses.
        line.Refuse = method => method == deal.Method ? 500 : null;
        Click(times: 1);
        menu.Until(() => Said(menu) is [var one] && one.Contains("OK"));
        // A second dialog could come a little later, so one more second passes before they are
        // counted.
        menu.Run(1);
        Assert.Single(Said(menu));
        Assert.Equal(before, Count());
        line.Refuse = _ => null;
        menu.Click(0, "Buttons/Positive");
        menu.Run(0.5);

        // The backend does it, but the connection is lost before it answers.
        line.LoseAnswer = method =>
        {
            // Other calls keep their answers, so that only the deal is disturbed.
            if (method != deal.Method)
                return false;
            // Switches itself off first, so that the call is hit once and a repetition after the
            // connection is mended gets its answer.
            line.LoseAnswer = _ => false;
            line.Cut();
            return true;
        };
        Click(times: 1);
        menu.Until(() => News() is [var one] && one.Contains("Couldn't reach the server"), 120);
        menu.Run(1);
        Assert.Single(News());
        line.Mend();
        menu.Click(0, "Buttons/Positive");
        menu.Until(() => IsBack(menu), 60);
        // The backend had already done it before the connection broke. One more than before means
        // that neither the client nor the reconnection has done it again.
        Assert.Equal(before + 1, Count());
        AssertTruth();
        // Otherwise the player would buy the next one, because nothing says that they have it already.
        if (name == "buying a case")
            menu.Until(() => !IsOpen());

        // Answers take a second, and the player is impatient.
        line.Delay = TimeSpan.FromSeconds(1);
        // Ten clicks with 0.05 seconds after each take half a second, so all of them come before
        // the first answer, which needs a second.
        Click(times: 10);
        menu.Until(() => Count() == before + 2, 60);
        // The count has reached its goal, but calls from the other clicks may still be on their
        // way. Only when their answers are in can the second check show that none of them bought
        // again.
        AwaitAnswers(menu);
        menu.Until(() => Said(menu).Length == 0);
        Assert.Equal(before + 2, Count());
        line.Delay = TimeSpan.Zero;
        AssertTruth();

        // A purchase in the store goes on waiting meanwhile, and shows it in a dialog without buttons.
        string[] News() => [.. Said(menu).Where(text => text.Contains("OK"))];

        void Click(int times)
        {
            // Such a popup would go on waiting for the lost answer, so it is closed and opened
            // afresh. Others that have stayed open are pressed again as they are, with what was
            // chosen in them.
            if (IsOpen() && deal.Waits)
                menu[0].Do(() => ((Controller)deal.Popup()).Close());
            if (!IsOpen())
                deal.Open(menu);
            menu.Run(0.5);
            var button = menu[0].Do(() => deal.Popup().Transform.Find(deal.Button)!);
            for (var i = 0; i < times; i++)
            {
                menu[0].Input.Click(button);
                menu.Run(0.05);
            }
        }

        // Compares gold, coins and items as the client shows them with what the backend has. An
        // item owned several times is listed several times, so a missing copy is noticed as well,
        // while the order plays no part.
        void AssertTruth()
        {
            string Believed() =>
                menu[0]
                    .Do(() =>
                        $"{InventoryManager.Instance.GetGold():0.00} {InventoryManager.Instance.GetCoins():0.00} "
                        + string.Join(',', InventoryManager.Instance.GetItems().Select(item => item.DefinitionId).Order())
                    );
            string Truth() =>
                menu.Residents.Backend.Do(backend =>
                    $"{Money(backend, ada, Gold):0.00} {Money(backend, ada, Coins):0.00} "
                    + string.Join(',', backend.Belongings.GetItems(ada).Select(item => item.ItemDefinitionId).Where(IsShown).Order())
                );
            // The inventory leaves out the pass, which is only a key.
            static bool IsShown(int item) => item != BattlePass.GoldItem;
            // The client may learn of changes a little later, so it gets up to 100 rounds of
            // answers to catch up. The check afterwards fails with both texts if it has not.
            for (var i = 0; i < 100 && Believed() != Truth(); i++)
                AwaitAnswers(menu);
            Assert.Equal(Truth(), Believed());
        }
    }

    [Fact]
    public void The_gold_pass_arrives_although_its_purchase_was_interrupted()
    {
        using var menu = new MenuBed("Ada");
        var (line, ada) = (menu.Residents.Bench.Line, menu.Residents.IdOf(0));
        menu[0].ForgivesErrors = true;
        int Passes() => menu.Residents.Backend.Do(backend => Owned(backend, ada, BattlePass.GoldItem));
        menu.Click(0, "PlayController/Season");
        menu.Run(0.5);
        line.Refuse = method => method == "confirmGooglePurchase" ? 500 : null;
        menu.Click(0, "Progress/Buy");
        menu.Until(() => Said(menu) is [var one] && one.Contains("OK"));
        menu.Run(1);
        Assert.Single(Said(menu));
        Assert.Equal(0, Passes());
        menu.Click(0, "Buttons/Positive");

        // Returning null refuses nothing; the connection just breaks while the purchase is being
        // confirmed.
        line.Refuse = method =>
        {
            if (method == "confirmGooglePurchase")
                line.Cut();
            return null;
        };
        menu.Click(0, "Progress/Buy");
        menu.Until(() => Said(menu).Any(text => text.Contains("Couldn't reach the server")), 120);
        // Taken back before the line is mended, or the next attempt to confirm would cut it again.
        line.Refuse = _ => null;
        line.Mend();
        menu.Click(0, "Buttons/Positive");
        menu.Until(() => IsBack(menu), 60);
        // Nobody has pressed Buy since the interruption, so the pass can only come from the
        // purchase that was under way.
        menu.Until(() => menu[0].Do(() => GameEventManager.Instance.IsGoldPassOwned()));
        Assert.Equal(1, Passes());
        // For an owner of the pass, the same button leads to buying levels.
        menu.Click(0, "Progress/Buy");
        menu.Until(() => menu[0].Do(() => BattlePassBuyLevelsController.Instance!.IsOpened));
    }

    [Fact]
    public void A_clan_is_founded_and_paid_for_once()
    {
        using var menu = new MenuBed("Ada");
        var line = menu.Residents.Bench.Line;
        menu.Click(0, "Sidebar/Clan");
        menu.Click(0, "Buttons/Found");
        ClanTests.Write(menu, 0, "Name", "Foxes");
        ClanTests.Write(menu, 0, "Tag", "FOX");
        menu.Until(() => menu[0].Do(() => ClanTests.CreateButton.Interactable));
        // This stays in place to the end, so a second createClan would lose its answer and its
        // connection too. The later click on the button must still close the popup without any
        // dialog.
        line.LoseAnswer = method =>
        {
            if (method == "createClan")
                line.Cut();
            return method == "createClan";
        };
        menu.Click(0, "Foot/Ok");
        AwaitNews(menu);
        line.Mend();
        menu.Click(0, "Buttons/Positive");
        menu.Until(() => IsBack(menu), 60);

        // The popup still offers to found the clan.
        menu.Click(0, "Foot/Ok");
        menu.Until(() => menu[0].Do(() => Scenes.FindFirst<ClanCreateController>() == null));
        Assert.Empty(Said(menu));
        // The 200 is what remains after one payment; a second would leave less.
        Assert.Equal((true, 200), menu[0].Do(() => (ZenkClanService.Instance!.IsInClan(), InventoryManager.Instance.GetGold())));
    }

    [Fact]
    public void A_promo_code_and_a_rating_are_kept_until_the_backend_has_them()
    {
        using var menu = new MenuBed("Ada");
        var (line, ada) = (menu.Residents.Bench.Line, menu.Residents.IdOf(0));
        menu[0].ForgivesErrors = true;
        float Balance() => menu.Residents.Backend.Do(backend => Money(backend, ada, Coins));
        var before = Balance();

        menu.Click(0, "Sidebar/Inventory");
        menu[0].Do(() => CoinCurrencyController.Instance!.Open(0, null));
        menu.Click(0, "Coins/Card/Foot/Code");
        menu.Run(0.5);
        menu[0].Input.Click(menu[0].Do(() => Scenes.FindFirst<PromoCodeController>()!.Transform.Find("Card/Content/Field")!));
        menu.Run(0.1);
        menu[0].Input.Type("WELCOME");
        menu.Run(0.1);
        // The code is typed once before the failures, so the last click only works if the field
        // has kept it through both.
        FailTwice("Code/Card/Foot/Use", "activateCoupon");
        menu.Click(0, "Code/Card/Foot/Use");
        menu.Until(() => Balance() == before + 500);
        menu.Click(0, "Buttons/Positive");

        menu[0].Do(() => RateGameDialog.Instance!.Open("win", 0, 200, hasAskedLater: false));
        menu.Run(0.5);
        // Index 4 is the fifth star. It is chosen once, and the dialog has to remember it through
        // both failures.
        menu[0].Input.Click(menu[0].Do(() => Scenes.FindAll<StarSelect>()[4]));
        FailTwice("Rate/Foot/Send", "rateGame");
        menu.Click(0, "Rate/Foot/Send");
        // 500 from the code and 200 from the rating. The exact sum also shows that neither was
        // paid twice.
        menu.Until(() => Balance() == before + 700);

        // Lets the call fail first with an error from the backend and then with a broken
        // connection, and expects one dialog each time. It ends with the connection restored, so
        // that the caller's next click can succeed.
        void FailTwice(string button, string failing)
        {
            line.Refuse = method => method == failing ? 500 : null;
            menu.Click(0, button);
            menu.Until(() => Said(menu) is [var one] && one.Contains("OK"));
            menu.Run(1);
            Assert.Single(Said(menu));
            menu.Click(0, "Buttons/Positive");

            line.Refuse = method =>
            {
                if (method == failing)
                    line.Cut();
                return null;
            };
            menu.Click(0, button);
            AwaitNews(menu);
            menu.Run(1);
            Assert.Single(Said(menu));
            line.Refuse = _ => null;
            line.Mend();
            menu.Click(0, "Buttons/Positive");
            // Without this wait the caller's click could come while the client is still
            // reconnecting.
            menu.Until(() => IsBack(menu), 60);
        }
    }
}
