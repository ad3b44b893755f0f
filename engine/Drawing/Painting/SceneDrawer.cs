/*
 * Draws the views of one or several cameras into one target. Draw first prepares all views (frame
 * values, visible items, shadows), then draws the solid things and levels, the sky, the
 * transparent things and last the outlines. Enter must run before the items of a view are drawn,
 * because it sets the frame values and the fields _eye, _isApart and _handsOf, on which the
 * lighting of single objects depends. Draw(DrawItem) chooses between flat and lit shaders;
 * LevelDrawer, CanvasDrawer and BillboardBatch take care of the rest. At least one camera is
 * required, and the first one decides about clearing and sky.
 */
using System.Runtime.InteropServices;
using Korvanth.Engine.Geometry;
using Korvanth.Engine.Lighting;
using Silk.NET.OpenGL;

namespace Korvanth.Engine.Drawing;

/// <summary>
/// Lets the scene be drawn in two calls. The call for Things does not clear, so it needs the
/// colours and the depth that the call for Level left in the target.
/// </summary>
internal enum ScenePart
{
    All,

    /// <summary>What never moves, with the shadows that fall on it.</summary>
    Level,

    /// <summary>Everything else.</summary>
    Things,
}

/// <summary>
/// Draws the scene of one or several cameras. Near objects come first, so that hidden pixels are skipped, followed by the level, the sky
/// and transparent objects.
/// </summary>
internal sealed class SceneDrawer(DrawnWorld world, GraphicsDevice device)
{
    /// <summary>Without a graphics card, levels have no details that are thinner than this, in pixels.</summary>
    private const float Finest = 2;

    private static readonly int _outlineId = Shader.Id(Shader.OutlineColor);

    private readonly GL _gl = device.Gl;
    private readonly Shadows _shadows = new(world, device);
    private readonly SkyDome _sky = new(device);
    private readonly Lamps _lamps = new(world);
    private readonly BillboardBatch _billboards = new(device);
    private readonly CanvasDrawer _canvases = new(world, device);
    private readonly List<CameraView> _views = [];
    /// <summary>
    /// Scratch space for SetPlace and DrawDecal, overwritten by the next object.
    /// </summary>
    private readonly Vector4[] _rows = new Vector4[SkinnedRenderer.MaxBones * 3];
    private GpuTarget? _masks;
    private Light _light = new();
    /// <summary>
    /// The surroundings from which _light was computed. Draw compares them to see whether _light is
    /// out of date.
    /// </summary>
    private Surroundings? _lightOf;
    private bool _isGraded;
    private ScenePart _part;

    /// <summary>The camera position for the first-person arms. They use the light there, even if they reach into a wall.</summary>
    private Vector3? _handsOf;
    /// <summary>
    /// Scratch space for SetGleam. The sides are altered here and not in the ProbeReading, which
    /// keeps its values until the object moves.
    /// </summary>
    private readonly Vector3[] _sides = new Vector3[6];

    /// <summary>The edges of players in light of their own colour.</summary>
    private static readonly Vector3 _white = new(2);
    private Vector3 _eye;
    private bool _isApart;

    /// <summary>
    /// Created when the first level is drawn.
    /// </summary>
    private LevelDrawer Levels => field ??= new(device, _shadows, _sky, _lamps);

    /// <summary>Nothing of the level throws its shadow on what stands apart.</summary>
    private bool HasShadows => _shadows.HasStill && !_isApart;

    public Variant Grading => _isGraded ? Variant.Graded : Variant.None;

