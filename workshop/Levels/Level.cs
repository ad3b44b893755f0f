using System.Xml.Linq;
using Korvanth.Engine.Lighting;
using Korvanth.Workshop.Buildings;
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels;

/// <summary>A level, read from its text, and everything that is computed from it. The game loads it like a scene, by its name.</summary>
public sealed class Level : DataAsset, IConstantAsset, IReadsElement, IWritesScene
{
    private Sky? _sky;
    private string _text = "";

    public List<Piece> Pieces { get; private set; } = [];

    /// <summary>The lamps on the walls of streets. They are on at night.</summary>
    public readonly List<Vector3> Lanterns = [];

    private readonly Lazy<Plan> _plan;
    private volatile Shape[]? _shapes;

    /// <summary>Several clients use the level at once. Drawing it changes its walls and lanterns.</summary>
    private readonly Lock _making = new();

    public Level() => _plan = new(() => new Plan(Pieces.OfType<PlanPiece>()));

    public Plan Plan => _plan.Value;

    public IEnumerable<T> All<T>() => Pieces.OfType<T>();

    /// <summary>All doors and stairs that lead to the open space around a site.</summary>
    public IEnumerable<Space> WaysInto(Site site)
    {
        var yard = Plan.SpaceAt(site.Area.Centre.X, site.Area.Centre.Y)!;
        return All<Space>().Where(s => (s.Ceiling > 0 || s is Stairs) && s.Touches(yard));
    }

    /// <summary>The position and rotation of a piece, on the floor below it.</summary>
    public Matrix4x4 Ground(Piece p)
    {
        var m = p.Spot;
        m.M42 += Plan.FloorAt(m.M41, m.M43);
        return m;
    }

    public Shape[] Shapes => _shapes ?? MakeShapes();

    private Shape[] MakeShapes()
    {
        lock (_making)
            return _shapes ??= [
                .. Plan.Shapes(),
                .. StreetWalls(new Solid()).SelectMany(w => w.Awnings()),
                .. Pieces.Where(p => p is not PlanPiece).SelectMany(p => p.Shapes().Select(s => s with { At = s.At * Ground(p) })),
            ];
    }

    public void Read(XElement element, ContentReader reader)
    {
        foreach (var attribute in element.Attributes())
            if (attribute.Name.LocalName == "Sky")
                _sky = (Sky?)reader.Value(attribute, typeof(Sky), attribute.Value, "Level.Sky");
            else if (attribute.Name.LocalName != "Name")
                reader.Wrong(attribute, $"a level has no \"{attribute.Name}\", only Name and Sky");
        Pieces = LevelText.Read(element, reader);
        _text = element.ToString();
    }

    /// <summary>Changes whenever the level looks different: if its text, its sky or the code that builds it has changed.</summary>
    public string PictureKey => ContentKey.Of(_text + Json.Write(Surroundings));

    /// <summary>Whether the street lamps are on.</summary>
    public bool IsNight => _sky is { HasLanterns: true };

    private bool HasSnow => _sky is { HasSnow: true };

    public Surroundings Surroundings => _sky == null ? new() : _sky.Light;

    public XElement WriteScene() => new LevelScene(this).Write();

    /// <summary>Builds the visible solid and its light. Can be called on any thread.</summary>
    public (Solid Solid, Light Light) Make()
    {
        // Clients without a picture, such as bots, only wait for the shapes.
        _ = Shapes;
        lock (_making)
            return (Build(), Light());
    }

    /// <summary>The light of the sun, the sky and the lamps. Call it after <see cref="Build"/>, which finds the lamps.</summary>
    public Light Light()
    {
        var light = new Light(Surroundings);
        foreach (var c in All<CeilingLamp>())
            light.Lamps.Add(new(Ground(c).Translation - new Vector3(0, .1f, 0), new Vector3(1, .80f, .56f) * (c.Power * 5)));
        if (!IsNight)
            return light;
        foreach (var at in Lanterns)
            light.Lamps.Add(new(at, new Vector3(1, .62f, .28f) * 4.2f));
        foreach (var line in All<PaperLanterns>())
        foreach (var at in line.Hung)
            light.Lamps.Add(new((at - new Vector3(0, .3f, 0)).Point(Ground(line)), new Vector3(1, .55f, .24f) * .9f));
        return light;
    }

