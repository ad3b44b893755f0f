/*
 * Covers what goes wrong when a match moves from one phase to the next: a player without a
 * character at the start, a player who leaves, and controls after the end. Each test brings the
 * match to a phase, disturbs it and waits a limited time for the result.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Tests.Match;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Modes;

/// <summary>Errors that can happen between two phases of a match.</summary>
public sealed class CourseTests
{
    [Fact]
    public void Everybody_respawns_when_the_fight_for_the_hill_starts()
    {
        using var match = new ModeBed(2, "KingOfTheHill", "SaltPans", GameType.Private);
        match.Begin(2);
        match.Reach(Starting);
        // Without a character in the Starting phase, this client can only be alive later if the
        // change to Playing spawns it again.
        match[0].Do(() => GameController.Instance.DestroyPlayer());
        match.Reach(Playing, 10);
        match.Until(() => match.IsAlive(0) && match.IsAlive(1), 3);
    }

    [Fact]
    public void Players_who_leave_are_removed_at_once_and_controls_are_blocked_after_the_end()
    {
        using var match = new MatchBed(3);
        match.Start();
        match.Leave(1);
        match.Until(() => match[0].Do(() => PhotonNetwork.playerList.Length) == 2, 3);
        match.End();
        match.Until(() => match.State(0) == Winners);
        match[0].Do(() => Assert.True(PlayerControls.Instance!.IsBlocked));
    }
}