    /// <param name="isGraded">Also applies colour grading. Otherwise a later pass does it.</param>
    /// <param name="part">What to draw. Things that move are drawn over what is already there.</param>
    public void Draw(ReadOnlySpan<Camera> cameras, int width, int height, GpuTarget into, bool isGraded, ScenePart part = ScenePart.All)
    {
        (_isGraded, _part) = (isGraded, part);
        if (_lightOf != world.Surroundings)
            _light = new(_lightOf = world.Surroundings);
        // The list grows but does not shrink, so it can hold more views than there are cameras.
        // The loops below therefore stop at cameras.Length.
        while (_views.Count < cameras.Length)
            _views.Add(new());
        var squeezed = false;
        for (int i = 0; i < cameras.Length; i++)
        {
            var view = _views[i];
            view.Camera = cameras[i];
            // Comes before the projection and position are read, so that handlers can still change
            // the camera for this frame.
            view.Camera.RaiseBeforeRender();
            var projection = view.Camera.Projection;
            // Such a camera draws over the earlier ones, but the target is cleared just once, for
            // the first camera. Instead of a second clearing of depth, its projection is moved to
            // the front of the depth range.
            if (i > 0 && view.Camera.Clear == ClearMode.Depth)
            {
                projection = Lens.ToFront(projection);
                squeezed = true;
            }
            SetValues(view, projection, width, height);
            view.Collect(world);
            foreach (var level in view.Levels)
                level.LookFrom(view.Camera.Transform.Position);
        }
        // Must follow the loop above, which fills the first view, and precede the next one, which
        // copies the matrices to all views.
        _shadows.Update(_views[0], _light);
        foreach (var view in CollectionsMarshal.AsSpan(_views)[..cameras.Length])
        {
            (view.Values.MovingShadow, view.Values.StillShadow) = (_shadows.MovingMatrix, _shadows.StillMatrix);
            // LevelDrawer passes Z on to LevelFaces as the width of the finest details. With M22 =
            // 1 (a vertical angle of 90 degrees) and a height of 1000 pixels, it is 2 * 2 / 1000 =
            // 0.004 m.
            view.Values.Texels = _shadows.Texels with { Z = DetailWidth(view.Camera, height) };
        }

        device.SetFrame(_views[0].Values);
        _sky.Update(_light);
        into.Begin();
        Clear(cameras[0]);
        // The squeezed views lie in front, so going backwards draws the nearest first and the
        // depth test skips what they hide.
        if (squeezed)
            for (int i = cameras.Length - 1; i >= 0; i--)
                DrawSolid(_views[i]);
        else
            for (int i = 0; i < cameras.Length; i++)
                DrawSolid(_views[i]);
        if (cameras[0].Clear == ClearMode.Sky)
        {
            // DrawSolid has left the frame values of another view behind if there are several
            // cameras.
            device.SetFrame(_views[0].Values);
            _sky.Draw(_views[0], Grading);
        }
        // Transparent things need the opposite order, with the front view last, since they blend
        // with what is already there.
        for (int i = 0; i < cameras.Length; i++)
            DrawClear(_views[i]);
        foreach (var outline in world.Outlines)
        foreach (var view in CollectionsMarshal.AsSpan(_views)[..cameras.Length])
            if (outline.SceneObject == view.Camera.SceneObject && outline.Renderers.Count > 0)
                DrawOutlines(outline, view, into);
    }

    private void Clear(Camera camera)
    {
        // Set even if nothing is cleared, because passes of PictureEffects leave the depth test
        // and culling off. Clearing depth also needs DepthMask to be on.
        _gl.Enable(EnableCap.DepthTest);
        _gl.Enable(EnableCap.CullFace);
        _gl.Disable(EnableCap.Blend);
        _gl.DepthMask(true);
        _gl.DepthFunc(DepthFunction.Lequal);
        if (camera.Clear == ClearMode.Nothing || _part == ScenePart.Things)
            return;
        var mask = ClearBufferMask.DepthBufferBit;
        if (camera.Clear != ClearMode.Depth)
            mask |= ClearBufferMask.ColorBufferBit;
        var color = camera.Background;
        // The background is stored multiplied by its alpha: red 0.8 with alpha 0.5 becomes 0.4.
        _gl.ClearColor(color.R * color.A, color.G * color.A, color.B * color.A, color.A);
        _gl.Clear(mask);
    }

