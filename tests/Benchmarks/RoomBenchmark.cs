using System.Diagnostics;
using System.Net;
using Korvanth.Rooms.Links;
using Korvanth.Rooms.Server;
using Microsoft.Extensions.Time.Testing;

namespace Benchmarks;

/// <summary>The cost of a match for the room server and for the connections of players.</summary>
public sealed class RoomBenchmark : IBenchmark
{
    private const int Players = 10;
    private const double FrameSeconds = 1 / 60.0;

    public string Name => "rooms";

    public void Run(Results results)
    {
        EngineLog.Enabled = false;
        MeasureMatch(results);
        MeasureSlowConnections(results);
        MeasureManyRooms(results);
        MeasureLateJoiner(results);
        MeasureClocks(results);
        MeasureDelay(results, "in-process", overUdp: false);
        MeasureDelay(results, "UDP", overUdp: true);
        MeasureAttack(results);
    }

    private static void MeasureMatch(Results results)
    {
        var match = new Match(rooms: 1);
        var seconds = BriefRun.Times(30);
        var (received, sent) = MeasureTraffic(match, seconds);
        results.AlwaysAtMost(20, "match of 10: to a player", received, "KB/s");
        results.AlwaysAtMost(5, "match of 10: from a player", sent, "KB/s");
        results.AlwaysAtMost(35, "match of 10: stream datagrams to a player", match.Players[0].StreamMessages / (double)seconds, "/s");
        results.AtMost(0.3, "client: work a frame", match.ClientTime.TotalMilliseconds / match.Frames / Players, "ms");
        results.AtMost(1, "server: one room", match.ServerTime.TotalSeconds / seconds * 100, "% of a core");
        results.AlwaysAtMost(
            3,
            "server: garbage a stream item, calls included",
            match.ServerGarbage / (seconds * 15.0 * Players * (Players - 1)),
            "bytes"
        );
    }

    /// <summary>The server learns late which states have arrived, so it sends the differences from older ones.</summary>
    private static void MeasureSlowConnections(Results results)
    {
        var slow = new LinkConditions
        {
            DelayMs = 250,
            JitterMs = 40,
            Loss = 0.05,
        };
        var (received, _) = MeasureTraffic(new Match(rooms: 1, slow), BriefRun.Times(30));
        results.AlwaysAtMost(20, "match of 10 at 250 ms ± 40 ms: to a player", received, "KB/s");
    }

    /// <summary>Returns the KB/s to and from each player.</summary>
    private static (double Received, double Sent) MeasureTraffic(Match match, int seconds)
    {
        match.Play(5);
        var before = match.Players.Select(player => player.Client.linkStatistics).ToArray();
        match.Reset();
        match.Play(seconds);
        var traffic = match.Players.Select((player, i) => (Now: player.Client.linkStatistics, Before: before[i])).ToArray();
        // In-process connections have no headers. Over UDP, each datagram has 28 bytes of them, and 4 of the library.
        const int header = 32;
        double Rate(Func<LinkStatistics, long> bytes, Func<LinkStatistics, long> packets) =>
            traffic.Average(t => bytes(t.Now) - bytes(t.Before) + header * (packets(t.Now) - packets(t.Before))) / seconds / 1000;
        return (Rate(s => s.BytesIn, s => s.PacketsIn), Rate(s => s.BytesOut, s => s.PacketsOut));
    }

    private static void MeasureManyRooms(Results results)
    {
        var before = GC.GetTotalMemory(true);
        var rooms = BriefRun.Times(100);
        var match = new Match(rooms);
        match.Play(2);
        match.Reset();
        match.Play(5);
        results.AtMost(100, "server: 100 rooms", match.ServerTime.TotalSeconds / 5 * 100, "% of a core");
        results.AlwaysAtMost(4000, "room with its 10 clients", (GC.GetTotalMemory(true) - before) / 1000.0 / rooms, "KB");
        GC.KeepAlive(match);
    }

