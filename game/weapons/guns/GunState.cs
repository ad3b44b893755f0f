namespace Korvanth.Vashmere.Weapons;

/// <summary>The numbers travel.</summary>
public enum GunState : byte
{
    Reloading,

    /// <summary>The last shot has to die away first.</summary>
    PreReload,

    /// <summary>On its way into the hand.</summary>
    Switching,
    TryToSwitch,
    Ready,
}

/// <summary>The numbers travel.</summary>
public enum AimState : byte
{
    Aiming,

    /// <summary>The eye has left the scope for a shot or a reload, and comes back by itself.</summary>
    AimingReload,
    NotAiming,
    StartingAiming,
    FinishingAiming,
}
