namespace Korvanth.Vashmere.Player;

/// <summary>Whether a player is standing or crouching, or on the way there.</summary>
public enum StancePhase
{
    NotStated,
    Crouch,
    Stand,
    FinishedCrouch,
    FinishedStand,
}

/// <summary>Whether a weapon is still moving from the position of the previous one to its own.</summary>
public enum WeaponOffsetPhase
{
    NotStated,
    Translation,
}
