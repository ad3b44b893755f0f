namespace Korvanth.Rooms.Match;

/// <summary>The team of a player at the moment.</summary>
public enum Side : byte
{
    None,
    Tr,
    Ct,
    Spectator,
}
