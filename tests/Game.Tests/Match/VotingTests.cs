/*
 * Plays ranked matches with five simulated clients and checks how team votes start, who sees them
 * and what they lead to. Clients join one by one, the match is brought to the start of a round,
 * and votes are then started through the pause menu or directly through VotingManager. Code that
 * concerns one player runs inside that client's Do, so the static instances it reads belong to
 * that player. Click, Side and IsAsked wrap these calls for both tests.
 */
using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Modes;

/// <summary>Votes of complete clients in ranked matches.</summary>
public sealed class VotingTests
{
    [Fact]
    public void A_team_can_vote_to_kick_a_player_and_to_surrender()
    {
        using var match = new ModeBed(5, "RankedDefuse", "Saltgate");
        for (var i = 0; i < 5; i++)
            match.Join(i);
        match.Reach(RoundStarting);
        // The teams are read from the clients, not assumed. The test needs at least three players
        // on Ct and one on Tr; with fewer, First or the index 2 would throw.
        int[] guards = [.. Enumerable.Range(0, 5).Where(i => Side(match, i) == Team.Ct)];
        var raider = Enumerable.Range(0, 5).First(i => Side(match, i) == Team.Tr);
        var (starter, voter, target) = (guards[0], guards[1], guards[2]);

        match[starter].Input.Tap(Key.Escape);
        // Click compares whole captions, so the name must be formatted as the starter's own client
        // shows it.
        var name = match.See(starter, target, PlayerNameFormatter.GetDisplayName);
        Click<PausePlayerView>(match, starter, name);
        Click<PopupItemView>(match, starter, "Vote to kick");
        Click<Button>(match, starter, "OK");
        match.Until(() => IsAsked(match, voter));
        Assert.True(IsAsked(match, starter));
        Assert.False(IsAsked(match, raider));
        match[voter].Input.Tap(Key.F1);
        match.Until(() => match.Exit(target) != "");
        Assert.Equal("Your team kicked you.", match.Exit(target));
        // The first panel has to close before the same player starts a vote of their own.
        match.Until(() => !IsAsked(match, voter));

        // The player who started the vote must wait before the next one. Others can start one at once.
        Assert.False(match[starter].Do(() => VotingManager.Instance.CanStartVoting));
        match[voter].Do(() => VotingManager.Instance.StartVoting(VoteType.GiveUp, ""));
        match.Until(() => IsAsked(match, starter));
        match[starter].Input.Tap(Key.F1);
        // Read on the raider's client, to show that the guards' surrender reaches the other team
        // and makes Tr the winner.
        match.Until(() => match[raider].Do(() => PhotonNetwork.room!.GetGameStateId()) == 202);
        var result = match[raider].Do(() => PhotonNetwork.room!.GetFinalWinTeam());
        Assert.Equal((Team.Tr, true), (result.Team, result.IsGiveUp));
    }

    [Fact]
    public void A_player_who_is_alone_with_bots_decides_at_once_and_sees_the_result()
    {
        using var match = new ModeBed(5, "RankedDefuse", "Saltgate");
        for (var i = 0; i < 5; i++)
        {
            // The first two are a Guard and a Raider.
            if (i > 1)
                match[i].Do(() => PhotonNetwork.Client.IsPracticePlayer = true);
            match.Join(i);
            if (i > 1)
                match[i].Do(() => PhotonNetwork.player.SetBot(true));
        }
        match.Reach(RoundStarting);
        match[0].Input.Tap(Key.Escape);
        match.Rush(0.6);
        match[0].Do(() => Scenes.FindAll<TabButton>().First(tab => tab.SceneObject.Name == "Vote").GetComponent<Button>()!.Click());
        match.Rush(0.6);
        Click<Button>(match, 0, "Kick");
        Click<Button>(match, 0, "OK");
        match.Until(() => IsAsked(match, 0));
        // Nobody presses F1 here: starting the vote is enough to remove player 2.
        match.Until(() => match.Exit(2) != "");
        Assert.Equal("Vote passed", match[0].Do(() => Label("Starter")));
        // A range, because the time left depends on how long the steps above took.
        Assert.InRange(match[0].Do(() => VotingManager.Instance.GetCooldownLeft()), 50, 60);
        match.Until(() => !IsAsked(match, 0), 4);

        static string Label(string name) =>
            GameController
                .Instance.GameHud.GetView<VotingInGameView>()
                .GetComponentsInChildren<Label>()
                .First(label => label.SceneObject.Name == name)
                .Text;
    }

    /// <summary>
    /// Picks the first T whose first label equals the caption exactly, and throws if there is none.
    /// The wait before it lets the previous click take effect.
    /// </summary>
    private static void Click<T>(ModeBed match, int i, string caption)
        where T : Component
    {
        match.Rush(0.6);
        var client = match[i];
        client.Do(() => client.Input.Click(Scenes.FindAll<T>().First(part => part.GetComponentInChildren<Label>()?.Text == caption)));
    }

    private static Team Side(ModeBed match, int i) => match[i].Do(() => PhotonNetwork.player.GetTeam());

    /// <summary>
    /// True while the panel is visible, which includes the moment when it shows the result.
    /// </summary>
    private static bool IsAsked(ModeBed match, int i) =>
        match[i].Do(() => GameController.Instance.GameHud.GetView<VotingInGameView>().IsVisible);
}
