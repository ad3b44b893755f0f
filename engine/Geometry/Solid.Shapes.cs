/*
 * Turns boxes, turned profiles, extruded outlines and tubes along paths into convex polygons,
 * which Facet and Poly append with the solid's current matrix, tint and material. Rod and Ball
 * only build a profile, push a matrix and leave the faces to Lathe. Winding is not settled here:
 * Tri orders each triangle by its vertex normals, so the directions passed on must point to the
 * correct side. Box and Slab change Tint for their bevels and put it back, and each Push has its
 * Pop, so a finished call leaves tint and matrix as they were.
 */
namespace Korvanth.Engine.Geometry;

// Shapes that are made of many faces.
public sealed partial class Solid
{
    public void Box(float x, float y, float z, float w, float h, float d, float bevel = 0, string skip = "") =>
        Box(new Vector3(x, y, z), new Vector3(w, h, d), bevel, skip);

    /// <summary>A box by its centre. Bevelled edges are a little brighter, as if they were worn.</summary>
    /// <param name="skip">The initials of missing sides: right, left, top, bottom, far, near.</param>
    /// <param name="topX">How wide the top is, relative to the bottom.</param>
    public void Box(Vector3 centre, Vector3 size, float bevel = 0, string skip = "", float topX = 1, float topZ = 1)
    {
        // The letters and the directions below share one index: axis * 2, plus 1 for the negative
        // side. Index 3 is axis 1 with sign -1, so 'B'. The bevel code relies on this order too.
        const string sides = "RLTBFN";
        ReadOnlySpan<Vector3> outward = [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ];
        var half = size / 2;
        // At most 90% of the smallest half size, so opposite bevels cannot meet and turn a face
        // inside out. A box of 2 x 1 x 0.2 gets no more than 0.09.
        bevel = Math.Min(bevel, Math.Min(half.X, Math.Min(half.Y, half.Z)) * .9f);
        for (int side = 0; side < 6; side++)
        {
            if (skip.Contains(sides[side]))
                continue;
            int axis = side / 2;
            float sign = side % 2 == 0 ? 1 : -1;
            Face(outward[side], (OnSide(-1, -1), axis), (OnSide(1, -1), axis), (OnSide(1, 1), axis), (OnSide(-1, 1), axis));

            Vector3 OnSide(float u, float v) =>
                axis == 0 ? new(sign, u, v)
                : axis == 1 ? new(u, sign, v)
                : new(u, v, sign);
        }
        if (bevel <= 0)
            return;
        var tint = Tint;
        // Each channel stops at 1. The old tint is put back after the corners, so nothing may
        // return between here and there.
        Tint = Vector3.Min(tint * EdgeTint, Vector3.One);
        for (int axis = 0; axis < 3; axis++)
        for (int edge = 0; edge < 4; edge++)
        {
            // The edge runs along axis, and the two signs choose one of the four parallel ones.
            // With axis 0 and edge 1, axis1 is y with sign -1 and axis2 is z with sign 1: the edge
            // between bottom and far.
            int axis1 = (axis + 1) % 3,
                axis2 = (axis + 2) % 3,
                sign1 = edge % 2 == 0 ? 1 : -1,
                sign2 = edge / 2 == 0 ? 1 : -1;
            // A strip joins two sides, so it is left out if either of them is.
            if (skip.Contains(sides[axis1 * 2 + (sign1 > 0 ? 0 : 1)]) || skip.Contains(sides[axis2 * 2 + (sign2 > 0 ? 0 : 1)]))
                continue;
            // Zero along the axis leaves the diagonal between both sides as the outward direction.
            // The first two corners lie on one side and the last two on the other, at the places
            // where those faces end, so no gap remains.
            Face(OnEdge(0), (OnEdge(-1), axis1), (OnEdge(1), axis1), (OnEdge(1), axis2), (OnEdge(-1), axis2));

            Vector3 OnEdge(float along)
            {
                var signs = new Vector3();
                signs[axis] = along;
                signs[axis1] = sign1;
                signs[axis2] = sign2;
                return signs;
            }
        }
        for (int corner = 0; corner < 8; corner++)
        {
            // The bits of the number are the signs: 5 gives (-1, 1, -1).
            var signs = new Vector3(corner % 2 == 0 ? 1 : -1, corner / 2 % 2 == 0 ? 1 : -1, corner / 4 == 0 ? 1 : -1);
            if (!skip.Contains(signs.Y > 0 ? 'T' : 'B'))
                Face(signs, (signs, 0), (signs, 1), (signs, 2));
        }
        Tint = tint;

        // The corners are given by their signs, and each is moved onto one of its three sides.
        void Face(Vector3 outward, params ReadOnlySpan<(Vector3 Signs, int Axis)> corners)
        {
            Span<Vector3> points = stackalloc Vector3[corners.Length],
                sharp = stackalloc Vector3[corners.Length];
            for (int i = 0; i < corners.Length; i++)
            {
                var (signs, axis) = corners[i];
                // A corner keeps its full distance along the axis of its side and moves inwards
                // along the other two. With half sizes of 1 and a bevel of 0.1, (1, 1, 1) on axis
                // 0 becomes (1, 0.9, 0.9), while its sharp place stays (1, 1, 1).
                var inwards = Vector3.One;
                inwards[axis] = 0;
                (points[i], sharp[i]) = (Taper(signs * half - signs * bevel * inwards), Taper(signs * half));
            }
            Facet(outward, points, default, default, bevel > 0 ? sharp : default);
        }

        Vector3 Taper(Vector3 point)
        {
            // 0 at the bottom and 1 at the top, so size.Y must not be zero. With a topX of 0.5,
            // the box is 0.75 times as wide at half its height.
            float height = (point.Y / half.Y + 1) / 2;
            point.X *= Maths.Lerp(1, topX, height);
            point.Z *= Maths.Lerp(1, topZ, height);
            return centre + point;
        }
    }

