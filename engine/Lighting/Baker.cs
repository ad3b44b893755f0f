using System.Runtime.InteropServices;
using Korvanth.Engine.Geometry;

namespace Korvanth.Engine.Lighting;

/// <summary>
/// Bakes ambient light, reflected light and soft sunlight into a level. Flat faces use a common light map, small ones a value per vertex,
/// and moving objects a grid of light probes.
/// </summary>
internal sealed class Baker
{
    /// <summary>The number of rows that are computed together.</summary>
    private const int Band = 24;

    /// <summary>Reflected light is only computed for every fourth texel.</summary>
    private const int RoughStep = 4;

    /// <summary>The shares of the steps in the time for a draft.</summary>
    private const double FacesShare = 0.3;
    private const double CornersShare = 0.3;
    private const double ProbesShare = 0.08;
    private const double SightsShare = 0.32;

    /// <summary>More samples for a light probe are not visible.</summary>
    private const int MostFieldRays = 64;

    /// <summary>The unit of the progress, which several threads count.</summary>
    private const long Whole = 1L << 40;

    private readonly Solid _level;
    private readonly Light _light;
    private readonly Box _area;
    private readonly Lazy<Rays> _rays;

    /// <summary>The brightness of luminous faces by vertex.</summary>
    private readonly float[] _glow;

    /// <summary>
    /// For each vertex without texels, the first one at the same position. Only that one is computed, which is faster and keeps round shapes
    /// smooth. -1 for all other vertices.
    /// </summary>
    private readonly int[] _firstAlike;

    /// <summary>The reflected light in the format of the light map, which saves memory.</summary>
    private uint[] _texels = [];
    private volatile int _threads;
    private CancellationToken _stop;
    private long _done;

    private Vector4[] _cornerLight = [];

    /// <param name="area">The area in which players can be. Only this area has light probes and visibility data.</param>
    /// <param name="texelsPerMetre">Reduced if the light map would become too large.</param>
    public Baker(Solid level, Light light, Box area, float texelsPerMetre = 11, int largest = 4096)
    {
        (_level, _light) = (level, light);
        var vertices = level.Vertices;
        _area = area;
        _rays = new(() => new Rays(vertices, level.Indices, t => level.TriangleMaterials[t] != Mat.Sign));
        _glow = [.. vertices.Select(v => v.Chart < 0 ? v.Light.Z : 0)];
        (Width, Height) = ChartPacker.Pack(level.Charts, largest, texelsPerMetre);
        foreach (ref var v in CollectionsMarshal.AsSpan(vertices))
            v.LightUv = v.Chart < 0 ? new(1f / Width, 1f / Height) : Uv(level.Charts[v.Chart], v.LightUv);
        var firsts = new Dictionary<((int, int, int), (int, int, int)), int>();
        _firstAlike = new int[vertices.Count];
        for (int i = 0; i < _firstAlike.Length; i++)
        {
            var place = (Round(vertices[i].Position * 400), Round(vertices[i].Normal * 16));
            _firstAlike[i] =
                vertices[i].Chart >= 0 ? -1
                : firsts.TryAdd(place, i) ? i
                : firsts[place];
        }

        static (int, int, int) Round(Vector3 v) => ((int)MathF.Round(v.X), (int)MathF.Round(v.Y), (int)MathF.Round(v.Z));
    }

    /// <summary>The width of the light map in texels.</summary>
    public int Width { get; }
    public int Height { get; }

    /// <summary>From 0 to 1.</summary>
    public float Progress => Interlocked.Read(ref _done) / (float)Whole;

    /// <summary>The number of threads. The next step uses a new value.</summary>
    public int Threads
    {
        get => _threads;
        set => _threads = value;
    }

    // Work on all cores has a normal priority, because a player waits for it.
    private ParallelOptions Options =>
        _threads < Environment.ProcessorCount
            ? Workers.Options(_threads, _stop)
            : new ParallelOptions { MaxDegreeOfParallelism = _threads, CancellationToken = _stop };

    private void Advance(double share) => Interlocked.Add(ref _done, (long)(share * Whole));

