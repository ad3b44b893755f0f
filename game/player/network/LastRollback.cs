namespace Korvanth.Vashmere.Player;

/// <summary>The last reason why the server has reset the local player's position. For debugging.</summary>
public static class LastRollback
{
    private static readonly PerApp<Entry?> _current = new();

    public static Entry? Current
    {
        get => _current.Value;
        set => _current.Value = value;
    }

    /// <summary>Every rollback creates a new object, also with the same values.</summary>
    public sealed class Entry(int reason, int value)
    {
        public int Reason { get; } = reason;
        public int Value { get; } = value;
    }
}