    /// <summary>Rotates a profile (radius, height) around y. Edges sharper than about 40 degrees remain hard.</summary>
    public void Lathe(int sides, bool caps, params ReadOnlySpan<Vector2> profile)
    {
        for (int i = 0; i + 1 < profile.Length; i++)
        {
            Vector2 start = profile[i],
                end = profile[i + 1],
                along = end - start;
            // A repeated point has no direction, and normalizing it would give NaN.
            if (along.LengthSquared() < 1e-9f)
                continue;
            // The normal is to the right of the profile's direction: going up, (0, 1) gives (1,
            // 0), away from the axis. A profile therefore has to run from bottom to top for its
            // outside to face out.
            var normal = Across(along);
            var startNormal = i > 0 ? Smooth(normal, Across(start - profile[i - 1])) : normal;
            var endNormal = i + 2 < profile.Length ? Smooth(normal, Across(profile[i + 2] - end)) : normal;
            // The wider end sets the horizontal scale for both ends. V falls by the slanted length
            // rather than the height, so cones are not stretched.
            float uScale = MathF.Max(start.X, end.X) * UvScale,
                startV = start.Y * UvScale,
                endV = startV - along.Length() * UvScale;
            for (int s = 0; s < sides; s++)
            {
                // The last side ends at a full turn instead of 0, which keeps its texture from
                // running backwards across the whole width.
                float from = s * MathF.Tau / sides,
                    to = (s + 1) * MathF.Tau / sides;
                Facet(
                    Turn(startNormal, (from + to) / 2),
                    [Turn(start, from), Turn(start, to), Turn(end, to), Turn(end, from)],
                    [Turn(startNormal, from), Turn(startNormal, to), Turn(endNormal, to), Turn(endNormal, from)],
                    [new(from * uScale, startV), new(to * uScale, startV), new(to * uScale, endV), new(from * uScale, endV)]
                );
            }
        }
        if (!caps)
            return;
        Cap(profile[0], profile[^1]);
        Cap(profile[^1], profile[0]);

        static Vector2 Across(Vector2 along) => Vector2.Normalize(new(along.Y, -along.X));

        // Both segments at a joint compute the same sum, so their normals agree there and the
        // shading is continuous. If the neighbour has no length, its NaN fails the comparison and
        // the edge stays hard.
        static Vector2 Smooth(Vector2 normal, Vector2 next) => Vector2.Dot(next, normal) > .76f ? Vector2.Normalize(next + normal) : normal;

        static Vector3 Turn(Vector2 point, float angle) => new(MathF.Cos(angle) * point.X, point.Y, MathF.Sin(angle) * point.X);

        void Cap(Vector2 end, Vector2 otherEnd)
        {
            // An end on the axis is already closed by its sides.
            if (end.X < 1e-4f)
                return;
            var ring = new Vector3[sides];
            for (int s = 0; s < sides; s++)
                ring[s] = Turn(end, s * MathF.Tau / sides);
            Poly(end.Y > otherEnd.Y ? Vector3.UnitY : -Vector3.UnitY, ring);
        }
    }

