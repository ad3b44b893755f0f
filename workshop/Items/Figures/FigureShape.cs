namespace Korvanth.Workshop.Items.Figures;

/// <summary>
/// A shape of a figure. If it is mirrored or repeated around the middle, only one piece of it is stored. Distances are measured by moving
/// each point into that piece.
/// </summary>
internal abstract class FigureShape
{
    private Vector2 _place;
    private float _scale = 1;
    private bool _isMirrored;
    private int _turns;

    /// <summary>The lower corner of the bounding box of all repetitions.</summary>
    public Vector2 Low { get; private set; }
    public Vector2 High { get; private set; }

    /// <summary>The bounding box of the stored piece.</summary>
    protected abstract (Vector2 Low, Vector2 High) Bounds { get; }

    /// <summary>The distance from a point to the edge of the stored piece. Negative inside.</summary>
    protected abstract float Measure(Vector2 p);

    /// <summary>The outlines of the stored piece.</summary>
    protected abstract IEnumerable<Vector2[]> Lines { get; }

    /// <param name="turns">How often the shape is repeated around the middle.</param>
    public FigureShape Folded(bool isMirrored, int turns)
    {
        (_isMirrored, _turns) = (isMirrored, turns);
        var (low, high) = Bounds;
        if (_isMirrored)
        {
            var wide = MathF.Max(MathF.Abs(low.X), MathF.Abs(high.X));
            (low.X, high.X) = (-wide, wide);
        }
        if (_turns > 0)
        {
            var far = MathF.Max(low.Length(), high.Length());
            (low, high) = (new(-far), new(far));
        }
        (Low, High) = (low, high);
        return this;
    }

    /// <summary>A moved and scaled copy, for use in another figure. It keeps its mirroring and repetitions.</summary>
    public FigureShape Moved(Vector2 by, float scale)
    {
        var moved = (FigureShape)MemberwiseClone();
        moved._place = _place * scale + by;
        moved._scale = _scale * scale;
        moved.Low = Low * scale + by;
        moved.High = High * scale + by;
        return moved;
    }

    /// <summary>The distance from a point to the edge. Negative inside.</summary>
    public float Distance(Vector2 p) => _scale == 1 && _place == default ? Measure(Fold(p)) : Measure(Fold((p - _place) / _scale)) * _scale;

    private Vector2 Fold(Vector2 p)
    {
        if (_turns > 0)
        {
            float angle = MathF.Atan2(p.X, -p.Y),
                part = MathF.Tau / _turns,
                far = p.Length();
            var (sin, cos) = MathF.SinCos(angle - MathF.Round(angle / part) * part);
            p = new(sin * far, -cos * far);
        }
        return _isMirrored ? p with { X = MathF.Abs(p.X) } : p;
    }

    /// <summary>The outlines of the whole shape, for making a solid from it.</summary>
    public IEnumerable<Vector2[]> Outlines()
    {
        var all = Lines;
        if (_turns > 0)
            all = Enumerable.Range(0, _turns).SelectMany(i => Lines.Select(line => Turned(line, i * MathF.Tau / _turns))).ToArray();
        if (_isMirrored)
            all = all.SelectMany(Mirrored);
        return all.Select(line => Array.ConvertAll(line, p => p * _scale + _place));
    }

    private static Vector2[] Turned(Vector2[] line, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return Array.ConvertAll(line, p => new Vector2(p.X * cos - p.Y * sin, p.X * sin + p.Y * cos));
    }

    /// <summary>The line and its mirror image, joined into one line if they meet in the middle.</summary>
    private static IEnumerable<Vector2[]> Mirrored(Vector2[] line)
    {
        static Vector2 Flip(Vector2 p) => new(-p.X, p.Y);
        Vector2[][] both = [line, Array.ConvertAll(line, Flip)];
        if (line.All(p => p.X > -0.01f))
            return both;
        var half = RightHalf(line);
        // Start after the cut, so that both cut points are the ends of the line.
        var cut = half.FindIndex(p => p.X == 0);
        if (cut < 0 || half.Count(p => p.X == 0) != 2)
            return both;
        if (half[(cut + 1) % half.Count].X == 0)
            cut = (cut + 1) % half.Count;
        var run = Enumerable.Range(0, half.Count).Select(i => half[(cut + i) % half.Count]).ToList();
        return
        [
            [.. run, .. run.Skip(1).SkipLast(1).Reverse().Select(Flip)],
        ];
    }

    private static List<Vector2> RightHalf(Vector2[] line)
    {
        var half = new List<Vector2>();
        for (int i = 0; i < line.Length; i++)
        {
            var (a, b) = (line[i], line[(i + 1) % line.Length]);
            if (a.X >= 0)
                half.Add(a);
            if (a.X >= 0 != b.X >= 0)
                half.Add(new(0, a.Y + (b.Y - a.Y) * a.X / (a.X - b.X)));
        }
        return half;
    }

    protected static (Vector2, Vector2) BoundsOf(Vector2[] points, float margin)
    {
        var (low, high) = (new Vector2(1e9f), new Vector2(-1e9f));
        foreach (var p in points)
            (low, high) = (Vector2.Min(low, p), Vector2.Max(high, p));
        return (low - new Vector2(margin), high + new Vector2(margin));
    }

    protected static float SquaredToSegment(Vector2 p, Vector2 a, Vector2 b)
    {
        var (way, from) = (b - a, p - a);
        var along = Math.Clamp(Vector2.Dot(from, way) / MathF.Max(way.LengthSquared(), 1e-9f), 0, 1);
        return (from - way * along).LengthSquared();
    }
}
