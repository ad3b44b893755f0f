namespace Korvanth.Vashmere.Weapons;

/// <summary>The numbers are sent.</summary>
public enum GunState : byte
{
    Reloading,

    /// <summary>A short pause between the last shot and the reload.</summary>
    PreReload,

    /// <summary>The player takes the gun in hand.</summary>
    Switching,
    TryToSwitch,
    Ready,
}

/// <summary>The numbers are sent.</summary>
public enum AimState : byte
{
    Aiming,

    /// <summary>The scope is lowered for a shot or a reload, and raised again afterwards.</summary>
    AimingReload,
    NotAiming,
    StartingAiming,
    FinishingAiming,
}
