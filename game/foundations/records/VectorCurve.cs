namespace Korvanth.Vashmere.Common;

/// <summary>An animated vector with one curve for each component.</summary>
public sealed class VectorCurve
{
    public Curve? x;
    public Curve? y;
    public Curve? z;
}
