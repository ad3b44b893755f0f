namespace Korvanth.Vashmere.Weapons;

/// <summary>How far a shot deviates from the direction in which the gun is aimed, in degrees.</summary>
public sealed class ShotDeviation
{
    /// <summary>The deviation upwards.</summary>
    public float XDeviation;

    /// <summary>The deviation to the right.</summary>
    public float YDeviation;

    /// <summary>The radius of the random spread from long fire.</summary>
    public float AngleDispertion;

    /// <summary>The random position of the shot in a circle with a radius of 1.</summary>
    public Vector2 RelativeDispersion;

    public override string ToString() =>
        $"{nameof(XDeviation)}: {XDeviation}, {nameof(YDeviation)}: {YDeviation}, "
        + $"{nameof(AngleDispertion)}: {AngleDispertion}, {nameof(RelativeDispersion)}: {RelativeDispersion}";
}
