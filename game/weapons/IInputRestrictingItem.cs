namespace Korvanth.Vashmere.Weapons;

/// <summary>Something in a player's hands that leaves him no hand free for other things, as a bomb does while he plants it.</summary>
public interface IInputRestrictingItem
{
    bool BlocksMovement { get; }
    bool BlocksShooting { get; }
    bool BlocksDropping { get; }
}
