/*
 * Tests the time-critical side of a room: clocks, events, and streams of object states that are
 * sent as differences from earlier states. Some tests run whole parties over simulated or real
 * links, while others feed RoomClock, StreamInbox or Difference directly with hand-made input.
 * States mostly carry their own step number beside content computed from it by StateOf, so a
 * receiver can recompute the content and notice a wrongly restored one. The final tests compare
 * runs with the same seed and replay a recording into a new server.
 */
using Korvanth.Rooms;
using Korvanth.Rooms.Client;
using Korvanth.Rooms.Links;
using Korvanth.Rooms.Wire;
using Microsoft.Extensions.Time.Testing;

namespace Rooms.Tests;

public sealed class StreamRules
{
    [Theory, EveryNet]
    public void Clocks_agree_and_never_run_backwards(Net net)
    {
        using var party = new Party(net, 4);
        // A client outside a room has no room time and reports 0.
        Assert.Equal(0, party.SignIn("Outside").Client.time);
        var last = new double[4];
        // Checks each frame, because a short step back would be invisible in the final values.
        party.Bed.Frame += () =>
        {
            for (var i = 0; i < 4; i++)
            {
                var time = party[i].Client.time;
                Assert.True(time >= last[i], "a clock ran backwards");
                last[i] = time;
            }
        };

        // Over UDP this is real waiting, so it is kept to one second; otherwise ten seconds are
        // simulated.
        party.Bed.Advance(net == Net.Udp ? 1000 : 10000);

        Assert.InRange(last[0], 1000, 1100);
        Assert.True(last.Max() - last.Min() <= 0.020, $"the clocks differ by {(last.Max() - last.Min()) * 1000:0} ms");
    }

    [Fact]
    public void A_clock_is_right_again_as_soon_as_the_computer_has_slept()
    {
        var (time, slept) = (new FakeTimeProvider(), 0);
        var clock = new RoomClock(time);
        for (var i = 0; i < 20; i++)
            Ask();
        // From here the server's time is 20 seconds ahead of the local clock, as if that clock had
        // stood still meanwhile.
        slept = 20;
        // One answer has to suffice, although twenty earlier ones agreed on a different offset.
        Ask();
        Assert.Equal(clock.Local + slept, clock.Server, 0.05);

        void Ask()
        {
            var askedAt = clock.Local;
            time.Advance(TimeSpan.FromMilliseconds(40));
            // The round trip takes 40 ms and the server answers halfway. Asked at 0.80 after the
            // sleep, the answer says 20.82 and arrives at 0.84, when the server's time is 20.84.
            clock.Answer(askedAt, askedAt + 0.02 + slept);
            clock.Advance();
        }
    }

    [Theory, EveryNet]
    public void Streams_bring_the_newest_state_and_never_arrive_before_earlier_calls(Net net)
    {
        using var party = new Party(net, 2);
        var (sender, receiver) = (party[0], party[1]);
        var view = sender.Client.Instantiate("Player", default, Quaternion.Identity, 0, null, ofScene: false);
        var (shots, written) = (0, 0);
        // Each state carries the number of calls made before it was written.
        sender.Stream = _ =>
        {
            written++;
            return [shots, "state"];
        };
        var isEarly = false;
        party.Bed.Frame += () =>
        {
            sender.Client.Call(view, "Shot", PhotonTargets.AllViaServer, ++shots);
            // A state that says 5 may appear only when at least 5 calls have arrived. Until the
            // object exists at the receiver, there is nothing to compare.
            if (receiver.Things.GetValueOrDefault(view)?.Streamed.LastOrDefault() is { } state)
                isEarly |= (int)state[0]! > receiver.Calls.Count;
        };

        var start = party.Bed.Clock.GetTimestamp();
        party.Bed.Advance(2000);
        var perSecond = written / party.Bed.Clock.GetElapsedTime(start).TotalSeconds;

        var seen = receiver.Things[view].Streamed.Select(state => (int)state[0]!).ToArray();
        Assert.False(isEarly, "a state came before the call that it follows");
        // Equal to its sorted copy, so no older state came after a newer one.
        Assert.Equal(seen.Order(), seen);
        // Over UDP, real time counts. A busy machine sends fewer states, and only the newest of several counts.
        Assert.InRange(perSecond, net == Net.Udp ? 1 : 14, 15.5);
        Assert.InRange(seen.Length, written * (net == Net.Udp ? 0.3 : 0.7), written);
        // The owner does not get its own states back.
        Assert.Empty(sender.Things[view].Streamed);
    }

