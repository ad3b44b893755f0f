/*
 * Drives the menu with one or two simulated players and checks the way from the play button into a
 * match and back, including team choice, ranked acceptance, surrender, lost connections and
 * rejoining. A test builds a MenuBed, presses buttons by their path with Click or Play, and lets
 * time pass with Run or Until. Code that needs a player's singletons goes through menu[i].Do, so
 * that it runs as that player. The waits between the presses matter, because a click needs the
 * page or dialog that the step before it has opened. Where a ranked match needs more players than
 * the test has, RankedBots records what the backend asks for and the test supplies a bot.
 */
using System.Collections.Concurrent;
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Game.UI.TeamSelect;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Practice;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Workshop;
using Korvanth.Zenk;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Server;

namespace Korvanth.Vashmere.Tests.Menu;

public sealed class PlayTests
{
    /// <summary>
    /// Player 0 leaves with the button of the team selection and player 1 with Escape, so both ways
    /// out are used in every round. Both then confirm the same kind of dialog.
    /// </summary>
    [Fact]
    public void Matches_can_be_started_and_left_repeatedly()
    {
        using var menu = new MenuBed("Ada", "Ben");
        var remains = new List<string>();
        for (var round = 0; round < 4; round++)
        {
            for (var i = 0; i < 2; i++)
                menu.Play(i, "DeathMatch");
            menu.Until(() => menu.IsInMatch(0) && menu.IsInMatch(1), 120);
            menu[0].Do(() => Assert.Equal(2, PhotonNetwork.playerList.Length));
            // Players can still change their mind when they are asked for their team.
            menu.Click(0, "TeamSelectHud/Leave");
            // Escape must not come before the team selection is visible for player 1, or it would
            // not reach the screen that is to be left.
            menu.Until(() => menu[1].Do(() => TeamSelectHud.Instance is { IsVisible: true }));
            menu[1].Input.Tap(Key.Escape);
            for (var i = 0; i < 2; i++)
                menu.Click(i, "Buttons/Positive");
            for (var i = 0; i < 2; i++)
                menu.UntilInMenu(i);
            menu.Run(1);
            remains.Add(menu.Remains(0));
        }
        // Compares the second round with the fourth. The first is left out, so that what stays
        // behind once does not count, while anything that grows with each further match makes the
        // texts differ.
        Assert.Equal(remains[1], remains[^1]);
    }

    [Fact]
    public void A_winter_match_begins_after_its_film()
    {
        using var menu = new MenuBed("Ada", "Ben");
        // The numbers are how long the film must at least nearly last: it still has to be there
        // after 16 - 3 = 13 seconds in the first match, and after 7 - 3 = 4 seconds in the second,
        // which may show a shorter one.
        foreach (var seconds in (int[])[16, 7])
        {
            for (var i = 0; i < 2; i++)
            {
                menu.Click(i, "Area/Start");
                menu.Run(0.5);
                // The list of regions does not have to appear, so it is answered only if it has
                // opened within the half second before.
                if (menu[i].Find<RegionSelectController>() != null)
                    menu.Click(i, "Rows/Row");
                menu.Click(i, "More/Open");
                menu.Click(i, "Modes/WinterHat");
                menu.Click(i, "Bar/Select");
            }
            menu.Until(() => menu[0].Find<CutSceneManager>() != null, 60);
            menu.Run(seconds - 3);
            Assert.NotNull(menu[0].Find<CutSceneManager>());
            menu.Until(() => menu.IsInMatch(0) && menu.IsInMatch(1), 60);
            menu[0].Do(() => Assert.Equal(("WinterHat", 2), (GameController.Instance.GetGameMode(), PhotonNetwork.playerList.Length)));
            for (var i = 0; i < 2; i++)
                menu[i].Do(() => GameManager.Instance.Leave(gameFinished: true));
            for (var i = 0; i < 2; i++)
                menu.UntilInMenu(i);
        }
    }

    [Fact]
    public void A_ranked_match_is_accepted_left_rejoined_and_abandoned()
    {
        using var menu = new MenuBed("Ada", "Ben");
        // The tests here bring a player to level 6 before they play Ranked.
        for (var i = 0; i < 2; i++)
        {
            menu.SetLevel(i, 6);
            menu.Play(i, "Ranked", region: 1);
        }
        // Accepting needs a loop of its own, because the match for two is only found once both are
        // searching.
        for (var i = 0; i < 2; i++)
            menu.Click(i, "Card/Accept");
        menu.Until(() => menu.IsInMatch(0) && menu.IsInMatch(1), 120);

        // With gameFinished false the match stays open for the player, which is why the menu then
        // offers ComeBack/Return and ComeBack/GiveUp.
        menu[0].Do(() => GameManager.Instance.Leave(gameFinished: false));
        menu.UntilInMenu(0);
        menu.Click(0, "ComeBack/Return");
        menu.Until(() => menu.IsInMatch(0), 120);
        menu[0].Do(() => Assert.Equal(2, PhotonNetwork.playerList.Length));

        menu[0].Do(() => GameManager.Instance.Leave(gameFinished: false));
        menu.UntilInMenu(0);
        menu.Click(0, "ComeBack/GiveUp");
        // Giving up takes effect in steps: first the profile shows the limit, then the normal play
        // button returns. Only after both is it certain that CanRejoin has had the chance to
        // change.
        menu.Until(() => menu[0].Do(() => RankedProfileManager.Instance.IsNowBeforeLimit), 20);
        menu.Until(() => menu[0].Find<SoloPlayButton>() != null);
        menu[0].Do(() => Assert.False(RankedMatchmakingController.Instance.CanRejoin()));
    }

