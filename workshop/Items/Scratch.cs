using System.Collections.Concurrent;

namespace Korvanth.Workshop.Items;

/// <summary>Large temporary arrays. They are reused until the memory is needed for something else.</summary>
internal static class Scratch<T>
{
    [PerProcess]
    private static readonly ConcurrentBag<WeakReference<T[]>> _free = [];

    /// <param name="length">The array may be longer, and it is not empty.</param>
    public static T[] Rent(int length)
    {
        while (_free.TryTake(out var free))
            if (free.TryGetTarget(out var array) && array.Length >= length)
                return array;
        return new T[length];
    }

    public static void Return(T[] array) => _free.Add(new(array));
}
