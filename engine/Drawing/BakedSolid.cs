using Korvanth.Engine.Drawing;
using Korvanth.Engine.Geometry;
using Korvanth.Engine.Lighting;

namespace Korvanth.Engine;

/// <summary>
/// Shows a solid that never moves, such as a level, in baked light. The light of earlier runs lies on disk; where there is none, a
/// draft comes within seconds and the finished light while one plays. Nothing is baked for clients that draw nothing.
/// </summary>
public sealed class BakedSolid : Renderer
{
    /// <summary>Rows of the light map that are exchanged in one frame.</summary>
    private const int RowsPerFrame = 128;

    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(20);

    private readonly CancellationTokenSource _gone = new();
    private Lazy<(Baker Baker, Mesh Mesh)>? _made;
    private Texture? _map;
    private BakedLight? _light,
        _arriving;
    private int _arrivedRows;
    private System.Collections.BitArray? _seen;

    /// <summary>For each part of the mesh, the squares on which it lies.</summary>
    private int[][] _squares = [];
    private bool _isWanted;
    private string _keepAs = "";

    /// <summary>The picture of the parts painted with <see cref="Mat.Sign"/>, made when it is first needed.</summary>
    public Lazy<Texture>? Signs { get; set; }

    /// <summary>Where people and things can be. The light of the air and the level's own shadows reach no further, and cost accordingly.</summary>
    public Box PlayArea { get; set; } = new(new(0, 5, 0), new(80, 14, 80));

    public override Box Bounds => Mesh?.Bounds ?? default;

    internal Texture LightMap => _map ?? SurfaceTextures.White;

    /// <summary>Takes a solid and the light it stands in.</summary>
    /// <returns>Done when it can be shown. Where nothing is drawn that is at once.</returns>
    public Operation Show(Solid solid, Light light) => Show(() => (solid, light));

    /// <param name="build">Makes the solid and the light it stands in, on a thread of its own, and only if somebody will see it.</param>
    /// <param name="keepAs">NAME-KEY: as long as both are the same, the picture of an earlier run is shown at once.</param>
    /// <returns>Done when it can be shown. Where nothing is drawn that is at once.</returns>
    public Operation Show(Func<(Solid, Light)> build, string keepAs = "")
    {
        var (name, area) = (Name, PlayArea);
        _keepAs = keepAs;
        _made = new(() =>
        {
            var (solid, light) = build();
            return (new Baker(solid, light, area), new Mesh(solid, block: Sights.Block) { Name = name });
        });
        var arrival = new Arrival(this);
        if (DrawnWorld.Current.WillDraw)
            BeginBaking();
        return arrival;
    }

    private Baker Baker => _made!.Value.Baker;

    /// <summary>Waits for the finished light, a minute or more: for pictures that people look at for long.</summary>
    public void FinishLight()
    {
        if (_light != null || _made == null)
            return;
        Take(FromDisk(Finish.Good) ?? Bake(Finish.Good, Environment.ProcessorCount));
        _made = null;
    }

    /// <summary>Somebody wants a picture: waits for the light if it must.</summary>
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

    /// <summary>What an earlier run has shown.</summary>
    private KeptLevel? Kept() => _keepAs == "" ? null : LitLevels.Load(_keepAs);

    private void Keep(BakedLight light, bool isFinished)
    {
        if (_keepAs != "")
            LitLevels.Save(_keepAs, _made!.Value.Mesh, light, isFinished);
    }

    private void BeginBaking()
    {
        if (_isWanted)
            return;
        _isWanted = true;
        var app = App.Current;
        // Needed for the first picture, and there are cores to spare.
        Task.Run(SurfaceTextures.MakeAll);
        Task.Run(() => Signs?.Value);
        Task.Run(() =>
        {
            try
            {
                Work();
                app.Post(DropRecipe);
            }
            catch (OperationCanceledException)
            {
                // The level has gone before its light came.
            }
        });

        void Work()
        {
            var kept = Kept();
            if (kept != null)
            {
                app.Post(() => Take(kept.Light, kept.Mesh));
                // The game's start comes first, and a player who leaves soon does not need better light.
                if (kept.IsFinished || _gone.Token.WaitHandle.WaitOne(_patience))
                    return;
            }
            var finished = FromDisk(Finish.Good);
            if (kept == null)
            {
                var first = finished ?? Draft();
                app.Post(() => Take(first));
                Keep(first, isFinished: finished != null);
                if (finished != null)
                    return;
            }
            // The game plays meanwhile and needs its cores.
            finished ??= Bake(Finish.Good, Math.Max(1, Environment.ProcessorCount / 4));
            app.Post(() => (_arriving, _arrivedRows) = (finished, 0));
            Keep(finished, isFinished: true);
        }
    }

    /// <summary>The recipe of a town is larger than the town, and so is what its light was found with.</summary>
    private void DropRecipe()
    {
        _made = null;
        GC.Collect(2, GCCollectionMode.Forced, blocking: false);
    }

    private BakedLight Draft() => FromDisk(Finish.Draft) ?? Bake(Finish.Draft, Environment.ProcessorCount);

    private BakedLight? FromDisk(Finish finish) => LightCache.Load(Baker, finish);

    private BakedLight Bake(Finish finish, int threads)
    {
        var bands = finish == Finish.Draft ? null : new KeptBands(Baker.Key(finish));
        var light = Baker.Run(finish, threads, _gone.Token, bands);
        LightCache.Save(Baker, finish, light);
        bands?.End();
        return light;
    }

    private void Take(BakedLight light, Mesh? mesh = null)
    {
        if (this == null || _light != null)
            return;
        Mesh = mesh is null ? _made!.Value.Mesh : mesh;
        _map = new(light.Width, light.Height, light.Map)
        {
            Repeats = false,
            HasMipmaps = false,
            Name = "Light",
        };
        Use(light);
    }

    private void Use(BakedLight light)
    {
        // Texture and mesh have these parts now.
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

    /// <summary>Exchanges the map a little each frame, so that none takes long; at the end the rest at once.</summary>
    internal void Advance()
    {
        if (_arriving is not { } light)
            return;
        var to = Math.Min(_arrivedRows + RowsPerFrame, light.Height);
        var row = light.Width * 4;
        light.Map.AsSpan(_arrivedRows * row, (to - _arrivedRows) * row).CopyTo(_map!.Rgba.AsSpan(_arrivedRows * row));
        _map.ApplyRows(_arrivedRows, to);
        _arrivedRows = to;
        if (to < light.Height)
            return;
        _arriving = null;
        Use(light);
    }

    /// <summary>Finds out which blocks can be seen from there.</summary>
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
            : solid._made!.IsValueCreated ? solid.Baker.Progress
            : 0;
    }
}
