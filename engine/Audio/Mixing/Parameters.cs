using System.Collections.Concurrent;

namespace Korvanth.Engine.Sounds;

/// <summary>The indices of all parameters. A name has the same index in every event.</summary>
internal static class Parameters
{
    public const int None = -1;

    [PerProcess]
    private static readonly ConcurrentDictionary<string, int> _numbers = [];

    [PerProcess]
    private static readonly ConcurrentDictionary<int, string> _names = [];

    [PerProcess]
    private static int _count;

    public static readonly int Enemy = NumberOf(SoundParameters.Enemy),
        Obstruction = NumberOf(SoundParameters.Obstruction),
        Room = NumberOf(SoundParameters.Room),
        Distance = NumberOf(SoundParameters.Distance);

    public static int Count => Volatile.Read(ref _count);

    public static int NumberOf(string name) =>
        name == ""
            ? None
            : _numbers.GetOrAdd(
                name,
                static n =>
                {
                    var number = Interlocked.Increment(ref _count) - 1;
                    _names[number] = n;
                    return number;
                }
            );

    /// <summary>Returns <see cref="None"/> if no event has a parameter with this name.</summary>
    public static int Find(string name) => _numbers.GetValueOrDefault(name, None);

    public static string NameOf(int number) => _names.GetValueOrDefault(number, "");
}
