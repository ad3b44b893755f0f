namespace Korvanth.Vashmere.Player;

/// <summary>The reason why the server last reset the local player's position, for debugging.</summary>
public static class LastRollback
{
    private static readonly PerApp<Entry?> _current = new();

    public static Entry? Current
    {
        get => _current.Value;
        set => _current.Value = value;
    }

    /// <summary>One rollback. Each one is a new object, even if the values are the same.</summary>
    public sealed class Entry(int reason, int value)
    {
        public int Reason { get; } = reason;
        public int Value { get; } = value;
    }
}
