namespace Korvanth.Vashmere.Networking;

/// <summary>Chooses the format of a match's messages. <see cref="CompactSync"/> must be the same on all clients.</summary>
public static class NetSyncFlags
{
    private static readonly PerApp<bool> _compactSync = new(() => true);
    private static readonly PerApp<bool> _forceFullSync = new();

    /// <summary>Whether floats and angles are compressed to one or two bytes.</summary>
    public static bool CompactSync
    {
        get => _compactSync.Value;
        set => _compactSync.Value = value;
    }

    /// <summary>Whether all aim samples since the last message are sent, instead of only the newest. Once true, it stays true.</summary>
    public static bool ForceFullSync
    {
        get => _forceFullSync.Value;
        set => _forceFullSync.Value = value;
    }
}