    [Theory, EveryNet]
    public void Events_reach_the_chosen_receivers(Net net)
    {
        using var party = new Party(net, 3);
        var client = party[1].Client;

        // Without options an event goes to the others but not to its sender.
        client.RaiseEvent(1, "others", true, null);
        client.RaiseEvent(2, "all", true, new RaiseEventOptions { Receivers = ReceiverGroup.All });
        client.RaiseEvent(3, "one", true, new RaiseEventOptions { TargetPlayers = [3] });
        // An empty target list means no player at all, unlike a missing one.
        client.RaiseEvent(4, "server", false, new RaiseEventOptions { TargetPlayers = [] });
        // Code 20 reaches nobody, as the lists below show.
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
        // These events are unreliable and may be lost on the poor network, so nothing is asserted
        // there. Elsewhere just the last of the values 0 to 4 remains.
        if (net != Net.Poor)
            Assert.All(party.Guests, guest => Assert.Equal(4, Assert.Single(guest.Events, e => e.Code == 40).Content));
    }

    /// <summary>Only the difference from an earlier state is sent, and both sides must mean the same one.</summary>
    [Fact]
    public void Nobody_sees_a_wrong_state_although_a_fifth_of_the_datagrams_is_lost()
    {
        using var party = new Party(Net.Clean, 0);
        party.Bed.Local.Conditions = new LinkConditions
        {
            DelayMs = 60,
            JitterMs = 20,
            Loss = 0.2,
            Reorder = 0.1,
            Duplicate = 0.05,
            Seed = 3,
        };
        var written = 0;
        Guest Join(string name)
        {
            var guest = party.Join(name);
            // The increment comes first, so the number and the content always belong to the same
            // step.
            guest.Stream = _ => [++written, StateOf(written)];
            party.Guests.Add(guest);
            return guest;
        }
        // Lets the object stream for a while, then checks three things at each receiver: enough
        // states arrived, each has the content that belongs to its number, and the average traffic
        // stays below that of complete states.
        void Play(int milliseconds, int view)
        {
            foreach (var guest in party.Guests)
                guest.Things.GetValueOrDefault(view)?.Streamed.Clear();
            var (before, bytes) = (written, party.Guests.Sum(guest => guest.Client.linkStatistics.BytesIn));
            party.Bed.Advance(milliseconds);
            var received = party.Guests.Where(guest => !guest.Client.IsMine(view)).Select(guest => guest.Things[view].Streamed).ToArray();
            // If a fifth is lost on the way to the server and a fifth on the way back, about 64 of
            // 100 arrive, so 40 percent leaves a margin.
            Assert.All(received, states => Assert.InRange(states.Count, (written - before) * 0.4, written - before));
            Assert.All(received.SelectMany(states => states), state => Assert.Equal(StateOf((int)state[0]!), state[1]));
            bytes = party.Guests.Sum(guest => guest.Client.linkStatistics.BytesIn) - bytes;
            // Complete states would take more than 200.
            Assert.InRange(bytes / received.Sum(states => states.Count), 1, 150);
        }

        var (first, second) = (Join("First"), Join("Second"));
        var service = first.Client.Instantiate("Service", default, Quaternion.Identity, 0, null, ofScene: true);
        party.Settle();
        Play(5000, service);

        // The newcomer knows no earlier state, so it cannot start with a difference.
        var newcomer = Join("Newcomer");
        Play(2000, service);

        newcomer.Client.LeaveRoom(becomeInactive: false);
        party.Bed.Until(() => newcomer.Saw(PhotonNetworkingMessage.OnLeftRoom), "the newcomer has left");
        newcomer.Notices.Clear();
        // The same client comes back, and differences must not build on what it knew before it
        // left.
        party.Enter(newcomer);
        party.Settle();
        Play(500, service);

        // The scene object passes to another sender, so states from two sources follow each other
        // under one number.
        first.Client.SetMasterClient(second.Client.player);
        party.Bed.Until(() => second.Client.isMasterClient, "the sender has changed");
        Play(2000, service);

        // After 999 objects, the next one has the number of the first.
        second.Client.Destroy(service);
        var next = 0;
        // Creates and destroys objects until the old number comes up again. That last object is
        // kept, and its states must not be read as differences from those of its predecessor.
        for (var i = 0; next != service; i++)
        {
            next = second.Client.Instantiate($"Service{i}", default, Quaternion.Identity, 0, null, ofScene: true);
            if (next != service)
                second.Client.Destroy(next);
            party.Bed.Advance(20);
        }
        party.Bed.Advance(200);
        Play(2000, service);
    }

