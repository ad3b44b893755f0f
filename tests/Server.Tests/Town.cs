using System.Collections.Concurrent;
using Korvanth.Rooms.Match;
using Korvanth.Zenk.Accounts;

namespace Korvanth.Zenk.Server.Tests;

/// <summary>Where a player's client finds its backend.</summary>
internal interface IBackendPlace
{
    string Folder { get; }
    int Port { get; }
    BackendSettings Settings { get; }
    TurnableClock Clock { get; }
}

/// <summary>A backend for a single test. Its clock can be moved, and players can sign in.</summary>
internal sealed class Town : IBackendPlace, IDisposable
{
    private readonly Func<BackendOptions, BackendOptions> _change;
    private readonly List<Resident> _residents = [];
    private BackendServer _server;

    public Town(Func<BackendOptions, BackendOptions>? change = null)
    {
        _change = change ?? (options => options);
        _server = Start();
    }

    public string Folder { get; } = TemporaryFolder.Create();
    public TurnableClock Clock { get; } = new();

    /// <summary>Only moves when a test moves it, so that nobody is taken for silent because the machine is busy.</summary>
    public TurnableClock Lines { get; } = new() { IsRunning = false };
    public ConcurrentQueue<LogLine> Log { get; } = new();
    public BackendServer Server => _server;
    public int Port => _server.Port;
    public BackendSettings Settings => _server.Settings;

    /// <summary>A player who is signed in and has loaded everything that the game loads.</summary>
    public Resident SignIn(string name) => SignIn(new Resident(this, name));

    /// <summary>A player with an account of their own, like in the real game.</summary>
    public Resident SignIn(AccountKey key) => SignIn(new Resident(this, "", key));

    /// <summary>Gives an item to a player.</summary>
    public int Give(Resident player, int definition) => _server.Do(backend => backend.Belongings.Give(player.Id, definition).Id);

    /// <summary>The player spends some time in a match.</summary>
    public void Play(Resident player, TimeSpan time)
    {
        Server.MatchBackend.SetRoom(player.Id, new PlayerRoom("local", "Defuse_1", "1.0")).Wait();
        Clock.Skip(time);
        Server.MatchBackend.SetRoom(player.Id, null).Wait();
    }

    public void Restart()
    {
        _server.Dispose();
        _server = Start();
    }

    public void Dispose()
    {
        foreach (var resident in _residents)
            resident.Dispose();
        _server.Dispose();
        Assert.DoesNotContain(Log, line => line.Level == LogLevel.Error);
    }

    private Resident SignIn(Resident resident)
    {
        _residents.Add(resident);
        resident.SignIn();
        resident.Load();
        return resident;
    }

    private BackendServer Start() =>
        BackendServer.TryStart(
            _change(
                new BackendOptions(Folder)
                {
                    Port = 0,
                    Clock = Clock,
                    Dice = new Random(7),
                    Log = Log.Enqueue,
                    HasPracticeTraders = false,
                    GoldPerDay = 10_000,
                    LineClock = Lines,
                }
            )
        )!;
}

internal sealed class TurnableClock : TimeProvider
{
    private readonly Lock _lock = new();
    private TimeSpan _ahead;
    private DateTimeOffset? _stoppedAt;

    /// <summary>A test of a limit per time stops the clock. On a busy machine, its own calls could otherwise last longer than the limit.</summary>
    public bool IsRunning
    {
        set
        {
            lock (_lock)
            {
                _ahead -= value && _stoppedAt is { } since ? DateTimeOffset.UtcNow - since : default;
                _stoppedAt = value ? null : _stoppedAt ?? DateTimeOffset.UtcNow;
            }
        }
    }

    public void Skip(TimeSpan time)
    {
        lock (_lock)
            _ahead += time;
    }

    public override DateTimeOffset GetUtcNow()
    {
        lock (_lock)
            return (_stoppedAt ?? DateTimeOffset.UtcNow) + _ahead;
    }

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => GetUtcNow().Ticks;
}
