namespace Korvanth.Engine.Geometry;

/// <summary>
/// Creates polygons in code. Callers do not need to care about the winding order, because every polygon has an outward direction. A solid
/// can have several materials. Large flat faces and long thin ones get their own area in the light map, all others are lit per vertex.
/// </summary>
public sealed partial class Solid
{
    public readonly List<Vertex> Vertices = [];
    public readonly List<int> Indices = [];
    public readonly List<Mat> TriangleMaterials = [];

    /// <summary>The areas of the light map.</summary>
    public readonly List<Chart> Charts = [];
    public bool UseCharts;

    /// <summary>The resolution of new charts, relative to the usual one.</summary>
    public float Density = 1;

    // The properties of new faces.
    public Mat Mat;
    public Vector3 Tint = Vector3.One;

    /// <summary>Bevelled edges have the tint of the faces times this one.</summary>
    public Vector3 EdgeTint = new(1.18f);

    /// <summary>From 0 (matt) to 1 (polished).</summary>
    public float Gloss;

    /// <summary>How much of a skin's pattern is visible.</summary>
    public float Mask;
    public float Glow;
    public float UvScale = 1;
    public Vector2 UvShift;
    public byte Bone;

    private readonly Stack<Matrix4x4> _stack = new();
    private Matrix4x4 _normals = Matrix4x4.Identity;
    private Chart? _open;

    public Matrix4x4 Matrix
    {
        get;
        private set
        {
            field = value;
            Matrix4x4.Invert(value, out var i);
            _normals = Matrix4x4.Transpose(i);
        }
    } = Matrix4x4.Identity;

    /// <summary>Moves new faces until <see cref="Pop"/>.</summary>
    public Solid Push(in Matrix4x4 m)
    {
        _stack.Push(Matrix);
        Matrix = m * Matrix;
        return this;
    }

    public void Pop() => Matrix = _stack.Pop();

    public Solid Paint(Mat mat, string hex, float gloss = 0, float mask = 0)
    {
        Mat = mat;
        Tint = Color.Parse(hex).Linear;
        Gloss = gloss;
        Mask = mask;
        return this;
    }

    /// <summary>All faces until EndFace are in one plane and share one area of the light map.</summary>
    /// <param name="lean">See <see cref="Chart.Lean"/>.</param>
    public void BeginFace(Vector3 o, Vector3 u, Vector3 v, Vector3 n, float lean = 0)
    {
        if (!UseCharts)
            return;
        _open = new Chart
        {
            Origin = o.Point(Matrix),
            AxisU = u.Direction(Matrix).Unit(),
            AxisV = v.Direction(Matrix).Unit(),
            Normal = n.Direction(_normals).Unit(),
            Density = Density,
            Lean = lean,
        };
        Charts.Add(_open);
    }

    public void EndFace() => _open = null;

    public void Poly(Vector3 outward, params ReadOnlySpan<Vector3> pts) => Facet(outward, pts, default);

    /// <summary>Adds a convex polygon. Each corner can have its own normal, for rounded shapes.</summary>
    /// <param name="sharp">The corners as they would be without a bevel.</param>
    public void Facet(
        Vector3 outward,
        ReadOnlySpan<Vector3> pts,
        ReadOnlySpan<Vector3> normals,
        ReadOnlySpan<Vector2> uvs = default,
        ReadOnlySpan<Vector3> sharp = default
    )
    {
        var normal = outward.Direction(_normals).Unit();
        var side = Vector3.Abs(outward.Unit());
        int first = Vertices.Count;
        Span<Vector3> corners = stackalloc Vector3[pts.Length];
        for (int i = 0; i < corners.Length; i++)
            corners[i] = pts[i].Point(Matrix);
        var chart = _open ?? (UseCharts && normals.IsEmpty ? AddChart(corners, normal) : null);
        int chartNumber = chart != null ? Charts.Count - 1 : -1;
        for (int i = 0; i < corners.Length; i++)
        {
            var vertex = new Vertex
            {
                Position = corners[i],
                Normal = normals.IsEmpty ? normal : normals[i].Direction(_normals).Unit(),
                Uv = uvs.IsEmpty ? Flatten(pts[i], side) * UvScale + UvShift : uvs[i],
                Tint = Tint,
                Gloss = Gloss,
                Chart = chartNumber,
                Bone0 = Bone,
                Bone1 = Bone,
                Light = new(1, Mask, Glow, 1),
                ToCorner = sharp.IsEmpty ? default : (sharp[i] - pts[i]).Direction(Matrix),
            };
            if (chart != null)
            {
                vertex.LightUv = chart.Include(corners[i]);
                vertex.Light = Vector4.One;
            }
            Vertices.Add(vertex);
        }
        for (int i = 2; i < corners.Length; i++)
            Tri(first, first + i - 1, first + i);
    }

