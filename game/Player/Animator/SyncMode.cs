namespace Korvanth.Vashmere.Player;

/// <summary>What controls a player's animator.</summary>
public enum SyncMode
{
    /// <summary>Local input.</summary>
    Driven,

    /// <summary>Snapshots from the player's own client.</summary>
    Synchronized,
    NotStated,
}
