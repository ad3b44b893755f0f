using Korvanth.Engine.Lighting;

namespace Korvanth.Engine.Drawing;

/// <summary>All visible objects of a client. Components register themselves, and the device draws them every frame or on request.</summary>
internal sealed class DrawnWorld
{
    private static readonly PerApp<DrawnWorld> _current = new(() => new DrawnWorld());

    public static DrawnWorld Current => _current.Value;

    /// <summary>Sorted by their depth.</summary>
    public readonly List<Camera> Cameras = [];
    public readonly List<Renderer> Renderers = [];
    public readonly List<BakedSolid> Levels = [];
    public readonly List<PointLight> Lights = [];
    public readonly List<ParticleEffect> Particles = [];

    /// <summary>The effects that are playing. Most others wait in pools.</summary>
    public readonly List<ParticleEffect> Advancing = [];
    public readonly List<Trail> Trails = [];
    public readonly List<Flare> Flares = [];
    public readonly List<Cloth> Cloths = [];
    public readonly List<OutlineEffect> Outlines = [];

    /// <summary>Set by the canvases of this client.</summary>
    public ICanvasSource? Canvases;

    /// <summary>The light probes of the level.</summary>
    public LightField? Field { get; private set; }

    /// <summary>Increases with every change of <see cref="Field"/>.</summary>
    public int LightVersion { get; private set; }

    /// <summary>The level with its shadow map and the surfaces that cast shadows.</summary>
    public BakedSolid? Level { get; private set; }

    public Surroundings Surroundings => Scenes.Active.Surroundings;

    /// <summary>Null while this client draws nothing.</summary>
    public GraphicsDevice? Device { get; private set; }

    /// <summary>The client has a window.</summary>
    public bool WillDraw { get; private set; }

    private FrameDrawer? _drawer;
    private bool _hasAdvanced;

    public static void Begin(App app)
    {
        var world = Current;
        app.On(Stage.Drawing, world.Advance);
        if (app.Options.Headless)
            return;
        world.WillDraw = true;
        new AppWindow(app, world).Open();
    }

    /// <summary>From now on this client draws to a window.</summary>
    public FrameDrawer DrawAlways(GraphicsDevice device)
    {
        Device = device;
        return _drawer = new(this, device);
    }

    public void Add(Renderer renderer)
    {
        renderer.ListIndex = Renderers.Count;
        Renderers.Add(renderer);
    }

    public void Remove(Renderer renderer)
    {
        var last = Renderers[^1];
        Renderers[renderer.ListIndex] = last;
        last.ListIndex = renderer.ListIndex;
        Renderers.RemoveAt(Renderers.Count - 1);
        renderer.ListIndex = -1;
    }

    public void Add(Camera camera) => Cameras.Add(camera);

    public void Remove(Camera camera) => Cameras.Remove(camera);

    /// <summary>An empty stage costs nothing.</summary>
    public bool HasAnythingFor(Camera camera)
    {
        foreach (var renderer in Renderers)
            if (IsSeen(renderer))
                return true;
        foreach (var effect in Particles)
            if (IsSeen(effect))
                return true;
        return camera.Extras.Count > 0;

        bool IsSeen(Component part) => (camera.Mask >> part.SceneObject.Layer & 1) != 0;
    }

    /// <summary>The level has new lighting. Null if it was unloaded.</summary>
    public void SetLight(BakedSolid? level, LightField? field)
    {
        (Level, Field) = (level, field);
        LightVersion++;
    }

    /// <summary>Updates particles and other effects once per frame, also if they are not visible.</summary>
    private void Advance()
    {
        var delta = Time.Delta;
        var kept = 0;
        for (var i = 0; i < Advancing.Count; i++)
            if (Advancing[i] is var effect && effect.Advance(delta))
                Advancing[kept++] = effect;
        Advancing.RemoveRange(kept, Advancing.Count - kept);
        foreach (var trail in Trails)
            trail.Advance();
        _hasAdvanced = true;
    }

    /// <summary>Updates cloth, which is only needed if it is visible.</summary>
    public void AdvanceSeen()
    {
        if (!_hasAdvanced)
            return;
        _hasAdvanced = false;
        foreach (var cloth in Cloths)
            cloth.Advance(Time.Delta);
        foreach (var level in Levels)
            level.Advance();
    }

    /// <summary>Gives the client a device for a single picture.</summary>
    public void With(GraphicsDevice device, Action<FrameDrawer> draw)
    {
        var before = Device;
        Device = device;
        _drawer ??= new(this, device);
        foreach (var level in Levels)
            level.Prepare();
        try
        {
            draw(_drawer);
        }
        finally
        {
            Device = before;
        }
    }

    /// <summary>Draws one camera now. Does nothing without graphics.</summary>
    public void Draw(Camera camera)
    {
        if (Device is { IsMine: true })
            _drawer!.DrawAlone(camera);
    }

    public Texture Capture()
    {
        var picture = new Texture(Screen.Width, Screen.Height) { Repeats = false, HasMipmaps = false };
        if (Device is { IsMine: true })
            _drawer!.ReadScreen(picture);
        return picture;
    }

    /// <summary>The order rarely changes, so sorting is fast.</summary>
    public void SortCameras()
    {
        for (int i = 1; i < Cameras.Count; i++)
        for (int k = i; k > 0 && Cameras[k].Depth < Cameras[k - 1].Depth; k--)
            (Cameras[k], Cameras[k - 1]) = (Cameras[k - 1], Cameras[k]);
    }
}
