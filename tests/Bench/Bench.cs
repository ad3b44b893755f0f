using Korvanth.Rooms;
using Korvanth.Rooms.Links;
using Korvanth.Rooms.Server;
using Korvanth.Zenk;
using Korvanth.Zenk.Server;
using Microsoft.Extensions.Time.Testing;

namespace Korvanth.Tests;

/// <summary>Several complete clients in one process with their servers. Time only passes when the test steps.</summary>
public sealed class Bench : IDisposable
{
    /// <summary>In seconds.</summary>
    private const double LongestCall = 10;

    private readonly FakeTimeProvider _clock = new(DateTimeOffset.UnixEpoch.AddYears(55));
    private readonly Client[] _clients;
    private readonly Func<int, Client> _create;
    private readonly List<Action> _servers = [];
    private (RoomServer Server, LocalListener Listener)? _rooms;
    private BackendServer? _backend;
    private BackendLine? _line;

    /// <summary>The number of calls that wait for something else than the backend's work.</summary>
    private int _endlessCalls;
    private DateTimeOffset _nextVisit;

    /// <param name="options">The options of each client, by its number.</param>
    /// <param name="content">Assets of the content as pairs of path and text. If empty, the clients have the game's content.</param>
    public Bench(int clients = 1, Func<int, AppOptions>? options = null, params (string Path, string Text)[] content)
    {
        _clients = new Client[clients];
        _create = i =>
        {
            var own = options?.Invoke(i) ?? new AppOptions();
            return new Client(own with { Clock = _clock, Seed = own.Seed ?? i + 1 }, content, null);
        };
        for (int i = 0; i < clients; i++)
            _clients[i] = _create(i);
    }

    public Client this[int i] => _clients[i];
    public IReadOnlyList<Client> Clients => _clients;

    /// <summary>Closes a client and starts a new one in its place, with nothing of what the old one has stored. Call it between frames.</summary>
    public Client Replace(int i)
    {
        _clients[i].Dispose();
        return _clients[i] = _create(i);
    }

    /// <summary>The clock of all clients and servers.</summary>
    public TimeProvider Clock => _clock;

    /// <summary>Options for the room server that differ from the defaults of this bench.</summary>
    public RoomServerOptions RoomOptions { get; init; } = new();

    /// <inheritdoc cref="RoomOptions"/>
    public Func<BackendOptions, BackendOptions> SetUpBackend { get; init; } = options => options;

    /// <summary>Seconds per frame.</summary>
    public double FrameTime { get; set; } = 1 / 60.0;

    /// <summary>Seconds between two visits to a backend that no client waits for. Each visit costs real time, most of all on a busy computer.</summary>
    public double BackendInterval { get; set; }

    /// <summary>
    /// The bench's backend, which starts without players. If it is needed, request it before <see cref="Rooms"/>, because the room server
    /// uses it then.
    /// </summary>
    public BackendServer Backend => _backend ??= StartBackend();

    /// <summary>
    /// Adds an hour in matches to all players, so that the backend believes their missions and their experience. Most tests have rooms without
    /// accounts.
    /// </summary>
    public void HavePlayed() =>
        Backend.Do(backend => backend.Db.Execute($"UPDATE player SET seconds = seconds + 3600, experience = experience + 3600"));

    /// <summary>The connection to the backend.</summary>
    public BackendLine Line => _line ??= new BackendLine(() => Backend.Port, _clock);

    /// <summary>The bench's room server. Clients reach it at localhost and <see cref="RoomPort"/>. Players don't need an account.</summary>
    public RoomServer Rooms => (_rooms ??= StartRooms()).Server;
    public int RoomPort => (_rooms ??= StartRooms()).Listener.Port;

    /// <summary>The quality of connections that clients open from now on.</summary>
    public LinkConditions RoomLinks
    {
        set => (_rooms ??= StartRooms()).Listener.Conditions = value;
    }

    /// <summary>Opens a port where nobody answers. Attempts to connect fail on the test's clock, not on the real one.</summary>
    public int OpenSilentPort()
    {
        var listener = new LocalListener(_clock);
        AddServer(() =>
        {
            while (listener.Accept(out var link))
                ((LocalLink)link).Cut();
        });
        return listener.Port;
    }

