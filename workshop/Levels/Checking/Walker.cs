namespace Korvanth.Workshop.Levels.Checking;

/// <summary>
/// All positions where a player can stand, computed from the collision shapes. It is a grid that can have several floors above each other.
/// It gives walking times and finds unreachable places.
/// </summary>
public sealed class Walker
{
    public const float Radius = .35f;
    public const float Tall = 1.84f;
    public const float Step = .3f;
    public const float Leap = 1.1f; // A jump at 6.2 m/s with a gravity of 16 m/s² reaches 1.2 m.
    public const float Speed = 5;

    /// <summary>The next cells, and those of a knight's move, which make paths straighter.</summary>
    private static readonly (int X, int Z)[] _neighbours =
    [
        (1, 0),
        (1, 1),
        (0, 1),
        (-1, 1),
        (-1, 0),
        (-1, -1),
        (0, -1),
        (1, -1),
        (2, 1),
        (1, 2),
        (-1, 2),
        (-2, 1),
        (-2, -1),
        (-1, -2),
        (1, -2),
        (2, -1),
    ];

    public readonly float Cell;
    public readonly List<Vector3> Nodes = [];

    /// <summary>Where a player can go from each node. A negative length marks a way that needs a jump.</summary>
    public readonly List<(int to, float metres)[]> Ways = [];
    private readonly Dictionary<(int, int), List<int>> _byCell = [];
    private readonly Dictionary<(int, int), List<Shape>> _near = [];
    private readonly Box2 _field;
    private readonly Plan _plan;

    public Walker(Level level, float cell)
    {
        Cell = cell;
        _plan = level.Plan;
        _field = _plan.Field;
        foreach (var shape in level.Shapes.Where(s => (s.Stops & Stops.People) != 0))
            AddShape(shape);
        for (int i = 0; i < _field.Width / cell; i++)
        for (int j = 0; j < _field.Depth / cell; j++)
            AddNodes(i, j);
        for (int node = 0; node < Nodes.Count; node++)
            Ways.Add([.. StepsFrom(node), .. JumpsFrom(node)]);
    }

    /// <summary>Adds a shape to all squares of two metres that it touches or almost touches.</summary>
    private void AddShape(Shape shape)
    {
        const float margin = 1.6f;
        var at = shape.At;
        float halfWidth = MathF.Abs(at.M11) * shape.Size.X / 2 + MathF.Abs(at.M31) * shape.Size.Z / 2 + margin,
            halfDepth = MathF.Abs(at.M13) * shape.Size.X / 2 + MathF.Abs(at.M33) * shape.Size.Z / 2 + margin;
        for (int i = (int)MathF.Floor((at.M41 - halfWidth) / 2); i <= (int)MathF.Floor((at.M41 + halfWidth) / 2); i++)
        for (int j = (int)MathF.Floor((at.M43 - halfDepth) / 2); j <= (int)MathF.Floor((at.M43 + halfDepth) / 2); j++)
            (_near.TryGetValue((i, j), out var shapes) ? shapes : _near[(i, j)] = []).Add(shape);
    }

    private void AddNodes(int i, int j)
    {
        float x = _field.X0 + (i + .5f) * Cell,
            z = _field.Z0 + (j + .5f) * Cell;
        foreach (float y in Floors(x, z))
            if (Fits(new(x, y, z), Radius))
            {
                (_byCell.TryGetValue((i, j), out var nodes) ? nodes : _byCell[(i, j)] = []).Add(Nodes.Count);
                Nodes.Add(new(x, y, z));
            }
    }

    /// <summary>The nodes of another cell, seen from a node.</summary>
    private List<int> NodesBeside(Vector3 node, int x, int z) =>
        _byCell.GetValueOrDefault(((int)((node.X - _field.X0) / Cell) + x, (int)((node.Z - _field.Z0) / Cell) + z)) ?? [];

    private IEnumerable<(int, float)> StepsFrom(int node)
    {
        const float deepestFall = 4;
        var from = Nodes[node];
        foreach (var (x, z) in _neighbours)
        foreach (int next in NodesBeside(from, x, z))
        {
            var to = Nodes[next];
            float up = to.Y - from.Y;
            bool passesCell = Math.Abs(x) + Math.Abs(z) == 3;
            if (passesCell && (up > Step || !Fits((from + to) / 2 + new Vector3(0, .05f, 0), Radius - .05f)))
                continue;
            if (up <= Step - .02f && up > -deepestFall && (up > -Step || Falls(from.Y, to)))
                yield return (next, MathF.Sqrt(x * x + z * z) * Cell);
        }
    }

    /// <summary>Jumps onto obstacles, straight along the grid.</summary>
    private IEnumerable<(int, float)> JumpsFrom(int node)
    {
        var here = Nodes[node];
        int farthest = Cell < .4f ? 3 : 2;
        foreach (var (x, z) in new[] { (1, 0), (-1, 0), (0, 1), (0, -1) })
            for (int cells = 2; cells <= farthest; cells++)
                foreach (int next in NodesBeside(here, x * cells, z * cells))
                    if (Nodes[next].Y - here.Y is > Step and < Leap && Fits(here with { Y = Nodes[next].Y }, Radius - .05f))
                        yield return (next, -cells * Cell);
    }