    /// <summary>After half an hour, there are weapons on the ground, grenades, and data of players who have left.</summary>
    private static void MeasureLateJoiner(Results results)
    {
        var match = new Match(rooms: 1);
        match.Play(1);
        var drops = match.Players[0].Client.Instantiate("WeaponDropManager", default, Quaternion.Identity, 0, null, ofScene: true);
        var grenades = match.Players[0].Client.Instantiate("GrenadeManager", default, Quaternion.Identity, 0, null, ofScene: true);
        match.Play(1);
        var lives = BriefRun.Times(30 * 60 / 20);
        for (var life = 0; life < lives; life++)
        {
            foreach (var player in match.Players)
            {
                player.Respawn();
                for (var hit = 0; hit < 5; hit++)
                    player.Client.Call(
                        player.View,
                        "HitViaServer",
                        PhotonTargets.AllBufferedViaServer,
                        new byte[70],
                        player.Client.player,
                        1,
                        hit
                    );
                player.Client.Call(drops, "DropViaServer", PhotonTargets.AllGlobalBuffered, new byte[90]);
                player.Client.Call(drops, "TakeViaServer", PhotonTargets.AllGlobalBuffered, new byte[12]);
                player.Client.Call(grenades, "ThrowGrenadeViaServer", PhotonTargets.AllBufferedViaServer, new byte[60]);
                player.Client.Call(grenades, "DetonateViaServer", PhotonTargets.AllGlobalBuffered, new byte[20]);
            }
            match.Play(0.5);
        }
        var late = match.Add("late", 0);
        var watch = Stopwatch.StartNew();
        while (late.Calls < lives * Players * 4)
            match.Play(FrameSeconds);
        results.AlwaysAtMost(1000, "joining after 30 minutes: data", late.Client.linkStatistics.BytesIn / 1000.0, "KB");
        results.AtMost(2, "joining after 30 minutes: time", watch.Elapsed.TotalSeconds, "s");
    }

    private static void MeasureClocks(Results results)
    {
        var match = new Match(
            rooms: 1,
            new LinkConditions
            {
                DelayMs = 80,
                JitterMs = 20,
                Loss = 0.05,
            }
        );
        match.Play(5);
        var worst = 0.0;
        for (var i = 0; i < 600; i++)
        {
            match.Play(FrameSeconds);
            worst = Math.Max(worst, match.Players.Max(player => player.Client.time) - match.Players.Min(player => player.Client.time));
        }
        results.AlwaysAtMost(20, "clocks of 10 clients at 80 ms ± 20 ms", worst * 1000, "ms apart");
    }

    /// <summary>How long a call and a state take from one client to another in real time, without the time of their frames.</summary>
    private static void MeasureDelay(Results results, string link, bool overUdp)
    {
        using var server = new RoomServerThread(new RoomServerOptions { AllowGuests = true }, IPAddress.Loopback, 0);
        IDialer dialer = overUdp ? new OverUdp() : new Dialer();
        var (from, to) = (new Player(TimeProvider.System, dialer), new Player(TimeProvider.System, dialer));
        void Serve()
        {
            foreach (var player in (Player[])[from, to])
            {
                player.Client.Service();
                player.Client.Flush();
            }
            Thread.Sleep(1);
        }
        foreach (var player in (Player[])[from, to])
        {
            player.Client.sendRateOnSerialize = 1000;
            player.Client.Connect("127.0.0.1", server.Port, "1.0");
            while (!player.Client.connectedAndReady)
                Serve();
            player.Client.JoinOrCreateRoom("room", null, null, null);
            while (!player.Client.inRoom)
                Serve();
        }
        from.Respawn();
        while (to.Things.Count == 0)
            Serve();

        var (calls, streams) = (new List<double>(), new List<double>());
        for (var i = 0; i < 60; i++)
        {
            var (seen, watch) = (to.Calls, Stopwatch.StartNew());
            from.Client.Call(from.View, "Hit", PhotonTargets.AllViaServer);
            while (to.Calls == seen)
                Serve();
            calls.Add(watch.Elapsed.TotalMilliseconds);

            from.State = i + 1;
            watch.Restart();
            while (to.LastState != from.State)
                Serve();
            streams.Add(watch.Elapsed.TotalMilliseconds);
        }
        from.Client.Disconnect();
        to.Client.Disconnect();
        results.AtMost(10, $"{link}: delay of a call (median)", calls.Order().ElementAt(30), "ms");
        results.AtMost(35, $"{link}: delay of a state (median)", streams.Order().ElementAt(30), "ms");
    }

    private static void MeasureAttack(Results results)
    {
        const int messages = 5_000_000;
        var failures = 0;
        EngineLog.Written += line => failures += line.Failure is null or InvalidDataException ? 0 : 1;
        var (onServer, onClient) = (new RoomAttack(1), new RoomAttack(2));
        Parallel.Invoke(() => onServer.OnServer(messages), () => onClient.OnClient(messages));
        results.AlwaysAtMost(0, "10 million spoilt messages: failures", failures, "");
        results.AlwaysAtMost(32, "the same: server's memory for each byte", onServer.AllocatedPerByte, "bytes");
        results.AlwaysAtMost(0, "the same: events missed in another room", onServer.MissedByOthers, "");
        results.AlwaysAtMost(0, "the same: players beside the attackers lost", onServer.IsNeighbourSafe ? 0 : 1, "");
    }

    private sealed class OverUdp : IDialer
    {
        public ILink Dial(string address, int port, int timeoutMs) => new UdpEndpoint(timeoutMs, null).Dial(address, port, timeoutMs);
    }

