/*
 * Plays whole arms race matches with two clients and checks levels, weapon kills and weapons as
 * the clients see them. The first test climbs from the first weapon to the win, the second cuts a
 * connection halfway up. Kills are staged through ModeBed, and levels are often read on the
 * opponent's client, so a level that does not cross the network fails the test.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.ArmsRace;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Modes;

/// <summary>Complete clients play the arms race.</summary>
public sealed class ArmsRaceMatchTests
{
    /// <summary>
    /// Needs a player who is alive, because a missing character or weapon ends in a null reference.
    /// </summary>
    private static WeaponId InHand(ModeBed match, int i) =>
        match[i].Do(() => GameController.Instance.PlayerController!.Weaponry.CurrentWeapon!.WeaponId);

    private static int Level(ModeBed match, int viewer, int i) => match.See(viewer, i, player => player.GetLevel());

    [Fact]
    public void Kills_lead_to_the_next_weapon_and_the_last_one_wins()
    {
        using var match = new ModeBed(2, "ArmsRace", "MerryYard");
        match.Begin(2);
        match.Reach(Playing);
        Assert.Equal((WeaponId.MP7, 0), (InHand(match, 0), Level(match, 1, 0)));

        void Hunt(WeaponId weapon, int hunter = 0)
        {
            // The same two players meet in each hunt, so the last victim has to respawn first.
            match.Until(() => match.IsAlive(0) && match.IsAlive(1));
            match.Rush(2.5);
            match.Kill(hunter, 1 - hunter, weapon);
            match.Rush(0.5);
        }

        Hunt(WeaponId.MP7);
        Assert.Equal(0, Level(match, 1, 0));
        // One MP7 kill leaves the level at 0, the second one raises it to 1 and brings the MP5.
        Hunt(WeaponId.MP7);
        Assert.Equal((1, WeaponId.MP5), (Level(match, 1, 0), InHand(match, 0)));

        // A level without a kill does not count.
        match[1].Do(() => ArmsRaceRpcHelper.Instance.RequestLevelUp());
        match.Rush(0.5);
        Assert.Equal(0, Level(match, 0, 1));

        // Whoever kills the leader needs no second kill.
        Hunt(match[1].Do(() => ((ArmsRaceController)GameController.Instance).Ladder[0].IdFor(Team.Tr)), hunter: 1);
        Assert.Equal((1, 1), (Level(match, 1, 0), Level(match, 0, 1)));

        // A kill with the knife moves the killer up and the victim down.
        Hunt(WeaponId.Knife);
        Assert.Equal((2, 0), (Level(match, 1, 0), Level(match, 0, 1)));

        var ladder = match[0].Do(() => ((ArmsRaceController)GameController.Instance).Ladder.Length);
        // Two steps are done, so a ladder of n steps takes n - 2 more knife kills, and the match
        // must still be Playing before the last.
        for (var level = 2; level < ladder; level++)
        {
            Assert.Equal(Playing, match.State(0));
            Hunt(WeaponId.Knife);
        }
        match.Reach(Winners, 5);
        Assert.Equal(match.Number(0), match[1].Do(() => PhotonNetwork.room!.GetWinPlayers().FirstPlace.actorID));
        match.Reach(Statistics, 20);
        Assert.Equal(["Place 1 of 2", "Place 2 of 2"], Enumerable.Range(0, 2).Select(Outcome));

        string Outcome(int i) =>
            match[i].Do(() => Scenes.FindAll<Label>().Single(label => label.Text.StartsWith("Place ", StringComparison.Ordinal)).Text);
    }

    [Fact]
    public void A_lost_connection_costs_neither_a_level_nor_a_kill()
    {
        using var match = new ModeBed(2, "ArmsRace", "MerryYard");
        match.Begin(2);
        match.Reach(Playing);
        // The knife kill gives level 1 at once. The MP5 kill is then the first of that level,
        // which makes one weapon kill.
        foreach (var weapon in (WeaponId[])[WeaponId.Knife, WeaponId.MP5])
        {
            match.Until(() => match.IsAlive(0));
            match.Rush(2.5);
            match.Kill(1, 0, weapon);
            match.Rush(0.5);
        }
        match.PullCable(1);
        match.AwaitReturn(1);
        match.Rush(3);
        Assert.Equal((1, 1, 1), (Level(match, 0, 1), Level(match, 1, 1), match.See(1, 1, player => player.GetWeaponKills())));
        Assert.Equal(WeaponId.MP5, InHand(match, 1));
    }
}
