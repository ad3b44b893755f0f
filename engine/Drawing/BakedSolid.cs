using Korvanth.Engine.Drawing;
using Korvanth.Engine.Geometry;
using Korvanth.Engine.Lighting;

namespace Korvanth.Engine;

/// <summary>
/// Draws a static object, such as a level, with baked lighting. Lighting from earlier runs is loaded from disk. Otherwise a draft is
/// computed within seconds, and the final version in the background. Clients without graphics compute nothing.
/// </summary>
public sealed class BakedSolid : Renderer
{
    /// <summary>The number of light map rows that are updated in one frame.</summary>
    private const int RowsPerFrame = 128;

    /// <summary>With so many cores or fewer, computing better lighting would slow down a match.</summary>
    private const int FewCores = 4;

    /// <summary>With less, in MB, a match and the better lighting of its level would leave nothing for other programs.</summary>
    private const int LittleMemory = 6000;

    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(20);

    private readonly CancellationTokenSource _gone = new();
    private Func<(Baker, Lazy<Mesh>)> _make = null!;
    private Lazy<(Baker Baker, Lazy<Mesh> Mesh)>? _made;
    private volatile LevelAhead? _ahead;
    private LevelFaces? _faces;
    private Texture? _map;
    private BakedLight? _light,
        _arriving;
    private int _arrivedRows;
    private System.Collections.BitArray? _seen;

    /// <summary>The grid cells of each part of the mesh.</summary>
    private int[][] _squares = [];
    private bool _isWanted;
    private string _keepAs = "";

    /// <summary>A texture for the parts with <see cref="Mat.Sign"/>, created on first use.</summary>
    public Lazy<Texture>? Signs { get; set; }

    /// <summary>The area in which players and objects can be. Only this area has light probes and shadows from the level.</summary>
    public Box PlayArea { get; set; } = new(new(0, 5, 0), new(80, 14, 80));

    /// <summary>A match takes place here. On small computers, its better lighting waits for <see cref="FinishVisited"/>.</summary>
    public bool HasMatch { get; set; }

    public override Box Bounds => Mesh?.Bounds ?? default;

    /// <summary>Only needed without a graphics card.</summary>
    internal LevelFaces Faces => _faces ??= new(Mesh!);

    internal Texture LightMap => _map ?? SurfaceTextures.White;

    /// <summary>Shows an object with its lighting.</summary>
    /// <param name="build">Creates the object and its lighting on another thread. Only called if it will be visible.</param>
    /// <param name="keepAs">In the format NAME-KEY. If both are unchanged, the result of an earlier run is shown at once.</param>
    /// <returns>Completes when the object is visible. Without graphics it completes at once.</returns>
    public Operation Show(Func<(Solid, Light)> build, string keepAs = "")
    {
        var (name, area) = (Name, PlayArea);
        _keepAs = keepAs;
        _make = () => Make(build, area, name);
        _made = new(_make);
        var arrival = new Arrival(this);
        if (DrawnWorld.Current.WillDraw)
            BeginBaking();
        return arrival;
    }

    /// <summary>Builds an object with low priority before it is needed. The parameters are those of its later <see cref="Show"/>.</summary>
    /// <param name="isUrgent">A player will see it next.</param>
    /// <returns>Returns false if something more urgent has interrupted it.</returns>
    public static Task<bool> BuildAhead(Func<(Solid, Light)> build, Box playArea, string keepAs, bool isUrgent) =>
        LevelAhead.Build(keepAs, () => Make(build, playArea, keepAs), isUrgent);

    /// <summary>Computes the better lighting of visited levels that had to wait, with low priority. Ends when a level is needed.</summary>
    public static Task FinishVisited() => LevelAhead.FinishVisited();

    /// <summary>The mesh is made last, because a stored one may be there already.</summary>
    private static (Baker, Lazy<Mesh>) Make(Func<(Solid, Light)> build, Box area, string name)
    {
        var (solid, light) = build();
        return (new Baker(solid, light, area), new(() => new Mesh(solid, block: Sights.Block) { Name = name }));
    }

