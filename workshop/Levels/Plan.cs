using Korvanth.Workshop.Buildings;
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels;

/// <summary>
/// The ground plan of a level. The edges of its rectangles divide it into cells, and each cell belongs to a house, an open space or a room.
/// There is a wall between any two neighbours that differ, so a level can't have holes.
/// </summary>
public sealed partial class Plan
{
    public const float Deep = -5;

    private sealed record Cell(House House, Space? Space, int I, int J)
    {
        public bool Outdoors => Space is { Ceiling: 0 };
        public bool Indoors => Space is { Ceiling: > 0 };
    }

    private readonly House _nothing = new() { Height = Deep, Plain = true };
    private readonly float[] _xs;
    private readonly float[] _zs;
    private readonly Cell[,] _cells;
    public readonly Space[] Spaces;
    public readonly House[] Houses;
    public readonly Box2 Field; // the area that contains all places where players walk
    public readonly List<Run> Walls = []; // the walls of streets
    public readonly List<Run> Inner = []; // the walls of rooms
    public readonly List<Run> Upper = []; // the parts of walls that rise above lower roofs

    /// <summary>The height up to which houses stop players and shots, well above the highest street.</summary>
    private readonly float _top;

    public Plan(IEnumerable<PlanPiece> pieces)
    {
        var given = pieces.ToArray();
        foreach (var q in given)
            q.Box = q.Box.In(q.Spot);
        var p = given.SelectMany(q => q is Town t ? t.Houses() : (IEnumerable<PlanPiece>)[q]).ToArray();
        Spaces = [.. p.OfType<Space>()];
        Houses = [.. p.OfType<House>()];
        var open = p.OfType<Space>().Where(s => s is not Sea).Select(s => s.Box).ToArray();
        _top = MathF.Max(7, p.OfType<Street>().Max(s => s.Floor) + 5);
        Field = new(open.Min(b => b.X0), open.Min(b => b.Z0), open.Max(b => b.X1), open.Max(b => b.Z1));
        _xs = [.. p.SelectMany(q => new[] { q.Box.X0, q.Box.X1 }).Distinct().Order()];
        _zs = [.. p.SelectMany(q => new[] { q.Box.Z0, q.Box.Z1 }).Distinct().Order()];
        _cells = new Cell[_xs.Length - 1, _zs.Length - 1];
        for (int i = 0; i < _cells.GetLength(0); i++)
        for (int j = 0; j < _cells.GetLength(1); j++)
        {
            House? h = null;
            Space? s = null;
            foreach (var q in p)
                if (q.Box.Holds((_xs[i] + _xs[i + 1]) / 2, (_zs[j] + _zs[j + 1]) / 2))
                    (h, s) = q is House n ? (n, null) : (h, (Space)q);
            _cells[i, j] = new(h ?? _nothing, s, i, j);
        }
        foreach (var d in p.OfType<Door>())
            d.NorthSouth = SpaceAt(d.Box.Centre.X, d.Box.Z1 + .05f) != null && SpaceAt(d.Box.Centre.X, d.Box.Z0 - .05f) != null;
        foreach (char side in "NESW")
            Faces(side);
    }

    private Cell? At(float x, float z)
    {
        int i = Array.BinarySearch(_xs, x),
            j = Array.BinarySearch(_zs, z);
        i = i >= 0 ? i : ~i - 1;
        j = j >= 0 ? j : ~j - 1;
        return i < 0 || j < 0 || i >= _cells.GetLength(0) || j >= _cells.GetLength(1) ? null : _cells[i, j];
    }

    public Space? SpaceAt(float x, float z) => At(x, z)?.Space;

    public House? HouseAt(float x, float z) => At(x, z) is { } c && c.House != _nothing ? c.House : null;

    /// <summary>Whether no open space cuts into the house, and no other house covers a part of it.</summary>
    public bool IsWhole(House house) =>
        _cells
            .Cast<Cell>()
            .Where(c => house.Box.Holds((_xs[c.I] + _xs[c.I + 1]) / 2, (_zs[c.J] + _zs[c.J + 1]) / 2))
            .All(c => c.House == house && !c.Outdoors);

    public float FloorAt(float x, float z) => At(x, z)?.Space?.FloorAt(x, z) ?? 0;

