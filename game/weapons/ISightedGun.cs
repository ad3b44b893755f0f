namespace Korvanth.Vashmere.Weapons;

/// <summary>A gun with a sight, as the first-person camera knows it.</summary>
public interface ISightedGun
{
    /// <summary>The eye comes to a sight on the gun, rather than to the picture of a scope.</summary>
    bool HasCollimatorSight { get; }
    GunSightViewParameters SightView { get; }
    SightNearing Nearing { get; }

    /// <summary>Changes with every shot.</summary>
    int ShotCount { get; }
    float SecondsSinceShot { get; }

    /// <summary>A factor for the speed at which the view turns while aiming. Null otherwise.</summary>
    float? AimingSensitivity { get; }
}
