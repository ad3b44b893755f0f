/*
 * Takes a player through the season page, its purchases and missions, the ranked reward and a
 * simulated year. The tests click through the real menu, move the bench's clock instead of
 * waiting, and compare what the labels show with what the event service reports. ComeBack stands
 * for a restart and is needed after long skips, when the session may have expired. The test of the
 * year carries its own day counter, which has to move together with the clock.
 */
using System.Text.Json;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Main.Season;
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk;
using Korvanth.Zenk.Accounts;
using Korvanth.Zenk.GameEvents;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Server;

namespace Korvanth.Vashmere.Tests.Menu;

public sealed class SeasonTests
{
    /// <summary>
    /// Belongs to the client in which it is evaluated, so it is read inside Do or in a call that
    /// Await runs there.
    /// </summary>
    private static GameEventManager Events => GameEventManager.Instance;

    private static void OpenSeason(MenuBed menu)
    {
        menu.Click(0, "PlayController/Season");
        menu.Until(() => menu[0].Do(() => BattlePassController.Instance!.IsOpened));
        menu.Run(0.5);
    }

    /// <summary>
    /// Whole label texts at this moment. Contains on the result therefore needs the exact text of a
    /// label, not a part of it.
    /// </summary>
    private static string[] Seen(MenuBed menu) => menu[0].Do(() => Scenes.FindAll<Label>().Select(label => label.Text).ToArray());

    /// <summary>Starts the game again.</summary>
    private static void ComeBack(MenuBed menu)
    {
        // Signs in before the scene is loaded, so that the new menu starts with a valid session.
        menu.Residents.SignIn(0);
        menu[0].Do(() => Scenes.Load("Main", additive: false));
        menu.Run(1);
        menu.UntilInMenu(0);
    }

    [Fact]
    public void The_gold_pass_and_levels_are_bought_on_the_seasons_page()
    {
        using var menu = new MenuBed("Ada");
        OpenSeason(menu);
        Assert.Contains("Buy Gold Pass", Seen(menu));
        menu.Click(0, "Progress/Buy");
        menu.Until(() => Seen(menu).Contains("Get levels"), 60);

        // The same button first sells the pass and then, once its label has changed, opens the
        // packs of levels. That is why the test waits for the new label in between.
        menu.Click(0, "Progress/Buy");
        menu.Click(0, "Content/Twenty");
        // The player starts at level 1, so twenty levels lead to 21 and ten more to 31. With nine
        // left, the two larger packs must be disabled.
        UntilLevel(21);
        menu.Click(0, "Content/Ten");
        UntilLevel(31);
        // Nine levels are left.
        menu[0]
            .Do(() =>
                Assert.Equal(
                    [true, true, false, false],
                    Scenes.FindAll<BattlePassBuyLevelView>().Select(pack => pack.GetComponent<Button>()!.Interactable)
                )
            );

        // The backend raises the level before the purchase is confirmed.
        void UntilLevel(int level)
        {
            // Both conditions are needed: the level alone would let the next click hit a dialog
            // that is still open.
            menu.Until(() => menu[0].Do(() => Events.GetCurrentLevel() == level && !Dialogs.AreOpen), 60);
            menu.Run(0.5);
        }
    }

    [Fact]
    public void A_mission_is_started_and_its_progress_shown_in_the_match()
    {
        using var menu = new MenuBed("Ada", "Ben");
        OpenSeason(menu);
        menu.Click(0, "Tabs/Missions");
        // Ada enters through her mission and Ben through the usual mode. They can only meet if the
        // mission leads to the same mode.
        menu.Click(0, "Row/Play");
        menu.Run(0.5);
        menu.Click(0, "Rows/Row");
        menu.Play(1, "DeathMatch");
        menu.Until(() => menu.IsInMatch(0) && menu.IsInMatch(1), 120);
        menu.Until(() => Seen(menu).Contains("Get 150 kills in Team Deathmatch"), 30);
    }

    [Fact]
    public void The_reward_of_a_ranked_season_is_shown_until_it_is_confirmed()
    {
        using var menu = new MenuBed("Ada");
        // Gives the player a best rank, so that there is something to reward when the season has
        // changed after 91 days.
        menu.SetStats(0, new() { ["ranked_best_rank"] = 8 });
        menu.Residents.Bench.Skip(TimeSpan.FromDays(91));
        ComeBack(menu);
        menu.Until(() => Seen(menu).Contains("The season \"Four Years\" is on. Good luck!"));
        // The reward was not confirmed at the first start, so it has to appear again here.
        // Otherwise the click below finds no button.
        ComeBack(menu);
        menu.Click(0, "Foot/Ok");
        menu.Until(() => menu[0].Do(() => InspectController.Instance!.IsOpened));
        ComeBack(menu);
        // Gives the dialog time to open, so that its absence means something.
        menu.Run(2);
        menu[0].Do(() => Assert.False(SeasonRewardDialog.Instance!.IsOpened));
    }

