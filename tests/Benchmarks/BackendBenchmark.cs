/*
 * Starts a backend in this process and lets many clients call it over real TCP connections. Run
 * signs the players in one by one, then has them play three times: with pauses, with pauses beside
 * a hostile account, and without pauses to find the throughput. Each Player owns one connection
 * and sends its next request after the answer to the last. The static Play gathers their waiting
 * times in one sorted list, from which Run and MeasureSiege pick by index.
 */
using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net.Sockets;
using Google.Protobuf;
using Korvanth.RpcSupport;
using Korvanth.RpcSupport.Protobuf;
using Korvanth.Zenk.Protobuf;
using Korvanth.Zenk.Server;
using String = Korvanth.RpcSupport.Protobuf.String;

namespace Benchmarks;

/// <summary>
/// Five hundred players in the menus at the same time: how long each waits for an answer, and how many players the backend could serve.
/// </summary>
public sealed class BackendBenchmark : IBenchmark
{
    private static readonly int Players = BriefRun.Times(500);
    private static readonly TimeSpan _duration = TimeSpan.FromSeconds(BriefRun.IsOn ? 2 : 5);

    /// <summary>
    /// Filled by the log callback while the server works, and read in MeasureSiege.
    /// </summary>
    private readonly ConcurrentQueue<LogLine> _errors = [];

    public string Name => "backend";

    public void Run(Results results)
    {
        var folder = TemporaryFolder.Create();
        // Port 0 lets the system choose a free port, which the clients take from server.Port. The
        // limits are one above Players to leave room for the hostile account.
        using var server = BackendServer.TryStart(
            new BackendOptions(folder)
            {
                Port = 0,
                MaxPlayers = Players + 1,
                MaxConnections = Players + 1,
                Log = line =>
                {
                    if (line.Level == LogLevel.Error)
                        _errors.Enqueue(line);
                },
            }
        )!;
        // Uses the server's own key and vector, because SignIn has to encrypt its first request
        // and decrypt the answer.
        using var cipher = new Encryption(server.Settings.Key, server.Settings.Iv);
        var watch = Stopwatch.StartNew();
        // The constructor of Player already connects, so the watch includes the time for opening
        // the connections.
        var players = Enumerable.Range(0, Players).Select(number => new Player(server.Port, "player" + number)).ToArray();
        foreach (var player in players)
            player.SignIn(cipher);
        results.Add("one signs in after the other, each", (double)watch.ElapsedMilliseconds / Players, "ms");

        // With a pause of a second, 500 players make a little under 500 calls a second, since the
        // wait for the answer is added to the pause.
        var waits = Play(players, pause: TimeSpan.FromSeconds(1));
        results.AtMost(5, "answer to one of 500 calls a second, median", waits[waits.Count / 2], "ms");
        // The list is sorted ascending: of 2000 waits, this is the one at index 1800.
        results.Add("nine of ten below", waits[waits.Count * 9 / 10], "ms");

        MeasureSiege(results, server, cipher, players);

        // Without a pause each player asks again as soon as it has its answer, so the number of
        // waits shows the throughput: 60000 in 5 s are 12000 a second.
        waits = Play(players, pause: TimeSpan.Zero);
        results.Add("calls that one core answers", waits.Count / _duration.TotalSeconds, "a second");

        foreach (var player in players)
            player.Dispose();
    }

    private void MeasureSiege(Results results, BackendServer server, Encryption cipher, Player[] players)
    {
        var hostile = new HostileAccount(server.Port, cipher);
        using var end = new CancellationTokenSource();
        var siege = hostile.Harass(end.Token);
        var waits = Play(players, pause: TimeSpan.FromSeconds(1), BriefRun.IsOn ? _duration : Siege.Duration);
        // The hostile account goes on until it is cancelled. Waiting for its end keeps it out of
        // the throughput measurement that follows.
        end.Cancel();
        siege.Wait();
        results.AtMost(10, "the same beside a hostile player, median", waits[waits.Count / 2], "ms");
        results.Add("  the longest of all", waits[^1], "ms");
        results.Add("  he was thrown out", hostile.Cuts, "times");
        // The queue has been filling since the server started, so errors from signing in and from
        // the first round count too.
        results.AlwaysAtMost(0, "  errors that the server has logged", _errors.Count, "");
        foreach (var error in _errors.Take(5))
            Console.WriteLine(error);
    }

    private static List<double> Play(Player[] players, TimeSpan pause, TimeSpan? time = null)
    {
        // All players share one stopwatch, so they stop at about the same time even if some tasks
        // start late.
        var (end, duration) = (Stopwatch.StartNew(), time ?? _duration);
        // The number of the player is the seed of its dice, so its sequence of calls is the same
        // in each run.
        var waits = Task.WhenAll(players.Select((player, number) => Task.Run(() => player.Play(new Random(number), pause, end, duration))));
        var all = waits.GetAwaiter().GetResult().SelectMany(own => own).ToList();
        // Callers rely on the ascending order for the median and for the longest wait at the end.
        all.Sort();
        return all;
    }

    /// <summary>
    /// Permits one request at a time. Two calls of Ask at once would read parts of each other's
    /// frames from the shared stream.
    /// </summary>
    internal sealed class Player(int port, string name) : IDisposable
    {
        /// <summary>
        /// Without NoDelay the system may hold small packets back, and that delay would show up in
        /// the measured waits.
        /// </summary>
        private readonly TcpClient _line = new("127.0.0.1", port) { NoDelay = true };
        /// <summary>
        /// Empty until SignIn has read the id from the answer to getPlayer, so Play belongs after
        /// SignIn.
        /// </summary>
        private string _friend = "";

