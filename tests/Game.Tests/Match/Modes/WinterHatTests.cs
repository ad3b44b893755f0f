/*
 * Checks the hat mode in a match between simulated clients, and the hat's spawn zones on one
 * client without a match. The match test is a chain: a refused claim, a pick-up, scoring, a late
 * joiner and the wearer's death. Results are mostly read on a client other than the one that
 * acted, so they must have travelled through the room.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.WinterHat;
using Korvanth.Vashmere.Practice;
using Korvanth.Workshop;
using Korvanth.Workshop.Levels;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Modes;

public sealed class WinterHatTests
{
    [Fact]
    public void The_hat_scores_while_it_is_worn_and_drops_on_death()
    {
        using var match = new ModeBed(3, "WinterHat", "Candlemere", GameType.Private);
        match.Begin(2);
        match.Reach(Playing);
        match.Rush(1);

        // Whoever dies before the answer arrives does not get it.
        match[0]
            .Do(() =>
                SantaClauseManager
                    .Instance.GetNetworkView()
                    .RPC("TryBeSantaViaServer", PhotonTargets.AllBufferedViaServer, match.Number(0) * PhotonNetwork.MaxViewIds + 999)
            );
        // The id lies in client 0's range, as Photon multiplies the owner's number by the maximum
        // and adds a sub-id.
        match.Rush(1);
        Assert.All([0, 1], i => Assert.False(match[i].Do(() => SantaClauseManager.Instance.HasSanta)));

        match.Bring(0, match[0].Do(() => SantaClauseManager.Instance.HatPosition));
        match.Until(() => match[1].Do(() => SantaClauseManager.Instance.CarrierId) == match.Number(0), 5);
        match.Rush(5);
        Assert.InRange(match.Scores().Ct, 3, 6);

        // A player who joins later knows who wears the hat.
        match.Join(2);
        match.Until(() => match[2].Do(() => SantaClauseManager.Instance.CarrierId) == match.Number(0), 5);

        // The first argument is the killer, so the wearer dies here.
        match.Kill(1, 0);
        match.Until(() => match[2].Do(() => !SantaClauseManager.Instance.HasSanta), 5);
    }

    [Fact]
    public void The_hat_only_appears_where_players_can_get()
    {
        using var client = new Client();
        Recipes.Open();
        Scenes.Load("Candlemere", additive: false);
        client.Step(2);
        var ways = new LevelWays(Scenes.FindFirst<WayPoints>()!.Guide);
        var places = Scenes.FindAll<SantaClauseSpawnZone>().SelectMany(zone => Enumerable.Range(0, 200).Select(_ => zone.GetRandomPoint()));
        // One place within 8 units and with a free line to the hat is enough. Both ends are raised
        // by half a unit.
        Assert.All(places, hat => Assert.Contains(ways.PlacesAround(hat, 0, 8), place => LevelWays.IsFree(place + Knee, hat + Knee)));
    }

    private static Vector3 Knee => new(0, 0.5f, 0);
}
