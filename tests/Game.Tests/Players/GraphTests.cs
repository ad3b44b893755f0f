/*
 * Opens the network graphs on two clients and checks that the first one shows a graph per player,
 * and that a graph goes away with its player.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Tests.Players;

public sealed class GraphTests
{
    [Fact]
    public void Each_player_in_the_room_has_a_graph_of_their_snapshots()
    {
        using var crowd = new Crowd(2, prepare: () => EngineObject.Clone(Assets.Load<SceneObject>("Tools/NetworkGraphs")!));
        crowd.Run(2);
        crowd[0]
            .Do(() =>
            {
                var graphs = Scenes.FindAll<NetworkGraphView>();
                Assert.Equal(2, graphs.Length);
                foreach (var graph in graphs)
                {
                    var line = graph.GetComponentInChildren<Polyline>()!;
                    // On a canvas 100 high, the last point has to be at 10 - 100 = -90.
                    Assert.Equal(10 - line.CanvasRect.Rect.Height, line.Points[^1].Y);
                }
            });
        // The owner destroys the player on its own client, so the first client only learns of it
        // over the network.
        crowd[1].Do(() => PlayerManager.Instance.LocalPlayer!.DestroyNetworkObject());
        crowd.Run(0.2);
        Assert.Single(crowd[0].Do(() => Scenes.FindAll<NetworkGraphView>()));
    }
}