    /// <summary>Rooms of ten players who move and fire. The clock runs as fast as possible.</summary>
    private sealed class Match
    {
        private readonly FakeTimeProvider _clock = new();
        private readonly LocalListener _listener;
        private readonly RoomServer _server;
        private readonly Random _dice = new(1);

        public List<Player> Players { get; } = [];
        public TimeSpan ServerTime { get; private set; }
        public TimeSpan ClientTime { get; private set; }
        public long ServerGarbage { get; private set; }
        public int Frames { get; private set; }

        public Match(int rooms, LinkConditions? conditions = null)
        {
            _listener = new LocalListener(_clock) { Conditions = conditions ?? LinkConditions.Clean };
            _server = new RoomServer(new RoomServerOptions { AllowGuests = true, MaxClients = 2000 }, _clock);
            _server.Listen(_listener);
            for (var room = 0; room < rooms; room++)
            for (var i = 0; i < RoomBenchmark.Players; i++)
                Add($"{room}-{i}", room).Respawn();
        }

        public Player Add(string name, int room)
        {
            var player = new Player(_clock, _listener);
            player.Client.authentication.UserId = name;
            Players.Add(player);
            player.Client.Connect("", 0, "1.0");
            while (!player.Client.connectedAndReady)
                Play(FrameSeconds);
            player.Client.JoinOrCreateRoom($"room{room}", new RoomOptions { MaxPlayers = 12 }, null, null);
            while (!player.Client.inRoom)
                Play(FrameSeconds);
            return player;
        }

        public void Reset()
        {
            (ServerTime, ClientTime, ServerGarbage, Frames) = (default, default, 0, 0);
            foreach (var player in Players)
                player.StreamMessages = 0;
        }

        public void Play(double seconds)
        {
            for (var passed = 0.0; passed < seconds - FrameSeconds / 2; passed += FrameSeconds)
            {
                _clock.Advance(TimeSpan.FromSeconds(FrameSeconds));
                var start = Stopwatch.GetTimestamp();
                foreach (var player in Players)
                {
                    player.Client.Service();
                    player.State++;
                    // Two hits per second, as in a fight between ten players.
                    if (player.View != 0 && Players.Count <= 12 && _dice.Next(30) == 0)
                        player.Client.Call(
                            player.View,
                            "HitViaServer",
                            PhotonTargets.AllViaServer,
                            player.Shot,
                            player.Client.player,
                            1,
                            1
                        );
                    player.Client.Flush();
                }
                ClientTime += Stopwatch.GetElapsedTime(start);
                start = Stopwatch.GetTimestamp();
                var garbage = GC.GetAllocatedBytesForCurrentThread();
                _server.Step();
                ServerGarbage += GC.GetAllocatedBytesForCurrentThread() - garbage;
                ServerTime += Stopwatch.GetElapsedTime(start);
                Frames++;
            }
        }
    }

    private sealed class Player : IRoomHost
    {
        private readonly byte[] _state = new byte[200];
        private readonly Random _dice = new(1);
        private int _seenAt;

        public readonly byte[] Shot = new byte[70];
        public readonly HashSet<int> Things = [];
        public RoomClient Client { get; }
        public int View { get; private set; }
        public int State { get; set; }
        public int LastState { get; private set; }
        public int Calls { get; private set; }
        public int StreamMessages { get; set; }

        public Player(TimeProvider clock, IDialer dialer) => Client = new RoomClient(this, clock, dialer);

        public void Respawn()
        {
            if (View != 0)
                Client.Destroy(View);
            View = Client.Instantiate("Player", default, Quaternion.Identity, 0, null, ofScene: false);
        }

        public void Notify(PhotonNetworkingMessage code, object?[]? parameters) { }

        public bool Event(byte code, object? content, int senderId) => true;

        public bool Create(in ObjectCreation creation) => Things.Add(creation.ViewId);

        public void Destroy(int viewId) => Things.Remove(viewId);

        public bool Call(int viewId, string methodName, object?[] arguments, PhotonMessageInfo info) => ++Calls > 0;

        public bool Write(int viewId, PhotonStream stream)
        {
            stream.Write(0);
            stream.Write(State);
            stream.Write(0f);
            // From one state of a moving player to the next, a quarter of the bytes changes.
            for (var i = 0; i < _state.Length; i += 4)
                _state[i] = (byte)_dice.Next();
            stream.Write(_state);
            return true;
        }

        public void Read(int viewId, PhotonStream stream, PhotonMessageInfo info)
        {
            stream.Read();
            LastState = (int)stream.Read()!;
            // Everything in the same message has the same time.
            var at = (int)(info.timestamp * 1000);
            StreamMessages += at == _seenAt ? 0 : 1;
            _seenAt = at;
        }
    }
}
