using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Tests.Players;

public sealed class RightsTests
{
    [Fact]
    public void Nobody_decides_over_another_players_life_or_place()
    {
        using var crowd = new Crowd(2);
        crowd[1]
            .Do(() =>
            {
                var victim = crowd.See(1, 0)!;
                victim.View.RPC("SetArmorViaServer", PhotonTargets.AllBufferedViaServer, 0, false);
                victim.View.RPC("DieViaServer", PhotonTargets.AllViaServer);
                PhotonNetwork.RaiseEvent(10, new object[] { 99, 0, null!, victim.ViewId }, true, null);
            });
        crowd.Run(0.5);
        foreach (var viewer in (int[])[0, 1])
        {
            var player = crowd.See(viewer, 0)!;
            crowd[viewer].Do(() => Assert.Equal((100, true), (player.Health, player.Owner!.HasHelmet())));
        }
        Assert.Equal(0, crowd.See(0, 0)!.Network.Epoch);
    }

    [Fact]
    public void Who_is_faster_than_anybody_can_be_gets_nowhere()
    {
        using var crowd = new Crowd(2);
        var (cheat, seen) = (crowd.See(0, 0)!, crowd.See(1, 0)!);
        for (var frame = 0; frame < 300; frame++)
        {
            crowd[0].Do(() => cheat.Transform.Position += new Vector3(0, 0, 1));
            crowd.Step();
        }
        crowd.Run(1);
        Assert.InRange(cheat.Network.Epoch, 1, 20);
        Assert.Equal(cheat.Transform.Position.Z, seen.Transform.Position.Z, 0.01);
        Assert.InRange(cheat.Transform.Position.Z, 0, 45);
    }
}
