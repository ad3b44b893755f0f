/*
 * Builds the picture of a client in layers on one reused screen target. DrawFrame first draws
 * cameras with their own target, then the cameras of the world through DrawWorld, and then
 * alternates canvases with the cameras between them. The world is drawn to a separate target,
 * which may have another resolution, and is then copied to the screen. DrawAlone serves single
 * cameras outside this order, and Show and ReadScreen use the screen target that was drawn last.
 */
using Silk.NET.OpenGL;

namespace Korvanth.Engine.Drawing;

/// <summary>Draws the whole picture of a client: cameras, effects, canvases, and cameras between canvases.</summary>
internal sealed class FrameDrawer(DrawnWorld world, GraphicsDevice device)
{
    /// <summary>An identity matrix without its last column.</summary>
    public static readonly Vector4[] Nowhere = [Vector4.UnitX, Vector4.UnitY, Vector4.UnitZ];

    private readonly GL _gl = device.Gl;
    private readonly SceneDrawer _scene = new(world, device);

    /// <summary>For cameras that are rendered on request.</summary>
    private readonly SceneDrawer _alone = new(world, device);
    private readonly CanvasDrawer _canvases = new(world, device);
    private readonly PictureEffects _effects = new(device);
    /// <summary>
    /// Filled again for every frame. DrawAlone also replaces its content if a camera has no living
    /// target.
    /// </summary>
    private readonly List<Camera> _onScreen = [];
    private readonly List<Camera> _between = [];
    /// <summary>
    /// Kept between frames and replaced by Fit when the size or the number of samples changes.
    /// </summary>
    private GpuTarget? _world,
        _over,
        _screen;

    /// <summary>What the last picture of the world was drawn with.</summary>
    private (int Light, QualityLevel Quality) _drawnWith = (-1, default);

    private StageDrawer Stage => field ??= new(world, device, _scene, _effects);

    /// <summary>
    /// Exactly two cameras, a blurred one behind a sharp one, on a device that renders in software.
    /// </summary>
    private bool IsStage => device.IsSoftware && _onScreen is [{ IsOutOfFocus: true }, { IsOutOfFocus: false }];

    /// <summary>Draws a whole frame and returns the picture in the size of the virtual screen.</summary>
    public GpuTarget DrawFrame()
    {
        device.Forget();
        world.AdvanceSeen();
        world.SortCameras();
        _onScreen.Clear();
        _between.Clear();
        // Cameras with a target are drawn at once, so their pictures are ready for everything
        // drawn afterwards.
        foreach (var camera in world.Cameras)
            if (camera.Target != null)
                DrawAlone(camera);
            else if (camera.AfterCanvases == null)
                _onScreen.Add(camera);
            else if (world.HasAnythingFor(camera))
                _between.Add(camera);
        // Needs the cameras in the order of their depth, so it must follow the sorting.
        DropCovered();
        var above = int.MinValue;
        if (world.Canvases?.Hiding is { } hiding)
        {
            // Everything below the hiding canvas is left out. If Hiding is 10, canvases are
            // collected above 9, no camera of the world is drawn, and cameras between canvases
            // stay only from 10 on.
            above = hiding - 1;
            _onScreen.Clear();
            for (int i = _between.Count - 1; i >= 0; i--)
                if (_between[i].AfterCanvases < hiding)
                    _between.RemoveAt(i);
        }
        int width = Screen.Width,
            height = Screen.Height;
        var screen = Fit(ref _screen, width, height, false, 0);
        if (_onScreen.Count > 0)
            DrawWorld(screen);
        else
        {
            // The target still holds the last frame, so it must be cleared if no camera covers it.
            screen.Begin();
            _gl.ClearColor(0, 0, 0, 1);
            _gl.Clear(ClearBufferMask.ColorBufferBit);
        }
        // With cameras after 5 and 10, the order is: canvases up to 5, first camera, canvases from
        // 5 to 10, second camera, and the rest after the loop.
        foreach (var camera in _between)
        {
            DrawCanvases(screen, above, camera.AfterCanvases!.Value);
            above = camera.AfterCanvases.Value;
            DrawOver(camera, screen);
        }
        DrawCanvases(screen, above, int.MaxValue);
        return screen;
    }

    /// <summary>Skips all cameras before the last one with its own background.</summary>
    private void DropCovered()
    {
        // Searches from the top for a camera that fills the background. Its depth must be greater
        // than that of the camera before it, so cameras of equal depth are kept together. With
        // depths 0, 1 and 2 and a sky on the last, the first two are removed.
        for (int i = _onScreen.Count - 1; i > 0; i--)
            if (_onScreen[i].Clear is ClearMode.Sky or ClearMode.Color && _onScreen[i].Depth > _onScreen[i - 1].Depth)
            {
                _onScreen.RemoveRange(0, i);
                return;
            }
    }

