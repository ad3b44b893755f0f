using System.Collections.Concurrent;

namespace Korvanth.Engine.Sounds;

/// <summary>Creates sounds on its own threads, for all clients of the process.</summary>
internal static class TakeMaker
{
    [PerProcess]
    private static readonly ConcurrentDictionary<string, TakeSet> _sets = [];

    [PerProcess]
    private static readonly BlockingCollection<TakeSet> _wanted = new(new ConcurrentStack<TakeSet>());

    private static readonly Lazy<bool> _threads = new(StartThreads);

    /// <summary>The variants of one layer, shared by all clients with the same row.</summary>
    public static TakeSet SetOf(string key, string path, Layer layer) => _sets.GetOrAdd(key, k => new TakeSet(k, path, layer));

    /// <summary>The latest requests are processed first.</summary>
    public static void Want(IEnumerable<TakeSet> sets)
    {
        _ = _threads.Value;
        foreach (var set in sets.Where(s => s.Ready == null).OrderBy(s => s.IsLong))
            _wanted.Add(set);
    }

    private static bool StartThreads()
    {
        for (int i = 0; i < Math.Max(1, Environment.ProcessorCount - 1); i++)
            Workers.StartThread("Sounds", Work);
        return true;
    }

    private static void Work()
    {
        foreach (var set in _wanted.GetConsumingEnumerable())
            Guard.Try(set, static s => s.Get());
    }
}
