namespace Korvanth.Engine;

/// <summary>
/// One movement of an upright capsule. It keeps a small distance from all surfaces, so that it does not get stuck at edges. Contacts are
/// exact, so that the result does not depend on the frame rate.
/// </summary>
internal ref struct Walk
{
    /// <summary>The distance from surfaces in metres.</summary>
    private const float Gap = 0.001f;

    private static readonly PerApp<Surroundings> _surroundings = new(() => new Surroundings());

    private sealed class Surroundings
    {
        public readonly List<Collider> Colliders = [];
        public ConvexList Pieces;
    }

    private readonly Vector3 _start;
    private readonly Vector3 _up;
    private readonly float _radius;
    private readonly float _stepHeight;
    private readonly float _leastSlope;
    private readonly CharacterCapsule _self;
    private ReadOnlySpan<Convex> _around;

    /// <summary>The centre of the lower round end.</summary>
    private Vector3 _foot;

    public bool IsGrounded { get; private set; }

    public Walk(CharacterCapsule self, Vector3 foot, Vector3 head, float radius)
    {
        _self = self;
        _start = _foot = foot;
        _up = head - foot;
        _radius = radius;
        _stepHeight = self.StepHeight;
        _leastSlope = MathF.Cos(self.MaxSlope * Maths.DegToRad);
    }

    /// <returns>Returns the real movement.</returns>
    public Vector3 Move(Vector3 by, bool wasGrounded)
    {
        LookAround(by);
        PushOut();
        var walks = wasGrounded && by.Y <= 0;
        var rise = by.Y;
        if (rise > 0)
            Go(Vector3.UnitY, ref rise, out _, out _);
        Slide(by with { Y = 0 }, walks);
        if (by.Y <= 0)
            Sink(-by.Y, walks);
        return _foot - _start;
    }

    /// <summary>Collects all obstacles near the path. Free bodies are ignored, because they give way.</summary>
    private void LookAround(Vector3 by)
    {
        var around = _surroundings.Value;
        around.Colliders.Clear();
        around.Pieces.Clear();
        var rim = new Vector3(_radius + 0.1f);
        var (low, high) = (Vector3.Min(Vector3.Zero, by), Vector3.Max(Vector3.Zero, by));
        low.Y -= _stepHeight;
        high.Y += _stepHeight;
        var box = Box.Between(_foot + low - rim, _foot + _up + high + rim);
        ColliderSpace.Current.Find(box, LayerTable.MetBy(_self.SceneObject.Layer), false, around.Colliders);
        foreach (var collider in around.Colliders)
            if (!ReferenceEquals(collider, _self) && collider.Part?.Owner is not { IsKinematic: false })
                collider.Gather(box, ref around.Pieces);
        _around = around.Pieces.Items;
    }

    /// <summary>Moves the capsule out of overlapping objects.</summary>
    private void PushOut()
    {
        for (int tries = 0; tries < 6; tries++)
        {
            var (deepest, push) = (Gap / 4, Vector3.Zero);
            foreach (ref readonly var piece in _around)
            {
                var distance = piece.Distance(_foot, _foot + _up, out var normal, out _) - _radius;
                if (distance < deepest)
                    (deepest, push) = (distance, normal * (Gap - distance));
            }
            if (push == Vector3.Zero)
                return;
            _foot += push;
        }
    }

    /// <summary>Moves as far as possible. Returns true if something was hit.</summary>
    private bool Go(Vector3 direction, ref float length, out Vector3 normal, out Vector3 point)
    {
        (normal, point) = (default, default);
        // A little longer than the movement, so that a capsule on a surface always touches it.
        var reach = length + Gap;
        var hit = false;
        foreach (ref readonly var piece in _around)
            if (piece.Sweep(_foot, _foot + _up, _radius, direction, Gap / 2, ref reach, out var n, out var p))
                (hit, normal, point) = (true, n, p);
        if (hit)
        {
            // Moves back from the contact to the normal distance.
            var closing = MathF.Max(-Vector3.Dot(direction, normal), 0.05f);
            var free = MathF.Max(0, reach - Gap / 2 / closing);
            hit = free <= length;
            length = MathF.Min(length, free);
        }
        _foot += direction * length;
        return hit;
    }

    private void Slide(Vector3 way, bool walks)
    {
        Span<Vector3> walls = stackalloc Vector3[4];
        var count = 0;
        for (int tries = 0; tries < 8; tries++)
        {
            var left = way.Length();
            if (left < 1e-6f)
                return;
            var direction = way / left;
            var done = left;
            if (!Go(direction, ref done, out var normal, out var point))
                return;
            way = direction * (left - done);
            if (normal.Y >= _leastSlope && (walks || normal.Y > 0.88f))
            {
                // Keeps the horizontal speed on slopes. In the air this only applies to nearly flat surfaces.
                var flat = way with
                {
                    Y = 0,
                };
                way = flat with { Y = -Vector3.Dot(flat, normal) / normal.Y };
                if (tries < 6)
                    continue;
            }
            if (walks && normal.Y > -0.1f && Climb(way, normal, point))
                return;
            var wall = Maths.Normalize(normal with { Y = 0 });
            if (wall == Vector3.Zero || count == walls.Length)
                return;
            walls[count++] = wall;
            way = Along(way with { Y = 0 }, walls[..count]);
        }
    }

    /// <summary>Slides the remaining movement along the last wall, unless that leads into another one.</summary>
    private static Vector3 Along(Vector3 way, ReadOnlySpan<Vector3> walls)
    {
        way -= walls[^1] * Vector3.Dot(way, walls[^1]);
        foreach (var wall in walls[..^1])
            if (Vector3.Dot(way, wall) < -1e-5f)
                return Vector3.Zero;
        return way;
    }

    /// <summary>Climbs a step: up to its height, forwards, and down again until there is ground.</summary>
    private bool Climb(Vector3 way, Vector3 normal, Vector3 point)
    {
        var into = -Maths.Normalize(normal with { Y = 0 });
        var sole = _foot.Y - _radius;
        var above = point + into * 0.02f;
        above.Y = sole + _stepHeight + Gap;
        var (reach, top) = (_stepHeight, Vector3.Zero);
        foreach (ref readonly var piece in _around)
            piece.Ray(above, -Vector3.UnitY, ref reach, ref top);
        if (top.Y < _leastSlope)
            return false;
        var before = _foot;
        var lift = above.Y - reach - sole + Gap;
        var risen = lift;
        if (Go(Vector3.UnitY, ref risen, out _, out _) && risen < lift - Gap)
        {
            _foot = before;
            return false;
        }
        var flat = way with { Y = 0 };
        var length = flat.Length();
        Slide(flat, false);
        var walked = Vector3.Dot(_foot - before, flat) / MathF.Max(length, 1e-6f);
        if (walked < MathF.Min(length, Gap) * 0.5f)
        {
            _foot = before;
            return false;
        }
        var down = risen;
        Go(-Vector3.UnitY, ref down, out _, out _);
        return true;
    }

    private void Sink(float depth, bool walks)
    {
        var down = depth;
        if (Go(-Vector3.UnitY, ref down, out var normal, out _))
        {
            var isFlat = normal.Y >= _leastSlope;
            // The round end may touch an edge in the air, which does not count as ground. Otherwise players could jump onto obstacles that
            // are too high.
            IsGrounded = walks || isFlat && HasGroundBelow();
            if (IsGrounded && isFlat)
                return;
            // The rest of the fall slides down along the surface.
            var (rest, before) = (depth - down, _foot);
            SlideDown(rest, normal);
            // Between two edges the capsule cannot fall any further.
            IsGrounded |= rest > 10 * Gap && Vector3.Distance(before, _foot) < rest * 0.05f;
            return;
        }
        // A walking character follows the ground downwards, but not when falling or stepping over an edge.
        var more = _stepHeight - depth;
        if (walks && more > 0 && HasGroundBelow())
            IsGrounded = Go(-Vector3.UnitY, ref more, out _, out _);
    }

    /// <summary>The ground below the centre is near enough to stand on.</summary>
    private readonly bool HasGroundBelow()
    {
        var (reach, normal) = (_radius + _stepHeight, Vector3.Zero);
        foreach (ref readonly var piece in _around)
            piece.Ray(_foot, -Vector3.UnitY, ref reach, ref normal);
        return normal.Y >= _leastSlope;
    }

    private void SlideDown(float depth, Vector3 normal)
    {
        for (int tries = 0; tries < 3 && depth > 1e-6f; tries++)
        {
            var way = new Vector3(0, -depth, 0);
            way -= normal * Vector3.Dot(way, normal);
            var length = way.Length();
            if (length < 1e-6f)
                return;
            var done = length;
            if (!Go(way / length, ref done, out var next, out _))
                return;
            depth *= 1 - done / length;
            if (next.Y >= _leastSlope)
                return;
            normal = next;
        }
    }
}
