using System.Collections.Concurrent;

namespace Korvanth.Base;

/// <summary>
/// A thread-safe cache like <see cref="Shared{TKey, TValue}"/>, for large values that are rarely needed again. They only stay in memory while
/// they are in use.
/// </summary>
public sealed class Fleeting<TKey, TValue>(Func<TKey, TValue> make)
    where TKey : notnull
    where TValue : class
{
    private readonly ConcurrentDictionary<TKey, Place> _places = [];

    public TValue this[TKey key]
    {
        get
        {
            var place = _places.GetOrAdd(key, static _ => new Place());
            // Others who need the same value wait instead of making a second one.
            lock (place)
            {
                if (place.Value is { } kept && kept.TryGetTarget(out var there))
                    return there;
                var made = make(key);
                place.Value = new(made);
                return made;
            }
        }
    }

    private sealed class Place
    {
        public WeakReference<TValue>? Value;
    }
}