    [Fact]
    public void A_late_datagram_does_not_spoil_later_differences()
    {
        var inbox = new StreamInbox();
        // Builds a datagram with a single entry. Basis 0 means complete content; any other basis
        // means a difference from the state with that order.
        void Arrive(int order, int basis)
        {
            var datagram = new ByteWriter();
            datagram.Packed(order - 1);
            datagram.Int32(0);
            new StreamEntry(StreamKey.OfView(1), 1, order, 0, 0, basis).Write(datagram, order - 1);
            if (basis == 0)
                datagram.Block(StateOf(order));
            else
                Difference.Write(datagram, StateOf(basis), StateOf(order));
            var reader = new ByteReader(datagram.Written);
            inbox.Put(ref reader);
        }
        const int newest = 2 * Protocol.RememberedStreams;
        for (var order = 1; order <= newest; order++)
            Arrive(order, basis: 0);

        // This order lies exactly RememberedStreams behind the newest, so a memory indexed by the
        // remainder would put both into the same slot.
        Arrive(newest - Protocol.RememberedStreams, basis: 0);
        Assert.True(inbox.Receipt.Includes(newest), "the newest state is no longer confirmed");
        // Can be restored only if the inbox still holds the newest state unharmed.
        Arrive(newest + 1, basis: newest);
        Assert.Equal(StateOf(newest + 1), Assert.Single(inbox.Take(int.MaxValue)).Content);
    }

    [Fact]
    public void A_client_that_confirms_nothing_gets_complete_states()
    {
        using var party = new Party(Net.Clean, 1);
        SendStates(party[0]);
        var stranger = new Stranger(party, "Silent").In(Party.RoomName);
        party.Bed.Advance(1000);

        var datagrams = stranger.Streams();
        // About 15 states a second are sent, so one second gives roughly that many datagrams.
        Assert.InRange(datagrams.Count, 13, 20);
        // Each datagram is read with an empty memory, which works only if its content is complete.
        Assert.All(datagrams, datagram => Assert.Single(ReadAlone(datagram)));
    }

    [Fact]
    public void False_confirmations_harm_nobody_else()
    {
        using var party = new Party(Net.Clean, 2);
        var view = SendStates(party[0]);
        var stranger = new Stranger(party, "Liar").In(Party.RoomName);
        // Receipts that claim states which were never received or do not exist yet, with extreme
        // orders and bit patterns.
        var lies = (Receipt[])[new(int.MaxValue, -1), new(0, -1), new(64, -1), new(1, long.MinValue)];
        for (var i = 0; i < 100; i++)
        {
            stranger.Confirm(i, lies[i % lies.Length]);
            party.Bed.Advance(30);
        }

        var states = party[1].Things[view].Streamed;
        // 100 rounds of 30 ms are 3 seconds, or about 45 states at 15 a second.
        Assert.InRange(states.Count, 40, 50);
        Assert.All(states, state => Assert.Equal(StateOf((int)state[0]!), state[1]));
    }

