/*
 * Shoots a player twice in a deathmatch of two clients and checks which of the kills the skin's
 * own counter and the player statistics record. The first shot carries the shooter's own number as
 * weapon owner, the second the victim's number, so the skin's counter may rise once while the kill
 * statistics rise twice. The expected values are multiplied by a factor of 1 for public and 0 for
 * private matches, so one test body covers both. At the end the first player leaves, and the same
 * numbers must turn up at the backend.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.Tests.Modes;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Stats;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>Tests skins with a kill counter.</summary>
public sealed class CountedKillTests
{
    private const InventoryId Counting = InventoryId.DeagleRedDragonStatTrack;

    [Theory]
    [InlineData(GameType.Public, 1)]
    [InlineData(GameType.Private, 0)]
    public void Kill_counters_work_only_in_public_matches_and_with_the_players_own_weapon(GameType type, int counted)
    {
        using var match = new ModeBed(2, "DeathMatch", "MerryYard", type);
        var residents = new Residents(match.Bench, "ada", "ben");
        var ada = residents.IdOf(0);
        residents.Backend.Do(backend => backend.Belongings.Give(ada, (int)Counting));
        // The skin was given at the backend, so the client has to connect again before its
        // inventory can find and equip it.
        residents.Await(0, () => ZenkPlayerApi.Instance.ReconnectAsync());
        match[0].Do(InventoryManager.EnsureCreated);
        residents.Await(0, () => InventoryManager.Instance.Equip(Item(), Team.None));
        match.Begin(2);
        match.Reach(Playing);
        match[0].Do(() => GameController.Instance.PlayerController!.Weaponry.AddWeaponById(WeaponId.Deagle));

        Kill(owner: match.Number(0));
        Assert.Equal(counted, Count());
        // A weapon of another player does not count.
        match.Until(() => match.IsAlive(1));
        // Kill finishes as soon as the victim is not alive, so without the wait for the respawn it
        // could return without a second death.
        Kill(owner: match.Number(1));
        Assert.Equal(counted, Count());
        Assert.Equal(counted, match.See(1, 0, player => player.GetStatTrackValue(Counting)));
        // Statistics only count in public matches, too, and only what the player has done.
        Assert.Equal([(2 * counted, 2 * counted, 0), (0, 0, 2 * counted)], new[] { 0, 1 }.Select(KillsHitsAndDeaths));

        // All of it is stored even if the player leaves early.
        match.Bench.HavePlayed();
        match.Leave(0);
        // In a public match this waits for (2, 1), two kills in the statistics but one on the
        // skin. In a private match it waits for (0, 0), where a missing counter property reads as
        // 0.
        match.Until(() => Stored() == (2 * counted, counted), 5);

        ZenkInventoryItem Item() => InventoryManager.Instance.GetItems().First(item => item.DefinitionId == (int)Counting);

        int Count() => match[0].Do(() => Item().ItemProperties.GetStatTrackValue());

        (int, int) Stored() =>
            residents.Backend.Do(backend =>
                (
                    backend.Stats.Get(ada, "deathmatch_kills"),
                    backend.Belongings.GetItems(ada, [(int)Counting]).Single().Properties.GetValueOrDefault("stattrack_value")?.IntValue
                        ?? 0
                )
            );

        (int, int, int) KillsHitsAndDeaths(int i) =>
            match[i]
                .Do(() =>
                {
                    // The service instance belongs to the client that is running, so it has to be
                    // read inside that client's Do.
                    var stats = ZenkPlayerStatsService.Instance!.Stats!;
                    return (stats.GetKills(), stats.GetHits(), stats.GetDeaths());
                });

        void Kill(int owner)
        {
            var victim = match.Number(1);
            // The shot is repeated on each poll until the victim is dead, so an attempt that has
            // no effect does not end the test.
            match.Until(() =>
            {
                match[0]
                    .Do(() =>
                    {
                        // The victim can be missing or not yet instantiated on this client. Then
                        // nothing is fired, and the next poll tries again.
                        if (PlayerManager.Instance.GetPlayerByActorId(victim) is { IsInstantiated: true } target)
                            target.Hit.ApplyShot(
                                new NetworkMessage
                                {
                                    weaponId = WeaponId.Deagle,
                                    skinId = Counting,
                                    playerId = (byte)owner,
                                    direction = Vector3.UnitZ,
                                    hits = [new BulletHitData { bone = BipedBone.Head, damage = 500 }],
                                },
                                GameController.Instance.PlayerController!.Hit
                            );
                    });
                return !match.IsAlive(1);
            });
        }
    }
}
