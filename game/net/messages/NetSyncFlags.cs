namespace Korvanth.Vashmere.Networking;

/// <summary>Which of two forms the records of a match are written in. Both sides of a match must agree on <see cref="CompactSync"/>.</summary>
public static class NetSyncFlags
{
    private static readonly PerApp<bool> _compactSync = new(() => true);
    private static readonly PerApp<bool> _forceFullSync = new();

    /// <summary>Floats and angles travel in a byte or two each.</summary>
    public static bool CompactSync
    {
        get => _compactSync.Value;
        set => _compactSync.Value = value;
    }

    /// <summary>Aim is sent with all samples since the last time, not only the newest. Once on, it stays on.</summary>
    public static bool ForceFullSync
    {
        get => _forceFullSync.Value;
        set => _forceFullSync.Value = value;
    }
}
