namespace Korvanth.Vashmere.Weapons;

/// <summary>What the first-person camera needs to know about a gun with a sight.</summary>
public interface ISightedGun
{
    /// <summary>Whether the player looks through a sight on the gun and not through a full-screen scope.</summary>
    bool HasCollimatorSight { get; }
    GunSightViewParameters SightView { get; }
    SightNearing Nearing { get; }

    /// <summary>Changes with every shot, so that the camera notices it.</summary>
    int ShotCount { get; }
    float SecondsSinceShot { get; }

    /// <summary>The factor for the speed of the view while aiming, or null if the player is not aiming.</summary>
    float? AimingSensitivity { get; }
}