    [Fact]
    public void A_match_that_is_surrendered_at_once_does_not_pay_what_an_earlier_one_has_left()
    {
        using var menu = new MenuBed("Ada", "Ben");
        menu.SetLevel(1, 6);
        // In the first match, Ada reaches a new level. She gets the reward for that instead of those for the match.
        menu.SetStats(0, new() { ["level_id"] = 6, ["level_xp"] = menu[0].Do(() => ProfileManager.Instance.GetLevelUpXp(6)) });
        var before = Coins(0);
        PlayRanked(secondsInRound: 60);
        // Exactly the 300 for the level. If the rewards for the match were added as well, the sum
        // would be higher.
        Assert.Equal(before + 300, Coins(0));
        var afterwards = (Coins(0), Coins(1));
        // Surrendered as soon as the round is playing, so nothing has been earned. If results of
        // the first match were still kept somewhere, they would be paid now and change one of the
        // two balances.
        PlayRanked(secondsInRound: 0);
        Assert.Equal(afterwards, (Coins(0), Coins(1)));

        float Coins(int i) => menu[i].Do(() => InventoryManager.Instance.GetCoins());

        void PlayRanked(double secondsInRound)
        {
            for (var i = 0; i < 2; i++)
                menu.Play(i, "Ranked", region: 1);
            for (var i = 0; i < 2; i++)
                menu.Click(i, "Card/Accept");
            menu.Until(() => menu.IsInMatch(0) && menu.IsInMatch(1), 120);
            // Longer frames make the long wait cheap: 60 seconds take 600 frames instead of 3600.
            // The value is put back at the end, because the second call uses the same bench.
            menu.Residents.Bench.FrameTime = 0.1;
            menu.Until(() => menu.StateOf(0) == MatchStates.RoundPlaying, 200);
            menu.Run(secondsInRound);
            // Ada's vote alone has to be enough, as Ben does nothing and both are then expected in
            // the menu.
            menu[0].Do(() => VotingManager.Instance.StartVoting(VoteType.GiveUp, ""));
            for (var i = 0; i < 2; i++)
                menu.UntilInMenu(i);
            menu.Residents.Bench.FrameTime = 1 / 60.0;
        }
    }

    [Fact]
    public void Who_has_no_connection_when_a_match_ends_gets_what_it_has_brought_when_they_are_back()
    {
        using var menu = new MenuBed("Ada", "Ben");
        // The reward awaited at the end is the one for a new level, so this value has to lie
        // within one match's gain of the next level.
        menu.SetStats(1, new() { ["level_xp"] = 2999 });
        for (var i = 0; i < 2; i++)
            menu.Play(i, "DeathMatch");
        menu.Until(() => menu.IsInMatch(0) && menu.IsInMatch(1), 120);
        menu.Click(0, "Guards/Join");
        menu.Click(1, "Raiders/Join");
        menu.Until(() => menu.StateOf(1) == MatchStates.Playing, 120);
        var before = Coins();
        menu.Residents.Bench.FrameTime = 0.1;
        menu.Run(130);
        menu[1].Do(() => PhotonNetwork.player.AddScore(10));
        // Player 0 ends the match by writing the state into the properties of the room, instead of
        // playing until somebody has won. Player 1 learns of it through the room, as in a normal
        // match.
        var end = new Hashtable();
        end.SetRouteToGameStateId(MatchStates.Winners);
        menu[0].Do(() => PhotonNetwork.room!.SetCustomProperties(end));
        menu.Until(() => menu.StateOf(1) == MatchStates.Statistics, 30);
        menu.Run(8);
        // The cable is pulled only after the statistics have been reached, so the match has ended
        // for player 1 but the connection is missing afterwards. The state must still move on to
        // LevelVoting.
        Bench.PullCable(menu[1].Do(() => PhotonNetwork.Client));
        menu.Until(() => menu.StateOf(1) == MatchStates.LevelVoting, 30);
        // The reward for the new level.
        menu.Until(() => Coins() == before + 300, 20);

        float Coins() => menu[1].Do(() => InventoryManager.Instance.GetCoins());
    }

