namespace Korvanth.Engine.Sounds;

/// <summary>
/// Random numbers from a seed. The same seed gives the same sound on every computer, so sounds can be cached and compared.
/// </summary>
public sealed class Dice(ulong seed)
{
    private ulong _state = seed * 0x9E3779B97F4A7C15 + 0x632BE59BD9B4E019;

    /// <summary>From 0 (inclusive) to 1 (exclusive).</summary>
    public double Next()
    {
        _state += 0x9E3779B97F4A7C15;
        var z = _state;
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
        return ((z ^ (z >> 31)) >> 11) * (1.0 / (1UL << 53));
    }

    public double Range(double low, double high) => low + (high - low) * Next();

    /// <summary>Varies the value by at most this share in both directions.</summary>
    public double Near(double value, double share) => value * (1 + share * (2 * Next() - 1));

    public double Sign() => Next() < 0.5 ? -1 : 1;

    public bool Chance(double probability) => Next() < probability;

    public T Pick<T>(params ReadOnlySpan<T> choices) => choices[(int)(Next() * choices.Length)];

    /// <summary>Returns a seed that only depends on the text.</summary>
    public static ulong Seed(string text)
    {
        var hash = 14695981039346656037UL;
        foreach (var c in text)
            hash = (hash ^ c) * 1099511628211UL;
        return hash;
    }
}