    /// <summary>The same for the same level, independent of small rounding errors.</summary>
    public string Key(Finish finish) => BakeKey.Of(_level, _light, _area, Width, Height, finish);

    /// <param name="kept">The stored progress of an earlier run, which is continued.</param>
    /// <param name="sights">They are the same for a draft and for the final lighting.</param>
    public BakedLight Run(Finish finish, int threads, CancellationToken stop, KeptBands? kept = null, Sights? sights = null)
    {
        (_threads, _stop, _done) = (threads, stop, 0);
        _texels = new uint[Width * Height];
        _cornerLight = new Vector4[_level.Vertices.Count];
        Array.Fill(_cornerLight, new(0, 0, 0, 1));
        // Reflected light is smooth, so few samples are enough.
        var roughStep = Math.Max(finish.Step, RoughStep);
        var (fine, rough) = (Bands(finish.Step), Bands(roughStep));
        var first = kept?.HasThrown(_texels, _cornerLight) == true ? finish.Bounces : 0;
        for (int pass = first; pass <= finish.Bounces; pass++)
        {
            var isLast = pass == finish.Bounces;
            // The last pass casts twice as many rays.
            var share = (isLast ? 2.0 : 1) / (finish.Bounces + 2);
            if (isLast && first == 0)
                kept?.KeepThrown(_texels, _cornerLight);
            var (bands, step, rays) = isLast ? (fine, finish.Step, finish.Rays) : (rough, roughStep, finish.Rays / 2);
            var sky = new Skylight(_rays.Value, _light, pass > 0 ? ThrownBack : null);
            var texels = new uint[_texels.Length];
            if (isLast)
                kept?.Begin(texels, bands.Length);
            Parallel.For(
                0,
                bands.Length,
                Options,
                i =>
                {
                    var (chart, from) = bands[i];
                    if (!isLast || kept?.IsDone(i) != true)
                    {
                        var face = new ChartLight(chart, texels, Width);
                        if (step > 1)
                            face.AskRoughly(sky, rays, step);
                        else
                            face.AskRows(sky, rays, from, Math.Min(from + Band, chart.Height));
                    }
                    if (isLast)
                        kept?.Done(i);
                    Advance(share * FacesShare / bands.Length);
                }
            );
            Parallel.ForEach(_level.Charts, Options, chart => new ChartLight(chart, texels, Width).Mend(isSoft: isLast));
            _cornerLight = AskCorners(sky, rays * 2 / 3, share * CornersShare);
            _texels = texels;
        }
        var light = Finished(finish, sights);
        // Releases memory that is no longer needed.
        (_texels, _cornerLight) = ([], []);
        return light;
    }

    /// <summary>Splits large faces into parts, so that all threads finish together.</summary>
    private (Chart Chart, int From)[] Bands(int step) =>
        [.. _level.Charts.SelectMany(c => Enumerable.Range(0, step > 1 ? 1 : (c.Height + Band - 1) / Band).Select(i => (c, i * Band)))];

    private Vector4[] AskCorners(Skylight sky, int rays, double share)
    {
        var corners = (Vector4[])_cornerLight.Clone();
        Parallel.For(
            0,
            corners.Length,
            Options,
            i =>
            {
                Advance(share / corners.Length);
                if (_firstAlike[i] != i)
                    return;
                var v = _level.Vertices[i];
                corners[i] = sky.At(v.Position + v.Normal * 0.02f, v.Normal, rays, i * 13);
            }
        );
        for (int i = 0; i < corners.Length; i++)
            if (_firstAlike[i] >= 0)
                corners[i] = corners[_firstAlike[i]];
        MendCorners(corners, sky, rays);
        return corners;
    }