    /// <summary>
    /// Covers empty content on either side, equal lengths, growth and shrinkage. Both source states
    /// have 150 bytes, which limits the lengths here.
    /// </summary>
    [Theory]
    [InlineData(0, 20)]
    [InlineData(20, 0)]
    [InlineData(20, 20)]
    [InlineData(5, 150)]
    [InlineData(150, 17)]
    public void A_difference_restores_the_content(int earlierLength, int length)
    {
        var (earlier, content) = (StateOf(1)[..earlierLength], StateOf(2)[..length]);
        var written = new ByteWriter();
        Difference.Write(written, earlier, content);
        var reader = new ByteReader(written.Written);

        Assert.Equal(content, Difference.Read(ref reader, earlier));
        Assert.True(reader.AtEnd && !reader.Failed);
    }

    /// <summary>
    /// A difference holds the length, one bit for each byte, and then the changed bytes. Length 17
    /// needs three bytes of bits, but two follow. In the second case, bit 1 of the second group
    /// means index 8 + 1 = 9, beyond a length of 9. In the third, two bits are set but one byte
    /// follows.
    /// </summary>
    [Theory]
    [InlineData(new byte[] { 17, 0, 0 })] // too short for its length
    [InlineData(new byte[] { 9, 0, 0b10, 1 })] // changes the tenth byte of nine
    [InlineData(new byte[] { 8, 0b11, 1 })] // lacks a changed byte
    public void Impossible_differences_are_refused(byte[] difference)
    {
        var reader = new ByteReader(difference);
        Difference.Read(ref reader, new byte[20]);
        Assert.True(reader.Failed);
    }

    private static int SendStates(Guest sender)
    {
        var written = 0;
        // StateOf changes every fifth byte with the step and varies the length in groups of five
        // steps: step 4 gives 150 bytes, step 5 gives 180, step 10 gives 210 and step 15 gives 150
        // again.
        sender.Stream = _ => [++written, StateOf(written)];
        return sender.Client.Instantiate("Player", default, Quaternion.Identity, 0, null, ofScene: false);
    }

    private static (StreamEntry, byte[])[] ReadAlone(byte[] datagram)
    {
        var inbox = new StreamInbox();
        var reader = new ByteReader(datagram);
        inbox.Put(ref reader);
        return [.. inbox.Take(int.MaxValue)];
    }

    /// <summary>Between two states, some bytes change, and sometimes the length.</summary>
    private static byte[] StateOf(int step) =>
        [.. Enumerable.Range(0, 150 + step / 5 % 3 * 30).Select(i => (byte)(i % 5 == 0 ? step * i + step : i))];

    [Fact]
    public void The_same_seed_gives_the_same_result_and_a_recording_can_be_replayed()
    {
        var first = Run(seed: 5, out var recording);
        Assert.Equal(first, Run(seed: 5, out _));
        Assert.NotEqual(first, Run(seed: 6, out _));

        var clock = new FakeTimeProvider();
        var server = new Korvanth.Rooms.Server.RoomServer(new() { AllowGuests = true }, clock);
        recording.Replay(server, clock);
        // Run sets this property last, so finding it shows that the replay got through to the end.
        Assert.Equal("7", server.Rooms.Single().Table["end"]?.ToString());
    }

    [Fact]
    public void Empty_streams_are_not_sent()
    {
        using var scope = new AppScope().Enter();
        EngineLog.Enabled = false;
        var failures = new List<string>();
        // Attached before the party is built, so lines from its setup would count as failures too.
        EngineLog.Written += line => failures.Add(line.ToString());
        using var party = new Party(Net.Clean, 2);
        party[0].Client.Instantiate("Player", default, Quaternion.Identity, 0, null, ofScene: false);
        party[0].Stream = _ => [];
        party.Bed.Advance(500);
        Assert.Empty(failures);
    }

    /// <summary>
    /// Returns the step numbers that the first client received. Lost states leave gaps, so the text
    /// reflects the pattern of losses and delays that the seed produced.
    /// </summary>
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
