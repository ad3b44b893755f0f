/*
 * Keeps a box as its centre and half size, and derives the full size and both corners from them on
 * each read. Between goes the other way, from two corners to a box, and Including uses it to
 * enclose two boxes. Equality and hash code use the same two stored vectors.
 */
namespace Korvanth.Engine;

/// <summary>An axis-aligned box.</summary>
public struct Box(Vector3 center, Vector3 size) : IEquatable<Box>
{
    [JsonName("m_Center")]
    public Vector3 Center = center;

    /// <summary>Half the size.</summary>
    [JsonName("m_Extents")]
    public Vector3 Extents = size / 2;

    public Vector3 Size
    {
        readonly get => Extents * 2;
        // Center stays, so the box changes equally on both sides.
        set => Extents = value / 2;
    }
    public readonly Vector3 Min => Center - Extents;
    public readonly Vector3 Max => Center + Extents;

    public static Box Between(Vector3 min, Vector3 max) => new((min + max) / 2, max - min);

    /// <summary>Points on its surface are inside.</summary>
    public readonly bool Contains(Vector3 point) =>
        MathF.Abs(point.X - Center.X) <= Extents.X
        && MathF.Abs(point.Y - Center.Y) <= Extents.Y
        && MathF.Abs(point.Z - Center.Z) <= Extents.Z;

    public readonly Box Including(Box other) => Between(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    /// <summary>Some part of it is on the inner side of all planes. Their normals point inwards.</summary>
    public readonly bool Touches(ReadOnlySpan<Plane> planes)
    {
        // The two dot products and D give the signed distance of the corner farthest along the
        // normal. If even that is negative, the whole box is outside. Planes are tested one by
        // one, so a box just beyond an edge where two planes meet can still pass.
        foreach (var plane in planes)
            if (Vector3.Dot(plane.Normal, Center) + Vector3.Dot(Vector3.Abs(plane.Normal), Extents) + plane.D < 0)
                return false;
        return true;
    }

    public readonly bool Equals(Box other) => Center == other.Center && Extents == other.Extents;

    public override readonly bool Equals(object? other) => other is Box box && Equals(box);

    public override readonly int GetHashCode() => HashCode.Combine(Center, Extents);
}
