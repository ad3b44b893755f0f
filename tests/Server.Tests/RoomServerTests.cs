/*
 * Checks what the backend makes of the things that room servers tell it: finished matches,
 * statistics, clans and the room a player is in. Each test builds its own Town, signs residents
 * in, passes a report or values to a MatchBackend as a room server would, and then asks through a
 * resident's services and events what the player gets to see. Refusal turns a call into its error
 * code, and 0 means that the call succeeded. Report dates matches by the machine's time, whereas
 * Town.Clock.Skip only shifts the backend's clock. Many asserts use up a reward or an event, so
 * their order matters.
 */
using Korvanth.Rooms.Match;
using Korvanth.Zenk.Server.RoomServer;
using static Korvanth.Zenk.Server.Tests.Resident;

namespace Korvanth.Zenk.Server.Tests;

public class RoomServerTests
{
    /// <summary>
    /// The same report is sent twice, as a room server might after a lost answer. The single entry
    /// in the list of matches and the refused recipes at the end show that the second one added
    /// nothing.
    /// </summary>
    [Fact]
    public async Task A_finished_match_is_stored_and_rewarded_once()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        // This player has no account in the town. The match must be stored and ada rewarded all
        // the same.
        var guest = new ReportedPlayer("guest-1", "Guest", new() { ["Team"] = 2, ["Kills"] = 1 });
        var report = Report("m1", minutes: 12, ada);
        report = report with { Players = [.. report.Players, guest] };

        Assert.Equal("m1", await town.Server.MatchBackend.FinishMatch(report));
        await town.Server.MatchBackend.FinishMatch(report);

