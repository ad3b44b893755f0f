using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.Main.Chat;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.Main.Market.Requests;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk;
using Korvanth.Zenk.Chat;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>The connection to the backend is lost in different situations, and then restored.</summary>
public sealed class OutageTests
{
    private static string[] Said(MenuBed menu) =>
        menu[0]
            .Do(() =>
                Scenes
                    .FindAll<Dialog>()
                    .Select(dialog => string.Join(" | ", dialog.GetComponentsInChildren<Label>().Select(l => l.Text)))
                    .ToArray()
            );

    private static void AwaitNews(MenuBed menu) =>
        menu.Until(() => Said(menu) is [var one] && one.Contains("Couldn't reach the server"), 60);

    private static bool IsBack(MenuBed menu) =>
        menu[0]
            .Do(() =>
                ZenkPlayerApi.Instance.IsConnectedAndReady
                && Scenes.FindFirst<SplashScreen>() == null
                && Scenes.FindAll<Dialog>().Length == 0
            );

    /// <summary>The player sees the message about the lost connection, tries to reconnect without success, and then with success.</summary>
    private static void Suffer(MenuBed menu)
    {
        var line = menu.Residents.Bench.Line;
        line.Cut();
        AwaitNews(menu);
        menu.Click(0, "Buttons/Positive");
        menu.Run(0.5);
        AwaitNews(menu);
        line.Mend();
        menu.Click(0, "Buttons/Positive");
        menu.Until(() => IsBack(menu), 60);
    }

    private static TextField Message(MenuBed menu) =>
        menu[0].Do(() => Scenes.FindAll<TextField>().Single(field => field.Transform.Parent!.Name == "Write"));

    [Fact]
    public void Every_page_survives_it_and_the_player_is_told_once()
    {
        using var menu = new MenuBed("Ada");
        foreach (var page in (string[])["Play", "Profile", "Inventory", "Clan", "Friends", "Messages", "Settings"])
        {
            menu.Click(0, "Sidebar/" + page);
            menu.Run(0.5);
            var before = menu[0].Do(() => TabBar.RootTab!.CurrentTab);
            Suffer(menu);
            Assert.Same(before, menu[0].Do(() => TabBar.RootTab!.CurrentTab));
        }
    }

    [Fact]
    public void The_player_finds_their_page_and_their_words_again()
    {
        using var menu = new MenuBed("Ada", "Ben");
        var ben = menu.Residents.IdOf(1);
        menu.Click(0, "Sidebar/Inventory");
        menu.Click(0, "Tabs/Market");
        menu.Click(0, "Tabs/ClosedRequests");
        Suffer(menu);
        Assert.True(menu[0].Do(() => ClosedRequestsTabController.Instance!.IsOpened));

        menu.Residents.Await(0, () => ZenkChatService.Instance!.SendFriendMsg(ben, "Hello"));
        menu.Click(0, "Sidebar/Messages");
        menu.Click(0, "Chats/List/Content/Row0");
        menu[0].Input.Click(Message(menu));
        menu.Run(0.1);
        menu[0].Input.Type("Are you");
        menu.Run(0.1);
        Suffer(menu);
        Assert.True(menu[0].Do(() => ChatController.Instance!.IsFriendChatSelected(ben)));
        Assert.Equal("Are you", Message(menu).Text);

        // Chat messages that could not be sent are not lost.
        menu.Residents.Bench.Line.Refuse = method => method == "sendFriendMsg" ? 500 : null;
        menu[0].Expect("500");
        menu[0].Input.Click(Message(menu));
        menu.Run(0.1);
        menu[0].Input.Tap(Key.Enter);
        menu.Until(() => Said(menu).Length == 1);
        Assert.Equal("Are you", Message(menu).Text);
    }

    [Fact]
    public void A_purchase_that_was_cut_off_is_paid_for_once_or_not_at_all()
    {
        using var menu = new MenuBed("Ada");
        var line = menu.Residents.Bench.Line;
        (float Gold, int Cases) Count() =>
            menu[0]
                .Do(() =>
                    (
                        InventoryManager.Instance.GetGold(),
                        InventoryManager.Instance.GetItems().Count(item => item.DefinitionId == (int)InventoryId.OriginCase)
                    )
                );
        var (gold, cases) = Count();
        menu.Click(0, "Sidebar/Inventory");
        menu[0].Do(() => BuyCaseController.Instance!.Open(InventoryManager.Instance.GetItemDefinition((int)InventoryId.OriginCase)));
        menu.Run(0.5);

        // Answers take a second. Nine additional clicks change nothing, and neither does a lost connection.
        line.Delay = TimeSpan.FromSeconds(1);
        line.Calls.Clear();
        var buy = menu[0].Do(() => SceneObject.Find("BuyCase")!.Transform.Find("Card/Foot/Buy")!);
        for (var click = 0; click < 10; click++)
        {
            menu[0].Input.Click(buy);
            menu.Run(0.05);
        }
        menu.Until(() => line.Calls.Contains("buyInventoryItem"));
        Assert.Single(line.Calls, call => call == "buyInventoryItem");
        line.Delay = TimeSpan.Zero;
        Suffer(menu);
        var (goldAfter, casesAfter) = Count();
        Assert.Equal(gold - goldAfter, 100 * (casesAfter - cases));
        Assert.InRange(casesAfter - cases, 0, 1);
    }

    [Fact]
    public void What_was_chosen_during_it_is_stored_afterwards()
    {
        using var menu = new MenuBed("Ada");
        var line = menu.Residents.Bench.Line;
        line.HangUp();
        menu[0].Do(() => PlayController.Instance!.SetPlayOptions(new PlayOptions { GameMode = "ArmsRace" }));
        menu.Until(() => IsBack(menu), 60);
        menu.Until(() =>
            menu[0].Do(() => new Korvanth.Zenk.Storage.CloudKeyValueStorage().Load<PlayOptions>("play_options")?.GameMode == "ArmsRace")
        );
    }

    [Fact]
    public void A_match_goes_on_without_the_backend_and_leads_back_to_the_menu()
    {
        using var menu = new MenuBed("Ada", "Ben");
        for (var i = 0; i < 2; i++)
            menu.Play(i, "DeathMatch");
        menu.Until(() => menu.IsInMatch(0) && menu.IsInMatch(1), 120);
        menu.Residents.Bench.Line.Cut();
        menu.Run(5);
        Assert.True(menu.IsInMatch(0));
        Assert.Empty(Said(menu));

        // The backend returns during the match, and the client reconnects automatically.
        menu.Residents.Bench.Line.Mend();
        menu.Until(() => menu[0].Do(() => ZenkPlayerApi.Instance.IsConnectedAndReady), 60);
        menu.Residents.Bench.Line.Cut();
        menu.Run(1);
        menu[0].Do(() => GameManager.Instance.Leave(gameFinished: true));
        AwaitNews(menu);
        menu.Residents.Bench.Line.Mend();
        menu.Click(0, "Buttons/Positive");
        menu.Until(() => IsBack(menu), 60);
        menu.UntilInMenu(0);
    }
}
