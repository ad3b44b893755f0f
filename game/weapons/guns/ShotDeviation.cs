namespace Korvanth.Vashmere.Weapons;

/// <summary>The deviation of a shot from the direction of the gun, in degrees.</summary>
public sealed class ShotDeviation
{
    /// <summary>Positive upwards.</summary>
    public float XDeviation;

    /// <summary>Positive to the right.</summary>
    public float YDeviation;

    /// <summary>The radius of the random spread.</summary>
    public float AngleDispertion;

    /// <summary>The random position within that radius, as a point in a disc of radius 1.</summary>
    public Vector2 RelativeDispersion;

    public override string ToString() =>
        $"{nameof(XDeviation)}: {XDeviation}, {nameof(YDeviation)}: {YDeviation}, "
        + $"{nameof(AngleDispertion)}: {AngleDispertion}, {nameof(RelativeDispersion)}: {RelativeDispersion}";
}
