using System.Collections.Concurrent;

namespace Korvanth.Base;

/// <summary>A thread-safe cache of values that never change, shared by all clients of a process. Each value is created once.</summary>
public sealed class Shared<TKey, TValue>(Func<TKey, TValue> make)
    where TKey : notnull
{
    private readonly ConcurrentDictionary<TKey, Lazy<TValue>> _made = [];

    public TValue this[TKey key] =>
        _made.TryGetValue(key, out var there) ? there.Value : _made.GetOrAdd(key, k => new Lazy<TValue>(() => make(k))).Value;
}
