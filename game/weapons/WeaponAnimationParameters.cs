namespace Korvanth.Vashmere.Weapons;

/// <summary>Where a weapon is held, seen from outside and through its carrier's eyes.</summary>
public sealed class WeaponAnimationParameters : DataAsset
{
    public TransformTR weaponDirectorOnStand = new();
    public TransformTR weaponDirectorOnCrouch = new();
    public TransformTR spineFPSDirectorTR = new();

    /// <summary>The first-person camera beside the spine.</summary>
    public TransformTR fpsCamOffset = new();

    /// <summary>The same for the classic field of view.</summary>
    public TransformTR FpsCamOffsetClassic = new();

    /// <summary>How much the arms shake while walking.</summary>
    public float ArmsShakeMult = 1;
}
