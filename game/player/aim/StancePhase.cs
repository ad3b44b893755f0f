namespace Korvanth.Vashmere.Player;

/// <summary>The height of a player's eyes, and whether a change is complete.</summary>
public enum StancePhase
{
    NotStated,
    Crouch,
    Stand,
    FinishedCrouch,
    FinishedStand,
}

/// <summary>Whether the weapon is still moving to its position.</summary>
public enum WeaponOffsetPhase
{
    NotStated,
    Translation,
}
