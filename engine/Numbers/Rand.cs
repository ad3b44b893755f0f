namespace Korvanth.Engine;

/// <summary>The thread-safe random numbers of the client.</summary>
public static class Rand
{
    private static readonly PerApp<Random> _dice = new(() => App.CurrentOrNone?.Options.Seed is { } seed ? new Random(seed) : new Random());

    /// <summary>Excludes the upper limit. Returns the lower one for an empty range.</summary>
    public static int Range(int a, int b)
    {
        var dice = _dice.Value;
        lock (dice)
            return b <= a ? a : dice.Next(a, b);
    }

    /// <summary>Includes both limits, in any order.</summary>
    public static float Range(float a, float b) => a + (b - a) * Value;

    /// <summary>From 0 to 1, including both.</summary>
    public static float Value
    {
        get
        {
            var dice = _dice.Value;
            lock (dice)
                return dice.Next(0, (1 << 24) + 1) / (float)(1 << 24);
        }
    }
}
