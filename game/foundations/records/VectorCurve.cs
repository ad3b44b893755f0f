namespace Korvanth.Vashmere.Common;

/// <summary>A vector with one curve for each component.</summary>
public sealed class VectorCurve
{
    public Curve? x;
    public Curve? y;
    public Curve? z;
}