    /// <summary>A cylinder between two points.</summary>
    public void Rod(Vector3 a, Vector3 b, float radiusA, float radiusB, int sides = 10, bool caps = true, float bevel = 0)
    {
        var y = (b - a).Unit();
        // The cross product with a nearly parallel axis would be close to zero, so steep rods use
        // z as the helper.
        var x = Vector3.Cross(MathF.Abs(y.Y) > .9f ? Vector3.UnitZ : Vector3.UnitY, y).Unit();
        var z = Vector3.Cross(x, y);
        float length = (b - a).Length();
        Push(Place.Of(x, y, z, a));
        // The bevel takes its size off both the radius and the length, so it must be less than
        // each radius and half the length. On a straight rod it turns by 45 degrees, which Lathe
        // keeps as a hard edge.
        if (bevel > 0)
            Lathe(sides, caps, new(radiusA - bevel, 0), new(radiusA, bevel), new(radiusB, length - bevel), new(radiusB - bevel, length));
        else
            Lathe(sides, caps, new(radiusA, 0), new(radiusB, length));
        Pop();
    }

    /// <summary>An ellipsoid, or a ring of it between two latitudes in degrees.</summary>
    public void Ball(Vector3 centre, Vector3 radius, int sides = 12, int rings = 7, float from = -90, float to = 90)
    {
        Span<Vector2> profile = stackalloc Vector2[rings + 1];
        for (int i = 0; i <= rings; i++)
        {
            float latitude = Maths.Lerp(from, to, i / (float)rings) * Maths.DegToRad;
            // The cosine at 90 degrees can round to just below zero, and a negative radius would
            // turn the pole inside out.
            profile[i] = new(MathF.Max(MathF.Cos(latitude), 0), MathF.Sin(latitude));
        }
        // The profile is a unit ball and the matrix stretches it. Normals stay correct because
        // Matrix also keeps an inverse transpose for them, but texture coordinates remain those of
        // the unit ball.
        Push(Matrix4x4.CreateScale(radius) * Matrix4x4.CreateTranslation(centre));
        Lathe(sides, false, profile);
        Pop();
    }

    /// <summary>Extrudes an outline (x, y) along z with bevelled edges, for guns and signs.</summary>
    public void Slab(ReadOnlySpan<Vector2> outline, float z0, float z1, float bevel = 0, float taper = 0)
    {
        var outer = outline.ToArray();
        // Inset and the outward directions below need a counter-clockwise outline. The reversal
        // works on a copy, so the caller's points keep their order.
        if (Outline.Area(outer) < 0)
            Array.Reverse(outer);
        var inner = Inset(outer, bevel + taper);
        // Inner and outer have the same points in the same order, so these indices serve both.
        var triangles = Outline.Triangulate(inner);
        End(new(0, 0, -1), z0, z0 + bevel);
        End(new(0, 0, 1), z1, z1 - bevel);
        for (int i = 0; i < outer.Length; i++)
        {
            int next = (i + 1) % outer.Length;
            var along = Vector2.Normalize(outer[next] - outer[i]);
            Bevelled(
                new Vector3(along.Y, -along.X, 0),
                [new(outer[i], z0 + bevel), new(outer[next], z0 + bevel), new(outer[next], z1 - bevel), new(outer[i], z1 - bevel)],
                [new(outer[i], z0), new(outer[next], z0), new(outer[next], z1), new(outer[i], z1)]
            );
        }

        void End(Vector3 outward, float z, float bevelZ)
        {
            // The triangles of an end share one chart. It has to be closed before the bevels,
            // which lie in other planes.
            BeginFace(new(outer[0], z), Vector3.UnitX, Vector3.UnitY, outward);
            for (int t = 0; t < triangles.Count; t += 3)
            {
                int i = triangles[t],
                    j = triangles[t + 1],
                    k = triangles[t + 2];
                Bevelled(
                    outward,
                    [new(inner[i], z), new(inner[j], z), new(inner[k], z)],
                    [new(outer[i], z), new(outer[j], z), new(outer[k], z)]
                );
            }
            EndFace();
            if (bevel <= 0)
                return;
            var tint = Tint;
            Tint = Vector3.Min(tint * EdgeTint, Vector3.One);
            for (int i = 0; i < outer.Length; i++)
            {
                int next = (i + 1) % outer.Length;
                var along = Vector2.Normalize(outer[next] - outer[i]);
                // Each strip slopes from the inset outline at the end to the full outline at
                // bevelZ, where the long sides begin.
                Bevelled(
                    new Vector3(along.Y, -along.X, outward.Z),
                    [new(inner[i], z), new(inner[next], z), new(outer[next], bevelZ), new(outer[i], bevelZ)],
                    [new(outer[i], z), new(outer[next], z), new(outer[next], z), new(outer[i], z)]
                );
            }
            Tint = tint;
        }

        // A tapered edge is wider than its bevel, and stays.
        void Bevelled(Vector3 outward, ReadOnlySpan<Vector3> points, ReadOnlySpan<Vector3> sharp) =>
            Facet(outward, points, default, default, bevel > 0 && taper == 0 ? sharp : default);
    }