    private void SetValues(CameraView view, in Matrix4x4 projection, int width, int height)
    {
        var camera = view.Camera;
        ref var v = ref view.Values;
        v.ViewProjection = camera.View * projection;
        // Uses the camera's own projection, not the squeezed one, so that squeezing does not alter
        // what counts as visible.
        Lens.Planes(camera.View * camera.Projection, view.Planes);
        v.Eye = new(camera.Transform.Position, Time.Now);
        v.SunDir = new(_light.SunDirection, 0);
        v.SunColor = new(_light.Sun, 0);
        v.FogColor = new(_light.Fog, 0);
        v.Fog = new(_light.FogDensity, _light.FogHeight, 0.05f, _light.Exposure);
        v.Rim = new(_light.Rim, 0);
        v.Grade = new(0.32f, 0.18f, 1.12f, 0.26f);
        v.Screen = new(1f / width, 1f / height, width, height);
    }

    /// <summary>The width of the finest details at a distance of 1 m, or 0 for a camera without perspective.</summary>
    private static float DetailWidth(Camera camera, int height) =>
        camera.Projection.M34 > 0 ? Finest * 2 / (camera.Projection.M22 * height) : 0;

    private void Enter(CameraView view)
    {
        device.SetFrame(view.Values);
        _eye = view.Camera.Transform.Position;
        _isApart = view.Camera.IsApart;
        // Only a camera that is drawn over the first one counts as showing the arms. Null means
        // that objects are lit at their own centre.
        _handsOf = view != _views[0] && view.Camera.Clear == ClearMode.Depth ? view.Camera.Transform.Position : null;
    }

    private void DrawSolid(CameraView view)
    {
        Enter(view);
        // Things come before the level, so that the depth test spares the pixels of the walls
        // behind them.
        if (_part != ScenePart.Level)
            foreach (ref readonly var item in CollectionsMarshal.AsSpan(view.Solid))
                Draw(item);
        if (_part != ScenePart.Things)
            foreach (var level in view.Levels)
                Levels.Draw(level, view, _light, Grading, signs: false);
    }

    private void DrawClear(CameraView view)
    {
        Enter(view);
        // Transparent surfaces are still hidden by solid ones, but do not hide each other.
        _gl.DepthMask(false);
        _gl.Enable(EnableCap.Blend);
        // Alpha has its own factors: a sign with alpha 0.5 over alpha 0 leaves 0.5. With SrcAlpha
        // for both it would leave 0.25.
        _gl.BlendFuncSeparate(
            BlendingFactor.SrcAlpha,
            BlendingFactor.OneMinusSrcAlpha,
            BlendingFactor.One,
            BlendingFactor.OneMinusSrcAlpha
        );
        if (_part != ScenePart.Things)
            foreach (var level in view.Levels)
                Levels.Draw(level, view, _light, Grading, signs: true);
        if (_part != ScenePart.Level)
            DrawClearThings(view);
        // DrawClearThings has switched culling off, and the signs and decals of the next view need
        // it.
        _gl.Enable(EnableCap.CullFace);
        _gl.Disable(EnableCap.Blend);
        _gl.DepthMask(true);
    }

    private void DrawClearThings(CameraView view)
    {
        foreach (var item in view.Decals)
            DrawDecal(item);
        // From here on, surfaces are seen from both sides. Decals above are still culled.
        _gl.Disable(EnableCap.CullFace);
        foreach (var item in view.Clear)
            Draw(item);
        _canvases.DrawWorld(view.Camera, view.Values.ViewProjection);
        DrawBillboards(view);
    }