    [Fact]
    public void A_bot_that_has_served_a_ranked_match_serves_the_next_one()
    {
        var bots = new RankedBots();
        // The bench is made by hand because the options of its backend have to be set before the
        // menu is built on it. With a team size of 1, a single bot completes the match. Client 0
        // is Ada, client 1 is replaced by a new bot for each match.
        var bench = new Bench(2)
        {
            FrameTime = 1 / 30.0,
            SetUpBackend = options => options with { PracticePlayers = bots, RankedTeamSize = 1 },
        };
        bench[0].Do(Recipes.Open);
        using var menu = new MenuBed(new Residents(bench, "Ada"), players: 1);
        menu.SetLevel(0, 6);
        // The path is the same in both rounds, so the second bot is given the account file that
        // the first one was given.
        var account = Path.Combine(menu[0].App.DataFolder, "1.pem");
        for (var match = 1; match <= 2; match++)
        {
            // A request left from the match before would otherwise end the wait below at once, and
            // a bot would join too early.
            bots.Wanted.Clear();
            menu.Play(0, "Ranked");
            menu.Until(() => bots.Wanted.TryDequeue(out _), 30);
            var hasLeft = false;
            var client = bench.Replace(1);
            bots.Last = client.Do(() =>
            {
                Recipes.Open();
                (Quality.MaxLod, EmbeddedRooms.Port) = (3, bench.RoomPort);
                var settings = new ZenkSettings
                {
                    GameId = "vashmere",
                    Key = bench.Backend.Settings.Key,
                    Iv = bench.Backend.Settings.Iv,
                    ServerKey = bench.Backend.Identity.PublicKey,
                    Port = bench.Backend.Port,
                };
                // Profile and Levels are filled by PlayersWanted, so the bot can only be made
                // after the request has been taken from the queue.
                var bot = new RankedPracticePlayer(settings, account, bots.Profile, bots.Levels);
                // The task is not awaited, because the match only goes on while the test runs the
                // bench. The callback tells when the bot is gone.
                _ = bot.Join(() => hasLeft = true);
                return bot;
            });
            menu.Click(0, "Card/Accept");
            menu.Until(() => menu.StateOf(0) == MatchStates.RoundPlaying, 200);
            // A name of its own, not "Player" and a number.
            menu[0]
                .Do(() =>
                    Assert.Equal(Assets.Lines("tables/rivals.csv")[1], PhotonNetwork.playerList.Single(player => !player.IsLocal).NickName)
                );
            menu[0].Do(() => VotingManager.Instance.StartVoting(VoteType.GiveUp, ""));
            // The bot has to be out before the next round replaces its client.
            menu.Until(() => hasLeft, 60);
            menu.UntilInMenu(0);
        }
    }

    /// <summary>
    /// Stands between backend and test: it notes the latest request and tells the backend which
    /// player is the bot.
    /// </summary>
    private sealed class RankedBots : IPracticePlayers
    {
        public ConcurrentQueue<int> Wanted { get; } = [];
        public string Profile { get; private set; } = "";
        public string[] Levels { get; private set; } = [];
        public RankedPracticePlayer? Last { get; set; }

        public void PlayersWanted(string profile, string[] conditions, int count)
        {
            (Profile, Levels) = (profile, conditions);
            // Queued last, so that whoever takes the count finds the matching Profile and Levels.
            Wanted.Enqueue(count);
        }

        /// <summary>
        /// Knows just the latest bot. Before there is one, Last is null and no player id matches.
        /// </summary>
        public bool IsPractice(string playerId) => Last?.Id == playerId;

        public void PersonWanted(string room, PracticeAccount person) { }

        public void MatchWanted(PracticeAccount person) { }
    }

    [Fact]
    public void Cancelling_a_search_resets_the_play_button()
    {
        using var menu = new MenuBed("Ada");
        menu.Play(0, "Defuse");
        menu.Until(() => menu[0].Do(() => PlayController.Instance!.PlayButton.IsSearching));
        // The same button starts and cancels, so the search must have begun before this click, or
        // it would not be a cancellation.
        menu.Click(0, "Area/Start");
        menu.Until(() => !menu[0].Do(() => PlayController.Instance!.PlayButton.IsSearching), 30);
        menu[0].Do(() => Assert.Empty(Scenes.FindAll<Dialog>()));

        // The search can also end while another page is open.
        menu.SetLevel(0, 6);
        menu.Play(0, "Ranked");
        menu.Until(() => LookOfSearch() == 1);
        menu.Click(0, "Sidebar/Inventory");
        // Cancelled in code, since the play page is covered by the inventory and its button cannot
        // be pressed.
        menu[0].Do(MatchSearch.Cancel);
        menu.Until(() => !menu[0].Do(() => PlayController.Instance!.PlayButton.IsSearching), 30);
        menu.Click(0, "Sidebar/Play");
        menu.Until(() => LookOfSearch() == 0);

        // Reads how visible the search display is. Comparing with exactly 1 and 0 waits until it
        // is fully shown or fully gone, which IsSearching alone does not tell.
        float LookOfSearch() =>
            menu[0].Do(() => PlayController.Instance!.PlayButton.Transform.Find("Area/Start/Search")!.GetComponent<CanvasGroup>()!.Alpha);
    }

