/*
 * Sorts what one camera sees into lists by the way it must be drawn. Camera and Planes must be set
 * before Collect, which skips renderers by layer, missing mesh and bounds. Baked levels are kept
 * whole, while other meshes are split into parts that Add assigns to a list by their material.
 */
namespace Korvanth.Engine.Drawing;

/// <summary>A part of a mesh to draw with one material.</summary>
internal readonly record struct DrawItem(
    Renderer Renderer,
    Mesh Mesh,
    Material Material,
    int FirstIndex,
    int IndexCount,
    Geometry.Mat Surface,
    float Distance
);

/// <summary>The visible objects of a camera in this frame. Its lists are reused.</summary>
internal sealed class CameraView
{
    /// <summary>
    /// Transparent surfaces blend with what is behind them, so the farthest must be drawn first.
    /// For solid ones the nearest come first, so the depth test can reject hidden pixels early.
    /// </summary>
    private static readonly Comparison<DrawItem> _farFirst = (a, b) => b.Distance.CompareTo(a.Distance);
    private static readonly Comparison<DrawItem> _nearFirst = (a, b) => a.Distance.CompareTo(b.Distance);

    [PerProcess]
    private static readonly Material _plain = new(Shader.Diffuse);

    public readonly List<DrawItem> Solid = [];
    public readonly List<DrawItem> Decals = [];
    public readonly List<DrawItem> Clear = [];
    public readonly List<BakedSolid> Levels = [];
    public readonly Plane[] Planes = new Plane[6];
    public Camera Camera = null!;
    public FrameValues Values;

    /// <summary>Finds all visible objects.</summary>
    public void Collect(DrawnWorld world)
    {
        Solid.Clear();
        Decals.Clear();
        Clear.Clear();
        Levels.Clear();
        var eye = Camera.Transform.Position;
        // Squared, because it is compared with a squared distance: 50 becomes 2500.
        var afar = Quality.Settings.Afar * Quality.Settings.Afar;
        foreach (var renderer in world.Renderers)
        {
            if (
                (Camera.Mask >> renderer.SceneObject.Layer & 1) == 0
                || renderer.Mesh.IfAlive() is not { } mesh
                || mesh.Triangles.Length == 0
            )
                continue;
            var bounds = renderer.Bounds;
            if (!bounds.Touches(Planes))
                continue;
            if (renderer is BakedSolid level)
            {
                Levels.Add(level);
                continue;
            }
            var distance = Vector3.DistanceSquared(eye, bounds.Center);
            // The parts are then read from the coarse mesh, so its own division into materials
            // counts.
            if (distance > afar && renderer.CoarseMesh.IfAlive() is { } coarse)
                mesh = coarse;
            // A mesh without parts is treated as a single part with all its indices.
            if (mesh.Parts.Length == 0)
                Add(renderer, mesh, 0, new(Geometry.Mat.Leaf, 0, mesh.Triangles.Length, default, default, false), distance);
            for (int i = 0; i < mesh.Parts.Length; i++)
                Add(renderer, mesh, i, mesh.Parts[i], distance);
        }
        // Extras skip the tests for layer and bounds. Their distance puts them before all other
        // transparent items after sorting, but their order among themselves is not guaranteed.
        foreach (var (renderer, material) in Camera.Extras)
            if (renderer.Running && renderer.Mesh is { Triangles.Length: > 0 } mesh)
                Clear.Add(new(renderer, mesh, material, 0, mesh.Triangles.Length, Geometry.Mat.Plain, float.MaxValue));
        Solid.Sort(_nearFirst);
        Clear.Sort(_farFirst);
    }

    private void Add(Renderer renderer, Mesh mesh, int number, in MeshPart part, float distance)
    {
        var materials = renderer.Materials;
        // Parts beyond the last material reuse it: with two materials, part 5 gets the one at
        // index 1.
        var material = materials.Length == 0 ? _plain : materials[Math.Min(number, materials.Length - 1)];
        // Decals are tested first, so a decal with a transparent colour still goes to its own
        // list.
        var to =
            material.Shader == Shader.Decal ? Decals
            : material.Shader == Shader.Particle || material.Shader == Shader.SeeThrough || material.Color.A < 1 ? Clear
            : Solid;
        to.Add(new(renderer, mesh, material, part.FirstIndex, part.IndexCount, part.Surface, distance));
    }
}
