/*
 * Answers ray, distance, sweep and overlap queries for one immutable shape, with `_kind` choosing
 * the formula and the meaning of the vectors. Rays have a direct solution for each kind.
 * `Distance` measures from a line segment to the surface, and the other round-shape queries build
 * on it: `Sweep` calls it repeatedly while advancing, and `Meets` compares it with the radius.
 * Pairs without a round shape are tested by looking for a separating axis. Box calculations take
 * place in the box's own axes through `ToBlock` and return through `FromBlock`.
 */
namespace Korvanth.Engine;

/// <summary>
/// A convex shape in world space: a box, a point or line with a radius, or a one-sided triangle. All queries and collisions are reduced to
/// these three.
/// </summary>
internal readonly struct Convex
{
    private enum Kind : byte
    {
        Block,
        Round,
        Facet,
    }

    private readonly Kind _kind;

    // For a box: centre, axes and half sizes. For a round shape: both ends. For a triangle: corners and normal.
    private readonly Vector3 _a,
        _b,
        _c,
        _d,
        _half;
    private readonly float _radius;

    private Convex(Kind kind, Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 half, float radius) =>
        (_kind, _a, _b, _c, _d, _half, _radius) = (kind, a, b, c, d, half, radius);

    /// <summary>
    /// The rotation must be a unit quaternion, because the axes are used as an orthonormal basis.
    /// Negative half sizes are made positive, as the clamps and slab tests need -half to be the
    /// lower limit.
    /// </summary>
    public static Convex Block(Vector3 center, Quaternion turn, Vector3 half) =>
        new(
            Kind.Block,
            center,
            Vector3.Transform(Vector3.UnitX, turn),
            Vector3.Transform(Vector3.UnitY, turn),
            Vector3.Transform(Vector3.UnitZ, turn),
            Vector3.Abs(half),
            0
        );

    public static Convex Round(Vector3 from, Vector3 to, float radius) => new(Kind.Round, from, to, default, default, default, radius);

    /// <summary>The corners are clockwise, seen from the front.</summary>
    public static Convex Facet(Vector3 a, Vector3 b, Vector3 c) =>
        new(Kind.Facet, a, b, c, Maths.Normalize(Vector3.Cross(b - a, c - a)), default, 0);

    public bool IsRound => _kind == Kind.Round;

    /// <summary>The ends and the radius of a round shape.</summary>
    public (Vector3 From, Vector3 To, float Radius) Line => (_a, _b, _radius);

    /// <summary>The centre and half the size of a box.</summary>
    public (Vector3 Center, Vector3 Half) Middle => (_a, _half);

    public Box Bounds
    {
        get
        {
            switch (_kind)
            {
                case Kind.Block:
                    // Adds up how far the turned axes extend along the world axes. Half sizes (1,
                    // 2, 3) turned 90° about Z give a full size of (4, 2, 6).
                    return new Box(_a, 2 * (Vector3.Abs(_b) * _half.X + Vector3.Abs(_c) * _half.Y + Vector3.Abs(_d) * _half.Z));
                case Kind.Round:
                    var rim = new Vector3(_radius);
                    return Box.Between(Vector3.Min(_a, _b) - rim, Vector3.Max(_a, _b) + rim);
                default:
                    return Box.Between(Vector3.Min(_a, Vector3.Min(_b, _c)), Vector3.Max(_a, Vector3.Max(_b, _c)));
            }
        }
    }

    /// <summary>
    /// Projects onto the axes, which undoes the rotation. Lengths are kept, so distances found in
    /// box space hold in the world too. Positions must have the centre subtracted first.
    /// </summary>
    private Vector3 ToBlock(Vector3 v) => new(Vector3.Dot(v, _b), Vector3.Dot(v, _c), Vector3.Dot(v, _d));

    private Vector3 FromBlock(Vector3 v) => _b * v.X + _c * v.Y + _d * v.Z;

    /// <summary>Finds where a ray enters the shape. A ray does not hit a shape that it starts in, nor the back of a triangle.</summary>
    /// <param name="direction">Must be normalised.</param>
    public bool Ray(Vector3 from, Vector3 direction, ref float reach, ref Vector3 normal) =>
        _kind switch
        {
            Kind.Block => RayBlock(from, direction, ref reach, ref normal),
            Kind.Round => RayRound(from, direction, ref reach, ref normal),
            _ => RayFacet(from, direction, ref reach, ref normal),
        };

    private bool RayBlock(Vector3 from, Vector3 direction, ref float reach, ref Vector3 normal)
    {
        var start = ToBlock(from - _a);
        var way = ToBlock(direction);
        var inverse = BoxTree.Inverse(way);
        // Distances at which the ray crosses the two planes of each axis. From x = -5 towards +x
        // with a half size of 1, they are 4 and 6. The ray is inside the box between the largest
        // entry and the smallest exit.
        var (a, b) = ((-_half - start) * inverse, (_half - start) * inverse);
        var (low, high) = (Vector3.Min(a, b), Vector3.Max(a, b));
        var enter = MathF.Max(low.X, MathF.Max(low.Y, low.Z));
        // A negative entry means that the ray starts inside or that the box is behind it.
        if (enter < 0 || enter > reach || enter > MathF.Min(high.X, MathF.Min(high.Y, high.Z)))
            return false;
        reach = enter;
        // `enter` is one of the three values in `low`, so exact comparison finds the face. At an
        // edge the earlier axis wins. The sign turns the normal against the ray.
        normal =
            enter == low.X ? -Maths.Sign(way.X) * _b
            : enter == low.Y ? -Maths.Sign(way.Y) * _c
            : -Maths.Sign(way.Z) * _d;
        return true;
    }

    private bool RayRound(Vector3 from, Vector3 direction, ref float reach, ref Vector3 normal)
    {
        var axis = _b - _a;
        var length = axis.Length();
        // With a shorter axis its direction would be unreliable, so the shape is treated as a ball
        // at `_a`.
        if (length > 1e-6f)
        {
            if (SquaredDistance(from, _a, _b) <= _radius * _radius)
                return false;
            axis /= length;
            // Tests the infinite cylinder first, then the sphere at the nearer end.
            var across = direction - axis * Vector3.Dot(direction, axis);
            var start = from - _a;
            var beside = start - axis * Vector3.Dot(start, axis);
            var at = FirstRoot(across.LengthSquared(), Vector3.Dot(beside, across), beside.LengthSquared() - _radius * _radius);
            if (float.IsNaN(at))
                return false;
            // Position of the cylinder hit along the axis. Between the ends it is a hit on the
            // side, beyond them only the ball at that end can be entered.
            var along = Vector3.Dot(start + direction * at, axis);
            if (along >= 0 && along <= length)
            {
                if (at < 0 || at > reach)
                    return false;
                reach = at;
                normal = Maths.Normalize(beside + across * at);
                return true;
            }
            return RayBall(along < 0 ? _a : _b, from, direction, ref reach, ref normal);
        }
        return (from - _a).LengthSquared() > _radius * _radius && RayBall(_a, from, direction, ref reach, ref normal);
    }

    private bool RayBall(Vector3 center, Vector3 from, Vector3 direction, ref float reach, ref Vector3 normal)
    {
        var start = from - center;
        var at = FirstRoot(1, Vector3.Dot(start, direction), start.LengthSquared() - _radius * _radius);
        // Written as a negation so that NaN, the sign of a miss, is rejected together with hits
        // behind the start.
        if (!(at >= 0) || at > reach)
            return false;
        reach = at;
        normal = Maths.Normalize(start + direction * at);
        return true;
    }

    /// <summary>The smaller solution of a x² + 2 b x + c = 0. Returns a negative infinite value along the axis of a cylinder.</summary>
    private static float FirstRoot(float a, float b, float c)
    {
        // The ray is parallel to the axis. Inside the cylinder the far negative value puts `along`
        // beyond the end that the ray comes from, which selects the ball there. Outside it there
        // is no hit.
        if (a < 1e-10f)
            return c <= 0 ? -1e9f : float.NaN;
        // Half of the usual b is passed in, so the factors 4 and 2 disappear. A ray from x = -3
        // towards a unit ball at the origin has b = -3 and c = 8, so d = 1 and the result is 2.
        var d = b * b - a * c;
        return d < 0 ? float.NaN : (-b - MathF.Sqrt(d)) / a;
    }

    private bool RayFacet(Vector3 from, Vector3 direction, ref float reach, ref Vector3 normal)
    {
        var facing = Vector3.Dot(direction, _d);
        // Rejects rays that come from behind or run parallel to the plane, which also keeps the
        // division below away from zero.
        if (facing >= -1e-7f)
            return false;
        var at = Vector3.Dot(_a - from, _d) / facing;
        if (at < 0 || at > reach)
            return false;
        var p = from + direction * at;
        // The point must be on the inner side of all three edges. The small tolerance accepts
        // points that rounding has put just outside an edge.
        if (
            Vector3.Dot(Vector3.Cross(_b - _a, p - _a), _d) < -1e-7f
            || Vector3.Dot(Vector3.Cross(_c - _b, p - _b), _d) < -1e-7f
            || Vector3.Dot(Vector3.Cross(_a - _c, p - _c), _d) < -1e-7f
        )
            return false;
        reach = at;
        normal = _d;
        return true;
    }

    /// <summary>The smallest distance between a line and the surface. Negative inside.</summary>
    /// <param name="normal">From the surface to the line.</param>
    /// <param name="point">The nearest point on the surface.</param>
    public float Distance(Vector3 from, Vector3 to, out Vector3 normal, out Vector3 point)
    {
        switch (_kind)
        {
            case Kind.Block:
                return DistanceToBlock(from, to, out normal, out point);
            case Kind.Round:
                var (on, off) = Nearest(_a, _b, from, to);
                var apart = off - on;
                var length = apart.Length();
                normal = length > 1e-6f ? apart / length : Vector3.UnitY;
                point = on + normal * _radius;
                return length - _radius;
            default:
                return DistanceToFacet(from, to, out normal, out point);
        }
    }

    private float DistanceToBlock(Vector3 from, Vector3 to, out Vector3 normal, out Vector3 point)
    {
        var start = ToBlock(from - _a);
        var way = ToBlock(to - from);
        var p = start + way * NearestToBlock(start, way);
        // Clamping gives the nearest point of the box. It equals `p` if `p` is inside, which leads
        // to the case below.
        var on = Vector3.Clamp(p, -_half, _half);
        var apart = p - on;
        var length = apart.Length();
        if (length > 1e-6f)
        {
            normal = FromBlock(apart / length);
            point = _a + FromBlock(on);
            return length;
        }
        // If the line crosses the box, the nearest face to its centre is used.
        var middle = start + way / 2;
        // Depth below the faces of each axis. With half sizes (1, 2, 3) and a middle at (0.5, 0,
        // 0) it is (0.5, 2, 3), so the normal is +X and the result -0.5. If the middle is outside
        // although the line crosses, the result is 0.
        var depth = _half - Vector3.Abs(middle);
        var axis =
            depth.X < depth.Y && depth.X < depth.Z ? 0
            : depth.Y < depth.Z ? 1
            : 2;
        var side = Vector3.Zero;
        side[axis] = Maths.Sign(middle[axis]);
        normal = FromBlock(side);
        point = _a + FromBlock(middle);
        return -MathF.Max(0, depth[axis]);
    }

    /// <summary>
    /// The position along a line, from 0 to 1, that is nearest to the box. The derivative of the squared distance increases monotonically
    /// and is linear between the planes of the faces, so its zero can be found between them.
    /// </summary>
    private float NearestToBlock(Vector3 start, Vector3 way)
    {
        if (way == Vector3.Zero)
            return 0;
        var (low, high) = (0f, 1f);
        var (slopeLow, slopeHigh) = (Slope(start, way, _half, 0), Slope(start, way, _half, 1));
        // A slope that is not negative at the start means that the distance only grows from there,
        // and one that is not positive at the end means that it shrinks all the way.
        if (slopeLow >= 0)
            return 0;
        if (slopeHigh <= 0)
            return 1;
        // Each plane crossing inside the interval replaces one of its ends, chosen by the sign of
        // the slope. Afterwards no crossing is left inside, so the slope is linear there.
        for (int axis = 0; axis < 3; axis++)
        {
            if (MathF.Abs(way[axis]) < 1e-9f)
                continue;
            for (int side = -1; side <= 1; side += 2)
            {
                var at = (side * _half[axis] - start[axis]) / way[axis];
                if (!(at > low && at < high))
                    continue;
                var slope = Slope(start, way, _half, at);
                if (slope <= 0)
                    (low, slopeLow) = (at, slope);
                else
                    (high, slopeHigh) = (at, slope);
            }
        }
        // `slopeLow` is at most 0 and `slopeHigh` above 0, so the divisor is positive. For half
        // sizes of 1 and a line from (0, 3, 0) to (3, 0, 0), the interval shrinks to 1/3 and 2/3
        // with slopes -3 and 3, which gives 0.5, opposite the corner.
        return low + (high - low) * (-slopeLow / (slopeHigh - slopeLow));

        static float Slope(Vector3 start, Vector3 way, Vector3 half, float at)
        {
            var p = start + way * at;
            // Half the derivative of the squared distance. The factor does not matter, as only the
            // sign and the zero are used.
            return Vector3.Dot(way, p - Vector3.Clamp(p, -half, half));
        }
    }

    private float DistanceToFacet(Vector3 from, Vector3 to, out Vector3 normal, out Vector3 point)
    {
        var (above, otherAbove) = (Vector3.Dot(from - _a, _d), Vector3.Dot(to - _a, _d));
        normal = _d;
        point = _a;
        if (above < 0 && otherAbove < 0)
            return float.MaxValue; // behind it there is nothing
        // The ends are on different sides of the plane. With heights 3 and -1 the crossing is at
        // 3/4 of the line. If it is inside the triangle, the result is the height of the lower
        // end, here -1.
        if (above < 0 != otherAbove < 0)
        {
            var through = Vector3.Lerp(from, to, above / (above - otherAbove));
            if (Inside(through))
            {
                point = through;
                return MathF.Min(above, otherAbove);
            }
        }
        // Otherwise the nearest pair includes an end of the line above the face or a point on an
        // edge. `best` holds the squared distance until all five candidates are compared.
        var best = float.MaxValue;
        Vector3 off = default;
        TryEnd(from, above, ref best, ref point, ref off);
        TryEnd(to, otherAbove, ref best, ref point, ref off);
        TryEdge(_a, _b, ref best, ref point, ref off);
        TryEdge(_b, _c, ref best, ref point, ref off);
        TryEdge(_c, _a, ref best, ref point, ref off);
        best = MathF.Sqrt(best);
        // At almost no distance the direction would be noise, so the face normal set above is
        // kept.
        if (best > 1e-6f)
            normal = (off - point) / best;
        // If the line is nearest from behind, the triangle does not count, just as for rays.
        return Vector3.Dot(normal, _d) < -1e-3f ? float.MaxValue : best;

        void TryEdge(Vector3 a, Vector3 b, ref float best, ref Vector3 point, ref Vector3 off)
        {
            var (on, beside) = Nearest(a, b, from, to);
            var squared = (on - beside).LengthSquared();
            if (squared < best)
                (best, point, off) = (squared, on, beside);
        }
    }

    private void TryEnd(Vector3 end, float above, ref float best, ref Vector3 point, ref Vector3 off)
    {
        var below = end - _d * above;
        // An end behind the plane is left out. The projected point has to lie inside the triangle,
        // otherwise the edges decide.
        if (above >= 0 && above * above < best && Inside(below))
            (best, point, off) = (above * above, below, end);
    }

    /// <summary>
    /// Height above the plane has no influence on these products, so `p` does not have to lie
    /// exactly on it.
    /// </summary>
    private bool Inside(Vector3 p) =>
        Vector3.Dot(Vector3.Cross(_b - _a, p - _a), _d) >= 0
        && Vector3.Dot(Vector3.Cross(_c - _b, p - _b), _d) >= 0
        && Vector3.Dot(Vector3.Cross(_a - _c, p - _c), _d) >= 0;

    private static float SquaredDistance(Vector3 p, Vector3 a, Vector3 b)
    {
        var way = b - a;
        // The lower limit avoids a division by zero if both ends are the same point. The result is
        // then the distance to that point.
        var at = Math.Clamp(Vector3.Dot(p - a, way) / MathF.Max(way.LengthSquared(), 1e-12f), 0, 1);
        return (a + way * at - p).LengthSquared();
    }

    /// <summary>The nearest points of two lines, that of the first line first.</summary>
    private static (Vector3, Vector3) Nearest(Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        Vector3 u = b - a,
            v = d - c,
            w = a - c;
        float uu = u.LengthSquared(),
            vv = v.LengthSquared(),
            uw = Vector3.Dot(u, w),
            vw = Vector3.Dot(v, w),
            uv = Vector3.Dot(u, v);
        float s = 0,
            t;
        // Lines shorter than about 1e-6 are treated as points, as their squared length would be a
        // divisor below.
        if (uu < 1e-12f)
            t = vv < 1e-12f ? 0 : Math.Clamp(vw / vv, 0, 1);
        else if (vv < 1e-12f)
        {
            t = 0;
            s = Math.Clamp(-uw / uu, 0, 1);
        }
        else
        {
            var spread = uu * vv - uv * uv;
            // `spread` approaches zero for parallel lines, where many pairs are equally near. `s`
            // then stays 0 and `t` is found from it.
            if (spread > 1e-6f * uu * vv)
                s = Math.Clamp((uv * vw - uw * vv) / spread, 0, 1);
            // Best `t` for this `s`. If it lies beyond an end, it is fixed there and `s` is found
            // again for that end. For (0,0,0) to (4,0,0) and (1,2,0) to (1,1,0), `t` is 2 at
            // first, then 1 with `s` = 0.25, so the points are (1,0,0) and (1,1,0).
            t = (uv * s + vw) / vv;
            if (t < 0)
                (t, s) = (0, Math.Clamp(-uw / uu, 0, 1));
            else if (t > 1)
                (t, s) = (1, Math.Clamp((uv - uw) / uu, 0, 1));
        }
        return (a + u * s, c + v * t);
    }

    /// <summary>
    /// How far a round shape can move until its distance is <paramref name="gap"/>. The distance to a convex shape is a convex function of
    /// the movement, so tangents approach the contact without passing it.
    /// </summary>
    public bool Sweep(
        Vector3 from,
        Vector3 to,
        float radius,
        Vector3 direction,
        float gap,
        ref float reach,
        out Vector3 normal,
        out Vector3 point
    )
    {
        var at = 0f;
        for (int tries = 0; tries < 24; tries++)
        {
            var step = direction * at;
            // What remains until the wanted gap. `closing` is the part of it used up per unit of
            // movement, so `left / closing` is the step to the tangent's zero. With a distance of
            // 5, radius and gap of 0.5 and a head-on movement, the first step is 4 and the next
            // pass finds contact.
            var left = Distance(from + step, to + step, out normal, out point) - radius - gap;
            var closing = -Vector3.Dot(direction, normal);
            // In contact, a movement that slides along the surface or leads away is not a hit, so
            // a touching shape can still leave. `reach` is changed only on a hit.
            if (left <= 1e-5f)
                return closing > 1e-4f && Shorten(ref reach, at);
            // Not approaching means no later contact, because the distance is convex.
            // `float.MaxValue` is the answer from behind a triangle.
            if (closing <= 1e-5f || left == float.MaxValue)
                return false;
            at += left / closing;
            if (at > reach)
                return false;
        }
        // Without contact after 24 steps, the sweep counts as a miss.
        normal = point = default;
        return false;

        static bool Shorten(ref float reach, float at)
        {
            reach = at;
            return true;
        }
    }

    public bool Meets(in Convex other)
    {
        // The centre line of the round shape is measured against the other shape, which takes off
        // its own radius if it is round too. Behind a triangle the distance is `float.MaxValue`,
        // so there is no overlap.
        if (_kind == Kind.Round)
            return other.Distance(_a, _b, out _, out _) <= _radius;
        if (other._kind == Kind.Round)
            return Distance(other._a, other._b, out _, out _) <= other._radius;
        Span<Vector3> mine = stackalloc Vector3[8],
            others = stackalloc Vector3[8];
        mine = mine[..Corners(mine)];
        others = others[..other.Corners(others)];
        Span<Vector3> edges = stackalloc Vector3[3],
            otherEdges = stackalloc Vector3[3];
        Edges(edges);
        other.Edges(otherEdges);
        // Two convex shapes are apart if their projections on some axis do not overlap. Candidates
        // are the face normals and the cross products of edge pairs: 15 axes for two boxes, 13 for
        // a box and a triangle. One gap is enough to stop.
        if (_kind == Kind.Facet && IsApart(mine, others, _d) || other._kind == Kind.Facet && IsApart(mine, others, other._d))
            return false;
        // The edge directions of a box are its face normals too. Those of a triangle are not, so
        // they are used only in the cross products.
        foreach (var edge in edges)
            if (_kind == Kind.Block && IsApart(mine, others, edge))
                return false;
        foreach (var edge in otherEdges)
            if (other._kind == Kind.Block && IsApart(mine, others, edge))
                return false;
        foreach (var edge in edges)
        foreach (var otherEdge in otherEdges)
        {
            var axis = Vector3.Cross(edge, otherEdge);
            // Parallel edges give a cross product near zero, which has no usable direction.
            if (axis.LengthSquared() > 1e-8f && IsApart(mine, others, axis))
                return false;
        }
        return true;
    }

    private int Corners(Span<Vector3> into)
    {
        if (_kind == Kind.Facet)
        {
            (into[0], into[1], into[2]) = (_a, _b, _c);
            return 3;
        }
        for (int i = 0; i < 8; i++)
            into[i] =
                _a
                + _b * ((i & 1) == 0 ? _half.X : -_half.X)
                + _c * ((i & 2) == 0 ? _half.Y : -_half.Y)
                + _d * ((i & 4) == 0 ? _half.Z : -_half.Z);
        return 8;
    }

    private void Edges(Span<Vector3> into) =>
        (into[0], into[1], into[2]) = _kind == Kind.Facet ? (_b - _a, _c - _b, _a - _c) : (_b, _c, _d);

    private static bool IsApart(ReadOnlySpan<Vector3> a, ReadOnlySpan<Vector3> b, Vector3 axis)
    {
        var (minA, maxA) = Reach(a, axis);
        var (minB, maxB) = Reach(b, axis);
        // Strict comparisons, so shapes that just touch count as meeting. The axis need not be
        // normalised, as its length scales both ranges alike.
        return maxA < minB || maxB < minA;

        static (float, float) Reach(ReadOnlySpan<Vector3> points, Vector3 axis)
        {
            var (min, max) = (float.MaxValue, float.MinValue);
            foreach (var p in points)
            {
                var at = Vector3.Dot(p, axis);
                (min, max) = (MathF.Min(min, at), MathF.Max(max, at));
            }
            return (min, max);
        }
    }
}