    /// <summary>Cuts the connection between a client and its room without a message to either of them.</summary>
    public static void PullCable(RoomClient client) => client.CutLink();

    /// <summary>Ends an interruption of less than 15 seconds, which neither side takes for the end of the connection.</summary>
    public static void PlugIn(RoomClient client) => client.MendLink();

    /// <summary>Adds an action that runs after the frames of the clients.</summary>
    public void AddServer(Action turn) => _servers.Add(turn);

    /// <summary>Runs one frame of every client, in order, followed by the servers.</summary>
    public void Step()
    {
        AwaitBackend();
        _clock.Advance(TimeSpan.FromSeconds(FrameTime));
        foreach (var client in _clients)
            client.Step(seconds: FrameTime);
        foreach (var turn in _servers)
            turn();
    }

    /// <summary>
    /// Waits for the backend's timers and for the calls of all clients. They run on other threads, and on a busy computer the test's clock would
    /// otherwise be far ahead when the answers arrive.
    /// </summary>
    private void AwaitBackend()
    {
        if (_backend == null || RunningCalls <= _endlessCalls && _clock.GetUtcNow() < _nextVisit)
            return;
        _nextVisit = _clock.GetUtcNow().AddSeconds(BackendInterval);
        // The first of these wakes the backend, and its timers run before the second one.
        for (var i = 0; i < 2; i++)
            _backend.Do(_ => 0);
        var calls = RunningCalls;
        for (var patience = new Patience(LongestCall); calls > _endlessCalls && !patience.IsOver; )
        {
            patience.Pause();
            var before = calls;
            calls = RunningCalls;
            if (calls != before)
                patience = new Patience(LongestCall);
        }
        _endlessCalls = calls;
    }

    private int RunningCalls =>
        Math.Max(_clients.Sum(client => client.Do(() => CallThreads.OfThisApp.Running)), _line?.Pending ?? 0) - (_line?.Delayed ?? 0);

    /// <summary>Runs frames for some time. The backend has its own threads and gets real time for its answers.</summary>
    public void Run(double seconds)
    {
        for (var end = _clock.GetUtcNow().AddSeconds(seconds - FrameTime / 2); _clock.GetUtcNow() < end; )
        {
            Step();
            if (_backend != null)
                Thread.Sleep(2);
        }
    }

    /// <summary>Lets time pass without any frames.</summary>
    public void Skip(TimeSpan time) => _clock.Advance(time);

    /// <summary>
    /// Runs frames until a condition is true. Fails with the log after this time on the test's clock, if the real one agrees. On a fast machine,
    /// the test's clock goes much further, so a time that is too short only fails on a slow one.
    /// </summary>
    /// <param name="step">Replaces a normal frame.</param>
    public void Until(Func<bool> isTrue, double seconds = 10, Action? step = null)
    {
        var end = _clock.GetUtcNow().AddSeconds(seconds);
        for (var patience = new Patience(seconds); !isTrue(); patience.Pause())
        {
            if (_clock.GetUtcNow() >= end && patience.IsOver)
                Assert.Fail($"Not within {seconds} s.\n" + string.Join('\n', _clients.Select((c, i) => $"Client {i}:\n{c.Log}")));
            (step ?? Step)();
        }
    }

    private (RoomServer, LocalListener) StartRooms()
    {
        var listener = new LocalListener(_clock);
        var server = new RoomServer(RoomOptions with { AllowGuests = true, Backend = _backend?.MatchBackend }, _clock);
        server.Listen(listener);
        AddServer(server.Step);
        return (server, listener);
    }

    private BackendServer StartBackend()
    {
        var options = new BackendOptions(TemporaryFolder.Create())
        {
            Port = 0,
            Clock = _clock,
            Dice = new Random(1),
            HasPracticeTraders = false,
            GoldPerDay = 10_000,
        };
        return BackendServer.TryStart(SetUpBackend(options))!;
    }

    public void Dispose()
    {
        var failures = new List<Exception>();
        foreach (var client in _clients)
            try
            {
                client.Dispose();
            }
            catch (Exception failure)
            {
                failures.Add(failure);
            }
        _line?.Dispose();
        _backend?.Dispose();
        if (failures.Count > 0)
            throw new AggregateException(failures);
    }
}