    /// <summary>Gives a face an area of the light map, unless it is small.</summary>
    private Chart? AddChart(ReadOnlySpan<Vector3> corners, Vector3 normal)
    {
        var along = (corners[1] - corners[0]).Unit();
        var chart = new Chart
        {
            Origin = corners[0],
            AxisU = along,
            AxisV = Vector3.Cross(normal, along).Unit(),
            Normal = normal,
            Density = Density,
        };
        foreach (var corner in corners)
            chart.Include(corner);
        float width = chart.Max.X - chart.Min.X,
            height = chart.Max.Y - chart.Min.Y,
            narrow = Math.Min(width, height);
        bool isLarge = narrow > .22f || Math.Max(width, height) > 1.2f && narrow > .02f;
        if (!isLarge)
            return null;
        Charts.Add(chart);
        return chart;
    }

    /// <summary>Texture coordinates in metres. They are relative to the object instead of the world.</summary>
    private static Vector2 Flatten(Vector3 point, Vector3 side) =>
        side.Y > .7f ? new(point.X, point.Z)
        : side.X > side.Z ? new(point.Z, -point.Y)
        : new(point.X, -point.Y);

    /// <summary>Front faces are counter-clockwise on the screen. In a left-handed system this is cross(c-a, b-a).</summary>
    public void Tri(int a, int b, int c)
    {
        var n = Vertices[a].Normal + Vertices[b].Normal + Vertices[c].Normal;
        if (Vector3.Dot(Vector3.Cross(Vertices[c].Position - Vertices[a].Position, Vertices[b].Position - Vertices[a].Position), n) < 0)
            (b, c) = (c, b);
        Indices.Add(a);
        Indices.Add(b);
        Indices.Add(c);
        TriangleMaterials.Add(Mat);
    }

    /// <summary>Adds a back side with the same light to the last triangle, for leaves and flags.</summary>
    public void Flip3()
    {
        int n = Vertices.Count;
        for (int i = 0; i < 3; i++)
            Vertices.Add(Vertices[n - 3 + i]);
        int a = Indices[^3],
            b = Indices[^2],
            c = Indices[^1],
            o = n - Math.Min(a, Math.Min(b, c));
        Indices.Add(a + o);
        Indices.Add(c + o);
        Indices.Add(b + o);
        TriangleMaterials.Add(Mat);
    }

    /// <summary>Removes triangles, for example hidden ones.</summary>
    public void Drop(Func<int, bool> gone)
    {
        int n = 0;
        for (int t = 0; t < TriangleMaterials.Count; t++)
        {
            if (gone(t))
                continue;
            for (int k = 0; k < 3; k++)
                Indices[n * 3 + k] = Indices[t * 3 + k];
            TriangleMaterials[n++] = TriangleMaterials[t];
        }
        Indices.RemoveRange(n * 3, Indices.Count - n * 3);
        TriangleMaterials.RemoveRange(n, TriangleMaterials.Count - n);
        DropLoose();
    }

    /// <summary>Removes unused vertices.</summary>
    private void DropLoose()
    {
        var number = new int[Vertices.Count];
        foreach (var i in Indices)
            number[i] = 1;
        var left = 0;
        for (var i = 0; i < number.Length; i++)
            if (number[i] != 0)
            {
                Vertices[left] = Vertices[i];
                number[i] = left++;
            }
        Vertices.RemoveRange(left, Vertices.Count - left);
        for (var i = 0; i < Indices.Count; i++)
            Indices[i] = number[Indices[i]];
    }

    /// <summary>Adds a transformed copy of another solid.</summary>
    public void Add(Solid s, in Matrix4x4 at)
    {
        int b = Vertices.Count;
        var m = at * Matrix;
        foreach (var v in s.Vertices)
        {
            var q = v;
            q.Position = v.Position.Point(m);
            q.Normal = v.Normal.Direction(m).Unit();
            q.ToCorner = v.ToCorner.Direction(m);
            Vertices.Add(q);
        }
        foreach (int i in s.Indices)
            Indices.Add(b + i);
        TriangleMaterials.AddRange(s.TriangleMaterials);
    }
}