    private Baker Baker => _made!.Value.Baker;

    /// <summary>Waits for the final lighting, which can take more than a minute. For screenshots.</summary>
    public void FinishLight()
    {
        if (_light != null || _made == null)
            return;
        Take(FromDisk(Finish.Good) ?? Bake(Finish.Good, Environment.ProcessorCount));
        _made = null;
    }

    /// <summary>Waits for the lighting before a screenshot, if necessary.</summary>
    internal void Prepare()
    {
        if (_light != null || _made == null)
            return;
        if (Kept() is { IsFinished: true } kept)
            Take(kept.Light, kept.Mesh);
        else
            Take(FromDisk(Finish.Good) ?? Draft());
        if (!_isWanted)
            _made = null;
    }

    /// <summary>Loads the result of an earlier run.</summary>
    private KeptLevel? Kept() => _keepAs == "" ? null : LitLevels.Load(_keepAs);

    private void Keep(Mesh mesh, BakedLight light, bool isFinished)
    {
        if (_keepAs != "")
            LitLevels.Save(_keepAs, mesh, light, isFinished);
    }

    private void BeginBaking()
    {
        if (_isWanted)
            return;
        _isWanted = true;
        var app = App.Current;
        // The textures are needed for the first frame, so they are created in parallel.
        Task.Run(SurfaceTextures.MakeAll);
        Task.Run(() => Signs?.Value);
        Task.Run(async () =>
        {
            try
            {
                await Work();
            }
            catch (OperationCanceledException)
            {
                // The level was unloaded before its lighting was finished.
            }
            catch (Exception failure)
            {
                EngineLog.Exception(failure, _keepAs);
                // A player can leave an invisible level, but not its loading screen.
                app.Post(() => _isWanted = false);
            }
            app.Post(DropRecipe);
        });

        async Task Work()
        {
            var (mesh, sights, isFinished) = ShowFirst(app);
            if (isFinished)
                return;
            if (HasMatch && _keepAs != "" && (Environment.ProcessorCount <= FewCores || Device.MemoryMb < LittleMemory))
            {
                LevelAhead.FinishLater(_keepAs, _make);
                return;
            }
            // Better lighting is not urgent: the start of the game and the levels that the player may enter come first.
            do
            {
                await Task.Delay(_patience, _gone.Token);
            } while (LevelAhead.IsBusy);
            await Workers.Run(() =>
            {
                // Leaves some cores for the running game.
                var finished = FromDisk(Finish.Good) ?? Bake(Finish.Good, Math.Max(1, Environment.ProcessorCount / 4), sights);
                app.Post(() => (_arriving, _arrivedRows) = (finished, 0));
                Keep(mesh, finished, isFinished: true);
            });
        }
    }

    /// <summary>Shows the level with the best lighting that is there within seconds.</summary>
    private (Mesh, Sights, bool IsFinished) ShowFirst(App app)
    {
        _ahead = LevelAhead.Claim(_keepAs);
        var kept = Kept();
        if (kept == null && _ahead is { } ahead)
        {
            ahead.Wait(_gone.Token);
            kept = Kept();
        }
        if (kept != null)
        {
            app.Post(() =>
            {
                Take(kept.Light, kept.Mesh);
                if (kept.IsFinished)
                    _made = null;
            });
            return (kept.Mesh, kept.Light.Sights, kept.IsFinished);
        }
        var stored = FromDisk(Finish.Good);
        var first = stored ?? Draft();
        var mesh = _made!.Value.Mesh.Value;
        app.Post(() => Take(first, mesh));
        Keep(mesh, first, isFinished: stored != null);
        return (mesh, first.Sights, stored != null);
    }

    /// <summary>Releases the data from which the mesh and its lighting were computed, because it is larger than the result.</summary>
    private void DropRecipe()
    {
        _made = null;
        GC.Collect(2, GCCollectionMode.Forced, blocking: false);
    }

    private BakedLight Draft() => FromDisk(Finish.Draft) ?? Bake(Finish.Draft, Environment.ProcessorCount);

