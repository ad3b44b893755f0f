using Korvanth.Engine.Drawing;
using Korvanth.Engine.Geometry;

namespace Korvanth.Engine;

/// <summary>
/// Triangles to draw or to collide with. Front faces run clockwise seen from outside. What is assigned counts at once; the
/// graphics card gets it once a frame at the most.
/// </summary>
public sealed class Mesh : EngineObject
{
    internal Vector2[] PatternUvs = [];

    /// <summary>Colour and gloss, each the root of its linear value in a byte.</summary>
    internal uint[] Tints = [];

    /// <summary>Baked light, or occlusion, share of the texture and glow.</summary>
    internal uint[] Marks = [];

    /// <summary>Two bones and the share of the second.</summary>
    internal uint[] Bones = [];
    internal MeshPart[] Parts = [];
    internal int Version = 1;
    internal int MarksVersion = 1;
    internal GpuMesh? Gpu;

    /// <summary>The version for which light was found where none was baked.</summary>
    internal int LitVersion;

    private Box? _givenBounds;
    private Box? _bounds;

    public Mesh() { }

    /// <summary>Takes over all that a recipe has said about its corners.</summary>
    /// <param name="take">Only these triangles, by number.</param>
    /// <param name="byMaterial">A part for each material of the solid; otherwise one part in <see cref="Mat.Plain"/>.</param>
    /// <param name="block">Above 0 large solids are also cut into squares of so many metres, so that what is out of view is left out.</param>
    public Mesh(Solid solid, Predicate<int>? take = null, bool byMaterial = true, float block = 0)
    {
        MeshBuilder.Fill(this, solid, take, byMaterial, block);
    }

    /// <summary>Which vertex of its solid became which of ours.</summary>
    internal int[] SourceVertices = [];

    public Vector3[] Vertices
    {
        get;
        set
        {
            field = value;
            _bounds = null;
            Changed();
        }
    } = [];

    public Vector3[] Normals
    {
        get;
        set
        {
            field = value;
            Changed();
        }
    } = [];

    public Vector2[] Uvs
    {
        get;
        set
        {
            field = value;
            Changed();
        }
    } = [];

    public Color[] Colors
    {
        get => Array.ConvertAll(Tints, t => new Color((t & 255) / 255f, (t >> 8 & 255) / 255f, (t >> 16 & 255) / 255f, (t >> 24) / 255f));
        set
        {
            if (Tints.Length != value.Length)
                Tints = new uint[value.Length];
            for (int i = 0; i < value.Length; i++)
                Tints[i] = MeshBuilder.Pack(new(value[i].R, value[i].G, value[i].B, value[i].A));
            Changed();
        }
    }

    /// <summary>Three vertices each.</summary>
    public int[] Triangles
    {
        get;
        set
        {
            field = value;
            Parts = [];
            Changed();
        }
    } = [];

    /// <summary>Where each bone's joint is in the pose in which the mesh was made, undone: from the mesh into the bone.</summary>
    public Matrix4x4[] BindPoses { get; set; } = [];

    /// <summary>Follows the vertices unless it is given.</summary>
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

    /// <summary>Takes baked light, given for each vertex of the solid it was made from.</summary>
    internal void TakeLight(uint[] corners)
    {
        Marks = MarksIn(corners);
        MarksVersion++;
    }

    /// <summary>The light of its corners out of that of its solid's vertices.</summary>
    internal uint[] MarksIn(uint[] corners)
    {
        var marks = new uint[SourceVertices.Length];
        for (int i = 0; i < marks.Length; i++)
            marks[i] = corners[SourceVertices[i]];
        return marks;
    }

    private void Changed() => Version++;

    internal override void Free() => Gpu?.Free();
}

/// <summary>Triangles of one material that lie together.</summary>
/// <param name="First">A corner of the first triangle: the one that says to which block it belongs.</param>
/// <param name="HasGloss">Any of it shines.</param>
internal readonly record struct MeshPart(Mat Surface, int FirstIndex, int IndexCount, Box Bounds, Vector3 First, bool HasGloss);
