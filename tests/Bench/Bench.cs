using System.Diagnostics;
using Korvanth.Rooms;
using Korvanth.Rooms.Links;
using Korvanth.Rooms.Server;
using Korvanth.Zenk.Server;
using Microsoft.Extensions.Time.Testing;

namespace Korvanth.Tests;

/// <summary>Several complete clients in one process, and the servers between them, on one clock that only the test moves.</summary>
public sealed class Bench : IDisposable
{
    private readonly FakeTimeProvider _clock = new(DateTimeOffset.UnixEpoch.AddYears(55));
    private readonly Client[] _clients;
    private readonly List<Action> _servers = [];
    private (RoomServer Server, LocalListener Listener)? _rooms;
    private (BackendServer Server, string Folder)? _backend;
    private BackendLine? _line;

    /// <param name="options">What sets one client apart from the others, by its number.</param>
    /// <param name="content">Texts of the content by path; without any, the game's own content.</param>
    public Bench(int clients = 1, Func<int, AppOptions>? options = null, params (string Path, string Text)[] content)
    {
        _clients = new Client[clients];
        for (int i = 0; i < clients; i++)
        {
            var own = options?.Invoke(i) ?? new AppOptions();
            _clients[i] = new Client(own with { Clock = _clock, Seed = own.Seed ?? i + 1 }, content, null);
        }
    }

    public Client this[int i] => _clients[i];
    public IReadOnlyList<Client> Clients => _clients;

    /// <summary>For servers, so that they live in the same time.</summary>
    public TimeProvider Clock => _clock;

    /// <summary>What is special about the servers of this bench; the rest is set when they start.</summary>
    public RoomServerOptions RoomOptions { get; init; } = new();

    /// <inheritdoc cref="RoomOptions"/>
    public Func<BackendOptions, BackendOptions> SetUpBackend { get; init; } = options => options;

    /// <summary>Seconds of a frame.</summary>
    public double FrameTime { get; set; } = 1 / 60.0;

    /// <summary>The backend of this bench, with an empty town. Ask for it before the rooms, and they know its players.</summary>
    public BackendServer Backend => (_backend ??= StartBackend()).Server;

    /// <summary>The way to the backend.</summary>
    public BackendLine Line => _line ??= new BackendLine(() => Backend.Port);

    /// <summary>
    /// The room service of this bench. Clients reach it at this machine's own address and <see cref="RoomPort"/>; guests may enter.
    /// </summary>
    public RoomServer Rooms => (_rooms ??= StartRooms()).Server;
    public int RoomPort => (_rooms ??= StartRooms()).Listener.Port;

    /// <summary>How good the connections are that clients open from now on.</summary>
    public LinkConditions RoomLinks
    {
        set => (_rooms ??= StartRooms()).Listener.Conditions = value;
    }

    /// <summary>The cable between a client and its room is pulled: nobody is told.</summary>
    public static void PullCable(RoomClient client) => client.CutLink();

    /// <summary>A server has its turn after the clients'.</summary>
    public void AddServer(Action turn) => _servers.Add(turn);

    /// <summary>One frame of every client, in order, then the servers' turns.</summary>
    public void Step()
    {
        _clock.Advance(TimeSpan.FromSeconds(FrameTime));
        foreach (var client in _clients)
            client.Step(seconds: FrameTime);
        foreach (var turn in _servers)
            turn();
    }

    /// <summary>The backend works on threads of its own and gets real time for its answers.</summary>
    public void Run(double seconds)
    {
        for (var end = _clock.GetUtcNow().AddSeconds(seconds - FrameTime / 2); _clock.GetUtcNow() < end; )
        {
            Step();
            if (_backend != null)
                Thread.Sleep(2);
        }
    }

    /// <summary>All this time nobody plays: no client takes a step.</summary>
    public void Skip(TimeSpan time) => _clock.Advance(time);

    /// <summary>
    /// Steps until something is true, and leaves threads of the clients and the backend real time meanwhile. Fails with the log when
    /// time is up, on the test's clock and on the wall's: a busy machine is no fault.
    /// </summary>
    public void Until(Func<bool> isTrue, double seconds = 10)
    {
        var patience = TimeSpan.FromSeconds(seconds);
        var started = Stopwatch.GetTimestamp();
        for (var end = _clock.GetUtcNow().AddSeconds(seconds); !isTrue(); )
        {
            if (_clock.GetUtcNow() >= end && Stopwatch.GetElapsedTime(started) >= patience)
                Assert.Fail($"Not within {seconds} s.\n" + string.Join('\n', _clients.Select((c, i) => $"Client {i}:\n{c.Log}")));
            Step();
            Thread.Sleep(1);
        }
    }

    private (RoomServer, LocalListener) StartRooms()
    {
        var listener = new LocalListener(_clock);
        var server = new RoomServer(RoomOptions with { AllowGuests = true, Backend = _backend?.Server.MatchBackend }, _clock);
        server.Listen(listener);
        AddServer(server.Step);
        return (server, listener);
    }

    private (BackendServer, string) StartBackend()
    {
        var folder = Directory.CreateTempSubdirectory("vashmere-backend").FullName;
        var options = new BackendOptions(folder)
        {
            Port = 0,
            Clock = _clock,
            Dice = new Random(1),
            HasPracticeTraders = false,
        };
        return (BackendServer.TryStart(SetUpBackend(options))!, folder);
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
        if (_backend is var (backend, folder))
        {
            backend.Dispose();
            Directory.Delete(folder, true);
        }
        if (failures.Count > 0)
            throw new AggregateException(failures);
    }
}