    [Fact]
    public void For_a_whole_year_there_are_missions_and_no_reward_is_given_twice()
    {
        using var menu = new MenuBed("Ada");
        menu.SetLevel(0, 30);
        var (ada, day) = (menu.Residents.IdOf(0), 1);
        // The days are counted from 1, and each step skips only the difference to the last. They
        // include both sides of the change from day 56 to 57, where the event starts over.
        foreach (var next in (int[])[2, 7, 8, 56, 57, 91, 113, 181, 271, 365])
        {
            // The ban takes ten days and adds them to the counter. Day 91 becomes 101, and the
            // skip below covers the remaining 12.
            if (next == 113)
                BeBanned(days: 10);
            menu.Residents.Bench.Skip(TimeSpan.FromDays(next - day));
            day = next;
            // The menu notices the new day by itself.
            menu.Run(1);
            // An event has 56 days and then begins again at 1. Day 56 gives 55 % 56 + 1 = 56, day
            // 57 gives 1, and day 365 gives 29.
            menu.Until(
                () => menu[0].Do(() => ZenkPlayerApi.Instance.IsConnectedAndReady && Events.GetCurrentDay() == (day - 1) % 56 + 1),
                200
            );
            menu.UntilInMenu(0);
            // Taken before the backend repeats its welcome. Any reward given a second time would
            // change the coins or the list of items.
            var before = Belongings();
            // The backend does this at every sign-in.
            menu.Residents.Backend.Do(backend =>
            {
                backend.Players.Welcome(ada);
                return 0;
            });
            Assert.Equal(before, Belongings());

            OpenSeason(menu);
            menu[0]
                .Do(() =>
                {
                    Assert.Equal(10, Scenes.FindAll<BattlePassLevelView>().Length);
                });
            menu.Click(0, "Tabs/Missions");
            menu.Run(0.3);
            menu[0].Do(() => Assert.Equal(9, Scenes.FindAll<BattlePassMissionView>().Length));
            // Points are read before the challenge is completed, since it must add exactly 100 to
            // them.
            var (challenge, points) = menu[0].Do(() => (Events.GetDailyChallenges()[0], Events.GetPoints()));
            menu.Residents.Bench.HavePlayed();
            menu.Residents.Await(0, () => Complete(challenge));
            menu[0].Do(() => Assert.Equal(points + 100, Events.GetPoints()));
            menu.Click(0, "Front/Back");
            menu.Run(0.5);

            // Every ban from ranked matches is over by the next visit.
            Assert.False(IsBannedFromRanked());
            // Twelve hours are shorter than the smallest step of one day, so the ban is active now
            // and gone at the next visit.
            var until = menu.Residents.Bench.Clock.GetUtcNow().AddHours(12).ToUnixTimeSeconds();
            menu.SetStats(0, new() { ["ranked_banned_until"] = (int)until });
            Assert.True(IsBannedFromRanked());
        }

        // Reads the ban from the menu and also asserts that the select button agrees with the
        // message. It ends by going back, so that the next visit starts from the menu again.
        bool IsBannedFromRanked()
        {
            menu.Click(0, "Area/Start");
            menu.Run(0.5);
            // The region is only asked for while none has been chosen, so later visits may go
            // straight to the modes.
            if (menu[0].Find<RegionSelectController>() != null)
                menu.Click(0, "Rows/Row");
            menu.Run(0.5);
            var isBanned = Seen(menu).Contains("You left a match.");
            menu.Click(0, "Modes/List/Ranked");
            menu.Run(0.3);
            menu[0]
                .Do(() =>
                    Assert.Equal(
                        !isBanned,
                        Scenes.FindFirst<GameModeSelectController>()!.Transform.Find("Bar/Select")!.GetComponent<Button>()!.Interactable
                    )
                );
            menu.Click(0, "GameModeSelectController/Back");
            menu.Run(0.5);
            return isBanned;
        }

        void BeBanned(int days)
        {
            // A sign-in is valid for a month only.
            ComeBack(menu);
            menu.Residents.Backend.Do(backend =>
            {
                var until = menu.Residents.Bench.Clock.GetUtcNow().AddDays(days);
                var settings = backend.Settings with { Bans = [new Ban(backend.Players.Get(ada).Uid, until, "Wallhack", 7)] };
                // The ban reaches the backend only through its settings file. The player is
                // connected at this time, so the test waits for the dialog that throws them out.
                PrivateFile.Write(backend.Options.SettingsPath, JsonSerializer.Serialize(settings));
                return 0;
            });
            menu[0].Expect("PlayerIsBanned");
            menu.Until(() => menu[0].Do(() => Scenes.FindFirst<Dialog>()?.GetComponentsInChildren<Button>().Length > 0), 60);
            Assert.False(menu[0].Do(() => ZenkPlayerApi.Instance.IsConnectedAndReady));
            // Skips exactly the length of the ban, after which signing in must work again.
            menu.Residents.Bench.Skip(TimeSpan.FromDays(days));
            day += days;
            ComeBack(menu);
        }

        Task Complete(ZenkGameChallenge challenge) =>
            ZenkGameEventService.Instance!.SetGameChallengeProgressAsync(Events.GetGameEvent().Id, challenge.Id, challenge.TargetPoints);

        string Belongings()
        {
            // Loads the inventory from the backend first, because the client's own copy would not
            // show a gift made there. The ids are sorted, so only content matters and not order,
            // and an item owned twice appears twice.
            menu.Residents.Await(0, () => ZenkApi.Async(ZenkInventoryService.Instance!.Load));
            return menu[0]
                .Do(() =>
                    $"{InventoryManager.Instance.GetCoins()} {string.Join(' ', InventoryManager.Instance.GetItems().Select(item => item.DefinitionId).Order())}"
                );
        }
    }
}
