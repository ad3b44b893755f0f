using System.Collections.Concurrent;
using Korvanth.Base;

namespace Korvanth.Zenk.Server.Tests;

/// <summary>A backend of its own for one test, with a clock that can be turned, and players who sign in.</summary>
internal sealed class Town : IDisposable
{
    private readonly string _folder = Path.Combine(Path.GetTempPath(), "town-" + Guid.NewGuid().ToString("N"));
    private readonly Func<BackendOptions, BackendOptions> _change;
    private readonly List<Resident> _residents = [];
    private BackendServer _server;

    public Town(Func<BackendOptions, BackendOptions>? change = null)
    {
        _change = change ?? (options => options);
        _server = Start();
    }

    public TurnableClock Clock { get; } = new();
    public ConcurrentQueue<LogLine> Log { get; } = new();
    public BackendServer Server => _server;

    /// <summary>Signed in, and everything loaded that the game loads.</summary>
    public Resident SignIn(string name)
    {
        var resident = new Resident(this, name);
        _residents.Add(resident);
        resident.SignIn();
        resident.Load();
        return resident;
    }

    /// <summary>Puts an item into his hands that he could not get so quickly otherwise.</summary>
    public int Give(Resident player, int definition) => _server.Do(backend => backend.Belongings.Give(player.Id, definition).Id);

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
        Directory.Delete(_folder, true);
        Assert.DoesNotContain(Log, line => line.Level == LogLevel.Error);
    }

    private BackendServer Start() =>
        BackendServer.TryStart(
            _change(
                new BackendOptions(_folder)
                {
                    Port = 0,
                    Clock = Clock,
                    Dice = new Random(7),
                    Log = Log.Enqueue,
                    HasPracticeTraders = false,
                }
            )
        )!;
}

internal sealed class TurnableClock : TimeProvider
{
    private TimeSpan _ahead;

    public void Skip(TimeSpan time) => _ahead += time;

    public override DateTimeOffset GetUtcNow() => DateTimeOffset.UtcNow + _ahead;
}