    private void Draw(in DrawItem item)
    {
        var (renderer, material) = (item.Renderer, item.Material);
        var skinned = renderer is SkinnedRenderer { Bones.Length: > 0 } ? Variant.Skinned : Variant.None;
        var shader = material.Shader;
        // Flat shaders ignore lamps, shadows and the light at the object, so all of that is
        // skipped for them.
        var isFlat = shader == Shader.Unlit || shader == Shader.Particle || shader == Shader.SeeThrough || shader == Shader.Outline;
        var program = isFlat
            ? device.Programs.Get(ShaderFile.Flat, skinned | Grading | (shader == Shader.SeeThrough ? Variant.Rim : Variant.None))
            : device.Programs.Get(
                ShaderFile.Thing,
                skinned
                    | Grading
                    | ThingVariant(shader)
                    | (material.IsCutOut ? Variant.CutOut : Variant.None)
                    | (material.Gleam.A > 0 ? Variant.Gleam : Variant.None)
                    | (material.MainTexture != null ? Variant.Skin : Variant.None),
                _lamps.Find(renderer.Bounds, renderer.SceneObject.Layer)
            );
        device.Use(program);
        device.Bind(item.Mesh);
        // SetPlace makes the same test for bones as the Skinned variant above. The two must agree,
        // or the shader would miss its Skeleton or Place.
        SetPlace(program, renderer);
        program.Set(Uniform.Tinge, ColorOf(renderer, material));
        if (isFlat)
        {
            device.Bind(0, material.MainTexture.IfAlive() ?? SurfaceTextures.White);
            program.Set(Uniform.Glow, shader == Shader.Particle ? material.Glow : 0);
            // The shader multiplies by alpha itself, so that a material can also add light.
            _gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
            // Shows the object through walls.
            if (shader == Shader.SeeThrough)
                _gl.Disable(EnableCap.DepthTest);
        }
        else
        {
            var center = renderer.Bounds.Center;
            // What stands apart gets the fixed light of a room, whatever the level is.
            renderer.Light.Update(world, _handsOf ?? center, _isApart);
            // The same condition chose Variant.Gleam above, so the two must change together.
            if (material.Gleam.A > 0)
                SetGleam(program, renderer.Light, material.Gleam, Vector3.Distance(_eye, center));
            else
                program.Set(Uniform.Sides, renderer.Light.Sides);
            // For the arms this is 0.35 in full shade and 1 in full sun. Other things get 1 if
            // there is a shadow map, because the shader then finds the shade itself.
            program.Set(Uniform.SunShare, SunOn(renderer));
            var hasSkin = material.MainTexture != null;
            program.Set(Uniform.Skin, new Vector4(material.Gloss, material.Metal, 0, hasSkin && material.Accent.A > 0 ? 1 : 0));
            program.Set(Uniform.Accent, new Vector3(material.Accent.R, material.Accent.G, material.Accent.B));
            device.Bind(0, SurfaceTextures.Of(item.Surface));
            device.Bind(1, material.MainTexture.IfAlive() ?? SurfaceTextures.Bare);
            _shadows.Bind();
            // Uses the lamps that Find left behind while the program was chosen. Another Find in
            // between would give the shader the wrong ones.
            _lamps.Set(program);
        }
        device.DrawTriangles(item.FirstIndex, item.IndexCount);
        if (!isFlat)
            return;
        _gl.BlendFunc(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha);
        // Otherwise the items that follow would show through walls, too.
        if (shader == Shader.SeeThrough)
            _gl.Enable(EnableCap.DepthTest);
    }

    /// <summary>
    /// Keeps players visible and their teams apart. Distant ones get edges in the colour of their team. In the dark their light is raised, none of
    /// their sides is much darker than the others, and coloured lamps tinge them less than the walls. In light of the team's own colour, the walls
    /// have that colour, too: there distant players are dark with white edges, and the light does not tinge them at all.
    /// </summary>
    private void SetGleam(GlProgram program, ProbeReading light, Color color, float distance)
    {
        // 0 up to 6 m and 1 from 25 m on, so near players get no coloured edges.
        var far = Maths.Smooth(6, 25, distance);
        var around = Vector3.Zero;
        foreach (var side in light.Sides)
            around += side / 6;
        var mean = Brightness(around);
        var alike = Alike(around, color.Linear);
        // Lifts the mean to about 0.46 near by and 0.5 far away, but does not lower brighter
        // light: a mean of 0.1 is raised 4.6 times near by, a mean of 0.6 stays. The floor of 0.01
        // prevents a division by zero in complete darkness. The last factor darkens distant
        // players in light of their own colour.
        var raise = MathF.Max(1, Maths.Lerp(0.46f, 0.5f, far) / MathF.Max(mean, 0.01f)) * Maths.Lerp(1, 0.6f, alike * far);
        for (int i = 0; i < _sides.Length; i++)
        {
            // Moves each side 60% of the way to the average, which weakens the contrast between
            // the sides.
            var side = Vector3.Lerp(light.Sides[i], around, 0.6f);
            // Takes away 60% of the tint, or all of it if the light has the team's colour.
            _sides[i] = Vector3.Lerp(side, new(Brightness(side)), 0.6f + alike * 0.4f) * raise;
        }
        program.Set(Uniform.Sides, _sides);
        // At night a lower value is sufficient.
        var strength = far * Maths.Lerp(0.78f, 1, mean / 0.3f) * (1 + alike * 1.6f);
        // The edges change from the team's colour to white as alike rises. Far away with a mean of
        // 0.15 and alike 0, the strength is 0.89; with alike 1 it is 2.6 times that.
        program.Set(Uniform.Gleam, new Vector4(Vector3.Lerp(color.Linear, _white, alike), strength));
    }

