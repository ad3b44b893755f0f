using Korvanth.Rooms;
using Korvanth.Rooms.Links;
using Microsoft.Extensions.Time.Testing;

namespace Rooms.Tests;

public sealed class StreamRules
{
    [Theory, EveryNet]
    public void Clocks_agree_and_never_run_backwards(Net net)
    {
        using var party = new Party(net, 4);
        Assert.Equal(0, party.SignIn("Outside").Client.time);
        var last = new double[4];
        party.Bed.Frame += () =>
        {
            for (var i = 0; i < 4; i++)
            {
                var time = party[i].Client.time;
                Assert.True(time >= last[i], "a clock ran backwards");
                last[i] = time;
            }
        };

        party.Bed.Advance(net == Net.Udp ? 1000 : 10000);

        Assert.InRange(last[0], 1000, 1100);
        Assert.True(last.Max() - last.Min() <= 0.020, $"the clocks differ by {(last.Max() - last.Min()) * 1000:0} ms");
    }

    [Theory, EveryNet]
    public void Streams_bring_the_newest_state_and_never_arrive_before_earlier_calls(Net net)
    {
        using var party = new Party(net, 2);
        var (sender, receiver) = (party[0], party[1]);
        var view = sender.Client.Instantiate("Player", default, Quaternion.Identity, 0, null, ofScene: false);
        var (shots, written) = (0, 0);
        sender.Stream = _ =>
        {
            written++;
            return [shots, "state"];
        };
        var isEarly = false;
        party.Bed.Frame += () =>
        {
            sender.Client.Call(view, "Shot", PhotonTargets.AllViaServer, ++shots);
            if (receiver.Things.GetValueOrDefault(view)?.Streamed.LastOrDefault() is { } state)
                isEarly |= (int)state[0]! > receiver.Calls.Count;
        };

        var start = party.Bed.Clock.GetTimestamp();
        party.Bed.Advance(2000);
        var perSecond = written / party.Bed.Clock.GetElapsedTime(start).TotalSeconds;

        var seen = receiver.Things[view].Streamed.Select(state => (int)state[0]!).ToArray();
        Assert.False(isEarly, "a state came before the call that it follows");
        Assert.Equal(seen.Order(), seen);
        // Over UDP, real time counts. A busy machine sends fewer states, and only the newest of several counts.
        Assert.InRange(perSecond, net == Net.Udp ? 1 : 14, 15.5);
        Assert.InRange(seen.Length, written * (net == Net.Udp ? 0.3 : 0.7), written);
        Assert.Empty(sender.Things[view].Streamed);
    }

    [Theory, EveryNet]
    public void Events_reach_the_chosen_receivers(Net net)
    {
        using var party = new Party(net, 3);
        var client = party[1].Client;

        client.RaiseEvent(1, "others", true, null);
        client.RaiseEvent(2, "all", true, new RaiseEventOptions { Receivers = ReceiverGroup.All });
        client.RaiseEvent(3, "one", true, new RaiseEventOptions { TargetPlayers = [3] });
        client.RaiseEvent(4, "server", false, new RaiseEventOptions { TargetPlayers = [] });
        client.RaiseEvent(20, "forged", true, null);
        party.Settle();

        Assert.Equal([1, 2], party[0].Events.Select(e => e.Code));
        Assert.Equal([2], party[1].Events.Select(e => e.Code));
        Assert.Equal([1, 2, 3], party[2].Events.Select(e => e.Code));
        Assert.All(party[2].Events, e => Assert.Equal(2, e.Sender));

        // If several unreliable events arrive together, only the newest one counts.
        for (var i = 0; i < 5; i++)
            client.RaiseEvent(40, i, false, new RaiseEventOptions { Receivers = ReceiverGroup.All });
        party.Bed.Advance(net == Net.Poor ? 600 : 300);
        if (net != Net.Poor)
            Assert.All(party.Guests, guest => Assert.Equal(4, Assert.Single(guest.Events, e => e.Code == 40).Content));
    }

    [Fact]
    public void The_same_seed_gives_the_same_result_and_a_recording_can_be_replayed()
    {
        var first = Run(seed: 5, out var recording);
        Assert.Equal(first, Run(seed: 5, out _));
        Assert.NotEqual(first, Run(seed: 6, out _));

        var clock = new FakeTimeProvider();
        var server = new Korvanth.Rooms.Server.RoomServer(new() { AllowGuests = true }, clock);
        recording.Replay(server, clock);
        Assert.Equal("7", server.Rooms.Single().Table["end"]?.ToString());
    }

    [Fact]
    public void Empty_streams_are_not_sent()
    {
        using var scope = new AppScope().Enter();
        EngineLog.Enabled = false;
        var failures = new List<string>();
        EngineLog.Written += line => failures.Add(line.ToString());
        using var party = new Party(Net.Clean, 2);
        party[0].Client.Instantiate("Player", default, Quaternion.Identity, 0, null, ofScene: false);
        party[0].Stream = _ => [];
        party.Bed.Advance(500);
        Assert.Empty(failures);
    }

    private static string Run(int seed, out Recording recording)
    {
        using var party = new Party(Net.Poor, 2);
        party.Bed.Local.Conditions = new LinkConditions
        {
            DelayMs = 30,
            JitterMs = 20,
            Loss = 0.3,
            Seed = seed,
        };
        var late = party.Join("Late");
        var view = late.Client.Instantiate("Player", default, Quaternion.Identity, 0, null, ofScene: false);
        var step = 0;
        late.Stream = _ => [step++, ""];
        party.Bed.Advance(3000);
        party[0].Client.room!.SetCustomProperties(new() { ["end"] = 7 });
        party.Settle();
        recording = party.Bed.Recorded!;
        return string.Join(',', party[0].Things[view].Streamed.Select(state => state[0]));
    }
}
