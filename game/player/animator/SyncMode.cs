namespace Korvanth.Vashmere.Player;

/// <summary>Who leads a player's animator.</summary>
public enum SyncMode
{
    /// <summary>Local input.</summary>
    Driven,

    /// <summary>Snapshots from the player's own client.</summary>
    Synchronized,
    NotStated,
}