    private BakedLight? FromDisk(Finish finish) => LightCache.Load(Baker, finish);

    private BakedLight Bake(Finish finish, int threads, Sights? sights = null) =>
        LightCache.Bake(Baker, finish, threads, _gone.Token, sights);

    private void Take(BakedLight light, Mesh? mesh = null)
    {
        if (this == null || _light != null)
            return;
        Mesh = mesh is null ? _made!.Value.Mesh.Value : mesh;
        _map = new(light.Width, light.Height)
        {
            Repeats = false,
            HasMipmaps = false,
            Name = "Light",
        };
        var size = light.Map.Length;
        _map.Fill(light.Map, _keepAs == "" ? null : () => Kept()?.Light.Map ?? new byte[size]);
        Use(light);
    }

    private void Use(BakedLight light)
    {
        // The texture and the mesh now contain these parts.
        _light = light with
        {
            Map = [],
            Corners = [],
        };
        if (light.Corners.Length > 0)
            Mesh!.TakeLight(light.Corners);
        _squares = Array.ConvertAll(Mesh!.Parts, p => light.Sights.BlocksBelow(p.First, p.Bounds));
        if (IsAttached)
            DrawnWorld.Current.SetLight(this, light.Field);
    }

    /// <summary>
    /// Does now what the first picture would have to do. Only afterwards can the memory of pixels and vertices be returned.
    /// </summary>
    public void Upload()
    {
        if (DrawnWorld.Current.Device is not { IsMine: true } device || _light == null)
            return;
        foreach (var surface in Mesh!.Parts.Select(part => part.Surface).Distinct())
            device.Bind(0, SurfaceOf(surface));
        device.Bind(1, LightMap);
        device.Bind(Mesh);
        if (device.IsSoftware)
            _ = Faces;
        ReleaseVertices();
    }

    internal Texture SurfaceOf(Mat surface) => surface == Mat.Sign ? Signs?.Value ?? SurfaceTextures.Bare : SurfaceTextures.Of(surface);

    /// <summary>Called after the mesh was uploaded. Until its final lighting is there, the vertices are still needed.</summary>
    internal void ReleaseVertices()
    {
        if (_made == null && _arriving == null)
            Mesh!.ReleaseVertices();
    }

    /// <summary>Updates a part of the light map in each frame, to avoid a long one.</summary>
    internal void Advance()
    {
        if (_arriving is not { } light)
            return;
        var to = Math.Min(_arrivedRows + RowsPerFrame, light.Height);
        var row = light.Width * 4;
        _map!.NewParts.Add(
            new(0, _arrivedRows, light.Width, to - _arrivedRows, light.Map.AsMemory(_arrivedRows * row, (to - _arrivedRows) * row))
        );
        _arrivedRows = to;
        if (to < light.Height)
            return;
        _arriving = null;
        Use(light);
    }

    /// <summary>Finds the visible blocks for a camera position.</summary>
    internal void LookFrom(Vector3 eye) => _seen = _light?.Sights.From(eye);

    internal bool Sees(int part)
    {
        if (_seen == null || Mesh!.Parts[part].Surface == Mat.Far)
            return true;
        foreach (var square in _squares[part])
            if (_seen[square])
                return true;
        return false;
    }

    internal override void Attach()
    {
        base.Attach();
        DrawnWorld.Current.Levels.Add(this);
        if (_light != null)
            DrawnWorld.Current.SetLight(this, _light.Field);
    }

    internal override void Detach()
    {
        base.Detach();
        DrawnWorld.Current.Levels.Remove(this);
        if (DrawnWorld.Current.Level == this)
            DrawnWorld.Current.SetLight(null, null);
    }

    internal override void Release()
    {
        _gone.Cancel();
        _map?.Free();
        Mesh?.Free();
    }

    private sealed class Arrival(BakedSolid solid) : Operation
    {
        public override bool IsDone => solid._light != null || !solid._isWanted;

        public override float Progress =>
            IsDone ? 1
            : solid._made is { IsValueCreated: true } ? solid.Baker.Progress
            : solid._ahead?.Progress ?? 0;
    }
}
