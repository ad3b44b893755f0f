namespace Korvanth.Vashmere.Player;

/// <summary>How high the eyes of a player are, and whether they have got there.</summary>
public enum StancePhase
{
    NotStated,
    Crouch,
    Stand,
    FinishedCrouch,
    FinishedStand,
}

/// <summary>Whether the weapon is on its way to the place of another one.</summary>
public enum WeaponOffsetPhase
{
    NotStated,
    Translation,
}
