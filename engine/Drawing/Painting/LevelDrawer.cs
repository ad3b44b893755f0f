/*
 * Turns the visible parts of a baked level into draw calls, nearest first. Draw collects the parts
 * that touch the view, sorts them and lets Select work out which indices of each are needed;
 * DrawBlock then issues the calls with a shader variant chosen for the part. _blocks and _seen are
 * refilled by a call and run in parallel, so entry i of one belongs to entry i of the other. On a
 * software device, LevelFaces picks single faces; otherwise a part is drawn as a whole.
 */
using Korvanth.Engine.Geometry;
using Korvanth.Engine.Lighting;

namespace Korvanth.Engine.Drawing;

/// <summary>Draws levels, which consist of blocks and have baked light.</summary>
internal sealed class LevelDrawer(GraphicsDevice device, Shadows shadows, SkyDome sky, Lamps lamps)
{
    private static readonly Comparison<(float Distance, int Part)> _nearFirst = (a, b) => a.Distance.CompareTo(b.Distance);

    /// <summary>The visible blocks and, for each, where its triangles are.</summary>
    private readonly List<(float Distance, int Part)> _blocks = [];
    private readonly List<(int First, int Whole, int Cut)> _seen = [];

    /// <summary>Draws the visible blocks of the level, the nearest first, each with only the effects that it needs.</summary>
    /// <param name="signs">Whether only the signs are drawn, or only everything else.</param>
    public void Draw(BakedSolid level, CameraView view, Light light, Variant grading, bool signs)
    {
        device.Bind(level.Mesh!);
        device.Bind(1, level.LightMap);
        shadows.Bind();
        sky.Bind();
        var parts = level.Mesh!.Parts;
        var eye = view.Camera.Transform.Position;
        _blocks.Clear();
        for (int i = 0; i < parts.Length; i++)
        {
            ref readonly var part = ref parts[i];
            // Reads as (Surface == Mat.Sign) == signs: the pass for signs keeps signs, the other
            // pass keeps what is no sign.
            if (part.Surface == Mat.Sign == signs && level.Sees(i) && part.Bounds.Touches(view.Planes))
                _blocks.Add((Vector3.DistanceSquared(eye, Vector3.Clamp(eye, part.Bounds.Min, part.Bounds.Max)), i));
        }
        _blocks.Sort(_nearFirst);
        if (_blocks.Count == 0)
            return;
        Select(level, view);
        level.ReleaseVertices();
        var basis =
            grading
            | (
                signs ? Variant.Decal
                : Quality.Settings.HasDetail ? Variant.Detail
                : Variant.None
            );
        for (int i = 0; i < _blocks.Count; i++)
        {
            ref readonly var part = ref parts[_blocks[i].Part];
            // These surfaces get neither the shadow variant nor the detail variant. They cannot
            // turn up in the pass for signs, because the filter above lets only Mat.Sign through
            // there.
            if (part.Surface is Mat.Water or Mat.Far)
            {
                var look =
                    part.Surface == Mat.Far ? Variant.None
                    : Quality.Settings.HasDetail ? Variant.Water | Variant.Polish
                    : Variant.Water;
                DrawBlock(level, light, part.Surface, grading | look, _seen[i]);
                continue;
            }
            var variant = basis;
            if (part.HasGloss && Quality.Settings.HasDetail && !signs)
                variant |= Variant.Polish;
            if (shadows.MayFallOn(part.Bounds))
                variant |= Variant.Shadow;
            DrawBlock(level, light, part.Surface, variant, _seen[i]);
        }
    }

    /// <summary>Finds the triangles of each visible block. A graphics card skips hidden ones faster than a program can.</summary>
    private void Select(BakedSolid level, CameraView view)
    {
        var mesh = level.Mesh!;
        _seen.Clear();
        if (!device.IsSoftware)
        {
            foreach (var (_, i) in _blocks)
                _seen.Add((mesh.Parts[i].FirstIndex, mesh.Parts[i].IndexCount, 0));
            return;
        }
        var faces = level.Faces;
        faces.Clear();
        foreach (var (_, i) in _blocks)
            _seen.Add(faces.Select(i, view.Camera.Transform.Position, view.Planes, view.Values.Texels.Z));
        // Handed over once, after the last block was added: here First is an offset into this
        // joint list, not into the mesh's own indices.
        mesh.Gpu!.Select(faces.Seen);
    }

    private void DrawBlock(BakedSolid level, Light light, Mat surface, Variant variant, (int First, int Whole, int Cut) seen)
    {
        // LevelFaces can reject all faces of a part although its box is in view.
        if (seen.Whole + seen.Cut == 0)
            return;
        var hasLamps = lamps.Find(level.Bounds, level.SceneObject.Layer, isLevel: true);
        var program = device.Programs.Get(ShaderFile.Level, variant, hasLamps);
        device.Use(program);
        program.Set(Uniform.Place, FrameDrawer.Nowhere);
        if (surface == Mat.Water)
        {
            program.Set(Uniform.Zenith, light.Zenith);
            program.Set(Uniform.Horizon, light.Horizon);
        }
        lamps.Set(program);
        device.Bind(0, level.SurfaceOf(surface));
        // With First 300, Whole 120 and Cut 30, this call draws indices 300 to 419 and the next
        // one 420 to 449.
        if (seen.Whole > 0)
            device.DrawTriangles(seen.First, seen.Whole);
        if (seen.Cut > 0)
            device.DrawTriangles(seen.First + seen.Whole, seen.Cut);
    }
}
