namespace Korvanth.Vashmere.Weapons;

/// <summary>An item that blocks other actions while it is used, such as the bomb while it is planted.</summary>
public interface IControlLock
{
    bool BlocksMovement { get; }
    bool BlocksFire { get; }
    bool BlocksDrop { get; }
}