    /// <summary>Finds all walls that face one direction, and joins neighbouring ones.</summary>
    private void Faces(char side)
    {
        bool across = side is 'N' or 'S';
        int step = side is 'N' or 'W' ? 1 : -1,
            nx = _cells.GetLength(0),
            nz = _cells.GetLength(1),
            lines = across ? nz : nx,
            along = across ? nx : nz;
        int di = side == 'E' ? 1
            : side == 'W' ? -1
            : 0,
            dj = side == 'N' ? 1
            : side == 'S' ? -1
            : 0;
        for (int line = 0; line < lines; line++)
        {
            Run? street = null,
                room = null,
                roof = null;
            for (int k = 0; k < along; k++)
            {
                int q = step > 0 ? k : along - 1 - k,
                    i = across ? q : line,
                    j = across ? line : q;
                if (i + di < 0 || i + di >= nx || j + dj < 0 || j + dj >= nz)
                    continue;
                var p = _cells[i, j];
                var o = _cells[i + di, j + dj];
                float a = across ? (step > 0 ? _xs[i] : _xs[i + 1]) : (step > 0 ? _zs[j] : _zs[j + 1]),
                    b = across ? (step > 0 ? _xs[i + 1] : _xs[i]) : (step > 0 ? _zs[j + 1] : _zs[j]),
                    c = side == 'N' ? _zs[j + 1]
                    : side == 'S' ? _zs[j]
                    : side == 'E' ? _xs[i + 1]
                    : _xs[i];
                Vector2 W(float t) => across ? new(t, c) : new(c, t);
                float yaw =
                    side == 'N' ? 0
                    : side == 'E' ? 90
                    : side == 'S' ? 180
                    : -90;
                float Floor(Space s, float t) => s.FloorAt(W(t).X, W(t).Y);

                // the wall of a street
                if (p.Outdoors && !o.Outdoors)
                {
                    if (street == null || street.House != o.House && !(o.Indoors && o.Space is Door))
                        Close(ref street, Walls);
                    street ??= Begin(a, o.House, p.Space);
                    Grow(street, a, b, p.Space!, o, o.House.Height);
                }
                else
                    Close(ref street, Walls);
                // the wall of a room
                if (p.Indoors && !o.Outdoors && o.Space != p.Space)
                {
                    if (room == null || room.Before != p.Space)
                        Close(ref room, Inner);
                    room ??= Begin(a, o.House, p.Space);
                    Grow(room, a, b, p.Space!, o, Math.Max(Floor(p.Space!, a), Floor(p.Space!, b)) + Clear(p.Space!));
                }
                else
                    Close(ref room, Inner);
                // a higher house behind a lower roof
                if (!p.Outdoors && !o.Outdoors && o.House.Height > p.House.Height + .05f)
                {
                    if (roof == null || roof.House != o.House || MathF.Abs(roof.Frame.M42 - p.House.Height) > .01f)
                        Close(ref roof, Upper);
                    roof ??= Begin(a, o.House, null);
                    roof.Frame.M42 = p.House.Height;
                    roof.Height = o.House.Height - p.House.Height;
                    roof.Length = MathF.Abs(b - Start(roof));
                }
                else
                    Close(ref roof, Upper);

                Run Begin(float t, House h, Space? before) =>
                    new()
                    {
                        Frame = Place.At(W(t).X, 99, W(t).Y, yaw),
                        Height = -99,
                        House = h,
                        Before = before,
                    };
                float Start(Run r) => across ? r.Frame.M41 : r.Frame.M43;
                void Grow(Run r, float a, float b, Space before, Cell o, float top)
                {
                    float x0 = MathF.Abs(a - Start(r)),
                        x1 = MathF.Abs(b - Start(r));
                    r.Frame.M42 = Math.Min(r.Frame.M42, Math.Min(Floor(before, a), Floor(before, b)));
                    r.Length = x1;
                    r.Joints.Add(x0);
                    r.Height = Math.Max(r.Height, top);
                    var ground = r.Floor;
                    float fa = Floor(before, a),
                        fb = Floor(before, b);
                    r.Floor = x => x < x0 ? ground(x) : float.Lerp(fa, fb, Math.Clamp((x - x0) / Math.Max(.01f, x1 - x0), 0, 1));
                    if (!o.Indoors)
                        return;
                    float f = Math.Min(Floor(o.Space!, a), Floor(o.Space!, b));
                    var h = new Hole(x0, f, x1 - x0, o.Space!.Ceiling, o.Space is Door { Arch: true }, -1);
                    if (r.Openings.Count > 0 && r.Openings[^1] is var l && MathF.Abs(l.X + l.W - x0) < .01f && l.Y == h.Y && l.H == h.H)
                        r.Openings[^1] = l with { W = l.W + h.W };
                    else
                        r.Openings.Add(h);
                }
            }
            Close(ref street, Walls);
            Close(ref room, Inner);
            Close(ref roof, Upper);
        }

        static void Close(ref Run? r, List<Run> to)
        {
            if (r == null)
                return;
            float low = r.Frame.M42;
            var floor = r.Floor;
            if (r.Before != null)
            {
                r.Height -= low;
                r.Floor = x => floor(x) - low;
                for (int i = 0; i < r.Openings.Count; i++)
                    r.Openings[i] = r.Openings[i] with { Y = r.Openings[i].Y - low };
            }
            if (r.Length > .01f && r.Height > .01f)
                to.Add(r);
            r = null;
        }
    }

    /// <summary>The height of the straight part of a room's walls. The top of an arch is round.</summary>
    private static float Clear(Space s) => s is Door { Arch: true } d ? d.Ceiling - d.Span / 2 : s.Ceiling;
}
