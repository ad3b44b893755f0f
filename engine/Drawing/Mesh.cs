using Korvanth.Engine.Drawing;
using Korvanth.Engine.Geometry;

namespace Korvanth.Engine;

/// <summary>
/// Triangles for rendering or collisions. Front faces are clockwise. Changes take effect at once and are uploaded once per frame at most.
/// </summary>
public sealed class Mesh : EngineObject
{
    internal Vector2[] PatternUvs = [];

    /// <summary>Colour and gloss, each as the square root of its linear value in one byte.</summary>
    internal uint[] Tints = [];

    /// <summary>Baked light or occlusion, the strength of the texture, and glow.</summary>
    internal uint[] Marks = [];

    /// <summary>Two bones, and the weight of the second one. In a mesh of blocks, the way to the corner that a bevel cut off.</summary>
    internal uint[] Bones = [];
    internal MeshPart[] Parts = [];
    internal int Version = 1;
    internal int MarksVersion = 1;
    internal GpuMesh? Gpu;

    /// <summary>The version for which light was computed without baking.</summary>
    internal int LitVersion;

    private Box? _givenBounds;
    private Box? _bounds;
    private (Facets Facets, int Version)? _facets;

    /// <summary>Fills a mesh whose data was not needed yet. The internal arrays are only read after the triangles or vertices.</summary>
    private Action? _fill;

    public Mesh() { }

    /// <summary>Copies all vertex data from a solid.</summary>
    /// <param name="take">Selects triangles by index. Null for all.</param>
    /// <param name="byMaterial">Creates a part for each material of the solid, otherwise a single one with <see cref="Mat.Plain"/>.</param>
    /// <param name="block">
    /// Splits large solids into blocks of this size in metres, so that invisible ones can be skipped. 0 for no blocks.
    /// </param>
    public Mesh(Solid solid, Predicate<int>? take = null, bool byMaterial = true, float block = 0)
    {
        MeshBuilder.Fill(this, solid, take, byMaterial, block);
    }

    /// <summary>
    /// Copies the data when something first reads it. Without a window, most meshes are never read. With one, they are filled at once, so
    /// that no frame waits for them.
    /// </summary>
    /// <param name="take">Selects triangles by index. Null for all.</param>
    public Mesh(Func<Solid> solid, Func<Solid, int, bool>? take = null, bool byMaterial = true)
    {
        _fill = () =>
        {
            var from = solid();
            MeshBuilder.Fill(this, from, take == null ? null : triangle => take(from, triangle), byMaterial, block: 0);
        };
        if (DrawnWorld.Current.WillDraw)
            Want();
    }

    /// <summary>The index of each vertex in the solid.</summary>
    internal int[] SourceVertices = [];

    public Vector3[] Vertices
    {
        get
        {
            Want();
            return field;
        }
        set
        {
            field = value;
            _bounds = null;
            Changed();
        }
    } = [];

    public Vector3[] Normals
    {
        get
        {
            Want();
            return field;
        }
        set
        {
            field = value;
            Changed();
        }
    } = [];

    public Vector2[] Uvs
    {
        get
        {
            Want();
            return field;
        }
        set
        {
            field = value;
            Changed();
        }
    } = [];

    public Color[] Colors
    {
        get
        {
            Want();
            return Array.ConvertAll(
                Tints,
                t => new Color((t & 255) / 255f, (t >> 8 & 255) / 255f, (t >> 16 & 255) / 255f, (t >> 24) / 255f)
            );
        }
        set
        {
            if (Tints.Length != value.Length)
                Tints = new uint[value.Length];
            for (int i = 0; i < value.Length; i++)
                Tints[i] = MeshBuilder.Pack(new(value[i].R, value[i].G, value[i].B, value[i].A));
            Changed();
        }
    }

    /// <summary>Three vertex indices for each triangle.</summary>
    public int[] Triangles
    {
        get
        {
            Want();
            return field;
        }
        set
        {
            field = value;
            Parts = [];
            Changed();
        }
    } = [];

    /// <summary>The inverse bind pose of each bone.</summary>
    public Matrix4x4[] BindPoses { get; set; } = [];

    /// <summary>Computed from the vertices unless it is set.</summary>
    public Box Bounds
    {
        get => _givenBounds ?? (_bounds ??= MeshBuilder.BoundsOf(Vertices));
        set => _givenBounds = value;
    }

    public void Clear()
    {
        (Vertices, Normals, Uvs, Triangles) = ([], [], [], []);
        (PatternUvs, Tints, Marks, Bones) = ([], [], [], []);
    }

    /// <summary>Sets the baked light from the values of the solid's vertices.</summary>
    internal void TakeLight(uint[] corners)
    {
        Marks = MarksIn(corners);
        MarksVersion++;
    }

    /// <summary>Converts the light of the solid's vertices to that of this mesh.</summary>
    internal uint[] MarksIn(uint[] corners)
    {
        var marks = new uint[SourceVertices.Length];
        for (int i = 0; i < marks.Length; i++)
            marks[i] = corners[SourceVertices[i]];
        return marks;
    }

    /// <summary>Keeps only the triangles. The mesh never changes again, and its vertices are where they are drawn from.</summary>
    internal void ReleaseVertices()
    {
        if (Vertices.Length == 0)
            return;
        _givenBounds = Bounds;
        var version = Version;
        (Vertices, Normals, Uvs) = ([], [], []);
        (PatternUvs, Tints, Marks, Bones, SourceVertices) = ([], [], [], [], []);
        Version = version;
    }

    /// <summary>The shape for collisions at this scale. Colliders with the same mesh and scale share it, such as weapons on the ground.</summary>
    internal Facets FacetsAt(Vector3 scale)
    {
        var (corners, triangles) = (Vertices, Triangles);
        if (_facets is not { } latest || !latest.Facets.Fits(scale) || latest.Version != Version)
            _facets = latest = (new Facets(corners, triangles, scale), Version);
        return latest.Facets;
    }

    private void Changed() => Version++;

    private void Want()
    {
        var fill = _fill;
        _fill = null;
        fill?.Invoke();
    }

    internal override void Free() => Gpu?.Free();
}

/// <summary>Triangles with one material in one block.</summary>
/// <param name="First">The first vertex, which decides the block.</param>
/// <param name="HasGloss">At least one triangle is glossy.</param>
internal readonly record struct MeshPart(Mat Surface, int FirstIndex, int IndexCount, Box Bounds, Vector3 First, bool HasGloss);
