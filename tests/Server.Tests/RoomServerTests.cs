using Korvanth.Rooms.Match;
using static Korvanth.Zenk.Server.Tests.Resident;

namespace Korvanth.Zenk.Server.Tests;

public class RoomServerTests
{
    [Fact]
    public async Task A_finished_match_is_filed_and_opens_its_rewards_once()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        var report = Report("m1", minutes: 12, ada);

        Assert.Equal("m1", await town.Server.MatchBackend.FinishMatch(report));
        await town.Server.MatchBackend.FinishMatch(report);

        Assert.Equal("m1", ada.Hears<OnMatchFinishedEvent>("OnMatchFinished").Match.MatchId);
        var matches = ada.Call<IMatchesRemoteService>();
        Assert.Equal(
            "Saltgate",
            matches.GetCurrentPlayerLastMatch(new(), default).PlayerMatch.Properties.Single(p => p.Name == "LevelName").StringValue
        );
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
        Assert.Equal(150, ada.Inventory.ExecuteRecipe("RECIPE_GOOD_GAME_1", [], [], default).Currencies.Single().Value);
        Assert.Equal(3405, Refusal(() => ada.Inventory.ExecuteRecipe("RECIPE_GOOD_GAME_2", [], [], default)));
        Assert.Equal(3405, Refusal(() => ada.Inventory.ExecuteRecipe("RECIPE_DROP_IN_GAME_RANKED", [], [], default)));
        town.Clock.Skip(TimeSpan.FromMinutes(16));
        Assert.Equal(3405, Refusal(() => ada.Inventory.ExecuteRecipe("RECIPE_DROP_IN_GAME", [], [], default)));
    }

    [Fact]
    public async Task Experience_comes_from_matches()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        var stats = ada.Call<IPlayerStatsRemoteService>();
        int Get(string name) => stats.GetStats(default).Stat.Single(stat => stat.Name == name).IntValue;
        void Store(int level, int xp) =>
            stats.StoreStats([new() { Name = "level_id", StoreInt = level }, new() { Name = "level_xp", StoreInt = xp }], [], default);

        Store(50, 0);
        Assert.Equal((0, 0), (Get("level_id"), Get("level_xp")));
        await town.Server.MatchBackend.FinishMatch(Report("m1", minutes: 1, ada));
        Store(2, 500);
        Assert.Equal((2, 500), (Get("level_id"), Get("level_xp")));
        Store(2, 999);
        Assert.Equal((3, 200), (Get("level_id"), Get("level_xp")));
        Store(0, 0);
        Assert.Equal(0, Get("level_id"));
        Assert.Equal(2302, Refusal(() => stats.StoreStats([new() { Name = "ranked_current_mmr", StoreInt = 9000 }], [], default)));
        Assert.Equal(2301, Refusal(() => stats.StoreStats([new() { Name = "luck", StoreInt = 1 }], [], default)));
    }

    [Fact]
    public async Task Where_somebody_plays_is_seen_by_his_friends()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        ada.Friends.SendFriendRequest(bo.Id, default);
        bo.Friends.AcceptFriendRequest(ada.Id, default);
        var rooms = town.Server.MatchBackend;

        Assert.Equal(ada.Id, (await rooms.Authenticate(ada.Ticket))!.Id);
        Assert.Null(await rooms.Authenticate("forged"));
        await rooms.SetRoom(ada.Id, new PlayerRoom("local", "Defuse_1", "1.0"));
        Assert.Equal("Defuse_1", ((PlayerStatus)bo.Hears("onPlayerStatusChanged")[1]!).PlayInGame.PhotonGame.RoomId);
        town.Clock.Skip(TimeSpan.FromHours(1));
        await rooms.SetRoom(ada.Id, null);
        Assert.InRange(ada.Player.GetCurrentPlayer(default).TimeInGame, 3600, 3605);

        await rooms.StoreStats([new(ada.Id, new() { ["ranked_rank"] = 3 })]);
        Assert.Equal(3, ada.Hears<PlayerStat[]>("onStatsUpdated").Single().IntValue);
        Assert.Equal(3, (await rooms.GetStats([ada.Id], ["ranked_rank"])).Single().Values["ranked_rank"]);
    }

    [Fact]
    public async Task A_season_ends_with_a_charm_and_a_rating_half_way_back()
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
        var before = ada.Call<ISeasonalStatsRemoteService>().GetStatsForSeason(new() { SeasonId = "SEASON_01" }, default).Stat;
        Assert.Equal((1500, 20), (Get(before, "ranked_current_mmr"), Get(before, "ranked_played_matches")));
        Assert.Equal(0, ada.Find(5005).Flags);
    }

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
            [.. players.Select(player => new ReportedPlayer(player.Id, "", new() { ["Team"] = 1, ["Kills"] = 7 }))],
            []
        );
}
