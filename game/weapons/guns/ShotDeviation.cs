namespace Korvanth.Vashmere.Weapons;

/// <summary>How far a shot leaves the way in which its gun is aimed. Degrees.</summary>
public sealed class ShotDeviation
{
    /// <summary>Upwards.</summary>
    public float XDeviation;

    /// <summary>To the right.</summary>
    public float YDeviation;

    /// <summary>Radius of the chance that long fire adds.</summary>
    public float AngleDispertion;

    /// <summary>Where in a disc of radius 1 chance has thrown the shot.</summary>
    public Vector2 RelativeDispersion;

    public override string ToString() =>
        $"{nameof(XDeviation)}: {XDeviation}, {nameof(YDeviation)}: {YDeviation}, "
        + $"{nameof(AngleDispertion)}: {AngleDispertion}, {nameof(RelativeDispersion)}: {RelativeDispersion}";
}
