namespace Korvanth.Engine;

/// <summary>The dice of the running client; any thread may throw them.</summary>
public static class Rand
{
    private static readonly PerApp<Random> _dice = new(() => App.CurrentOrNone?.Options.Seed is { } seed ? new Random(seed) : new Random());

    /// <summary>Excludes the upper end; gives the lower one when there is nothing between.</summary>
    public static int Range(int a, int b)
    {
        var dice = _dice.Value;
        lock (dice)
            return b <= a ? a : dice.Next(a, b);
    }

    /// <summary>Includes both ends, in either order.</summary>
    public static float Range(float a, float b) => a + (b - a) * Value;

    /// <summary>0 to 1, both included.</summary>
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
