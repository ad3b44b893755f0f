namespace Korvanth.Vashmere.Common;

/// <summary>A vector that changes: one curve for each of its parts.</summary>
public sealed class VectorCurve
{
    public Curve? x;
    public Curve? y;
    public Curve? z;
}
