/*
 * Checks what players meet after a match: the statistics of a finished match, the reward for
 * rating the game, and the moment when they are asked for a rating. The first two run in a
 * complete menu through MenuBed, while the last needs just a client and a published event. Match
 * builds the record that is stored in the backend, and Names reads the rows that the client shows
 * for it.
 */
using Korvanth.Vashmere.Main.Matches;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Protobuf;
using Korvanth.Zenk.RateGame;

namespace Korvanth.Vashmere.Tests.Menu;

public sealed class MatchesTests
{
    private static FinishedMatch Match(string id)
    {
        var match = new FinishedMatch
        {
            MatchId = id,
            Version = "1",
            FinishDate = 1_735_700_000_000,
        };
        match.Properties.Add(Text("LevelName", "Saltgate"));
        match.Properties.Add(Text("GameMode", "Defuse"));
        match.Properties.Add(Number("WinTeam", 1));
        match.Properties.Add(Number("ScoreTr", 8));
        match.Properties.Add(Number("ScoreCt", 5));
        // Eleven players give one team more than the five that are shown. Even numbers play in
        // team 1, which has six, and odd numbers in team 2. The score is three times the number,
        // so higher numbers rank higher.
        for (var i = 0; i < 11; i++)
        {
            var player = new MatchPlayer { PlayerId = $"p{i}", PlayerName = $"Player {i}" };
            // Players 1 and 3, both in team 2, share a lobby.
            player.Properties.Add(Text("LobbyId", i is 1 or 3 ? "party" : ""));
            // The remainders keep the values in small ranges: Rank runs from -1 to 6, so player 9
            // has 9 % 8 - 1 = 0, and Death runs from 9 down to 6.
            foreach (
                var (name, value) in new[]
                {
                    ("Team", 1 + i % 2),
                    ("Score", i * 3),
                    ("Kills", i),
                    ("Death", 9 - i % 4),
                    ("Assists", i % 3),
                    ("Mvp", i % 4),
                    ("Ping", 20 + i),
                    ("Rank", i % 8 - 1),
                    ("Status", i == 2 ? 1 : 0),
                }
            )
                player.Properties.Add(Number(name, value));
            match.Players.Add(player);
        }
        return match;

        static Property Text(string name, string value) =>
            new()
            {
                Name = name,
                Type = PropertyType.String,
                StringValue = value,
            };
        static Property Number(string name, int value) =>
            new()
            {
                Name = name,
                Type = PropertyType.Int,
                IntValue = value,
            };
    }

    private static string[] Names(Client client) =>
        client.Do(() =>
            Scenes.FindAll<MatchStatisticsPlayerView>().Select(row => row.Transform.Find("Name")!.GetComponent<Label>()!.Text).ToArray()
        );

    [Fact]
    public void A_finished_match_is_found_by_its_number()
    {
        using var menu = new MenuBed("Ada");
        menu.Residents.Backend.Do(backend => backend.Matches.Add(Match("m-1")));
        menu[0].Do(() => MatchPreviewController.Instance!.Open("m-0"));
        // The error view does not exist at first; the null check lets the wait go on until it
        // appears.
        menu.Until(() => menu[0].Do(() => Scenes.FindFirst<TryAgainErrorView>()?.ErrorText == "Match m-0 not found"));

        menu.Click(0, "MatchPreviewController/Find");
        menu.Run(0.3);
        menu[0].Do(() => Scenes.FindFirst<MatchSelectDialog>()!.Text = "m-1");
        menu.Click(0, "Foot/Ok");
        menu.Until(() => Names(menu[0]).Length == 10);
        // Only the best five players of each team are shown.
        Assert.Equal(["Player 9", "Player 7", "Player 5", "Player 3", "Player 1"], Names(menu[0])[..5]);
        // Team 1 also has player 0, whose score of 0 is the lowest of the six, so that row is left
        // out.
        Assert.Equal(["Player 10", "Player 8", "Player 6", "Player 4", "Player 2"], Names(menu[0])[5..]);
        menu.Run(1);
    }

    [Fact]
    public void Rating_the_game_earns_coins()
    {
        using var menu = new MenuBed("Ada");
        float Coins() => menu[0].Do(() => ZenkInventoryService.Instance!.GetCurrencyAmount(RateGameManager.Coins));
        var before = Coins();
        menu[0].Do(() => RateGameDialog.Instance!.Open("win", 0, 200, hasAskedLater: false));
        menu.Run(0.5);
        // Index 2 is the third star, which still counts as a bad rating.
        menu[0].Input.Click(menu[0].Do(() => Scenes.FindAll<StarSelect>()[2]));
        menu.Run(0.2);
        // After a bad rating the player is asked for the reason.
        menu.Click(0, "Foot/Send");
        // The first Send leads to the question about the reason and must not store the rating yet;
        // the second one does.
        Assert.False(menu[0].Do(() => ZenkRateGameService.Instance!.IsRated));
        menu.Click(0, "Review/Foot/Send");
        // The reward is the 200 that was passed to Open.
        menu.Until(() => Coins() == before + 200);
        menu.Until(() => menu[0].Do(() => SceneObject.Find("Thanks") != null));
    }

    /// <summary>
    /// Place 0 is the best one. A win at another place, including -1, is not enough, and neither is
    /// place 0 without a win.
    /// </summary>
    [Theory]
    [InlineData(true, 0, true)]
    [InlineData(true, 1, false)]
    [InlineData(true, -1, false)]
    [InlineData(false, 0, false)]
    public void Only_the_best_winners_are_asked_to_rate_the_game(bool hasWon, int place, bool isGoodMoment)
    {
        using var client = GameContent.With();
        // The trigger has to exist before the event is published. With a value of 1, a single good
        // match fires it.
        var trigger = RateTrigger.Create("win", new() { Trigger = RateGameTrigger.GameFinished, Value = 1 })!;
        EventPublisher.Publish(new MatchFinishedEvent(hasWon, place));
        Assert.Equal(isGoodMoment, trigger.Fired);
    }
}
