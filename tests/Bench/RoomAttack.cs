using System.Text;
using Korvanth.Rooms;
using Korvanth.Rooms.Links;
using Korvanth.Rooms.Server;
using Microsoft.Extensions.Time.Testing;

namespace Korvanth.Tests;

/// <summary>
/// Sends invalid messages to a room server and to clients: real ones that are cut or have changed bits, and random ones. The receiver may
/// close the connection. But it must not throw, and its use of memory must be in proportion to the received bytes.
/// </summary>
public sealed partial class RoomAttack(int seed)
{
    private readonly Random _dice = new(seed);
    private readonly FakeTimeProvider _clock = new();

    /// <summary>The allocated bytes for each received byte, over the whole attack.</summary>
    public double AllocatedPerByte { get; private set; }

    /// <summary>How many events two players in another room have missed during the attack.</summary>
    public int MissedByOthers { get; private set; }

    /// <summary>
    /// Whether a player in the same room as the attackers is still connected. Unreadable messages must not be forwarded to them.
    /// </summary>
    public bool IsNeighbourSafe { get; private set; }

    public void OnServer(int messages)
    {
        const int connections = 200;
        var listener = new LocalListener(_clock);
        var server = new RoomServer(new RoomServerOptions { AllowGuests = true, MaxClients = 10000 }, _clock);
        server.Listen(listener);
        var (speaker, listenerGame) = (Enter(server, listener, "calm", new Game()), new Game());
        Enter(server, listener, "calm", listenerGame);

        var neighbour = Enter(server, listener, "r000", new Game());

        var (samples, opening) = Samples(toServer: true);
        var links = new ILink?[connections];
        var (received, allocated, said) = (0L, 0L, 0);
        for (var sent = 0; sent < messages; )
        {
            for (var i = 0; i < connections; i++)
            {
                if (links[i] is not { State: LinkState.Connected })
                {
                    links[i] = listener.Dial("", 0, 10000);
                    links[i]!.Send(opening[0], true);
                    links[i]!.Send(Renamed(opening[1], $"r{i / 4:000}"), true);
                }
                for (var burst = _dice.Next(1, 12); burst > 0; burst--, sent++)
                {
                    var message = Spoil(samples[_dice.Next(samples.Count)]);
                    links[i]!.Send(message, true);
                    received += message.Length;
                }
                while (links[i]!.Receive(out _)) { }
            }
            speaker.RaiseEvent(1, said++, true, null);
            speaker.Flush();
            _clock.Advance(TimeSpan.FromMilliseconds(10));
            var before = GC.GetAllocatedBytesForCurrentThread();
            server.Step();
            allocated += GC.GetAllocatedBytesForCurrentThread() - before;
            speaker.Service();
            neighbour.Service();
            neighbour.Flush();
            listenerGame.Client!.Service();
            listenerGame.Client.Flush();
        }
        _clock.Advance(TimeSpan.FromMilliseconds(10));
        server.Step();
        listenerGame.Client!.Service();
        AllocatedPerByte = (double)allocated / received;
        MissedByOthers = said - listenerGame.Events;
        IsNeighbourSafe = neighbour.inRoom;
        server.Close();
    }

    public void OnClient(int messages)
    {
        var (samples, opening) = Samples(toServer: false);
        var dialer = new ScriptedDialer();
        var client = new RoomClient(new Game(), _clock, dialer);
        var (received, allocated) = (0L, 0L);
        for (var sent = 0; sent < messages; )
        {
            if (client.connectionState == ConnectionState.Disconnected)
            {
                client.Connect("", 0, "1.0");
                client.Flush();
                dialer.Link.Inbox.Enqueue(opening[0]);
                client.Service();
                client.JoinRoom("room", null);
                dialer.Link.Inbox.Enqueue(opening[1]);
            }
            for (var burst = _dice.Next(1, 12); burst > 0; burst--, sent++)
            {
                var message = Spoil(samples[_dice.Next(samples.Count)]);
                dialer.Link.Inbox.Enqueue(message);
                received += message.Length;
            }
            _clock.Advance(TimeSpan.FromMilliseconds(10));
            var before = GC.GetAllocatedBytesForCurrentThread();
            client.Service();
            allocated += GC.GetAllocatedBytesForCurrentThread() - before;
        }
        AllocatedPerByte = (double)allocated / received;
    }

    /// <summary>Some attackers are in the same room, like real players.</summary>
    private static byte[] Renamed(byte[] entering, string room)
    {
        var message = entering.ToArray();
        Encoding.ASCII.GetBytes(room, message.AsSpan(message.AsSpan().IndexOf("room"u8)));
        return message;
    }

    /// <summary>A request to enter a room with a very deeply nested table.</summary>
    private static readonly byte[] _nested = [4, 0, 0, 0, 0, 1, .. Enumerable.Repeat<byte[]>([17, 1], 120_000).SelectMany(level => level)];

    private byte[] Spoil(byte[] sample)
    {
        if (_dice.Next(20_000) == 0)
            return _nested;
        if (_dice.Next(10) == 0)
        {
            var noise = new byte[_dice.Next(1, 64)];
            _dice.NextBytes(noise);
            return noise;
        }
        var message = sample.ToArray();
        for (var flips = _dice.Next(1, 5); flips > 0; flips--)
            message[_dice.Next(message.Length)] ^= (byte)(1 << _dice.Next(8));
        return _dice.Next(3) == 0 ? message[..^_dice.Next(message.Length)] : message;
    }

