namespace Korvanth.Vashmere.Weapons;

/// <summary>Something in a player's hands that keeps them from other actions, such as a bomb while it is planted.</summary>
public interface IControlLock
{
    bool BlocksMovement { get; }
    bool BlocksFire { get; }
    bool BlocksDrop { get; }
}
