namespace Korvanth.Vashmere.Player;

/// <summary>Why the server last put the local player back; for those who look into it.</summary>
public static class LastRollback
{
    private static readonly PerApp<Entry?> _current = new();

    public static Entry? Current
    {
        get => _current.Value;
        set => _current.Value = value;
    }

    /// <summary>A new object for each rollback, also for one like the last.</summary>
    public sealed class Entry(int reason, int value)
    {
        public int Reason { get; } = reason;
        public int Value { get; } = value;
    }
}
