namespace Korvanth.Vashmere.Player;

/// <summary>The kinds of movement. Messages and the animator's parameter "StateNo" contain the numbers, so don't change them.</summary>
public enum MovementStateId
{
    Jump = 1,
    Walk = 2,
    Idle = 3,
    Crouch = 4,
}
