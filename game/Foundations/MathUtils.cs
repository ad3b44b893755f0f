namespace Korvanth.Vashmere.Common;

/// <summary>Helpers for angles (in degrees) and transforms.</summary>
public static class MathUtils
{
    /// <summary>The signed angle from b to a, the shorter way round. It is 0 when both ways are equally long.</summary>
    public static float ShortestAngleDelta(float a, float b)
    {
        var (less, same, more) = (a - b - 360, a - b, a - b + 360);
        var (d1, d2, d3) = (Math.Abs(less), Math.Abs(same), Math.Abs(more));
        return d1 < d2 && d1 < d3 ? less
            : d2 < d1 && d2 < d3 ? same
            : d3 < d1 && d3 < d2 ? more
            : 0;
    }

    public static Vector3 ShortestAngleDeltas(Vector3 a, Vector3 b) =>
        new(ShortestAngleDelta(a.X, b.X), ShortestAngleDelta(a.Y, b.Y), ShortestAngleDelta(a.Z, b.Z));

    public static Vector3 LerpAngles(Vector3 a, Vector3 b, float t) =>
        new(Maths.LerpAngle(a.X, b.X, t), Maths.LerpAngle(a.Y, b.Y, t), Maths.LerpAngle(a.Z, b.Z, t));

    public static TransformTR LerpTR(TransformTR from, TransformTR to, float t) =>
        new() { pos = Maths.Lerp(from.pos, to.pos, t), rot = LerpAngles(from.rot, to.rot, t) };

    public static Vector2 ToXZ(Vector3 v) => new(v.X, v.Z);

    /// <summary>The signed angle between two horizontal directions. Seen from above, anticlockwise is positive.</summary>
    public static float SignedAngleXZ(Vector2 a, Vector2 b) => SignedAngle(new(a.X, 0, a.Y), new(b.X, 0, b.Y), Vector3.UnitY);

    /// <summary>The signed angle between two directions. It is negative if the turn is clockwise when looking against the axis.</summary>
    public static float SignedAngle(Vector3 from, Vector3 to, Vector3 axis)
    {
        var angle = Maths.Angle(from, to);
        return Maths.Angle(Vector3.Cross(from, to), axis) <= 90 ? -angle : angle;
    }

    public static void CopyLocalPose(Transform from, TransformTRS to)
    {
        to.pos = from.LocalPosition;
        to.rot = from.LocalEulerAngles;
    }
}
