/*
 * Checks what one side of a shared room notices when the other side is killed, halted or left
 * without service. Peer runs RoomPeer.dll as a child process, reads its port from the first output
 * line and takes later lines as callback names. Player connects a local Guest and brings it into
 * the room, and Run services that one guest until a condition holds. Tests that compare exact
 * callbacks clear Notices just before the disruption, so that earlier ones do not count.
 */
using System.Diagnostics;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Korvanth.Rooms;
using Korvanth.Rooms.Links;
using Korvanth.Rooms.Server;
using static Korvanth.Rooms.PhotonNetworkingMessage;

namespace Rooms.Tests;

/// <summary>Two processes share a room over UDP, and one of them is killed.</summary>
public sealed class TwoProcessTests
{
    [Fact]
    public void The_host_sees_that_a_killed_guest_is_inactive_and_then_removed()
    {
        using var server = new RoomServerThread(new RoomServerOptions { AllowGuests = true }, IPAddress.Loopback, 0);
        // The tuple is evaluated from left to right, so the host is already in the room when the
        // guest process starts and can see it arrive.
        var (host, guest) = (Player(server.Port), new Peer("guest", server.Port.ToString()));
        using (guest)
        {
            Run(host, () => host.Saw(OnPlayerConnected));
            host.Notices.Clear();
            guest.Kill();
            Run(host, () => host.Saw(OnPlayerDisconnected));
        }
        // Player sets PlayerTtl to 1000, so the guest is first kept as inactive and removed only
        // later, which gives two notices in this order.
        Assert.Equal([OnPlayerActivityChanged, OnPlayerDisconnected], host.Codes);
        Assert.Single(host.Client.playerList);
        host.Client.Disconnect();
    }

    [Fact]
    public void A_guest_sees_the_connection_fail_when_the_host_is_killed()
    {
        // Without a port argument the peer reports its own port, and the local guest connects to
        // that one.
        using var peer = new Peer("host");
        var guest = Player(peer.Port);
        Run(guest, () => guest.Client.playerList.Length == 2);
        guest.Notices.Clear();
        peer.Kill();
        Run(guest, () => guest.Saw(OnDisconnectedFromService));
        Assert.Equal([OnConnectionFail, OnDisconnectedFromService], guest.Codes);
        // A killed process cannot say goodbye, so the guest learns of it only by silence, and the
        // first notice carries the timeout as its cause.
        Assert.Equal(DisconnectCause.ClientTimeout, guest.Notices[0].Parameters[0]);
    }

    [Fact]
    public void A_client_that_loads_for_long_stays_connected()
    {
        using var server = new RoomServerThread(new RoomServerOptions { AllowGuests = true }, IPAddress.Loopback, 0);
        var (loading, other) = (Player(server.Port, overUdp: true), Player(server.Port, overUdp: true));
        // The first client in the room is not serviced until the loop is over. The object belongs
        // to the scene only if that client is not the master, which in a room of two makes the
        // caller the master.
        var view = other.Client.Instantiate("Radar", default, Quaternion.Identity, 0, null, ofScene: !loading.Client.isMasterClient);
        for (var i = 0; i < 60; i++)
        {
            other.Client.Call(view, "Tick", PhotonTargets.AllViaServer, i);
            // The call comes back through the server, so after call i the count must reach i + 1.
            // With the pause below, 60 turns take at least 3 seconds.
            Run(other, () => other.Calls.Count > i);
            Thread.Sleep(50);
        }
        // Only now is the loading client serviced, and it must still receive all 60 calls that
        // piled up.
        Run(loading, () => loading.Calls.Count == 60);
        Assert.DoesNotContain(OnConnectionFail, loading.Codes);
        other.Client.Disconnect();
        loading.Client.Disconnect();
    }

    [Fact]
    public void A_master_client_whose_process_stood_still_comes_back_as_an_ordinary_player()
    {
        if (OperatingSystem.IsWindows())
            return; // which cannot halt a process
        using var server = new RoomServerThread(new RoomServerOptions { AllowGuests = true }, IPAddress.Loopback, 0);
        using var first = new Peer("guest", server.Port.ToString());
        // The second player may only join after this, or the first would not be sure to be the
        // master client.
        first.Await(OnJoinedRoom);
        var second = Player(server.Port, overUdp: true);
        Assert.False(second.Client.isMasterClient);
        // STOP halts the process without ending it or closing its sockets, so the server sees
        // nothing but silence.
        first.Signal("STOP");
        Run(second, () => second.Client.isMasterClient);
        first.Signal("CONT");
        first.Await(OnMasterClientSwitched);
        // The first player lost only its role: the second never saw it become inactive.
        Assert.DoesNotContain(OnPlayerActivityChanged, second.Codes);
        Assert.True(second.Client.isMasterClient);
        second.Client.Disconnect();
    }

