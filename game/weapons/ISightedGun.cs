namespace Korvanth.Vashmere.Weapons;

/// <summary>A gun that one can raise to the eye, as the camera before that eye knows it.</summary>
public interface ISightedGun
{
    /// <summary>The eye comes to a sight on the gun, rather than to the picture of a scope.</summary>
    bool HasCollimatorSight { get; }
    GunSightViewParameters SightView { get; }
    SightNearing Nearing { get; }

    /// <summary>Changes with every shot.</summary>
    int ShotCount { get; }
    float SecondsSinceShot { get; }

    /// <summary>By how much the view turns slower while the eye is at a sight or a scope; none while it is not.</summary>
    float? AimingSensitivity { get; }
}
