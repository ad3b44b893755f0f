namespace Korvanth.Vashmere.Weapons;

/// <summary>Equipment that can block the player's other actions, such as a bomb while it is being planted.</summary>
public interface IControlLock
{
    bool BlocksMovement { get; }
    bool BlocksFire { get; }
    bool BlocksDrop { get; }
}
