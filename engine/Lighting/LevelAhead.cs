namespace Korvanth.Engine.Lighting;

/// <summary>
/// Builds a level before a player enters it, because its first draft takes seconds. The result is stored like that of a visited level. Only
/// one level is built at a time.
/// </summary>
internal sealed class LevelAhead
{
    [PerProcess]
    private static readonly Lock _access = new();

    [PerProcess]
    private static LevelAhead? _latest;

    /// <summary>Visited levels that still have the lighting of a draft.</summary>
    [PerProcess]
    private static readonly Dictionary<string, Func<(Baker, Lazy<Mesh>)>> _unfinished = [];

    private readonly CancellationTokenSource _stop = new();
    private readonly string _name;
    private readonly Finish _finish;
    private readonly Task _work;
    private volatile Baker? _baker;
    private volatile int _threads;

    private LevelAhead(string name, Func<(Baker, Lazy<Mesh>)> build, Finish finish, int threads)
    {
        (_name, _finish, _threads) = (name, finish, threads);
        _work = Workers.Run(() => Work(build));
    }

    private static int PatientThreads => Math.Max(1, Environment.ProcessorCount / 2);

    /// <summary>One core stays free, because the player is still in the menu.</summary>
    private static int UrgentThreads => Math.Max(1, Environment.ProcessorCount - 1);

    /// <summary>A level is being built or improved.</summary>
    public static bool IsBusy
    {
        get
        {
            lock (_access)
                return _latest is { _work.IsCompleted: false };
        }
    }

    /// <summary>False if it only improves a level that can be entered already.</summary>
    private bool IsNeeded => _finish == Finish.Draft;

    public float Progress => _baker?.Progress ?? 0;

    /// <param name="isUrgent">A player is about to enter the level, so it takes the place of another one.</param>
    /// <returns>Returns false if another level was more important.</returns>
    public static async Task<bool> Build(string name, Func<(Baker, Lazy<Mesh>)> build, bool isUrgent)
    {
        LevelAhead level;
        lock (_access)
        {
            if (LitLevels.Has(name))
                return true;
            if (_latest is { _work.IsCompleted: false, IsNeeded: true } other && other._name != name && !isUrgent)
                return false;
            var threads = isUrgent ? UrgentThreads : PatientThreads;
            level = Claim(name, threads) ?? (_latest = new(name, build, Finish.Draft, threads));
        }
        await level._work.ConfigureAwait(false);
        return !level._stop.IsCancellationRequested;
    }

    /// <summary>The player waits for this level on the loading screen. Returns null if nobody is building it.</summary>
    public static LevelAhead? Claim(string name) => Claim(name, Environment.ProcessorCount);

    private static LevelAhead? Claim(string name, int threads)
    {
        lock (_access)
        {
            if (_latest is not { _work.IsCompleted: false } level)
                return null;
            if (level._name != name || !level.IsNeeded)
            {
                level._stop.Cancel();
                return null;
            }
            level.Hurry(threads);
            return level;
        }
    }

    public static void FinishLater(string name, Func<(Baker, Lazy<Mesh>)> build)
    {
        lock (_access)
            _unfinished[name] = build;
    }

    /// <summary>Computes the final lighting of these levels, one after the other. Ends when a level is needed.</summary>
    public static async Task FinishVisited()
    {
        while (true)
        {
            LevelAhead level;
            lock (_access)
            {
                if (_unfinished.Count == 0 || _latest is { _work.IsCompleted: false })
                    return;
                var (name, build) = _unfinished.First();
                level = _latest = new(name, build, Finish.Good, threads: 1);
            }
            await level._work.ConfigureAwait(false);
            lock (_access)
            {
                if (level._stop.IsCancellationRequested)
                    return;
                _unfinished.Remove(level._name);
            }
        }
    }

    public void Wait(CancellationToken stop) => _work.Wait(stop);

    private void Hurry(int threads)
    {
        _threads = Math.Max(_threads, threads);
        if (_baker is { } baker)
            baker.Threads = _threads;
    }

    private void Work(Func<(Baker, Lazy<Mesh>)> build)
    {
        try
        {
            var (baker, mesh) = build();
            _baker = baker;
            var light = IsNeeded
                ? baker.Run(_finish, _threads, _stop.Token)
                : LightCache.Load(baker, _finish) ?? LightCache.Bake(baker, _finish, _threads, _stop.Token);
            LitLevels.Save(_name, mesh.Value, light, isFinished: !IsNeeded);
        }
        catch (OperationCanceledException)
        {
            // Another level is more important.
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure, _name);
        }
        finally
        {
            // Its data takes hundreds of megabytes.
            _baker = null;
        }
    }
}
