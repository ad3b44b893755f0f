/*
 * Plays Escalation, where rounds begin with the bomb in place and players choose weapons from
 * cards. The tests check who wins a round, who sees the bomb and who is offered cards, also for
 * players who join, load or reconnect late. Most use ModeBed; the test for loading uses MatchBed
 * and steps the clients by hand, so that one of them stands still while the others go on.
 */
using Korvanth.Rooms.Links;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.Escalation;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Tests.Match;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Modes;

/// <summary>Complete clients play Escalation, where the bomb is planted from the start.</summary>
public sealed class EscalationMatchTests
{
    [Fact]
    public void The_bomb_ticks_from_the_start_and_only_a_defusal_saves_the_guards()
    {
        using var match = new ModeBed(3, "Escalation", "Saltgate");
        match.Begin(2);
        match.Until(() => match[0].Do(() => LoadoutSelectHud.Instance!.IsOpened));
        // While the scoreboard is open, the cards are not in front of it.
        foreach (var isBoardOpen in (bool[])[true, false])
        {
            match[0].Do(() => GameController.Instance.Display.StatisticsView.SetVisible(isBoardOpen));
            Assert.Equal(isBoardOpen, match[0].Do(() => LoadoutSelectHud.Instance!.GetComponent<CanvasGroup>()!.Color == Color.Clear));
            Assert.Equal(Color.Clear, match[0].Do(() => GameController.Instance.PlayerControls.GetComponent<CanvasGroup>()!.Color));
        }
        // Here BombPlanted comes before RoundPlaying, so waiting for the states in the other order
        // would skip a round.
        match.Reach(BombPlanted);
        Assert.True(match[0].Do(() => BombManager.Instance.IsPlanted()));
        match.Reach(RoundPlaying);
        // Nobody has touched a card, and still each player must have weapons when the fight
        // begins.
        Assert.InRange(match[0].Do(() => GameController.Instance.GetPlayerWeapons().Length), 3, 8);
        // A player who joins now also sees the bomb.
        match.Join(2);
        match.Rush(1);
        Assert.True(match[2].Do(() => BombManager.Instance.IsPlanted()));
        match.Reach(RoundEnd, 60);
        // The Guard is alive but has not defused the bomb, so the Raiders win.
        Assert.Equal((0, 1), match.Scores());

        match.Reach(RoundStarting);
        // Nobody tells the newcomer, who has no team yet, that they are a Raider.
        Assert.Equal(
            [true, true, false],
            Enumerable.Range(0, 3).Select(i => match[i].Do(() => GameHud.Instance!.GetView<MatchStateView>().IsVisible))
        );
        match.Reach(RoundPlaying);
        // The death of the only Raider does not end the round, because the bomb still has to be
        // defused.
        match.Kill(0, 1);
        match.Bring(0, match[0].Do(() => BombManager.Instance.GetBombPosition()));
        match[0].Input.Press(Key.E);
        match.Reach(RoundEnd, 20);
        match[0].Input.Release(Key.E);
        Assert.Equal((1, 1), match.Scores());

        match.Reach(RoundPlaying);
        match.Kill(1, 0);
        // Without a living Guard, nobody can defuse, so the round ends within 5 seconds and does
        // not wait for the bomb.
        match.Reach(RoundEnd, 5);
        Assert.Equal((1, 2), match.Scores());
    }

    [Fact]
    public void A_player_who_loads_while_the_bomb_is_planted_also_sees_it()
    {
        const int newcomer = 2;
        const double frame = 1 / 30.0;
        using var match = new MatchBed(3, "Escalation", "Saltgate");
        foreach (var (i, team) in new[] { (0, Team.Ct), (1, Team.Tr) })
        {
            match.Join(i);
            match.Choose(i, team);
        }
        match.Until(() => match.State(0) == RoundStarting);
        match.Enter(newcomer);
        // Only clients 0 and 1 and the rooms are stepped. The newcomer stays where it is in
        // loading until the bomb is planted.
        while (match.State(0) != BombPlanted)
        {
            match.Bench.Skip(TimeSpan.FromSeconds(frame));
            match[0].Step(seconds: frame);
            match[1].Step(seconds: frame);
            match.Bench.Rooms.Step();
        }
        // The newcomer runs again from here, and a state other than 0 shows that it has caught up
        // with the match.
        match.Until(() => match.State(newcomer) != 0);
        match.Run(0.5);
        Assert.True(match[newcomer].Do(() => BombManager.Instance.IsPlanted()));
    }

    [Fact]
    public void Only_players_in_the_level_choose_weapons()
    {
        using var match = new ModeBed(3, "Escalation", "Saltgate", GameType.Private);
        match.Begin(3);
        match.Until(() => IsChoosing(match, 0));
        match[0].Do(() => GameController.Instance.Teams.RequestTeam(Team.Spectator));
        match.Until(() => !IsChoosing(match, 0), 3);

        // The cards come a moment after the player.
        match[0].Do(() => GameController.Instance.Teams.RequestTeam(Team.Ct));
        match.Until(() => match.IsAlive(0));
        // The player leaves the level before the cards have come. The 2 seconds after it would be
        // enough for a late card to appear.
        match[0].Do(() => GameController.Instance.Teams.RequestTeam(Team.Spectator));
        match.Rush(2);
        Assert.False(IsChoosing(match, 0));

        match[0].Do(() => GameController.Instance.Teams.RequestTeam(Team.Ct));
        match.Until(() => IsChoosing(match, 0));
        match.Reach(RoundStarting);
        // The cards of the warm-up do not replace those of the round, which are offered anew.
        match.Until(() => IsChoosing(match, 0));
    }

    [Fact]
    public void Who_only_appears_during_the_fight_gets_weapons_at_once()
    {
        const int friend = 2;
        using var match = new ModeBed(3, "Escalation", "Saltgate", GameType.Private);
        // The delay keeps a message on its way for 50 ms, so a cable pulled one step after sending
        // can still stop it.
        match.Bench.RoomLinks = new LinkConditions { DelayMs = 50 };
        match.Begin(3);
        match.Until(() => match.State(friend) == RoundStarting);
        // The new character has just been sent to the others.
        match.Step();
        match.PullCable(friend);
        // Makes sure that the cable was pulled in time and the character is not there yet.
        Assert.False(match.IsAlive(friend));
        match.Until(() => match.State(0) == RoundPlaying);
        match.PlugIn(friend);
        match.Until(() => match.IsAlive(friend));
        match.Rush(1);
        // The time for choosing is over when the friend appears, so weapons are given without
        // cards.
        Assert.False(IsChoosing(match, friend));
        Assert.InRange(match[friend].Do(() => GameController.Instance.GetPlayerWeapons().Length), 3, 8);
    }

    /// <summary>
    /// False as well if the HUD does not exist on this client, so it can be asked at any time.
    /// </summary>
    private static bool IsChoosing(ModeBed match, int i) => match[i].Do(() => LoadoutSelectHud.Instance is { IsOpened: true });
}