    /// <summary>Vertices inside a wall get the light of the face's other vertices, or that of its centre.</summary>
    private void MendCorners(Vector4[] corners, Skylight sky, int rays)
    {
        var mended = new Dictionary<int, Vector4>();
        Span<int> face = stackalloc int[3];
        for (int t = 0; t < _level.Indices.Count; t += 3)
        {
            var (light, seen, middle) = (Vector4.Zero, 0, Vector3.Zero);
            for (int k = 0; k < 3; k++)
            {
                face[k] = _level.Indices[t + k];
                middle += _level.Vertices[face[k]].Position / 3;
                if (corners[face[k]].W >= 0)
                    (light, seen) = (light + corners[face[k]], seen + 1);
            }
            if (seen == 3 || _level.Vertices[face[0]].Chart >= 0)
                continue;
            var normal = _level.Vertices[face[0]].Normal;
            light = seen > 0 ? light / seen : sky.At(middle + normal * 0.02f, normal, rays, t);
            if (light.W >= 0)
                foreach (var i in face)
                    if (corners[i].W < 0)
                        mended.TryAdd(i, light);
        }
        for (int i = 0; i < corners.Length; i++)
            if (corners[i].W < 0)
                corners[i] = mended.GetValueOrDefault(i, new(0.02f, 0.02f, 0.02f, 0));
    }

    private BakedLight Finished(Finish finish, Sights? sights)
    {
        // Faces with light per vertex use a white texel.
        _texels[0] = _texels[1] = _texels[Width] = _texels[Width + 1] = uint.MaxValue;
        var map = MemoryMarshal.AsBytes(_texels.AsSpan()).ToArray();
        var corners = new uint[_cornerLight.Length];
        for (int i = 0; i < corners.Length; i++)
            corners[i] =
                _level.Vertices[i].Chart >= 0 || _glow[i] > 0.3f ? uint.MaxValue
                : _glow[i] > 0 ? Drawing.MeshBuilder.Pack(new(0.6f, 0.6f, 0.6f, 1))
                : BakedLight.Pack(_cornerLight[i]);
        var field = LightField.Find(new Skylight(_rays.Value, _light, ThrownBack), _area, Math.Min(finish.Rays, MostFieldRays), Options);
        Advance(ProbesShare);
        sights ??= Sights.Find(_level, _rays.Value, _area, Options, share => Advance(share * SightsShare));
        _done = Whole;
        return new(Width, Height, map, corners, field, sights);
    }

    /// <summary>Restores the result from stored data.</summary>
    public (LightField Field, Sights Sights) Frames(Vector3[] points, System.Collections.BitArray?[] cells) =>
        (new(_area, points), new(_area, cells));

    private Vector2 Uv(Chart chart, Vector2 metres) =>
        new(
            (chart.X + 1 + (metres.X - chart.Min.X) / (chart.Max.X - chart.Min.X) * chart.InnerWidth) / Width,
            (chart.Y + 1 + (metres.Y - chart.Min.Y) / (chart.Max.Y - chart.Min.Y) * chart.InnerHeight) / Height
        );

    private Vector3 ThrownBack(int triangle, float u, float v)
    {
        int i = _level.Indices[triangle * 3],
            j = _level.Indices[triangle * 3 + 1],
            k = _level.Indices[triangle * 3 + 2];
        var vertices = CollectionsMarshal.AsSpan(_level.Vertices);
        ref readonly var a = ref vertices[i];
        ref readonly var b = ref vertices[j];
        ref readonly var c = ref vertices[k];
        var w = 1 - u - v;
        Vector4 light;
        if (a.Chart >= 0)
        {
            var uv = a.LightUv * w + b.LightUv * u + c.LightUv * v;
            int x = Math.Clamp((int)(uv.X * Width), 0, Width - 1),
                y = Math.Clamp((int)(uv.Y * Height), 0, Height - 1);
            light = BakedLight.Unpack(_texels[y * Width + x]);
        }
        else
            light = _cornerLight[i] * w + _cornerLight[j] * u + _cornerLight[k] * v;
        var normal = (a.Normal * w + b.Normal * u + c.Normal * v).Unit();
        var arriving =
            new Vector3(light.X, light.Y, light.Z) + _light.Sun * (light.W * MathF.Max(0, -Vector3.Dot(normal, _light.SunDirection)));
        // Lamps are sampled directly, so their bright faces must not count a second time.
        var glow = _glow[i];
        return arriving * a.Tint * (_level.TriangleMaterials[triangle] == Mat.Leaf ? 0.55f : 0.6f)
            + a.Tint * (glow > 0.3f && _light.Lamps.Count > 0 ? 0 : glow * 4);
    }
}
