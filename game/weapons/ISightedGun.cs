namespace Korvanth.Vashmere.Weapons;

/// <summary>A gun with a sight, for the first-person camera.</summary>
public interface ISightedGun
{
    /// <summary>True for a sight on the gun, false for the image of a scope.</summary>
    bool HasCollimatorSight { get; }
    GunSightViewParameters SightView { get; }
    SightNearing Nearing { get; }

    /// <summary>Changes with every shot.</summary>
    int ShotCount { get; }
    float SecondsSinceShot { get; }

    /// <summary>The factor for the mouse sensitivity while aiming. Null otherwise.</summary>
    float? AimingSensitivity { get; }
}