    private RoomClient Enter(RoomServer server, IDialer dialer, string room, Game game)
    {
        var client = game.Client = new RoomClient(game, _clock, dialer);
        client.Connect("", 0, "1.0");
        for (var i = 0; i < 6; i++)
        {
            client.Service();
            if (client.connectedAndReady && !client.inRoom)
                client.JoinOrCreateRoom(room, null, null, null);
            client.Flush();
            server.Step();
        }
        return client;
    }

    /// <summary>Messages between a real client and server, and the first ones of a connection: signing in and entering a room.</summary>
    private (List<byte[]> All, byte[][] Opening) Samples(bool toServer)
    {
        var tap = new Tap(new LocalListener(_clock));
        var server = new RoomServer(new RoomServerOptions { AllowGuests = true }, _clock);
        server.Listen(tap);
        var (first, second) = (Enter(server, tap, "room", new Game()), Enter(server, tap, "room", new Game()));
        var options = new RaiseEventOptions { Receivers = ReceiverGroup.All };
        for (var i = 0; i < 20; i++)
        {
            foreach (var client in (RoomClient[])[first, second])
            {
                client.player.SetCustomProperties(
                    new()
                    {
                        ["money"] = i,
                        ["table"] = new Hashtable { [i] = new[] { "a", "b" } },
                    }
                );
                client.room!.SetCustomProperties(new() { ["list"] = new object[] { 1f, 2.0, (byte)3, default(Vector3) } });
                var view = client.Instantiate("Player", default, Quaternion.Identity, 0, ["x"], false);
                client.Call(view, "Hit", PhotonTargets.AllBufferedViaServer, new byte[20], client.player, i);
                client.RaiseEvent(40, i, false, options);
                client.RaiseEvent(1, "text", true, options);
                if (i % 3 == 0)
                    client.Destroy(view);
            }
            _clock.Advance(TimeSpan.FromMilliseconds(50));
            first.Flush();
            second.Flush();
            server.Step();
            first.Service();
            second.Service();
        }
        var all = toServer ? tap.ToServer : tap.ToClient;
        return (all, [all[0], all.First(message => message[0] == (toServer ? 4 : 5))]);
    }

    private sealed class Game : IRoomHost
    {
        /// <summary>The first player of a room.</summary>
        private const int Speaker = 1;

        public RoomClient? Client;
        public int Events;

        public void Notify(PhotonNetworkingMessage code, object?[]? parameters) { }

        public bool Event(byte code, object? content, int senderId)
        {
            Events += senderId == Speaker ? 1 : 0;
            return true;
        }

        public bool Create(in ObjectCreation creation) => true;

        public void Destroy(int viewId) { }

        public bool Call(int viewId, string methodName, object?[] arguments, PhotonMessageInfo info) => true;

        public bool Write(int viewId, PhotonStream stream)
        {
            stream.Write(1);
            return true;
        }

        public void Read(int viewId, PhotonStream stream, PhotonMessageInfo info) => stream.Read();
    }

    /// <summary>Records the messages in both directions.</summary>
    private sealed class Tap(LocalListener listener) : ILinkListener, IDialer
    {
        public readonly List<byte[]> ToServer = [];
        public readonly List<byte[]> ToClient = [];

        public int Port => listener.Port;

        public ILink Dial(string address, int port, int timeoutMs) =>
            new TappedLink(listener.Dial(address, port, timeoutMs), ToServer, ToClient);

        public bool Accept(out ILink link) => listener.Accept(out link);

        public void Close() => listener.Close();
    }

    private sealed class TappedLink(ILink link, List<byte[]> sent, List<byte[]> received) : LinkProxy(link)
    {
        public override void Send(ReadOnlySpan<byte> message, bool reliable)
        {
            sent.Add(message.ToArray());
            base.Send(message, reliable);
        }

        public override bool Receive(out LinkMessage message)
        {
            if (!base.Receive(out message))
                return false;
            received.Add(message.Bytes.ToArray());
            return true;
        }
    }

    private sealed class ScriptedDialer : IDialer
    {
        public ScriptedLink Link { get; private set; } = new();

        public ILink Dial(string address, int port, int timeoutMs) => Link = new ScriptedLink();
    }

    /// <summary>A connection to a server that sends what the test tells it to.</summary>
    private sealed class ScriptedLink : ILink
    {
        public readonly Queue<byte[]> Inbox = [];

        public LinkState State { get; private set; } = LinkState.Connected;
        public DisconnectCause Cause { get; private set; }
        public int RoundTripMs => 0;
        public int SilentMs => 0;
        public bool IsFromThisProcess => true;
        public long UnsentBytes => 0;
        public LinkStatistics Statistics => default;

        public void Send(ReadOnlySpan<byte> message, bool reliable) { }

        public bool Receive(out LinkMessage message)
        {
            message = default;
            if (State == LinkState.Closed || !Inbox.TryDequeue(out var next))
                return false;
            message = new LinkMessage(next, true);
            return true;
        }

        public void Close(DisconnectCause cause) => (State, Cause) = (LinkState.Closed, cause);
    }
}