    /// <summary>How similar the hues of two lights are, from 0 to 1. Grey light is similar to none.</summary>
    private static float Alike(Vector3 light, Vector3 other)
    {
        // Dividing by the brightness leaves the hue, and grey becomes zero. Light (0.6, 0.3, 0.3)
        // gives (0.5, -0.25, -0.25); its product with the unit hue of pure red is 0.61, which is
        // above 0.5 and counts as fully alike. The floor of 0.001 protects black.
        Vector3 hue = light / MathF.Max(Brightness(light), 0.001f) - Vector3.One,
            otherHue = other / MathF.Max(Brightness(other), 0.001f) - Vector3.One;
        return Maths.Smooth(0.2f, 0.5f, Vector3.Dot(hue, otherHue.Unit()));
    }

    private static float Brightness(Vector3 light) => (light.X + light.Y + light.Z) / 3;

    /// <summary>The first-person arms always get some sunlight. Otherwise they would be too dark.</summary>
    private float SunOn(Renderer renderer) =>
        _handsOf != null ? 0.35f + 0.65f * renderer.Light.Sun
        : HasShadows ? 1
        : renderer.Light.Sun;

    private static Vector4 ColorOf(Renderer renderer, Material material)
    {
        // The renderer's own colour replaces that of the material completely, including alpha.
        if (renderer.Overrides != null && renderer.Overrides.TryGet(Material.ColorId, out var own))
            return own;
        var color = material.Color;
        return new(color.R, color.G, color.B, color.A);
    }

    private Variant ThingVariant(Shader shader)
    {
        var variant = HasShadows ? Variant.Shadow : Variant.None;
        return Quality.Settings.HasDetail && (shader == Shader.Pbr || shader == Shader.BumpedSpecular) ? variant | Variant.Polish : variant;
    }

    private void SetPlace(GlProgram program, Renderer renderer)
    {
        // A skinned object is placed by the rows of its bones, so its own matrix is not sent.
        if (renderer is SkinnedRenderer { Bones.Length: > 0 } skinned)
            program.Set(Uniform.Skeleton, skinned.Rows(Time.FrameCount));
        else
        {
            Rows.Write(renderer.Transform.WorldMatrix, _rows);
            program.Set(Uniform.Place, _rows.AsSpan(0, 3));
        }
    }

    /// <summary>Decals use the light of the air in front of them, because no light was baked for them.</summary>
    private void DrawDecal(in DrawItem item)
    {
        var mesh = item.Mesh;
        var hasLamps = _lamps.Find(item.Renderer.Bounds, item.Renderer.SceneObject.Layer);
        var program = device.Programs.Get(ShaderFile.Level, Grading | Variant.Decal, hasLamps);
        device.Use(program);
        // The light is looked up again only if the mesh has changed since, and before the mesh is
        // bound.
        if (mesh.LitVersion != mesh.Version)
            DecalLight.Find(mesh, world);
        device.Bind(mesh);
        Rows.Write(item.Renderer.Transform.WorldMatrix, _rows);
        program.Set(Uniform.Place, _rows.AsSpan(0, 3));
        // The order matters, because uploading a texture uses unit 0.
        device.Bind(1, SurfaceTextures.White);
        device.Bind(0, item.Material.MainTexture.IfAlive() ?? SurfaceTextures.Bare);
        _lamps.Set(program);
        // A decal lies in the plane of its wall. The offset pulls it slightly towards the camera,
        // or the two would flicker.
        _gl.Enable(EnableCap.PolygonOffsetFill);
        _gl.PolygonOffset(-1, -2);
        device.DrawTriangles(item.FirstIndex, item.IndexCount);
        _gl.Disable(EnableCap.PolygonOffsetFill);
    }

