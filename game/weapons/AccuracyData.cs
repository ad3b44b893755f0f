namespace Korvanth.Vashmere.Weapons;

/// <summary>The current spread of a gun in degrees, as the crosshair shows it.</summary>
public sealed class AccuracyData
{
    public float AccuracyAngle;
    public float RecoilAngle;
}
