/*
 * Breaks the line between the game and the backend in various ways and checks what the player
 * sees, keeps and gets back. Line is the switch for it: Cut lasts until Mend, HangUp drops the
 * connection but lets it be made again, Delay slows answers down, and Refuse maps a method name to
 * an error code, or to null to let the call through. Said, AwaitNews and IsBack read the state of
 * the screen, and Suffer strings them together into one full outage. Tour opens the menu page by
 * page for the tests that look at loading.
 */
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.Main.Chat;
using Korvanth.Vashmere.Main.Market.Requests;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk;
using Korvanth.Zenk.Chat;
using Korvanth.Zenk.Server.Players;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>The connection to the backend is lost in different situations, and then restored.</summary>
public sealed class OutageTests
{
    /// <summary>
    /// Gives one text for each open dialog, with its labels joined, so the length of the result is
    /// the number of dialogs.
    /// </summary>
    internal static string[] Said(MenuBed menu) =>
        menu[0]
            .Do(() =>
                Scenes
                    .FindAll<Dialog>()
                    .Select(dialog => string.Join(" | ", dialog.GetComponentsInChildren<Label>().Select(l => l.Text)))
                    .ToArray()
            );

    /// <summary>
    /// The pattern accepts exactly one dialog. If the loss were reported twice, the wait would not
    /// be fulfilled.
    /// </summary>
    internal static void AwaitNews(MenuBed menu) =>
        menu.Until(() => Said(menu) is [var one] && one.Contains("Couldn't reach the server"), 120);

