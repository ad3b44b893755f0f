/*
 * Tests the game event, which runs for 56 days and then starts again under an id with the next
 * number, FourYears_0 and then FourYears_1. Residents gain time in matches through town.Play and
 * report points with SetChallengeProgress, whose answer carries the event's points, the levels of
 * the passes and the rewards. Item 606 opens the gold pass and belongs to one run of the event.
 * Days pass by skipping the town's clock, and after SignInAgain the tests fetch their services
 * anew.
 */
using System.Text.Json;
using Korvanth.Zenk.Accounts;
using static Korvanth.Zenk.Server.Tests.Resident;

namespace Korvanth.Zenk.Server.Tests;

public class GameEventTests
{
    [Fact]
    public void Finished_challenges_raise_the_level_of_the_pass_and_give_its_rewards()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        var events = ada.Call<IGameEventRemoteService>();
        var running = events.GetPlayerCurrentGameEvents(default).GameEvents.Single();
        var challenges = events.GetCurrentChallenges(new() { GameEventId = running.Id, Completed = true }, default).Challenges;
        Assert.Equal((3, 6, 1), (challenges.Count(c => c.Type == "D"), challenges.Count(c => c.Type == "W"), running.CurrentDay));
        // Assert.All fails when its delegate throws. That happens if an action is no valid JSON,
        // has no GameMode, or has one that is neither a string nor null.
        Assert.All(challenges, challenge => JsonDocument.Parse(challenge.Action).RootElement.GetProperty("GameMode").GetString());
        // The free pass needs no item and has the key 0. The gold pass has the key 606.
        Assert.Equal([0, 606], running.GamePasses.Select(pass => pass.KeyItemDefinitionId));
        // It captures the variable events and not its value, so after the later sign-in it uses
        // the new service without being declared again.
        ProgressChallengeResponse Progress(CurrentChallenge c, int points) =>
            events.SetChallengeProgress(new() { GameEventChallengeId = c.GameEventChallengeId, Points = points }, default);

        // Points only complete a challenge for a player who has spent time in matches, so this
        // hour comes before the first report.
        town.Play(ada, TimeSpan.FromHours(1));
        var weekly = challenges.Where(c => c.Type == "W" && c.KeyItemDefinitionId == 0).ToArray();
        Assert.Equal(5, Progress(weekly[0], 5).ChallengePoints);
        Assert.False(Progress(weekly[0], 4).Completed);
        // The var pattern matches everything, so the default branch is not taken. It names the
        // answer, and one call yields all three values, since a second call would be refused as
        // the challenge is finished.
        Assert.Equal(
            (true, 300, 1),
            Progress(weekly[0], 100000) is var first ? (first.Completed, first.EventPoints, first.EventGamePassLevels["free"]) : default
        );
        Assert.Equal(3702, Refusal(() => Progress(weekly[0], 1)));
        // Another 300 points make 600 and raise the free pass to level 2, whose reward of 60 comes
        // with this answer.
        var second = Progress(weekly[1], 100000);
        Assert.Equal((600, 2, 60f), (second.EventPoints, second.EventGamePassLevels["free"], second.EventReward.Currencies.Single().Value));
        // This challenge has the key 606, so it is closed to a player without that item.
        Assert.Equal(3407, Refusal(() => Progress(challenges.First(c => c.KeyItemDefinitionId == 606), 1)));

        // A player who buys the gold pass later also gets the rewards of earlier levels.
        town.Give(ada, 606);
        var third = Progress(weekly[2], 100000);
        Assert.Equal([1244, 301], third.EventReward.Items.Select(item => item.ItemDefinitionId));