    public Solid Build()
    {
        var s = new Solid { UseCharts = true };
        s.Vertices.EnsureCapacity(700_000);
        s.Indices.EnsureCapacity(900_000);
        Lanterns.Clear();
        Plan.Ground(s);
        foreach (var wall in StreetWalls(s))
            wall.Draw(Lanterns);
        foreach (var r in Plan.Inner)
            Facades.Inside(s, r);
        foreach (var r in Plan.Upper)
            Facades.Above(s, r);
        foreach (var d in All<Door>().Where(d => d.Arch))
            Facades.Vault(s, d);
        foreach (var p in Pieces.Where(p => p is not PlanPiece))
        {
            s.Push(Ground(p));
            p.Draw(s, this);
            s.Pop();
        }
        Roofs(s);
        new Beyond(s, Plan).Draw();
        if (HasSnow)
            Snowfall.Settle(s);
        return s;
    }

    private IEnumerable<StreetWall> StreetWalls(Solid s)
    {
        foreach (var r in Plan.Walls)
        {
            Matrix4x4.Invert(r.Frame, out var inside);
            r.Kept.Clear();
            foreach (var h in Pieces.Where(p => p is Sign { OnGround: false } or ChapelFront))
                if (
                    h.Spot.Translation with { Y = Ground(h).M42 } is var at
                    && at.Point(inside) is { Z: > -.4f and < .4f } q
                    && q.X > -1
                    && q.X < r.Length + 1
                )
                {
                    var size = h is Sign g ? g.Size : new(8, 16);
                    r.Kept.Add(new(q.X - size.X / 2, q.Y - size.Y / 2, size.X, size.Y));
                }
            yield return new StreetWall(s, r) { LitWindows = _sky == null ? 0 : _sky.LitWindows };
        }
    }

    /// <summary>
    /// Half-timbered houses and houses in the snow have steep roofs. Half of the others have tiled roofs. The rest have flat roofs with
    /// something on them, so that the skyline varies.
    /// </summary>
    private void Roofs(Solid s)
    {
        foreach (var (house, top) in Plan.Tops())
            if (HasSnow)
                Gables.Draw(s, house, top);
            else if (house.Timber)
                TimberFrame.Roof(s, top, house);
        if (HasSnow)
            return;
        int n = 0;
        foreach (var h in Plan.Houses)
            if (!h.Timber && !h.Plain && !h.Merlons && Noise.Rnd(h.Seed, 31) > .45f && Plan.IsWhole(h))
                Tiles(s, h);
            else
                for (int i = 0; i < 6; i++)
                {
                    float x = float.Lerp(h.Box.X0 + 1.4f, h.Box.X1 - 1.4f, Noise.Rnd(i, h.Seed, 21)),
                        z = float.Lerp(h.Box.Z0 + 1.4f, h.Box.Z1 - 1.4f, Noise.Rnd(i, h.Seed, 22));
                    if (!Plan.Field.Holds(x, z, 5))
                        continue;
                    bool solid = true;
                    foreach (var (a, b) in new[] { (-1.3f, -1.3f), (1.3f, -1.3f), (1.3f, 1.3f), (-1.3f, 1.3f) })
                        solid &= Plan.SpaceAt(x + a, z + b) is not { Ceiling: 0 } && Plan.HouseAt(x + a, z + b) == h;
                    if (!solid)
                        continue;
                    s.Push(Place.At(x, h.Height, z, n % 2 * 90));
                    if (h.Timber)
                        TimberFrame.Chimney(s);
                    else
                        new Rooftop { Kind = n++ }.Draw(s, this);
                    s.Pop();
                    break;
                }
    }

    private static void Tiles(Solid s, House h)
    {
        const float eaves = .3f;
        s.Density = .3f;
        s.Paint(Mat.Roof, Noise.Rnd(h.Seed, 32) > .5f ? "#C8744C" : "#B9673F");
        s.Push(Place.At(h.Box.Centre.X, h.Height + .08f, h.Box.Centre.Y));
        Masonry.HippedRoof(s, h.Box.Width + eaves * 2, h.Box.Depth + eaves * 2, 0, MathF.Min(h.Box.Width, h.Box.Depth) * .2f);
        s.Pop();
        s.Density = 1;
    }

    /// <summary>The shapes that stop looks, shots or players, for ray casts.</summary>
    public Rays RaysOf(Stops what)
    {
        var s = new Solid();
        foreach (var h in Shapes.Where(h => (h.Stops & what) != 0))
            h.Into(s);
        return new Rays(s.Vertices, s.Indices);
    }
}
