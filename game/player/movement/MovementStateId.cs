namespace Korvanth.Vashmere.Player;

/// <summary>What a player's feet do. The numbers travel, and the animator knows them as "StateNo".</summary>
public enum MovementStateId
{
    Jump = 1,
    Walk = 2,
    Idle = 3,
    Crouch = 4,
}