    /// <summary>
    /// A connection alone is not enough: the splash screen and all dialogs must be gone too, so
    /// that the menu can be used again.
    /// </summary>
    internal static bool IsBack(MenuBed menu) =>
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
        // Gives the old message time to close. Otherwise the next wait could be satisfied by the
        // message that was just answered.
        menu.Run(0.5);
        AwaitNews(menu);
        line.Mend();
        menu.Click(0, "Buttons/Positive");
        menu.Until(() => IsBack(menu), 60);
    }

    [Fact]
    public void The_connection_is_lost_while_the_menu_opens()
    {
        using var menu = new MenuBed("Ada");
        // The line can break while a page is being made. Then the menu opens once more.
        menu[0].ForgivesErrors = true;
        menu[0].Do(() => Scenes.Load("Main", additive: false));
        // A few frames let the loading begin, so that the cut falls into the middle of it.
        for (var frames = 0; frames < 5; frames++)
            menu.Residents.Bench.Step();
        menu.Residents.Bench.Line.Cut();
        AwaitNews(menu);
        menu.Residents.Bench.Line.Mend();
        menu.Click(0, "Buttons/Positive");
        menu.Until(() => IsBack(menu), 60);
    }

    [Fact]
    public void Players_who_return_after_weeks_are_signed_in_again_without_a_question()
    {
        using var menu = new MenuBed("Ada");
        // Without stored tickets, the client can't resume its session and has to sign in anew when
        // it reconnects.
        menu.Residents.Backend.Do(backend => backend.Db.Execute($"DELETE FROM ticket"));
        menu.Residents.Bench.Line.HangUp();
        // The loss is noticed only after a while. Without this wait, the next one could succeed on
        // the state from before it.
        menu.Until(() => !IsBack(menu));
        menu.Until(() => IsBack(menu), 60);
    }

    /// <summary>
    /// Finds the field by the name of its parent, and throws unless there is exactly one. It is
    /// looked up again for each use.
    /// </summary>
    private static TextField Message(MenuBed menu) =>
        menu[0].Do(() => Scenes.FindAll<TextField>().Single(field => field.Transform.Parent!.Name == "Write"));

    /// <summary>Opens all pages of the menu and all pages inside of them, one after the other.</summary>
    internal static void Tour(MenuBed menu, Action<string, Component> look)
    {
        // A page also lists the tab bars of the pages nested deeper inside it. The recursion has
        // already visited those, so without this set they would be toured again from each level
        // above.
        var seen = new HashSet<TabBar>();
        Visit(menu[0].Do(() => Scenes.FindFirst<Sidebar>()!), "");

        void Visit(TabBar bar, string path)
        {
            seen.Add(bar);
            foreach (var button in menu[0].Do(() => bar.GetComponentsInChildren<TabButton>()))
            {
                // Hidden buttons and buttons without a page are passed over.
                if (!menu[0].Do(() => button.SceneObject.Active && button.TabController != null))
                    continue;
                var page = (Component)button.TabController!;
                menu.Run(0.4);
                menu[0].Input.Click(menu[0].Do(() => button.ButtonControl));
                menu.Run(0.2);
                Assert.True(menu[0].Do(() => ((Controller)page).IsOpened), $"{path}/{button.Name} doesn't open");
                // Called while the page is open and before its inner pages are visited. The
                // callback has to close any dialog it finds, since the tour goes on clicking
                // behind it. The path looks like "/Inventory/Market".
                look($"{path}/{button.Name}", page);
                foreach (var inner in menu[0].Do(() => page.GetComponentsInChildren<TabBar>()))
                    if (!seen.Contains(inner) && menu[0].Do(() => inner.SceneObject.Active))
                        Visit(inner, $"{path}/{button.Name}");
            }
        }
    }

    internal static void AwaitAnswers(MenuBed menu)
    {
        // The page needs a moment to send its calls. Without it, nothing would be pending yet and
        // the wait would end at once. The second pause lets the answers reach the screen.
        menu.Run(0.5);
        menu.Until(() => menu.Residents.Bench.Line.Pending == 0, 60);
        menu.Run(0.5);
    }

    /// <summary>
    /// Null means that the page shows no failure of its own. Failures can also be told in a dialog,
    /// which Said covers.
    /// </summary>
    private static Button? TryAgain(MenuBed menu, Component page) =>
        menu[0]
            .Do(() =>
                page.GetComponentsInChildren<Button>()
                    .FirstOrDefault(button => button.GetComponentInChildren<Label>() is { Text: "Try again" })
            );

    [Fact]
    public void A_page_that_could_not_be_loaded_says_so_once_and_loads_when_the_player_tries_again()
    {
        using var menu = new MenuBed("Ada");
        var line = menu.Residents.Bench.Line;
        menu[0].ForgivesErrors = true;
        var told = new List<string>();
        // Set only after the menu has opened, so signing in still works and just the calls of the
        // pages fail.
        line.Refuse = _ => 500;
        Tour(
            menu,
            (name, page) =>
            {
                AwaitAnswers(menu);
                var retry = TryAgain(menu, page);
                var said = Said(menu);
                // A failure may be told by one dialog or by the button in the page, but not by
                // both: one of each makes 2 and fails. Zero is fine for a page that has nothing to
                // load.
                Assert.True(said.Length + (retry == null ? 0 : 1) <= 1, $"{name} says it twice: {string.Join("; ", said)}");
                line.Refuse = _ => null;
                if (said.Length > 0)
                    menu.Click(0, "Buttons/Positive");
                if (retry != null)
                {
                    menu[0].Input.Click(retry);
                    told.Add(name);
                }
                AwaitAnswers(menu);
                Assert.True(TryAgain(menu, page) == null && Said(menu).Length == 0, $"{name} is not back");
                // The next page has to fail again.
                line.Refuse = _ => 500;
            }
        );
        // Makes sure that enough pages really offered another try, since the checks above also
        // pass for pages without any failure.
        Assert.True(told.Count >= 7, string.Join(", ", told));
        Assert.All(menu[0].Errors, error => Assert.Contains("Code: 500", error.ToString()));
    }

    [Fact]
    public void A_slow_server_stops_nobody()
    {
        using var menu = new MenuBed("Ada");
        menu.Residents.Bench.Line.Delay = TimeSpan.FromSeconds(1);
        Tour(
            menu,
            (name, page) =>
            {
                AwaitAnswers(menu);
                Assert.True(TryAgain(menu, page) == null && Said(menu).Length == 0, name);
            }
        );
    }

    [Fact]
    public void A_server_that_accepts_calls_but_never_answers_is_reported_once()
    {
        using var menu = new MenuBed("Ada");
        var line = menu.Residents.Bench.Line;
        var refusals = 0;
        // The callback serves as a hook here. It returns null, so the handshake is accepted, but
        // the line is dropped before an answer can be used. It runs on another thread, hence the
        // interlocked counter.
        line.Refuse = method =>
        {
            if (method == "protoHandshake")
            {
                line.HangUp();
                Interlocked.Increment(ref refusals);
            }
            return null;
        };
        line.HangUp();
        for (var attempt = 0; attempt < 3; attempt++)
        {
            AwaitNews(menu);
            // A second message that comes a little later would be caught by this pause.
            menu.Run(2);
            Assert.Single(Said(menu));
            // Read before the click, so that an attempt that starts immediately is counted too.
            var before = Volatile.Read(ref refusals);
            menu.Click(0, "Buttons/Positive");
            // The attempt takes place on another thread.
            menu.Until(() => Volatile.Read(ref refusals) > before, 60);
        }
        line.Refuse = _ => null;
        // The last attempt of the loop still fails, so its message has to be answered before the
        // working one can start.
        AwaitNews(menu);
        menu.Click(0, "Buttons/Positive");
        menu.Until(() => IsBack(menu), 60);
    }

    [Fact]
    public void Pages_that_lie_over_others_stay_open()
    {
        using var menu = new MenuBed("Ada");
        menu.Click(0, "Sidebar/Messages");
        menu.Click(0, "ChatController/Tabs/Everybody");
        menu.Until(() => menu[0].Do(() => ZenkGlobalChatService.Instance!.IsSubscribed));
        Suffer(menu);
        // The chat must still be open, and its subscription, which was lost with the connection,
        // must come back without a click.
        Assert.True(menu[0].Do(() => GlobalChatTabController.Instance!.IsOpened));
        menu.Until(() => menu[0].Do(() => ZenkGlobalChatService.Instance!.IsSubscribed));

        menu.Click(0, "Sidebar/Play");
        menu.Click(0, "Area/Start");
        menu.Click(0, "Rows/Row");
        menu.Run(0.5);
        menu.Click(0, "Escalation");
        Suffer(menu);
        // This button belongs to the page that was open before the outage, and the search starts
        // only if the chosen mode was kept as well.
        menu.Click(0, "Bar/Select");
        menu.Until(() => menu[0].Do(() => PlayController.Instance!.PlayButton.IsSearching));
    }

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
            // Compares the objects, not just the names, so a page that was closed and built anew
            // would fail.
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

        // Creates the conversation that appears as the first row of the list.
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
    public void What_was_chosen_during_it_is_stored_afterwards()
    {
        using var menu = new MenuBed("Ada");
        var line = menu.Residents.Bench.Line;
        line.HangUp();
        // The choice is made right after the line has dropped, before the client could reconnect.
        menu[0].Do(() => PlayController.Instance!.SetPlayOptions(new PlayOptions { GameMode = "ArmsRace" }));
        menu.Until(() => IsBack(menu), 60);
        // Reads through a new storage object instead of asking PlayController, which would know
        // the choice even if it had not been stored.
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
        // During a match the loss is not reported, because the match doesn't need the backend.
        Assert.Empty(Said(menu));

        // The backend returns during the match, and the client reconnects automatically.
        menu.Residents.Bench.Line.Mend();
        menu.Until(() => menu[0].Do(() => ZenkPlayerApi.Instance.IsConnectedAndReady), 60);
        menu.Residents.Bench.Line.Cut();
        menu.Run(1);
        // Back in the menu the backend is needed again, so the second loss is reported only now.
        menu[0].Do(() => GameManager.Instance.Leave(gameFinished: true));
        AwaitNews(menu);
        menu.Residents.Bench.Line.Mend();
        menu.Click(0, "Buttons/Positive");
        menu.Until(() => IsBack(menu), 60);
        menu.UntilInMenu(0);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Rewards_arrive_even_if_the_match_ends_during_it(bool isCut)
    {
        using var menu = new MenuBed("Ada", "Ben");
        // Puts Ada just below a new level, so that this match brings the reward that is awaited at
        // the end.
        menu.SetStats(0, new() { ["level_xp"] = 2999 });
        for (var i = 0; i < 2; i++)
            menu.Play(i, "DeathMatch");
        menu.Until(() => menu.IsInMatch(0) && menu.IsInMatch(1), 120);
        menu.Click(0, "Guards/Join");
        menu.Click(1, "Raiders/Join");
        menu.Until(() => menu.StateOf(0) == MatchStates.Playing, 120);
        var ada = menu.Residents.IdOf(0);
        // The balance at the backend, in contrast to the one that InventoryManager shows in the
        // client.
        float Coins() =>
            menu.Residents.Backend.Do(backend => backend.Belongings.GetMoney(ada).Single(amount => amount.CurrencyId == 101).Value);
        var before = Coins();
        // Longer frames make the wait cheap: 130 seconds take 1300 frames. Ada needs this time in
        // the match, and the next check confirms that the backend has counted it.
        menu.Residents.Bench.FrameTime = 0.1;
        menu.Run(130);
        Assert.InRange(menu.Residents.Backend.Do(backend => backend.PlayedTime.GetSince(ada, PlayedTime.UncountedKills)), 130, 600);

        var line = menu.Residents.Bench.Line;
        // Either nothing gets through, or everything is slow and just the call that grants rewards
        // fails. In the second case statistics can still be stored, which is checked further down.
        if (isCut)
            line.Cut();
        else
            (line.Delay, line.Refuse) = (TimeSpan.FromSeconds(1), method => method == "executeRecipe" ? 500 : null);
        menu[0].Do(() => ZenkPlayerStatsService.Instance!.SetIntStat("deathmatch_games_played", 3));
        menu[0].Do(() => PhotonNetwork.player.AddScore(10));
        var room = menu[0].Do(() => PhotonNetwork.room!.Name);
        var end = new Hashtable();
        end.SetRouteToGameStateId(MatchStates.Winners);
        menu[0].Do(() => PhotonNetwork.room!.SetCustomProperties(end));
        menu.Until(() => menu.StateOf(0) == MatchStates.NextMatch, 120);
        Assert.Empty(Said(menu));
        // No reward has been paid yet, so the coins that come later are due to the restored
        // connection.
        Assert.Equal(before, Coins());
        // Statistics are stored before the player leaves the results.
        if (!isCut)
            menu.Until(() => menu.Residents.Backend.Do(backend => backend.Stats.Get(ada, "deathmatch_games_played")) == 3);
        // Ada moves on to the next room while the backend is still failing. Only then is it
        // restored, so the reward has to outlive the match that it belongs to.
        menu.Until(() => menu[0].Do(() => PhotonNetwork.inRoom && PhotonNetwork.room!.Name != room), 120);

        line.Mend();
        line.Refuse = _ => null;
        // The reward for the new level, instead of those for the match.
        menu.Until(() => Coins() == before + 300, 120);
        // The client has to learn of the new balance too, without being asked to reload.
        menu.Until(() => menu[0].Do(() => InventoryManager.Instance.GetCoins()) == Coins());
        Assert.Empty(Said(menu));
    }

    [Fact]
    public void A_ranked_search_ends_with_one_message_and_can_be_started_again()
    {
        using var menu = new MenuBed("Ada");
        var line = menu.Residents.Bench.Line;
        menu.SetLevel(0, 6);
        menu[0].ForgivesErrors = true;
        bool IsSearching() => menu[0].Do(() => PlayController.Instance!.PlayButton.IsSearching);

        // Only the start of the search is refused, while the connection stays up. The next part
        // loses the whole connection during a running search.
        line.Refuse = method => method == "start" ? 500 : null;
        menu.Play(0, "Ranked");
        menu.Until(() => Said(menu).Length == 1);
        // Leaves time for a second message, which would break the next check.
        menu.Run(1);
        Assert.Single(Said(menu));
        Assert.False(IsSearching());
        menu.Click(0, "Buttons/Positive");

        line.Refuse = _ => null;
        menu.Play(0, "Ranked");
        menu.Until(IsSearching);
        menu.Run(2);
        line.Cut();
        AwaitNews(menu);
        menu.Run(2);
        Assert.Single(Said(menu));
        Assert.False(IsSearching());
        line.Mend();
        menu.Click(0, "Buttons/Positive");
        menu.Until(() => IsBack(menu), 60);
        // The failed searches must leave nothing behind that would keep a new one from starting.
        menu.Play(0, "Ranked");
        menu.Until(IsSearching);
    }
}
