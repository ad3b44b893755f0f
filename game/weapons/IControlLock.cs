namespace Korvanth.Vashmere.Weapons;

/// <summary>Something in a player's hands that leaves him no hand free for other things, as a bomb does while he plants it.</summary>
public interface IControlLock
{
    bool BlocksMovement { get; }
    bool BlocksFire { get; }
    bool BlocksDrop { get; }
}
