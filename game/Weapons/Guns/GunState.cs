namespace Korvanth.Vashmere.Weapons;

/// <summary>The numbers are sent.</summary>
public enum GunState : byte
{
    Reloading,

    /// <summary>A reload is about to start. The animation of the last shot has to end first.</summary>
    PreReload,

    /// <summary>The player is taking it out.</summary>
    Switching,
    TryToSwitch,
    Ready,
}

/// <summary>The numbers are sent.</summary>
public enum AimState : byte
{
    Aiming,

    /// <summary>Aiming is interrupted by a shot or a reload and continues automatically.</summary>
    AimingReload,
    NotAiming,
    StartingAiming,
    FinishingAiming,
}
