using System.Collections.Concurrent;

namespace Korvanth.Base;

/// <summary>
/// Values that never change once they are made and so belong to all clients of a process: what is known about a class, a parsed
/// text, a computed mesh. Each is made once, also when several threads ask for it at the same time.
/// </summary>
public sealed class Shared<TKey, TValue>(Func<TKey, TValue> make)
    where TKey : notnull
{
    private readonly ConcurrentDictionary<TKey, Lazy<TValue>> _made = [];

    public TValue this[TKey key] =>
        _made.TryGetValue(key, out var there) ? there.Value : _made.GetOrAdd(key, k => new Lazy<TValue>(() => make(k))).Value;

    /// <summary>The next one who asks gets a new value.</summary>
    public void Forget(TKey key) => _made.TryRemove(key, out _);
}