        // What players do in the menus, and how often.
        private (int Share, Func<RpcRequest> Call)[] Habits =>
            [
                (30, () => Call("PlayerRemoteService", "getPlayer")),
                (15, () => Call("FriendsRemoteService", "getPlayerFriendById", new String { Value = _friend })),
                (15, () => Call("InventoryRemoteService", "getPlayerInventory")),
                (10, () => Call("MarketplaceRemoteService", "getTrade", new GetTradeArgs { Id = 301 })),
                (
                    10,
                    () =>
                        Call(
                            "StorageRemoteService",
                            "writeFile",
                            new String { Value = "settings" },
                            new ByteArray { Value = ByteString.CopyFrom(new byte[2000]) }
                        )
                ),
                (
                    10,
                    () =>
                        Call("ChatRemoteService", "sendFriendMsg", new String { Value = _friend }, new String { Value = "Shall we play?" })
                ),
                (5, () => Call("PlayerStatsRemoteService", "getStats")),
                (
                    5,
                    () =>
                        Call(
                            "FriendsRemoteService",
                            "searchPlayers",
                            new String { Value = "player" },
                            new Integer(),
                            new Integer { Value = 20 }
                        )
                ),
            ];

        /// <summary>
        /// The order is fixed: the encrypted first call yields the ticket, the handshake hands it
        /// over, and then the player is asked for its id.
        /// </summary>
        public void SignIn(Encryption cipher)
        {
            var request = Call("TestAuthRemoteService", "encryptedAuth", new TestAuthRequest { AuthTest = new() { Token = name } });
            request.Params[0] = cipher.Encrypt(request.Params[0])!;
            var ticket = TestAuthResponse.Parser.ParseFrom(cipher.Decrypt(Get(request))!.One).Ticket;
            Get(Call("HandshakeRemoteService", "protoHandshake", new Handshake { Ticket = ticket }));
            _friend = Korvanth.Zenk.Protobuf.Player.Parser.ParseFrom(Get(Call("PlayerRemoteService", "getPlayer")).One).Id;
        }

        /// <summary>
        /// Blocks until the answer is there and throws if the server refuses. Play awaits Ask
        /// directly, so there a refused call counts as answered.
        /// </summary>
        private BinaryValue Get(RpcRequest request)
        {
            var answer = Ask(request).Result;
            return answer.Exception == null
                ? answer.Return
                : throw new InvalidOperationException($"The server refuses: {answer.Exception}");
        }

        public async Task<List<double>> Play(Random dice, TimeSpan pause, Stopwatch clock, TimeSpan duration)
        {
            var waits = new List<double>();
            // Spreads the first calls over one pause, so that the players don't all ask at the
            // same moment. A pause of zero gives no delay.
            await Task.Delay(pause * dice.NextDouble());
            while (clock.Elapsed < duration)
            {
                var choice = dice.Next(100);
                // Subtracts the shares until the rest is negative: 50 becomes 20, then 5, then
                // -10, which picks the third habit. The shares must add up to 100, or First could
                // find none.
                var request = Habits.First(habit => (choice -= habit.Share) < 0).Call();
                var start = Stopwatch.GetTimestamp();
                // A call that began in time is awaited to its end, so a run can last slightly
                // longer than its duration.
                await Ask(request);
                waits.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                if (pause > TimeSpan.Zero)
                    await Task.Delay(pause);
            }
            return waits;
        }

        /// <summary>
        /// Tells the state as of the last operation on the socket, so a closed connection shows
        /// after a read or write has noticed it.
        /// </summary>
        public bool IsConnected => _line.Connected;

        /// <summary>Ignores all answers, until the connection is closed.</summary>
        public Task Ignore() => _line.GetStream().CopyToAsync(Stream.Null);

        /// <summary>
        /// Sends the bytes as they are; the length in front is added by Write alone.
        /// </summary>
        public Task Send(byte[] bytes) => _line.GetStream().WriteAsync(bytes).AsTask();

        public void Dispose() => _line.Dispose();

        private async Task<RpcResponse> Ask(RpcRequest request)
        {
            await Write(request);
            var stream = _line.GetStream();
            while (true)
            {
                // A frame is a length of four bytes, highest byte first, and then the message.
                // ReadExactlyAsync waits for all bytes and throws if the connection ends before.
                var header = new byte[4];
                await stream.ReadExactlyAsync(header);
                var body = new byte[BinaryPrimitives.ReadInt32BigEndian(header)];
                await stream.ReadExactlyAsync(body);
                // Messages that are no answer, or answer another request, are dropped and the next
                // frame is read.
                if (ResponseMessage.Parser.ParseFrom(body).RpcResponse is { } answer && answer.Id == request.Id)
                    return answer;
            }
        }

        public async Task Write(RpcRequest request)
        {
            // The length doesn't count its own four bytes: a request of 300 bytes makes a frame of
            // 304 with 300 in front.
            var frame = new byte[4 + request.CalculateSize()];
            BinaryPrimitives.WriteInt32BigEndian(frame, frame.Length - 4);
            request.WriteTo(frame.AsSpan(4));
            await _line.GetStream().WriteAsync(frame);
        }

        /// <summary>
        /// The new id is what Ask compares to find the answer to this request.
        /// </summary>
        private static RpcRequest Call(string service, string method, params IMessage[] values) =>
            new()
            {
                Id = Guid.NewGuid().ToString(),
                ServiceName = service,
                MethodName = method,
                Params = { values.Select(value => new BinaryValue { One = value.ToByteString() }) },
            };
    }
}