        Assert.Equal("m1", ada.Hears<OnMatchFinishedEvent>("OnMatchFinished").Match.MatchId);
        var matches = ada.Call<IMatchesRemoteService>();
        Assert.Equal(
            "Saltgate",
            matches.GetCurrentPlayerLastMatch(new(), default).PlayerMatch.Properties.Single(p => p.Name == "LevelName").StringValue
        );
        // Single fails on two entries as well as on none, so it also catches a match that was
        // stored twice.
        Assert.Single(
            matches
                .GetPlayerMatches(
                    new()
                    {
                        PlayerId = ada.Id,
                        Offset = new Offset { Length = 10 },
                    },
                    default
                )
                .Matches
        );
        // The first claim pays 150. The claims after it expect 3405, the code for a recipe that
        // the player has not earned.
        Assert.Equal(150, ada.Inventory.ExecuteRecipe("RECIPE_GOOD_GAME_1", [], [], default).Currencies.Single().Value);
        Assert.Equal(3405, Refusal(() => ada.Inventory.ExecuteRecipe("RECIPE_GOOD_GAME_2", [], [], default)));
        Assert.Equal(3405, Refusal(() => ada.Inventory.ExecuteRecipe("RECIPE_DROP_IN_GAME_RANKED", [], [], default)));
        // The drop is still refused when the backend's clock has moved 16 minutes on, so waiting
        // alone doesn't earn it.
        town.Clock.Skip(TimeSpan.FromMinutes(16));
        Assert.Equal(3405, Refusal(() => ada.Inventory.ExecuteRecipe("RECIPE_DROP_IN_GAME", [], [], default)));
    }

    /// <summary>
    /// Eight matches of three minutes are reported at once. They all claim nearly the same three
    /// minutes, although together they would take 24, so ada must get fewer than eight rewards. The
    /// test expects 5 for her and none for bo, who left each match.
    /// </summary>
    [Fact]
    public async Task A_player_is_only_rewarded_for_matches_that_one_person_can_play()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        // Claims until the backend refuses and counts the successes. This uses the rewards up, so
        // it can be called only once per player for a meaningful number.
        int CountRewards(Resident player)
        {
            var count = 0;
            while (Refusal(() => player.Inventory.ExecuteRecipe("RECIPE_GOOD_GAME_1", [], [], default)) == 0)
                count++;
            return count;
        }

        for (var i = 0; i < 8; i++)
        {
            var report = Report("m" + i, minutes: 3, ada, bo);
            // Report keeps the order of its arguments, so index 1 is bo. Every player has a
            // dictionary of their own, and the change doesn't touch ada.
            report.Players[1].Properties["Status"] = (int)LeavingStatus.Left;
            await town.Server.MatchBackend.FinishMatch(report);
        }

        Assert.Equal((5, 0), (CountRewards(ada), CountRewards(bo)));
    }

    /// <summary>
    /// The client reports its own level and experience, but the backend only accepts as much as the
    /// finished matches allow. The asserts read the values back after each report to see what was
    /// left of it.
    /// </summary>
    [Fact]
    public async Task Experience_comes_from_matches()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        var stats = ada.Call<IPlayerStatsRemoteService>();
        // Asks the backend anew on each call, so it returns what was stored and not what the
        // client sent. A name that is missing or occurs twice makes Single throw.
        int Get(string name) => stats.GetStats(default).Stat.Single(stat => stat.Name == name).IntValue;
        void Store(int level, int xp) =>
            stats.StoreStats([new() { Name = "level_id", StoreInt = level }, new() { Name = "level_xp", StoreInt = xp }], [], default);

        Store(50, 0);
        Assert.Equal((0, 0), (Get("level_id"), Get("level_xp")));
        // A match of one minute earns nothing: level 50 is cut to level 0 with 0 experience, just
        // as it was without a match.
        await town.Server.MatchBackend.FinishMatch(Report("m0", minutes: 1, ada));
        Store(50, 0);
        Assert.Equal((0, 0), (Get("level_id"), Get("level_xp")));
        // Three minutes are enough. A report of 1500 is taken as it is, and the following one of
        // level 1 is cut to 2000 experience at level 0, which is all that this match allows.
        await town.Server.MatchBackend.FinishMatch(Report("m1", minutes: 3, ada));
        Store(0, 1500);
        Assert.Equal((0, 1500), (Get("level_id"), Get("level_xp")));
        Store(1, 0);
        Assert.Equal((0, 2000), (Get("level_id"), Get("level_xp")));
        await town.Server.MatchBackend.FinishMatch(Report("m2", minutes: 3, ada));
        // Returns 0 if the reward was paid and the error code otherwise. A successful call uses
        // the reward up.
        int ClaimLevel() => Refusal(() => ada.Inventory.ExecuteRecipe("RECIPE_DROP_ON_LVL", [], [], default));
        Assert.Equal(3405, ClaimLevel());
        // Level 4 is again more than the matches allow. If the second match is worth 2000 like the
        // first, the sum is 4000, and the expected level 1 with 1000 left means that level 0 takes
        // 3000.
        Store(4, 0);
        Assert.Equal((1, 1000), (Get("level_id"), Get("level_xp")));
        // The reward waits until the player returns, and nobody gets it again for the same level.
        town.Clock.Skip(TimeSpan.FromDays(1));
        ada.SignInAgain();
        // Get and Store capture the variable and not its value, so this assignment makes them use
        // the service of the new sign-in too.
        stats = ada.Call<IPlayerStatsRemoteService>();
        // The elements of a tuple are evaluated from left to right: the first claim is paid, and
        // the second is refused.
        Assert.Equal((0, 3405), (ClaimLevel(), ClaimLevel()));
        // Reporting level 0 and then level 1 again must not bring the reward for level 1 back.
        Store(0, 0);
        await town.Server.MatchBackend.FinishMatch(Report("m3", minutes: 3, ada));
        Store(1, 2000);
        Assert.Equal((1, 2000, 3405), (Get("level_id"), Get("level_xp"), ClaimLevel()));
        // A client may not store its own rating, which only arrives through MatchBackend in the
        // other tests. A name like luck is refused with a different code.
        Assert.Equal(2302, Refusal(() => stats.StoreStats([new() { Name = "ranked_current_mmr", StoreInt = 9000 }], [], default)));
        Assert.Equal(2301, Refusal(() => stats.StoreStats([new() { Name = "luck", StoreInt = 1 }], [], default)));
    }

    [Fact]
    public async Task Friends_see_where_a_player_plays()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        ada.Friends.SendFriendRequest(bo.Id, default);
        bo.Friends.AcceptFriendRequest(ada.Id, default);
        var rooms = town.Server.MatchBackend;

        Assert.Equal(ada.Id, (await rooms.Authenticate(ada.Ticket))!.Id);
        Assert.Null(await rooms.Authenticate("forged"));
        // With a running clock, the time that the calls take would be added to the hour, and the
        // comparison with exactly 3600 seconds could fail.
        town.Clock.IsRunning = false;
        await rooms.SetRoom(ada.Id, new PlayerRoom("local", "Defuse_1", "1.0"));
        // The status is the second value of the event, hence the index 1.
        Assert.Equal("Defuse_1", ((PlayerStatus)bo.Hears("onPlayerStatusChanged")[1]!).PlayInGame.PhotonGame.RoomId);
        town.Clock.Skip(TimeSpan.FromHours(1));
        Assert.Equal(3600, ada.Player.GetCurrentPlayer(default).TimeInGame);
        // Null means that the player has left the room. The hour that follows must not count, so
        // the time stays at 3600.
        await rooms.SetRoom(ada.Id, null);
        town.Clock.Skip(TimeSpan.FromHours(1));
        Assert.Equal(3600, ada.Player.GetCurrentPlayer(default).TimeInGame);

        // Statistics from a room server reach the player as an event and can be read back at once
        // by their names.
        await rooms.StoreStats([new(ada.Id, new() { ["ranked_rank"] = 3 })]);
        Assert.Equal(3, ada.Hears<PlayerStat[]>("onStatsUpdated").Single().IntValue);
        Assert.Equal(3, (await rooms.GetStats([ada.Id], ["ranked_rank"])).Single().Values["ranked_rank"]);
    }

    [Fact]
    public async Task Players_who_leave_the_game_open_for_weeks_can_still_play()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        town.Clock.Skip(TimeSpan.FromDays(31));
        // Every sign-in removes all expired tickets.
        town.SignIn("bo");
        // The ticket must outlive the 31 days because ada has been signed in all the time. If it
        // were gone, the result would be null, and the comparison with her id would fail.
        Assert.Equal(ada.Id, (await town.Server.MatchBackend.Authenticate(ada.Ticket))?.Id);
    }

    /// <summary>
    /// After 91 days the next sign-in finds a new season. The rating falls from 1500 to 1250, the
    /// rank becomes -1, the best rank 9 moves to the history, and the played matches start at 0
    /// again.
    /// </summary>
    [Fact]
    public async Task A_season_ends_with_a_charm_and_a_reduced_rating()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        await town.Server.MatchBackend.StoreStats([
            new(
                ada.Id,
                new()
                {
                    ["ranked_current_mmr"] = 1500,
                    ["ranked_rank"] = 6,
                    ["ranked_best_rank"] = 9,
                    ["ranked_played_matches"] = 20,
                }
            ),
        ]);

        town.Clock.Skip(TimeSpan.FromDays(91));
        ada.SignInAgain();

        var stats = ada.Call<IPlayerStatsRemoteService>().GetStats(default);
        // Takes the list as a parameter because it reads both the current season and the one
        // before.
        int Get(IEnumerable<PlayerStat> all, string name) => all.Single(stat => stat.Name == name).IntValue;
        Assert.Equal("SEASON_02", stats.SeasonId);
        Assert.Equal(
            (1250, -1, 9, 0),
            (
                Get(stats.Stat, "ranked_current_mmr"),
                Get(stats.Stat, "ranked_rank"),
                Get(stats.Stat, "ranked_best_rank_history1"),
                Get(stats.Stat, "ranked_played_matches")
            )
        );
        // The old season keeps the values from before the reduction, so 1500 and 20 must still be
        // there.
        var before = ada.Call<ISeasonalStatsRemoteService>().GetStatsForSeason(new() { SeasonId = "SEASON_01" }, default).Stat;
        Assert.Equal((1500, 20), (Get(before, "ranked_current_mmr"), Get(before, "ranked_played_matches")));
        Assert.Equal(0, ada.Find(5005).Flags);
    }

    /// <summary>
    /// A plain connection becomes a room server by a handshake with the right key. The refused
    /// calls come before the valid handshake, because afterwards the same line may make them.
    /// </summary>
    [Fact]
    public async Task A_room_server_in_another_process_needs_its_key_and_its_rooms_end_with_it()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        var line = new ClientService();
        line.Connect("127.0.0.1", town.Port);
        void Enter(string key) =>
            Remote.Service<IGameServerRemoteService>(line).ServerHandshake(new ServerHandshake { ApiKey = key }, default);
        Assert.Equal(2007, Refusal(() => Enter("guessed")));
        // Without a handshake the call is refused with 401. A signed-in player gets 404 for the
        // same service.
        Assert.Equal(401, Refusal(() => Remote.Service<IGSMatchesRemoteService>(line).FinishMatch(new(), default)));
        Assert.Equal(404, Refusal(() => ada.Call<IGSMatchesRemoteService>().FinishMatch(new(), default)));
        Enter(town.Settings.ApiKey);

        // The same class as in the other tests, but here it works on remote services. Task.Run
        // moves each of its calls to the thread pool.
        var rooms = new MatchBackend(
            Remote.Service<IGameServerPlayerRemoteService>(line),
            Remote.Service<IGameServerStatsRemoteService>(line),
            Remote.Service<IGSClanStatsRemoteService>(line),
            Remote.Service<IGSMatchesRemoteService>(line),
            call => Task.Run(call)
        );
        await rooms.SetRoom((await rooms.Authenticate(ada.Ticket))!.Id, new PlayerRoom("local", "Defuse_1", "1.0"));
        Assert.Equal("m1", await rooms.FinishMatch(Report("m1", minutes: 3, ada)));
        PlayInGame? GetGame() => ada.Player.GetCurrentPlayer(default).PlayerStatus.PlayInGame;
        Assert.Equal("Defuse_1", GetGame()!.PhotonGame.RoomId);
        line.Disconnect();
        // The backend notices the closed connection some time later, so the test waits until the
        // room has gone from ada's status.
        Patience.Until(() => GetGame() == null, () => { });
    }

    [Fact]
    public async Task Clan_statistics_are_not_overwritten_by_older_ones()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        var clan = ada.Clan.CreateClan("ABC", "Early Birds", ClanType.Opened, default).Id;
        var rooms = town.Server.MatchBackend;
        var read = (await rooms.GetClanStats(clan, [ada.Id]))!;
        Assert.Equal((1000, 0), (read.Values["clan_ranked_current_mmr"], read.Members.Single().Values["clan_member_ranked_xp"]));

        // This changes only the copy that was read. It becomes the clan's value when SaveClanStats
        // sends it back.
        read.Values["clan_ranked_current_mmr"] = 1025;
        // The end of a match stores the members' values first.
        await rooms.StoreStats([new(ada.Id, new() { ["clan_member_ranked_xp"] = 100 })]);
        // Takes the event that the members' values caused, so that the next Hears gets the one
        // from SaveClanStats.
        ada.Hears("onClanStatsUpdated");
        await rooms.SaveClanStats(read);
        Assert.Equal(
            1025,
            ada.Hears<OnClanStatsUpdatedEvent>("onClanStatsUpdated")
                .ClanStats.Stats.Single(stat => stat.StatId == "clan_ranked_current_mmr")
                .IntValue
        );
        // The first save made this copy outdated. Saving it again must fail with 7002 and not
        // replace newer values.
        Assert.Equal(7002, (await Assert.ThrowsAnyAsync<RpcException>(() => rooms.SaveClanStats(read))).Code);
    }

    [Fact]
    public async Task A_clan_battle_is_in_the_history_of_both_clans()
    {
        using var town = new Town();
        Resident[] leaders = [town.SignIn("ada"), town.SignIn("bo")];
        string[] clans = [.. leaders.Select((leader, i) => leader.Clan.CreateClan("ABC" + i, "Clan " + i, ClanType.Opened, default).Id)];
        // Report puts the first leader into team 1 and the second into team 2, and the clans get
        // the same numbers from i + 1. That is how each player is matched to a side.
        var battle = Report("b1", minutes: 20, leaders) with
        {
            Kind = MatchKind.ClanBattle,
            Clans = [.. clans.Select((clan, i) => new ReportedClan(clan, "", "", new() { ["Team"] = i + 1, ["DeltaMmr"] = 25 }))],
        };

        await town.Server.MatchBackend.FinishMatch(battle);

        foreach (var (leader, clan) in leaders.Zip(clans))
        {
            var found = leader
                .Call<IMatchesRemoteService>()
                .GetClanMatches(
                    new()
                    {
                        ClanId = clan,
                        Offset = new() { Length = 5 },
                    },
                    default
                )
                .Matches.Single();
            // The report leaves the names of the clans empty, so the backend must have filled in
            // Clan 0 and Clan 1 itself. Both leaders see the sides in the same order.
            Assert.Equal(
                [("Clan 0", leaders[0].Id), ("Clan 1", leaders[1].Id)],
                found.Clans.Select(side => (side.ClanName, side.Players.Single().PlayerId))
            );
            // Takes the event of b1. Otherwise the last assert would find b1 where it expects b2.
            leader.Hears("OnMatchFinished");
        }

        // Nobody can delete a lost battle together with the clan.
        leaders[1].Clan.LeaveClan(default);
        // The leader was the only member, so the clan ends when they leave, and its statistics are
        // null.
        Assert.Null(await town.Server.MatchBackend.GetClanStats(clans[1], [leaders[1].Id]));
        await town.Server.MatchBackend.FinishMatch(battle with { Id = "b2" });
        Assert.Equal("b2", leaders[0].Hears<OnMatchFinishedEvent>("OnMatchFinished").Match.MatchId);
    }

    /// <summary>
    /// Builds a match that ended just now and began the given minutes earlier. The times come from
    /// the machine, so after a skip of the town's clock the match lies in the backend's past. Teams
    /// alternate by position: the first player is in team 1, the second in team 2, the third in
    /// team 1 again. Team 1 wins.
    /// </summary>
    private static MatchReport Report(string id, int minutes, params Resident[] players) =>
        new(
            id,
            MatchKind.Regular,
            DateTimeOffset.UtcNow.AddMinutes(-minutes),
            DateTimeOffset.UtcNow,
            new()
            {
                ["LevelName"] = "Saltgate",
                ["GameMode"] = "Defuse",
                ["WinTeam"] = 1,
            },
            [
                .. players.Select(player => new ReportedPlayer(
                    player.Id,
                    "",
                    new() { ["Team"] = 1 + Array.IndexOf(players, player) % 2, ["Kills"] = 7 }
                )),
            ],
            []
        );
}
