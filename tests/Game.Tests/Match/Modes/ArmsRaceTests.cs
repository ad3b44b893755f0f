/*
 * Checks the rules for levels below a complete match: three bare clients share a room through
 * ArmsRaceRpcHelper, and a single player object is tested alone. In the room test, two clients
 * climb and fall before the third one joins, so the third can only know the levels from what the
 * room has kept. The local functions have to run in this order: Join, then Climb, which uses Kill.
 */
using Korvanth.Vashmere.Match.ArmsRace;
using Korvanth.Vashmere.Tests.Foundations;

namespace Korvanth.Vashmere.Tests.Modes;

public sealed class ArmsRaceTests
{
    [Fact]
    public void Late_joiners_see_the_same_levels_as_everybody()
    {
        using var bench = new Bench(clients: 3);
        var heard = new List<int>();
        Join(0);
        Join(1);
        // Only the first client listens, and it hears of its own steps as well as those of the
        // others.
        bench[0].Do(() => ArmsRaceRpcHelper.Instance.LevelUpApplied = player => heard.Add(player.actorID));

        Climb(0, +1, +1);
        Climb(1, +1);
        // The first player ends at 0 + 1 + 1 - 1 = 1. The second one goes to 1, then to 0, and the
        // last step down has no effect because 0 is the lowest level.
        Climb(0, -1);
        Climb(1, -1, -1);
        Join(2);

        // A level outside of the ladder is not accepted.
        foreach (var level in (int[])[-5, 30])
            bench[0]
                .Do(() => ArmsRaceRpcHelper.Instance.GetNetworkView().RPC("LevelUpViaServer", PhotonTargets.AllBufferedViaServer, level));
        bench.Run(0.2);

        // The first player is at the first step again. The second one has recently fallen to the lowest step.
        for (var viewer = 0; viewer < 3; viewer++)
            bench[viewer]
                .Do(() =>
                {
                    var players = PhotonNetwork.playerList;
                    Assert.Equal([1, 0, 0], players.Select(player => player.GetLevel()));
                    Assert.Equal([1, 3, 2], players.OrderByLevel().Select(player => player.actorID));
                });
        // Two steps up by player 1 and one by player 2. Neither steps down nor the refused levels
        // -5 and 30 are reported.
        Assert.Equal([1, 1, 2], heard);

        void Join(int i)
        {
            bench[i]
                .Do(() =>
                {
                    // The pool must know the helper before the client enters the room, since the
                    // helper is spawned through the network afterwards.
                    var pool = new NetworkObjectPool();
                    pool.RegisterSingleton<ArmsRaceRpcHelper>();
                    PhotonNetwork.ObjectPool = pool;
                });
            ServiceTests.Enter(bench, bench[i]);
            bench[i].Do(() => CoroutineRunner.Instance.StartRoutine(ArmsRaceRpcHelper.Spawn()));
            bench.Run(0.5);
        }

        void Climb(int i, params int[] steps)
        {
            foreach (var step in steps)
            {
                // A request to go up needs a kill first, a request to go down does not.
                if (step > 0)
                    Kill(bench[i].Do(() => PhotonNetwork.player.actorID));
                bench[i]
                    .Do(() =>
                    {
                        if (step > 0)
                            ArmsRaceRpcHelper.Instance.RequestLevelUp();
                        else
                            ArmsRaceRpcHelper.Instance.RequestLevelDown();
                    });
                bench.Run(0.2);
            }
        }

        void Kill(int killer)
        {
            // Clients that have not joined yet have no helper that could take the hit.
            foreach (var client in bench.Clients.Where(client => client.Do(() => ArmsRaceRpcHelper.IsNetworkReady)))
                client.Do(() =>
                {
                    var victim = new PhotonPlayer(false, 9, null);
                    var hit = new Player.HitEvent(PhotonPlayer.Find(killer)!, victim, 100, null!, null, killer, false, false, 0, new());
                    ArmsRaceRpcHelper.Instance.OnHitEvent(hit);
                });
        }
    }

    [Fact]
    public void A_new_level_starts_without_kills()
    {
        using var client = new Client();
        var player = new PhotonPlayer(true, 1, []);
        // The method returns the new count, so two kills give 1 and 2 before the level resets them
        // to 0.
        Assert.Equal([1, 2], new[] { player.AddWeaponKill(), player.AddWeaponKill() });
        player.ApplyLevelUp(time: 1007, level: 4);
        Assert.Equal((4, 0, 1007.0), (player.GetLevel(), player.GetWeaponKills(), player.GetLevelChangeTime()));
    }
}
