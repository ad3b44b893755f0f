namespace Korvanth.Vashmere.Weapons;

/// <summary>How far a shot may go astray now, in degrees: what the crosshair shows.</summary>
public sealed class AccuracyData
{
    public float AccuracyAngle;
    public float RecoilAngle;
}
