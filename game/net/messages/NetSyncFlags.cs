namespace Korvanth.Vashmere.Networking;

/// <summary>Selects between two formats of match messages. All clients of a match must use the same <see cref="CompactSync"/>.</summary>
public static class NetSyncFlags
{
    private static readonly PerApp<bool> _compactSync = new(() => true);
    private static readonly PerApp<bool> _forceFullSync = new();

    /// <summary>Floats and angles are sent in one or two bytes.</summary>
    public static bool CompactSync
    {
        get => _compactSync.Value;
        set => _compactSync.Value = value;
    }

    /// <summary>Sends all aim samples since the last message, not only the latest. It cannot be switched off again.</summary>
    public static bool ForceFullSync
    {
        get => _forceFullSync.Value;
        set => _forceFullSync.Value = value;
    }
}