    private void DrawBillboards(CameraView view)
    {
        var mask = view.Camera.Mask;
        _billboards.Begin(view.Camera.Transform);
        // An effect that no longer plays is still drawn while it has particles in Given.
        foreach (var effect in world.Particles)
            if ((mask >> effect.SceneObject.Layer & 1) != 0 && (effect.IsPlaying || effect.Given.Length > 0))
            {
                _billboards.Use(effect.Material);
                effect.Fill(_billboards);
            }
        foreach (var trail in world.Trails)
            if ((mask >> trail.SceneObject.Layer & 1) != 0)
            {
                _billboards.Use(trail.Material);
                trail.Fill(_billboards);
            }
        foreach (var flare in world.Flares)
            if ((mask >> flare.SceneObject.Layer & 1) != 0)
                flare.Fill(_billboards, view.Camera);
        // The whole batch is drawn with one blend function, for colours that are already
        // multiplied by alpha.
        _gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        _billboards.Draw(device.Programs.Get(ShaderFile.Flat, Grading));
    }

    /// <summary>Draws the objects in plain colours to a texture, then only its edges over the scene.</summary>
    private void DrawOutlines(OutlineEffect outline, CameraView view, GpuTarget into)
    {
        if (_masks == null || (_masks.Width, _masks.Height) != (into.Width, into.Height))
        {
            _masks?.Free();
            _masks = new(device, into.Width, into.Height, false);
        }
        _masks.Begin();
        _gl.ClearColor(0, 0, 0, 0);
        _gl.Clear(ClearBufferMask.ColorBufferBit);
        // The masks show whole silhouettes, even of objects behind walls.
        _gl.Disable(EnableCap.DepthTest);
        device.SetFrame(view.Values);
        foreach (var renderer in outline.Renderers)
        {
            if (renderer == null || !renderer.Running || renderer.Mesh is not { Triangles.Length: > 0 } mesh)
                continue;
            var isSkinned = renderer is SkinnedRenderer { Bones.Length: > 0 };
            var program = device.Programs.Get(ShaderFile.Flat, Variant.Mask | (isSkinned ? Variant.Skinned : Variant.None));
            device.Use(program);
            device.Bind(mesh);
            SetPlace(program, renderer);
            var color = outline.DefaultColor;
            // A renderer can override the colour of its outline, so one effect can mix several
            // colours.
            program.Set(
                Uniform.Tinge,
                renderer.Overrides != null && renderer.Overrides.TryGet(_outlineId, out var own)
                    ? own
                    : new Vector4(color.R, color.G, color.B, color.A)
            );
            program.Set(Uniform.Glow, 0f);
            device.Bind(0, SurfaceTextures.White);
            device.DrawTriangles(0, mesh.Triangles.Length);
        }
        into.Begin();
        var rim = device.Programs.Get(ShaderFile.Picture, Variant.Rim);
        device.Use(rim);
        device.Bind(0, _masks.Color);
        // Thickness is meant for a picture 720 pixels high: 2 becomes 3 pixels at a height of
        // 1080. The next line turns pixels into shares of the picture.
        var step = outline.Thickness * into.Height / 720;
        rim.Set(Uniform.Amount, new Vector4(step / into.Width, step / into.Height, 0, 0));
        _gl.Enable(EnableCap.Blend);
        _gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        device.Cover();
        _gl.Disable(EnableCap.Blend);
        // The next outline or pass finds the depth test on and blending off, as after DrawClear.
        _gl.Enable(EnableCap.DepthTest);
    }
}
