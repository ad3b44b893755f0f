/*
 * Floods servers and clients with damaged messages and checks that the others play on, that memory
 * stays in proportion and that the log stays short. RoomAttack produces the bulk of the messages
 * from a fixed seed, while the smaller tests send theirs by hand. The constructor collects
 * unexpected exceptions from the log, and the bulk tests expect that list to be empty.
 */
using System.Net;
using System.Net.Sockets;
using Korvanth.Rooms.Links;
using Korvanth.Rooms.Wire;

namespace Rooms.Tests;

/// <summary>Sends invalid messages to the room server. The benchmarks do the same with ten million messages.</summary>
public sealed class AttackTests : IDisposable
{
    private readonly IDisposable _scope = new AppScope().Enter();
    /// <summary>
    /// Holds the first ten log lines that carry an unexpected exception. Ten are enough to explain
    /// a failure, and a broken run cannot fill the memory.
    /// </summary>
    private readonly List<string> _failures = [];

    public AttackTests()
    {
        EngineLog.Enabled = false;
        EngineLog.Written += line =>
        {
            // The game handles streams that end too early, so they are no failure here.
            if (line.Failure is not (null or InvalidDataException) && _failures.Count < 10)
                _failures.Add(line.ToString());
        };
    }

    public void Dispose() => _scope.Dispose();

    [Fact]
    public void Damaged_messages_do_not_harm_a_server()
    {
        var attack = new RoomAttack(seed: 1);
        attack.OnServer(300_000);
        Assert.Empty(_failures);
        Assert.Equal(0, attack.MissedByOthers);
        Assert.True(attack.IsNeighbourSafe);
        // Measured against the bytes sent, so a short message that makes the server reserve a lot
        // of memory shows up.
        Assert.InRange(attack.AllocatedPerByte, 0, 32);
    }

    /// <summary>The port of a server is open to everybody.</summary>
    [Fact]
    public void Noise_from_strangers_does_not_fill_the_log()
    {
        var lines = 0;
        // Counted atomically, because lines can be written on a thread other than that of the
        // test.
        EngineLog.Written += _ => Interlocked.Increment(ref lines);
        var listener = new UdpListener(IPAddress.Loopback, 0);
        using var stranger = new UdpClient("127.0.0.1", listener.Port);
        for (var i = 0; i < 2000; i++)
        {
            stranger.Send([0xFF, (byte)i]);
            // UDP drops what the receiver has no room for, so the short pauses let the listener
            // keep up.
            if (i % 100 == 0)
                Thread.Sleep(10);
        }
        listener.Close();
        Assert.InRange(lines, 0, 50);
    }

    [Fact]
    public void A_hostile_connection_does_not_disturb_the_rooms()
    {
        var siege = new RoomAttack(seed: 1).AmongRooms(20, TimeSpan.FromMinutes(1));
        Assert.Empty(_failures);
        Assert.Equal((0, 0, 0), (siege.Missed, siege.Lost, siege.RoomsLeft));
        // Without a cut connection, the zeros above could also mean that the bad messages had not
        // arrived.
        Assert.True(siege.Cuts > 0);
    }

    [Fact]
    public void Damaged_messages_do_not_harm_a_client()
    {
        var attack = new RoomAttack(seed: 1);
        attack.OnClient(300_000);
        Assert.Empty(_failures);
        Assert.InRange(attack.AllocatedPerByte, 0, 64);
    }

    [Fact]
    public void Values_that_others_could_not_read_are_not_passed_on()
    {
        using var party = new Party(Net.Clean, 1);
        var stranger = new Stranger(party, "villain").In(Party.RoomName);
        Assert.Equal(2, party[0].Client.playerList.Length);

        // Starts like a proper item with a number and a name, then breaks off into three loose
        // bytes. The same bytes go out under each kind, and the other player must stay in the room
        // and receive no object.
        var half = new ByteWriter();
        half.Packed(2001);
        half.Text("Player");
        half.Raw([1, 2, 3]);
        foreach (var kind in (ItemKind[])[ItemKind.Create, ItemKind.Call, ItemKind.Event, ItemKind.PlayerJoined, (ItemKind)99])
            stranger.Write(kind, to => to.Raw(half.Written));
        party.Settle();
        Assert.True(party[0].Client.inRoom);
        Assert.Empty(party[0].Things);
    }
}