        // Players can catch up on earlier weeks.
        town.Clock.Skip(TimeSpan.FromDays(30));
        ada.SignInAgain();
        events = ada.Call<IGameEventRemoteService>();
        // The challenge was listed on the first day and is completed 30 days later, without more
        // time in matches.
        Assert.True(Progress(weekly[3], 100000).Completed);
    }

    [Fact]
    public void A_mission_takes_time_in_matches_since_the_day_on_which_the_player_got_it()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        // This hour belongs to the day before the missions below, so it must not count for them.
        town.Play(ada, TimeSpan.FromHours(1));
        town.Clock.Skip(TimeSpan.FromDays(1));
        ada.SignInAgain();
        var events = ada.Call<IGameEventRemoteService>();
        var today = events
            .GetCurrentChallenges(new() { GameEventId = "FourYears_0" }, default)
            .Challenges.Where(challenge => challenge.Type == "D")
            .ToArray();
        // Each mission is reported with its full target, so only the time in matches can hold it
        // back. Calling this again repeats the reports, first with 0 accepted and after two
        // minutes of play with 3.
        int CountCompleted() =>
            today.Count(challenge =>
                events
                    .SetChallengeProgress(
                        new() { GameEventChallengeId = challenge.GameEventChallengeId, Points = challenge.TargetPoints },
                        default
                    )
                    .Completed
            );

        Assert.Equal(0, CountCompleted());
        town.Play(ada, TimeSpan.FromMinutes(2));
        Assert.Equal(3, CountCompleted());
    }

    [Fact]
    public void The_event_restarts_after_eight_weeks()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        town.Give(ada, 606);
        // Eight weeks are 56 days. The extra half day lands well inside the first day of the next
        // run.
        town.Clock.Skip(TimeSpan.FromDays(56.5));
        ada.SignInAgain();

        var running = ada.Call<IGameEventRemoteService>().GetPlayerCurrentGameEvents(default).GameEvents.Single();
        Assert.Equal(("FourYears_1", "FourYears", 1, 0), (running.Id, running.Code, running.CurrentDay, running.Points));
        Assert.DoesNotContain(ada.Inventory.GetPlayerInventory(default).InventoryItems, item => item.ItemDefinitionId == 606);
    }

    [Fact]
    public void The_gold_pass_ends_with_the_event_even_during_play()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        town.Give(ada, 606);
        town.Clock.Skip(TimeSpan.FromDays(56.5));
        // No sign-in comes between the skip and this call, so the pass must be taken away while
        // the player stays connected.
        ada.Call<IGameEventRemoteService>()
            .SetChallengeProgress(new() { GameEventChallengeId = "FourYears_1_D1_0", Points = 1000 }, default);
        Assert.DoesNotContain(ada.Inventory.GetPlayerInventory(default).InventoryItems, item => item.ItemDefinitionId == 606);
    }

    [Fact]
    public void A_clock_that_was_wrong_for_a_while_takes_no_gold_pass_and_no_rank()
    {
        using var town = new Town();
        town.Clock.Skip(TimeSpan.FromDays(200));
        var ada = town.SignIn("ada");
        town.Give(ada, 606);
        ada.SignInAgain();
        var clan = ada.Clan.CreateClan("ADA", "Adas", ClanType.Opened, default).Id;
        // The rank is stored directly in the backend, since the test needs a clan that has one and
        // not the matches that lead to it.
        town.Server.Do(backend =>
        {
            backend.ClanStats.Store(
                clan,
                new Dictionary<string, int> { ["clan_ranked_rank"] = 7 },
                new Dictionary<string, IReadOnlyDictionary<string, int>>()
            );
            return 0;
        });
        // The second time is before the first start.
        foreach (var days in (int[])[-90, -900, 990])
        {
            town.Clock.Skip(TimeSpan.FromDays(days));
            ada.SignInAgain();
            var events = ada.Call<IGameEventRemoteService>();
            var running = events.GetPlayerCurrentGameEvents(default).GameEvents.Single();
            Assert.InRange(running.CurrentDay, 1, 56);
            var missions = events.GetCurrentChallenges(new() { GameEventId = running.Id }, default).Challenges;
            Assert.Equal(3, missions.Count(mission => mission.Type == "D"));
            // Each step signs in a new account, whose season is then worked out from the wrong
            // time. The number in the name keeps the accounts apart.
            Assert.StartsWith("SEASON_0", town.SignIn($"newcomer {days}").Call<IPlayerStatsRemoteService>().GetStats(default).SeasonId);
        }
        Assert.Single(ada.Inventory.GetPlayerInventory(default).InventoryItems, item => item.ItemDefinitionId == 606);
        var ranks = ada.Call<IClanStatsRemoteService>().GetCurrentClanStats(new(), default).ClanStats.Stats;
        Assert.Equal(7, ranks.Single(stat => stat.StatId == "clan_ranked_rank").IntValue);
    }

    [Fact]
    public void Only_testers_change_missions()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        void Change() => ada.Call<IGameEventRemoteService>().SaveChallenge2("sharp_eye", "{}", 7, default);
        Assert.Equal(2002, Refusal(Change));

        var settings = town.Settings with { Testers = [ada.Player.GetCurrentPlayer(default).Uid] };
        // The server reads this file when it starts, so the new tester counts only after the
        // restart, which also makes a new sign-in necessary.
        PrivateFile.Write(Path.Combine(town.Folder, "backend.json"), JsonSerializer.Serialize(settings));
        town.Restart();
        ada.SignInAgain();
        Change();
        var missions = ada.Call<IGameEventRemoteService>().GetCurrentChallenges(new() { GameEventId = "FourYears_0" }, default).Challenges;
        Assert.Contains(missions, mission => (mission.Action, mission.TargetPoints) == ("{}", 7));
    }
}
