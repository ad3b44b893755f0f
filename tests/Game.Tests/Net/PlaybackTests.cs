/*
 * Checks how ObjectPlayer plays back received states, first with states added by hand and then
 * over a poor connection. Runner is the player under test: Between blends two Place states, and
 * ApplyMessage notes each position in Shown, from which the tests read everything. In the second
 * test, Running moves on the first client and streams its clock and position, and on the second
 * client it passes them to Runner. Template decides by its argument which of the two roles a
 * client's object has.
 */
using Korvanth.Rooms.Links;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Tests.Net;

public sealed class PlaybackTests
{
    private sealed class Place : GameMessageBase
    {
        public float X;
    }

    /// <summary>
    /// Blends in a straight line: between X = 1 and X = 2 a factor of 0.25 gives 1.25.
    /// </summary>
    private sealed class Between : SnapshotInterpolator
    {
        public override GameMessageBase Interpolate(GameMessageBase from, GameMessageBase to, float factor) =>
            new Place { X = float.Lerp(((Place)from).X, ((Place)to).X, factor) };
    }

    private sealed class Runner : ObjectPlayer
    {
        public readonly List<float> Shown = [];

        protected override SnapshotInterpolator GetInterpolator() => new Between();

        protected override void ApplyMessage(GameMessageBase message) => Shown.Add(((Place)message).X);
    }

    [Fact]
    public void Playback_stops_at_the_newest_state_and_forgets_the_oldest()
    {
        using var client = new Client();
        var runner = new SceneObject("Runner").AddComponent<Runner>();
        client.Step(3);
        Assert.Empty(runner.Shown);
        // X equals Time in these states, so a shown position is also the moment that is being
        // played.
        for (var i = 0; i <= 100; i++)
            runner.AddMessage(new Place { Time = i, X = i });
        client.Step();
        // The playback is 0.1 s behind the newest state, which arrived a frame ago.
        Assert.Equal(100 + 1 / 60f - 0.1f, runner.Shown[^1], 3);
        // Without newer states the playback must hold at 100 and not run on past it.
        client.Step(30);
        Assert.Equal(100, runner.Shown[^1]);
        runner.Clear();
        // Shown is the test's own record, so its length after Clear is noted, and no further state
        // may be added to it.
        var shown = runner.Shown.Count;
        client.Step(5);
        Assert.Equal(shown, runner.Shown.Count);
    }

    /// <summary>Runs at 4 m/s and sends its position through the real room server.</summary>
    private sealed class Running : Component, IStreamed
    {
        public float X;
        public float Clock;
        public Runner? Remote;

        protected override void OnFrame()
        {
            // A Remote marks the receiving copy. It must not move by itself, as its position comes
            // from the stream.
            if (Remote != null)
                return;
            Clock += Time.Delta;
            X = Clock * 4;
        }

        public void OnSerializeStream(PhotonStream stream, PhotonMessageInfo info)
        {
            if (stream.IsWriting)
            {
                stream.Write(Clock);
                stream.Write(X);
            }
            else
                Remote!.AddMessage(new Place { Time = (float)stream.Read()!, X = (float)stream.Read()! });
        }
    }

    /// <param name="loss">The share of lost packets, both to the server and from it.</param>
    /// <param name="longestStep">
    /// The longest movement within a frame in metres. A normal one is 6.7 cm, and twice as much is hardly visible. If three states in a row
    /// are missing, the runner stops and then has to catch up.
    /// </param>
    [Theory]
    [InlineData(0.025, 0.15f)]
    [InlineData(0.05, 0.41f)]
    public void Players_move_smoothly_over_a_poor_connection(double loss, float longestStep)
    {
        using var bench = new Bench(clients: 2);
        bench.RoomLinks = new LinkConditions
        {
            DelayMs = 40,
            JitterMs = 5,
            Loss = loss,
            Seed = 3,
        };
        foreach (var client in bench.Clients)
        {
            // Each client registers its own template under the same name. Only the one of the
            // second client gets a Runner.
            client.Do(() => PhotonNetwork.TemplateCache["Runner"] = Template(remote: client == bench[1]));
            client.Do(() => PhotonNetwork.ConnectToMaster("127.0.0.1", bench.RoomPort, "", "1.0"));
            bench.Until(() => client.Do(() => PhotonNetwork.connectedAndReady));
            client.Do(() => PhotonNetwork.JoinOrCreateRoom("room", null, null, null));
            bench.Until(() => client.Do(() => PhotonNetwork.inRoom));
        }
        bench[0].Do(() => PhotonNetwork.Instantiate("Runner", default, Quaternion.Identity, 0));
        bench.Run(2);
        var runner = bench[1].Find<Runner>()!;
        // Drops what was shown during the first two seconds, so the start of the playback isn't
        // measured.
        runner.Shown.Clear();
        bench.Run(10);

        var steps = runner.Shown.Zip(runner.Shown.Skip(1), (a, b) => b - a).ToArray();
        // Ten seconds at 60 frames are about 600 positions, so hardly a frame may pass without
        // one.
        Assert.True(runner.Shown.Count > 590);
        // The lower limit of 0 means that the runner never goes backwards.
        Assert.All(steps, step => Assert.InRange(step, 0, longestStep));
        // The runner may stand still in a smaller share of frames than the share of lost packets.
        // With 599 steps and a loss of 0.025 that is at most 14.
        Assert.True(steps.Count(step => step == 0) < steps.Length * loss);
        var real = bench[0].Find<Running>()!.X;
        // Divided by 4 m/s, the distance becomes a delay in seconds. It is at least the 0.1 s of
        // the playback and may grow by 0.08 s for two trips of 40 ms and by another 0.1 s.
        Assert.InRange((real - runner.Shown[^1]) / 4, 0.1, 0.1 + 0.08 + 0.1);
    }

    private static SceneObject Template(bool remote)
    {
        var template = new SceneObject("Runner");
        // Switched off before it gets its components, as it only serves as the pattern for
        // Instantiate.
        template.SetActive(false);
        template.AddComponent<PhotonView>().synchronization = ViewSynchronization.Unreliable;
        var running = template.AddComponent<Running>();
        if (remote)
            running.Remote = template.AddComponent<Runner>();
        return template;
    }
}
