/*
 * Plays one private king of the hill match through ModeBed, from an untouched hill to the end of
 * the match. A single Raider stands on the hill while the other clients are asked who dominates
 * it. The steps build on one another, because the score that one leaves behind is where the next
 * begins.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.KingOfTheHill;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Modes;

/// <summary>Complete clients play king of the hill. Even numbers are Guards, odd ones Raiders.</summary>
public sealed class HillMatchTests
{
    private static Vector3 Hill(ModeBed match) =>
        match[0].Do(() => SceneObject.FindByTag("CaptureZone")!.Transform.Position + Vector3.UnitY);

    private static Team Holder(ModeBed match, int i) =>
        match[i].Do(() => ((KingOfTheHillController)GameController.Instance).GetDominantTeam());

    [Fact]
    public void Holding_the_hill_scores_and_the_last_point_needs_a_hill_without_enemies()
    {
        using var match = new ModeBed(4, "KingOfTheHill", "SaltPans", GameType.Private);
        match.Begin(3);
        match.Reach(Playing);
        match.Rush(2);
        Assert.Equal((0, 0), match.Scores());

        match.Bring(1, Hill(match));
        match.Rush(10);
        Assert.Equal((Team.Tr, Team.Tr), (Holder(match, 0), Holder(match, 2)));
        // The hill has to be captured before it pays, so ten seconds bring less than ten points.
        // The range leaves room for the exact moment of the capture.
        Assert.InRange(match.Scores().Tr, 6, 9);

        // The next master client and a new player know who holds the hill.
        match.Leave(0);
        match.Join(3);
        match.Choose(3, Team.Ct);
        match.Rush(1);
        Assert.Equal((Team.Tr, Team.Tr), (Holder(match, 2), Holder(match, 3)));

        match.Reach(RoundPlaying, 120);
        // At 99 points the match has moved to RoundPlaying. Only the last point leads on to
        // Winners.
        Assert.Equal((0, 99), match.Scores());
        match.Reach(Winners, 10);
        Assert.Equal((0, 100), match.Scores());
        match.Reach(Statistics, 20);
        match.Until(() => match.Exit(3) == "finished");
    }
}