    private void DrawWorld(GpuTarget screen)
    {
        var settings = Quality.Settings;
        // A stage is fast enough for the full resolution.
        var scale = IsStage ? 1 : settings.WorldScale;
        int width = (int)(screen.Width * scale),
            height = (int)(screen.Height * scale);
        // A different target after Fit means that the old picture is gone and must be drawn again.
        var before = _world;
        var target = Fit(ref _world, width, height, true, Math.Min(settings.Samples, device.MaxSamples));
        // Without bloom the colours are adjusted in the same pass, which is faster.
        var isGraded = !settings.HasBloom;
        var with = (world.LightVersion, settings.Level);
        // A software device keeps the last picture if all cameras are still and the target, light
        // and quality are unchanged. Other devices draw every time.
        if (!device.IsSoftware || !_onScreen.TrueForAll(static camera => camera.IsStill) || target != before || with != _drawnWith)
            DrawCameras(target, isGraded);
        _drawnWith = with;
        // Also needed if the cameras were skipped, because canvases were drawn over the screen in
        // the last frame.
        if (isGraded)
            _effects.Stretch(target, screen);
        else
            _effects.Finish(target, screen);
    }

    private void DrawCameras(GpuTarget target, bool isGraded)
    {
        if (IsStage)
        {
            Stage.Draw(_onScreen[0], _onScreen[1], target, isGraded);
            return;
        }
        Stage.Forget();
        var cameras = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_onScreen);
        // Draws cameras in groups that end with a blurred one or the last one. For sharp A,
        // blurred B and sharp C, A and B are drawn and softened together, then C is drawn over
        // them and stays sharp.
        for (int first = 0, i = 0; i < cameras.Length; i++)
        {
            var isSoft = cameras[i].IsOutOfFocus;
            if (!isSoft && i + 1 < cameras.Length)
                continue;
            _scene.Draw(cameras[first..(i + 1)], target.Width, target.Height, target, isGraded);
            target.Resolve();
            if (isSoft)
                _effects.Soften(target);
            first = i + 1;
        }
    }

    private void DrawCanvases(GpuTarget screen, int above, int upTo)
    {
        // The blurred copy is made before this range is drawn, so glass shows what lies below it.
        // It is only made if a canvas needs it. The screen begins afterwards, so the canvases go
        // there whatever target the effect used.
        var frost = _canvases.Collect(above, upTo) ? _effects.Frost(screen) : null;
        screen.Begin();
        _canvases.Draw(screen.Width, screen.Height, frost);
    }

    /// <summary>Draws a camera between canvases to its own texture, so that edges stay smooth.</summary>
    private void DrawOver(Camera camera, GpuTarget screen)
    {
        var over = Fit(ref _over, screen.Width, screen.Height, true, Math.Min(4, device.MaxSamples));
        over.Begin();
        // Clearing the depth has no effect while writing to it is disabled.
        _gl.DepthMask(true);
        // Alpha 0 marks the places where the camera draws nothing, so the screen can remain
        // visible there.
        _gl.ClearColor(0, 0, 0, 0);
        _gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        _scene.Draw([camera], screen.Width, screen.Height, over, false);
        over.Resolve();
        _effects.Cover(over, screen);
    }

    /// <summary>Draws a camera to its own target, or the screen without canvases.</summary>
    public void DrawAlone(Camera camera)
    {
        if (camera.Target.IfAlive() is not { } target)
        {
            var screen = Fit(ref _screen, Screen.Width, Screen.Height, false, 0);
            _onScreen.Clear();
            _onScreen.Add(camera);
            DrawWorld(screen);
            return;
        }
        // Created at the first use, or again after it was freed. Only targets with depth get
        // several samples.
        if (target.GpuTarget is not { IsFreed: false })
            target.GpuTarget = new(device, target.Width, target.Height, true, target.HasDepth ? Math.Min(4, device.MaxSamples) : 0);
        _alone.Draw([camera], target.Width, target.Height, target.GpuTarget, camera.Clear == ClearMode.Sky);
        target.GpuTarget.Resolve();
    }

    /// <summary>
    /// Reuses a target of equal size and samples, otherwise frees it and creates another, so do not
    /// keep the old one. The depth is not compared: each field must always be requested with the
    /// same value for it.
    /// </summary>
    private GpuTarget Fit(ref GpuTarget? target, int width, int height, bool hasDepth, int samples)
    {
        if (target != null && (target.Width, target.Height, target.Samples) == (width, height, samples))
            return target;
        target?.Free();
        return target = new(device, width, height, hasDepth, samples);
    }

    /// <summary>Copies the finished picture to the window and scales it.</summary>
    public void Show(int width, int height) => _effects.Show(_screen!, width, height);

    public void ReadScreen(Texture into)
    {
        // Leaves the texture unchanged if nothing was drawn yet or the sizes differ.
        if (_screen == null || (_screen.Width, _screen.Height) != (into.Width, into.Height))
            return;
        device.ReadPixels(_screen.ReadFrame, into.Width, into.Height, into.Rgba);
        // Blending can leave other alpha values in the screen, so each pixel is made opaque.
        for (int i = 3; i < into.Rgba.Length; i += 4)
            into.Rgba[i] = 255;
        into.Apply();
    }
}