    /// <summary>Moves the edges of a counter-clockwise outline inwards.</summary>
    private static Vector2[] Inset(Vector2[] outline, float distance)
    {
        var inner = new Vector2[outline.Length];
        for (int i = 0; i < inner.Length; i++)
        {
            // Neighbouring points must differ, or the direction cannot be normalized.
            var before = Vector2.Normalize(outline[i] - outline[(i + inner.Length - 1) % inner.Length]);
            var after = Vector2.Normalize(outline[(i + 1) % inner.Length] - outline[i]);
            var middle = new Vector2(-before.Y, before.X) + new Vector2(-after.Y, after.X);
            // This factor moves both edges by exactly the distance: at a right angle the squared
            // length is 2 and the factor 1. It is limited to 2 so that sharp corners do not shoot
            // far inwards, and an edge that nearly doubles back avoids a division by almost zero.
            float length = middle.LengthSquared() < .05f ? 1 : 2 / middle.LengthSquared();
            inner[i] = outline[i] + middle * Math.Min(length, 2f) * distance;
        }
        return inner;
    }

    /// <summary>A tube along a path with an elliptical section. Used for cables, palm trunks and limbs.</summary>
    public void Tube(ReadOnlySpan<Vector3> path, Func<int, Vector2> radius, int sides = 8, bool caps = true)
    {
        var rings = new (Vector3 Point, Vector3 Normal)[path.Length][];
        var right = new Vector3();
        for (int i = 0; i < rings.Length; i++)
        {
            var along = (path[Math.Min(i + 1, path.Length - 1)] - path[Math.Max(i - 1, 0)]).Unit();
            if (i == 0)
                right = Vector3.Cross(MathF.Abs(along.Y) > .9f ? Vector3.UnitZ : Vector3.UnitY, along).Unit();
            // The last ring's direction is carried on and only made square to the new one, so the
            // tube does not twist at bends.
            right = (right - along * Vector3.Dot(right, along)).Unit();
            var up = Vector3.Cross(along, right);
            var size = radius(i);
            rings[i] = new (Vector3, Vector3)[sides];
            for (int s = 0; s < sides; s++)
            {
                float x = MathF.Cos(s * MathF.Tau / sides),
                    y = MathF.Sin(s * MathF.Tau / sides);
                // Dividing by the radii instead of multiplying gives the normal of an ellipse. The
                // lower limit allows a radius of zero, where the tube ends in a point.
                rings[i][s] = (
                    path[i] + right * x * size.X + up * y * size.Y,
                    (right * x / MathF.Max(size.X, 1e-4f) + up * y / MathF.Max(size.Y, 1e-4f)).Unit()
                );
            }
        }
        float startV = 0;
        for (int i = 0; i + 1 < rings.Length; i++)
        {
            float endV = startV + (path[i + 1] - path[i]).Length();
            for (int s = 0; s < sides; s++)
            {
                int next = (s + 1) % sides;
                // U does not wrap as next does, so the last side ends at 1. V is the distance
                // along the path.
                float startU = s / (float)sides,
                    endU = (s + 1) / (float)sides;
                var (a, b, c, d) = (rings[i][s], rings[i][next], rings[i + 1][next], rings[i + 1][s]);
                Facet(
                    a.Normal + b.Normal,
                    [a.Point, b.Point, c.Point, d.Point],
                    [a.Normal, b.Normal, c.Normal, d.Normal],
                    [new(startU, startV), new(endU, startV), new(endU, endV), new(startU, endV)]
                );
            }
            startV = endV;
        }
        if (!caps)
            return;
        // The ends face away from their neighbours on the path, which therefore needs at least two
        // points.
        Poly(path[0] - path[1], [.. rings[0].Select(corner => corner.Point)]);
        Poly(path[^1] - path[^2], [.. rings[^1].Select(corner => corner.Point)]);
    }
}
