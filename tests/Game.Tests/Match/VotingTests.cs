using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Modes;

/// <summary>Five players in a ranked match: three Guards and two Raiders.</summary>
public sealed class VotingTests
{
    [Fact]
    public void A_team_can_vote_to_kick_a_player_and_to_surrender()
    {
        using var match = new ModeBed(5, "RankedDefuse", "Saltgate");
        for (var i = 0; i < 5; i++)
            match.Join(i);
        match.Reach(RoundStarting);
        int[] guards = [.. Enumerable.Range(0, 5).Where(i => Side(match, i) == Team.Ct)];
        var raider = Enumerable.Range(0, 5).First(i => Side(match, i) == Team.Tr);
        var (starter, voter, target) = (guards[0], guards[1], guards[2]);

        match[starter].Input.Tap(Key.Escape);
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
        match.Until(() => !IsAsked(match, voter));

        // The player who started the vote must wait before the next one. Others can start one at once.
        Assert.False(match[starter].Do(() => VotingManager.Instance.CanStartVoting));
        match[voter].Do(() => VotingManager.Instance.StartVoting(VoteType.GiveUp, ""));
        match.Until(() => IsAsked(match, starter));
        match[starter].Input.Tap(Key.F1);
        match.Until(() => match[raider].Do(() => PhotonNetwork.room!.GetGameStateId()) == 202);
        var result = match[raider].Do(() => PhotonNetwork.room!.GetFinalWinTeam());
        Assert.Equal((Team.Tr, true), (result.Team, result.IsGiveUp));
    }

    private static void Click<T>(ModeBed match, int i, string caption)
        where T : Component
    {
        match.Rush(0.6);
        var client = match[i];
        client.Do(() => client.Input.Click(Scenes.FindAll<T>().First(part => part.GetComponentInChildren<Label>()?.Text == caption)));
    }

    private static Team Side(ModeBed match, int i) => match[i].Do(() => PhotonNetwork.player.GetTeam());

    private static bool IsAsked(ModeBed match, int i) =>
        match[i].Do(() => GameController.Instance.GameHud.GetView<VotingInGameView>().IsVisible);
}
