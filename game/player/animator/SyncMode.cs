namespace Korvanth.Vashmere.Player;

/// <summary>Who leads a player's animator.</summary>
public enum SyncMode
{
    /// <summary>His own input.</summary>
    Driven,

    /// <summary>Snapshots from his client.</summary>
    Synchronized,
    NotStated,
}