    /// <summary>This computer has no limit, so the test uses its address in the network.</summary>
    [Fact]
    public void One_address_can_only_open_a_limited_number_of_connections()
    {
        var there = NetworkInterface
            .GetAllNetworkInterfaces()
            .SelectMany(network => network.GetIPProperties().UnicastAddresses)
            .Select(own => own.Address)
            .FirstOrDefault(address => address.AddressFamily == AddressFamily.InterNetwork && !IPAddress.IsLoopback(address));
        if (there == null)
            return; // without a network, every connection is local
        // Any lets the listener be reached both by the network address and by loopback, which the
        // last dial needs.
        var listener = new UdpListener(IPAddress.Any, 0);
        // Returns the state in which dialing ends. The links are not closed, so earlier ones still
        // count against the address.
        LinkState Dial(IPAddress address)
        {
            var link = new UdpEndpoint(5000, null).Dial(address.ToString(), listener.Port, 5000);
            Patience.Until(() => link.State != LinkState.Connecting, () => { });
            return link.State;
        }
        // Dials 1 to 32 connect and the 33rd is closed, while loopback still gets through after
        // that.
        Assert.All(Enumerable.Range(0, 32), _ => Assert.Equal(LinkState.Connected, Dial(there)));
        Assert.Equal(LinkState.Closed, Dial(there));
        Assert.Equal(LinkState.Connected, Dial(IPAddress.Loopback));
        listener.Close();
    }

    /// <summary>
    /// Returns only when the player is in the room, so the order of calls decides who joins first.
    /// The random name keeps players apart.
    /// </summary>
    private static Guest Player(int port, bool overUdp = false)
    {
        var player = new Guest(
            host => new RoomClient(host, TimeProvider.System, overUdp ? new OverUdp() : null),
            $"Tester{Random.Shared.Next()}"
        )
        {
            Client = { disconnectTimeout = 5000 },
        };
        Assert.True(player.Client.Connect("127.0.0.1", port, "1.0"));
        Run(player, () => player.Client.connectedAndReady);
        player.Client.JoinOrCreateRoom("room", new RoomOptions { PlayerTtl = 1000, EmptyRoomTtl = 60000 }, null, null);
        Run(player, () => player.Client.inRoom);
        return player;
    }

    /// <summary>
    /// Services and flushes only the given player. If the condition is not met, the message lists
    /// the codes seen so far.
    /// </summary>
    private static void Run(Guest player, Func<bool> until) =>
        Patience.Until(
            until,
            () =>
            {
                player.Client.Service();
                player.Client.Flush();
            },
            () => $"Only saw {string.Join(", ", player.Codes)}"
        );

    private sealed class OverUdp : IDialer
    {
        public ILink Dial(string address, int port, int timeoutMs) => new UdpEndpoint(timeoutMs, null).Dial(address, port, timeoutMs);
    }

    private sealed class Peer : IDisposable
    {
        private readonly Process _process;

        public int Port { get; }

        public Peer(params string[] arguments)
        {
            // ProcessPath is the program that runs the tests, and it gets the DLL as its first
            // argument, so it must be one that can start a DLL.
            var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardInput = true, RedirectStandardOutput = true };
            start.ArgumentList.Add(Path.Combine(AppContext.BaseDirectory, "RoomPeer.dll"));
            foreach (var argument in arguments)
                start.ArgumentList.Add(argument);
            _process = Process.Start(start)!;
            Port = int.Parse(_process.StandardOutput.ReadLine()!);
        }

        /// <summary>Waits until its client has raised a callback.</summary>
        public void Await(PhotonNetworkingMessage code)
        {
            // Lines are used up while reading, so codes must be awaited in the order in which they
            // are printed. The loop also ends on null, when the output is closed.
            while (_process.StandardOutput.ReadLine() is { } line && line != code.ToString()) { }
            Assert.False(_process.HasExited);
        }

        public void Signal(string name) => Process.Start("kill", ["-" + name, _process.Id.ToString()]).WaitForExit();

        public void Kill()
        {
            _process.Kill();
            _process.WaitForExit(5000);
        }

        /// <summary>
        /// A test may have killed the process already. Killing also works on one that is halted.
        /// </summary>
        public void Dispose()
        {
            if (!_process.HasExited)
                Kill();
            _process.Dispose();
        }
    }
}
