/*
 * Plays two timed modes to the end, with the clients of a ModeBed as players. A test makes one
 * client kill another and compares personal points, which Points reads through a chosen viewer,
 * with the team scores. Reach then waits with a long limit of 500 until the clock has ended the
 * match.
 */
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Modes;

/// <summary>Modes that end when the time is up. Even numbers are Guards, odd ones Raiders.</summary>
public sealed class TimedModeTests
{
    private static int Points(ModeBed match, int viewer, int i) => match.See(viewer, i, player => player.GetScore());

    [Fact]
    public void In_free_for_all_players_score_alone_with_random_weapons()
    {
        using var match = new ModeBed(3, "Arcade", "MerryYard");
        match.Begin(2);
        match.Reach(Playing);
        // The sign of X tells on which side of the clock a player's entry is: -1 left, 1 right.
        // When a third player joins, the left side gets two.
        Assert.Equal([-1, 1], SidesOfClock());
        match.Rush(4);
        var weapon = match[1].Do(() => GameController.Instance.GetPlayerWeapons().Select(weapon => weapon.Id.GetSlot()).Order().ToArray());
        // The weapons are random, so the test checks just that slots 1 to 3 are filled once each.
        Assert.Equal([1, 2, 3], weapon);
        match.Kill(0, 1);
        match.Rush(0.5);
        // A kill brings 10 points to the killer alone. Each score is read by the opponent, so it
        // has crossed the network.
        Assert.Equal(((0, 0), 10, 0), (match.Scores(), Points(match, 1, 0), Points(match, 0, 1)));
        match.Until(() => match.IsAlive(1));
        match.Join(2);
        match.Until(() => SidesOfClock().SequenceEqual([-1, -1, 1]));
        match.Reach(Winners, 500);
        // Player 0 has the one kill of the match and must be first.
        Assert.Equal(match.Number(0), match[1].Do(() => PhotonNetwork.room!.GetWinPlayers().FirstPlace.actorID));
        match.Reach(Statistics);

        int[] SidesOfClock() =>
            match[0]
                .Do(() =>
                    Scenes
                        .FindAll<PersonalLeaderBoardPlayerView>()
                        .Select(view => Math.Sign(view.CanvasRect.AnchoredPosition.X))
                        .Order()
                        .ToArray()
                );
    }

    [Fact]
    public void Snipers_score_more_in_the_air()
    {
        using var match = new ModeBed(2, "SniperDuel", "SaltPans");
        match.Begin(2);
        match.Reach(Playing);
        match.Rush(4);
        Assert.Contains(WeaponId.M40, match[0].Do(() => GameController.Instance.GetPlayerWeapons().Select(weapon => weapon.Id)));
        match.Kill(0, 1, WeaponId.M40);
        match.Until(() => match.IsAlive(1));
        match.Rush(4);
        Assert.Equal(2, Points(match, 1, 0));
        // The key is held until after the kill, so that the shooter is off the ground when it is
        // counted.
        match[0].Input.Press(Key.Space);
        match.Rush(0.5);
        match.Kill(0, 1, WeaponId.M40);
        match[0].Input.Release(Key.Space);
        match.Rush(0.5);
        // The kill on the ground gave 2 and the one in the air 3, together 5, while the team gets
        // one point for each.
        Assert.Equal((5, (2, 0)), (Points(match, 1, 0), match.Scores()));
        match.Reach(Statistics, 500);
    }
}
