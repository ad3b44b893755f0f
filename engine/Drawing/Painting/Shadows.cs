/*
 * Renders depth as seen from the sun into two textures and keeps the matrices that lead from the
 * world to texture coordinates in them. Update comes first: it creates the textures, redraws the
 * level's one when the level's mesh changes, and redraws the moving one around the camera. Both
 * drawings run between Begin and End with the depth shader. Drawing the moving map also records a
 * rectangle for each caster, which MayFallOn compares later, so its answers belong to the last
 * moving map drawn.
 */
using Korvanth.Engine.Geometry;
using Korvanth.Engine.Lighting;
using Silk.NET.OpenGL;

namespace Korvanth.Engine.Drawing;

/// <summary>Two shadow maps of the sun: the level, drawn once, and the dynamic objects near the player, drawn every frame.</summary>
internal sealed class Shadows(DrawnWorld world, GraphicsDevice device)
{
    private const int StillSize = 2048,
        MovingSize = 1024;

    /// <summary>Half the size of the area with dynamic shadows.</summary>
    private const float Reach = 13;
    /// <summary>
    /// Length of the moving map's box along the sunlight. SunView puts the center in its middle, so
    /// it holds 30 units on either side.
    /// </summary>
    private const float Depth = 60;

    // From -1..1 to texture coordinates.
    private static readonly Matrix4x4 _intoMap = Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f);

    private readonly Vector4[] _rows = new Vector4[3];
    /// <summary>
    /// Rectangles of the casters in the -1..1 coordinates of _sun. DrawMoving replaces both
    /// together, because rectangles from different matrices cannot be compared.
    /// </summary>
    private readonly List<(Vector2 Low, Vector2 High)> _thrown = [];
    private Matrix4x4 _sun;
    private GpuTarget? _still,
        _moving;
    private Mesh? _stillOf;

    public Matrix4x4 MovingMatrix { get; private set; }
    public Matrix4x4 StillMatrix { get; private set; }

    /// <summary>Objects receive shadows of the level.</summary>
    public bool HasStill { get; private set; }

    /// <summary>
    /// The size of one texel in texture coordinates, X for the moving map and Y for the still one.
    /// </summary>
    public Vector4 Texels => new(1f / MovingSize, 1f / StillSize, 0, 0);

    public void Bind()
    {
        if (_moving != null)
            device.Bind(2, _moving.Color);
        if (_still != null)
            device.Bind(3, _still.Color);
    }

    public void Update(CameraView view, Light light)
    {
        HasStill = Quality.Settings.HasMovingShadows;
        if (!HasStill)
        {
            Forget();
            return;
        }
        _still ??= new(device, StillSize);
        _moving ??= new(device, MovingSize);
        if (_stillOf != world.Level?.Mesh)
            DrawLevel(light);
        var camera = view.Camera;
        // With AfterCanvases set, the moving map, its matrix and the recorded rectangles stay as
        // last drawn and still match each other.
        if (camera.AfterCanvases == null)
            DrawMoving(camera, light);
    }

    private void Forget()
    {
        _still?.Free();
        _moving?.Free();
        _still = _moving = null;
        // Otherwise Update would take the level for drawn and leave the new texture empty when
        // shadows are turned on again.
        _stillOf = null;
    }

    private void DrawLevel(Light light)
    {
        _stillOf = world.Level?.Mesh;
        var area = world.Level?.PlayArea ?? default;
        // The horizontal diagonal covers the floor whichever way the sun is turned: extents of 30
        // and 40 give 50. Without a level the result is 4.
        var half = Math.Clamp(new Vector2(area.Extents.X, area.Extents.Z).Length(), 4, 56);
        var matrix = SunView(light, area.Center, half, 130);
        StillMatrix = matrix * _intoMap;
        Begin(_still!, matrix);
        if (_stillOf != null)
        {
            var program = device.Programs.Get(ShaderFile.Depth);
            device.Use(program);
            program.Set(Uniform.Place, FrameDrawer.Nowhere);
            device.Bind(_stillOf);
            foreach (var part in _stillOf.Parts)
                if (part.Surface != Mat.Sign)
                    device.DrawTriangles(part.FirstIndex, part.IndexCount);
        }
        End();
    }

    private void DrawMoving(Camera camera, Light light)
    {
        // The center is 11 units ahead and the map reaches 13, so at least 2 units around the
        // camera stay covered.
        var center = camera.Transform.Position + camera.Transform.Forward * (Reach - 2);
        var matrix = SunView(light, center, Reach, Depth);
        // Moves in whole texels. Otherwise shadows flicker when the player turns.
        var origin = Vector4.Transform(new Vector4(0, 0, 0, 1), matrix) * (MovingSize / 2);
        // The world's origin is measured in texels from the middle of the map. At 100.3 the matrix
        // shifts by -0.3 / 512, which puts it at 100.
        matrix.M41 += (MathF.Round(origin.X) - origin.X) / (MovingSize / 2);
        matrix.M42 += (MathF.Round(origin.Y) - origin.Y) / (MovingSize / 2);
        MovingMatrix = matrix * _intoMap;
        Begin(_moving!, matrix);
        _thrown.Clear();
        // Must be set before the loop, since SeenBySun reads it.
        _sun = matrix;
        Span<Plane> planes = stackalloc Plane[6];
        Lens.Planes(matrix, planes);
        foreach (var renderer in world.Renderers)
        {
            // The coarse mesh is preferred if it is alive. A renderer without a living material
            // still casts a shadow; only the three listed shaders are excluded.
            if (
                !renderer.CastsShadow
                || renderer is BakedSolid
                || (camera.Mask >> renderer.SceneObject.Layer & 1) == 0
                || (renderer.CoarseMesh.IfAlive() ?? renderer.Mesh.IfAlive()) is not { Triangles.Length: > 0 } mesh
                || !renderer.Bounds.Touches(planes)
                || renderer.Material.IfAlive() is { } m
                    && (m.Shader == Shader.Particle || m.Shader == Shader.Decal || m.Shader == Shader.SeeThrough)
            )
                continue;
            _thrown.Add(SeenBySun(renderer.Bounds));
            var skinned = renderer as SkinnedRenderer;
            // Bones take the place of the world matrix. A skinned renderer without bones is drawn
            // like a rigid object.
            var hasBones = skinned?.Bones.Length > 0;
            var program = device.Programs.Get(ShaderFile.Depth, hasBones ? Variant.Skinned : Variant.None);
            device.Use(program);
            device.Bind(mesh);
            if (hasBones)
                program.Set(Uniform.Skeleton, skinned!.Rows(Time.FrameCount));
            else
            {
                Rows.Write(renderer.Transform.WorldMatrix, _rows);
                program.Set(Uniform.Place, _rows);
            }
            device.DrawTriangles(0, mesh.Triangles.Length);
        }
        End();
    }

    /// <summary>A dynamic object may cast a shadow there.</summary>
    public bool MayFallOn(in Box bounds)
    {
        if (!HasStill)
            return false;
        var (low, high) = SeenBySun(bounds);
        // Rectangles that only share an edge do not count as overlapping.
        foreach (var thrown in _thrown)
            if (low.X < thrown.High.X && high.X > thrown.Low.X && low.Y < thrown.High.Y && high.Y > thrown.Low.Y)
                return true;
        return false;
    }

    private (Vector2 Low, Vector2 High) SeenBySun(in Box bounds)
    {
        var half = bounds.Extents;
        var center = Vector3.Transform(bounds.Center, _sun);
        // Absolute values add up the box's widest reach on each axis. With M11 = 0.05, M21 =
        // -0.02, M31 = 0 and half sizes 1 and 2, X reaches 0.05 + 0.04 = 0.09.
        var reach = new Vector2(
            MathF.Abs(_sun.M11) * half.X + MathF.Abs(_sun.M21) * half.Y + MathF.Abs(_sun.M31) * half.Z,
            MathF.Abs(_sun.M12) * half.X + MathF.Abs(_sun.M22) * half.Y + MathF.Abs(_sun.M32) * half.Z
        );
        var middle = new Vector2(center.X, center.Y);
        return (middle - reach, middle + reach);
    }

    private static Matrix4x4 SunView(Light light, Vector3 center, float half, float depth) =>
        Lens.LookAt(center - light.SunDirection * depth / 2, center) * Lens.Orthographic(half, half, 0, depth);

    private void Begin(GpuTarget map, in Matrix4x4 matrix)
    {
        var values = new FrameValues { ViewProjection = matrix };
        device.SetFrame(values);
        map.Begin();
        device.Gl.Enable(EnableCap.DepthTest);
        // Clearing the depth below has no effect while depth writing is off.
        device.Gl.DepthMask(true);
        device.Gl.Disable(EnableCap.Blend);
        device.Gl.Disable(EnableCap.CullFace);
        device.Gl.Clear(ClearBufferMask.DepthBufferBit);
    }

    private void End() => device.Gl.Enable(EnableCap.CullFace);
}