    /// <param name="noted">Seconds since the match was found.</param>
    /// <param name="started">Seconds since the start of the open match at the backend. 0 if there is none.</param>
    [Theory]
    [InlineData(160, 0, true, false)]
    [InlineData(161, 0, false, false)]
    [InlineData(-5, 0, false, false)]
    [InlineData(100, 90, true, true)]
    [InlineData(7000, 6900, true, true)]
    [InlineData(7300, 7201, false, false)]
    // The computer's clock is two hours ahead, or was when the match was found.
    [InlineData(1000, 8100, true, true)]
    [InlineData(-6200, 900, true, true)]
    public void A_ranked_match_can_be_rejoined_while_it_can_still_be_running(int noted, int started, bool canRejoin, bool canAbandon)
    {
        using var menu = new MenuBed("Ada");
        menu.SetLevel(0, 6);
        var now = menu[0].Do(TimeUtils.GetUnixTimeSeconds);
        // With started at 900, the backend's match began 900 seconds before now. With 0 the stats
        // are left alone, so there is no open match.
        if (started > 0)
            menu.SetStats(0, new() { ["ranked_last_match_status"] = 1, ["ranked_last_match_start_time"] = (int)now - started });
        menu[0]
            .Do(() =>
            {
                var ranked = RankedMatchmakingController.Instance;
                // A negative value puts the time into the future: -5 means that the match was
                // noted five seconds from now. Without an open match this is refused, with one it
                // is not.
                ranked.SetRejoinOptions(
                    new RejoinOptions { NotedAt = TimeUtils.GetUnixTimeSeconds() - noted, RoomName = "RankedDefuse_1" }
                );
                Assert.Equal((canRejoin, canAbandon), (ranked.CanRejoin(), ranked.CanAbandon()));
            });
    }

    [Fact]
    public void PLAY_comes_back_when_the_match_to_return_to_is_over()
    {
        using var menu = new MenuBed("Ada");
        menu[0]
            .Do(() =>
            {
                // 155 seconds is five short of the 160 at which the cases above still allow
                // rejoining without an open match. So the button to reconnect is there at first
                // and has to vanish by itself soon after.
                var match = new RejoinOptions { NotedAt = TimeUtils.GetUnixTimeSeconds() - 155, RoomName = "ClanRankedDefuse_1" };
                match.IsClanRanked = true;
                RankedMatchmakingController.Instance.SetRejoinOptions(match);
                PlayController.Instance!.UpdateRankedState();
            });
        Assert.NotNull(menu[0].Find<ReconnectButton>());
        menu.Until(() => menu[0].Find<ReconnectButton>() == null && menu[0].Find<SoloPlayButton>() != null);
    }

    [Fact]
    public void Maps_can_only_be_chosen_for_matches_among_friends()
    {
        using var menu = new MenuBed("Ada");
        Assert.Equal("DeathMatch on MerryYard, SaltPans", Choose(ZenkLobby.LobbyType.FriendsOnly, "DeathMatch", "Merry Yard", "Salt Pans"));
        Assert.Equal("DeathMatch on ", Choose(ZenkLobby.LobbyType.Public, "DeathMatch"));
        Assert.Empty(menu[0].Do(() => Scenes.FindAll<LevelSelectItemView>()));

        // Picks a mode and maps as a player does and returns the choice as text. The maps are
        // sorted, so the order of the clicks does not matter, and without maps the text ends after
        // "on ".
        string Choose(ZenkLobby.LobbyType type, string mode, params string[] levels)
        {
            PlayOptions? chosen = null;
            menu[0]
                .Do(() => GameModeSelectController.Instance!.Open("Select", type, null, options => chosen = options, hideTraining: true));
            menu.Click(0, mode);
            // The list of maps must be there exactly when the caller wants to choose some.
            Assert.Equal(levels.Length > 0, menu[0].Do(() => Scenes.FindAll<LevelSelectItemView>().Any()));
            foreach (var level in levels)
                menu.ClickText(0, level);
            menu.Click(0, "Bar/Select");
            menu.Until(() => chosen != null);
            return $"{chosen!.GameMode} on {string.Join(", ", chosen.Levels.Order())}";
        }
    }
}
