namespace Korvanth.Vashmere.Weapons;

/// <summary>The current spread of shots in degrees. The crosshair shows it.</summary>
public sealed class AccuracyData
{
    public float AccuracyAngle;
    public float RecoilAngle;
}
