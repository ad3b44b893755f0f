namespace Korvanth.Vashmere.Common;

/// <summary>An animated vector with one curve for each component.</summary>
public sealed class VectorCurve
{
    public Curve? x;
    public Curve? y;
    public Curve? z;

    /// <summary>A component without a curve is 0.</summary>
    public Vector3 Evaluate(float time) => new(x?.Evaluate(time) ?? 0, y?.Evaluate(time) ?? 0, z?.Evaluate(time) ?? 0);
}