    /// <summary>Whether a player can step off an edge: there is space at the upper height, and nothing in between.</summary>
    private bool Falls(float from, Vector3 to) =>
        Fits(to with { Y = from }, Radius - .05f) && !Floors(to.X, to.Z).Any(y => y > to.Y + .1f && y < from + Step);

    private IEnumerable<Shape> Near(float x, float z) => _near.GetValueOrDefault(((int)MathF.Floor(x / 2), (int)MathF.Floor(z / 2))) ?? [];

    /// <summary>The heights at which a player can stand at a position.</summary>
    public IEnumerable<float> Floors(float x, float z)
    {
        var solid = Near(x, z).Select(s => (lo: s.Bottom, hi: s.TopAt(x, z))).Where(s => !float.IsNaN(s.hi)).OrderBy(s => s.lo).ToArray();
        float top = float.NaN;
        foreach (var (lo, hi) in solid)
        {
            if (!float.IsNaN(top) && lo > top + Tall)
                yield return top;
            top = float.IsNaN(top) ? hi : MathF.Max(top, hi);
        }
        if (!float.IsNaN(top) && top < 5.5f)
            yield return top;
    }

    /// <summary>Whether a standing player fits at a position. Obstacles lower than a step don't count.</summary>
    public bool Fits(Vector3 p, float radius, float step = Step + .03f)
    {
        foreach (var s in Near(p.X, p.Z))
        {
            if (s.Bottom > p.Y + Tall || s.At.M42 + s.Size.Y + MathF.Max(0, s.Rise) < p.Y + step)
                continue;
            var o = s.Push(new(p.X, p.Z), radius);
            if (o == default)
                continue;
            if (s.Rise == 0)
                return false;
            var q = new Vector2(p.X, p.Z) - o / MathF.Max(.001f, o.Length()) * MathF.Max(0, radius - o.Length());
            float t = s.TopAt(q.X, q.Y, .05f);
            if (float.IsNaN(t) || t > p.Y + step)
                return false;
        }
        return true;
    }

    public int Nearest(Vector3 p)
    {
        int best = 0;
        for (int i = 1; i < Nodes.Count; i++)
            if ((Nodes[i] - p).LengthSquared() < (Nodes[best] - p).LengthSquared())
                best = i;
        return best;
    }

    /// <summary>The nodes on the floor of a rectangle, without those on top of obstacles.</summary>
    public IEnumerable<int> Inside(Box2 b) =>
        Enumerable
            .Range(0, Nodes.Count)
            .Where(i => b.Holds(Nodes[i].X, Nodes[i].Z) && Nodes[i].Y < _plan.FloorAt(Nodes[i].X, Nodes[i].Z) + .2f);

    /// <summary>Metres from the nearest start to every node. Infinite if there is no path.</summary>
    public float[] From(IEnumerable<int> start, bool jumps = false, int[]? back = null, Func<int, bool>? shut = null)
    {
        var d = new float[Nodes.Count];
        Array.Fill(d, float.PositiveInfinity);
        var q = new PriorityQueue<int, float>();
        foreach (int s in start)
        {
            d[s] = 0;
            q.Enqueue(s, 0);
        }
        while (q.TryDequeue(out int n, out float at))
        {
            if (at > d[n])
                continue;
            foreach (var (m, l) in Ways[n])
            {
                if (l < 0 && !jumps || shut != null && shut(m))
                    continue;
                float c = at + (l < 0 ? -l + 2 : l); // a jump costs as much as two metres
                if (c >= d[m])
                    continue;
                d[m] = c;
                if (back != null)
                    back[m] = n;
                q.Enqueue(m, c);
            }
        }
        return d;
    }

    /// <summary>
    /// Moves a player along a path with the real movement: it slides along obstacles and climbs steps. Returns the point where the player
    /// got stuck, or null.
    /// </summary>
    public Vector3? Run(List<int> path)
    {
        var p = Nodes[path[0]];
        int aim = 1;
        float idle = 0;
        for (int t = 0; t < 4000 && aim < path.Count; t++)
        {
            var goal = Nodes[path[Math.Min(path.Count - 1, aim)]];
            var d = new Vector2(goal.X - p.X, goal.Z - p.Z);
            if (d.Length() < .2f)
            {
                aim++;
                continue;
            }
            var was = p;
            var q = new Vector2(p.X, p.Z) + Vector2.Normalize(d) * (Speed * .02f);
            for (int k = 0; k < 3; k++)
                foreach (var s in Near(q.X, q.Y))
                {
                    if (s.Bottom > p.Y + Tall - .05f)
                        continue;
                    var o = s.Push(q, Radius - .05f);
                    if (o == default)
                        continue;
                    float top = s.TopAt(q.X, q.Y, Radius);
                    if (!float.IsNaN(top) && top > p.Y + Step + (s.Rise > 0 ? .2f : .02f))
                        q += o;
                }
            float ground = float.NegativeInfinity;
            foreach (var s in Near(q.X, q.Y))
                if (s.TopAt(q.X, q.Y, .1f) is var y && !float.IsNaN(y) && y <= p.Y + Step + .1f)
                    ground = MathF.Max(ground, y);
            p = new(q.X, MathF.Max(ground, p.Y - .16f), q.Y);
            idle = (p - was).Length() < Speed * .02f * .3f ? idle + .02f : 0;
            if (idle > .4f)
                return p;
        }
        return aim < path.Count ? p : null;
    }
}
