namespace Korvanth.Vashmere.Player;

/// <summary>The kinds of movement. The numbers are sent, and the animator uses them in its parameter "StateNo".</summary>
public enum MovementStateId
{
    Jump = 1,
    Walk = 2,
    Idle = 3,
    Crouch = 4,
}
