/*
 * Builds one wall of a house towards a street on a Solid. The constructor takes the openings of
 * the run and then picks doors and windows for the space that is left; after that the list of
 * holes no longer changes. Draw cuts the wall along these holes and adds trims, plinth, fillings,
 * awnings and wear, while Awnings returns the matching collisions. Both roll the same noise from
 * the seed and a hole's index, so they agree in whichever order they are called. In the wall's
 * coordinates x runs along it, y up, and the street is at negative z.
 */
using Korvanth.Workshop.Buildings;
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels;

/// <summary>
/// Decorates the wall of a house towards a street with windows, doors, frames and wear. The choice is random, but always the same for the
/// same place.
/// </summary>
public sealed class StreetWall
{
    /// <summary>
    /// Ways are the openings that the run brings along, and Choose picks the other kinds. Ways and
    /// doors can break the plinth and get a lamp; ground floor windows and doors can get an awning.
    /// </summary>
    private enum Kind
    {
        Way,
        Window,
        Door,
        Upper,
    }

    private const float Storey = 3.6f;
    private const float Bay = 3.7f;
    private const float AwningDepth = 1.1f;
    private const float AwningDrop = .42f;

    private readonly Solid _s;
    private readonly Run _run;
    private readonly House _house;
    private readonly int _seed;
    private readonly float _length;
    private readonly float _height;
    private readonly bool _plain;
    private readonly List<(Hole hole, Kind kind)> _holes = [];

    /// <summary>The share of windows with a light behind them.</summary>
    public float LitWindows { get; init; }

    public StreetWall(Solid s, Run run)
    {
        _s = s;
        _run = run;
        _house = run.House;
        // The position is part of the seed, so that walls of the same house differ. The result can
        // be negative.
        _seed = _house.Seed + (int)(run.Frame.M41 * 7 + run.Frame.M43 * 13);
        _length = run.Length;
        _height = run.Height;
        _plain = _house.Plain || _height < 3.4f || _length < 1.6f;
        // These come first because Choose tests each candidate against the holes already listed.
        // The index of a hole also feeds its lot, so a different order changes the look.
        _holes.AddRange(run.Openings.Select(o => (o, Kind.Way)));
        if (!_plain)
            Choose();
    }

    /// <summary>The collisions of awnings. They stop players who jump below, so that they can't look through the cloth.</summary>
    public IEnumerable<Shape> Awnings()
    {
        const float high = AwningDrop + Masonry.AwningFringe;
        for (int i = 0; i < _holes.Count; i++)
            if (HasAwning(i))
            {
                var h = _holes[i].hole;
                // A shape's origin is at the middle of its base. The box therefore starts one
                // fringe below the top of the hole and ends AwningDrop above it.
                var at = Place.At(h.X + h.W / 2, h.Y + h.H + AwningDrop - high, -AwningDepth / 2);
                yield return new(at * _run.Frame, new(h.W + .8f, high, AwningDepth), Substance.ThinWood, Stops.People);
            }
    }

    /// <summary>Draws the wall. Adds the positions of its lamps to the list.</summary>
    public void Draw(List<Vector3> lanterns)
    {
        _s.Push(_run.Frame);
        _s.Paint(Mat.Plaster, _house.Paint);
        _s.Density = .85f;
        Masonry.Wall(_s, _length, _height, .4f, [.. _holes.Select(h => h.hole)]);
        _s.Density = 1;
        Top();
        Trims();
        Plinth();
        for (int i = 0; i < _holes.Count; i++)
        {
            Fill(_holes[i].hole, _holes[i].kind, Lot(i), HasAwning(i), lanterns);
            if (HasAwning(i))
                Awning(_holes[i].hole, Lot(i));
        }
        if (!_plain)
            Wear();
        _s.Pop();
    }

    /// <summary>
    /// Tells whether a rectangle keeps .25 m from both ends of the wall, .55 m beside and .35 m
    /// above or below other holes, and .7 m and .1 m from the kept areas.
    /// </summary>
    private bool Free(float x, float y, float w, float h) =>
        x > .25f
        && x + w < _length - .25f
        && !_holes.Any(o => Near(o.hole, x, y, w, h, .55f, .35f))
        && !_run.Kept.Any(o => Near(o, x, y, w, h, .7f, .1f));

    private static bool Near(Hole o, float x, float y, float w, float h, float beside, float above) =>
        x < o.X + o.W + beside && x + w > o.X - beside && y < o.Y + o.H + above && y + h > o.Y - above;

    /// <summary>Chooses a door or a window for each part of the ground floor, and windows above.</summary>
    private void Choose()
    {
        // A wall of 10 m gives round(2.7) = 3 parts with middles at 1.67, 5 and 8.33 m.
        // TimberFrame.Beams counts its bays by the same formula, which keeps its posts between the
        // windows.
        int n = Math.Max(1, (int)MathF.Round(_length / Bay));
        for (int i = 0; i < n; i++)
        {
            float x = (i + .5f) * _length / n,
                left = _run.Floor(x - .7f),
                right = _run.Floor(x + .7f),
                floor = MathF.Max(left, right),
                lot = Noise.Rnd(i, _seed, 1);
            // A door needs level ground. If the floor differs by 5 cm or more, a lot below .24
            // falls through to a window. Lots from .86 leave the part blank.
            if (lot < .24f && MathF.Abs(left - right) < .05f)
                Add(new(x - .7f, floor, 1.4f, 2.45f, false, .25f), Kind.Door);
            else if (lot < .86f)
                Add(new(x - .7f, floor + .95f, 1.4f, 1.5f, false, .2f), Kind.Window);
            // A wall of 6.4 m has room for one row, at 4.25 m, and one of 9.6 m for a second at
            // 7.45 m. The roll with 8 leaves out i, so it is the same for the whole wall.
            for (float y = Storey + .65f; y + 2.1f < _height; y += 3.2f)
                if (Noise.Rnd(i, _seed, (int)y) < .9f)
                    Add(new(x - .6f, y, 1.2f, 1.55f, Noise.Rnd(_seed, 8) > .75f, .2f), Kind.Upper);
        }
        void Add(Hole h, Kind kind)
        {
            if (Free(h.X, h.Y, h.W, h.H))
                _holes.Add((h, kind));
        }
    }

    private void Top()
    {
        if (_house.Timber && !_house.Plain && _height > 3.4f)
        {
            TimberFrame.Beams(_s, _length, _height, Storey, Bay, _holes.Select(h => h.hole).Concat(_run.Kept).ToArray());
            return;
        }
        if (_height > 3.4f)
            Masonry.Cornice(_s, 0, _length, _height - .05f);
        else
        {
            _s.Paint(Mat.Plain, TownPaint.Trim);
            _s.Box(_length / 2, _height + .03f, .1f, _length, .1f, .36f, .02f, "B");
        }
        if (!_house.Merlons)
            return;
        _s.Paint(Mat.Plaster, _house.Paint);
        for (float x = .8f; x < _length - .5f; x += 2)
            _s.Box(x, _height + .42f, .3f, 1.1f, .72f, .5f, .05f, "B");
    }

    private void Trims()
    {
        if (_house.Timber)
            return;
        _s.Paint(Mat.Plain, TownPaint.Trim);
        if (_height > 5.6f && !_house.Plain)
        {
            float x = -Masonry.Lap;
            var end = new Hole(_length + Masonry.Lap, 0, 0, 0);
            // Above a floor at 0, chosen windows end at 2.45 m and upper ones start at 4.25 m, so
            // only the run's openings can cut this band. The empty hole at the end closes the last
            // piece.
            foreach (var o in _run.Openings.Where(o => o.Y + o.H > Storey - .3f).OrderBy(o => o.X).Append(end))
            {
                if (o.X - x > .3f)
                    _s.Box((x + o.X) / 2, Storey, -.03f, o.X - x, .15f, .12f, .02f, "F");
                x = o.X + o.W;
            }
            if (_length > 7 && Noise.Rnd(_seed, 3) > .5f)
                Masonry.Quoins(_s, 0, _height - .2f, 1);
        }
        // A strip between two houses explains the change of colour.
        if (_length > 1.5f && _height > 3.4f && !_run.Openings.Any(o => o.X < .2f))
            _s.Box(.1f - Masonry.Lap, _height / 2, -.012f, .2f, _height, .06f, 0, "FTB");
    }

    /// <summary>A row of stones along the ground, with gaps at the doors.</summary>
    private void Plinth()
    {
        if (_length < 1.5f || _height < 3)
            return;
        _s.Paint(Mat.Stone, "#D6BC92");
        // Longer than the strips above it.
        const float lap = Masonry.Lap * 2;
        float x = -lap;
        var ways = _holes.Where(h => h.kind is Kind.Way or Kind.Door && h.hole.Y < _run.Floor(h.hole.X) + .5f).Select(h => h.hole);
        foreach (var way in ways.OrderBy(o => o.X).Append(new(_length, 0, 0, 0)))
        {
            // The filter is evaluated lazily and sees x move. After a cut at 2 m, a joint at 2.2 m
            // is skipped, which avoids slivers. Joints behind x are dropped too, so the slopes
            // must come in order of From.
            foreach (
                float to in _run
                    .Ground.Select(slope => slope.From)
                    .Where(joint => joint > x + .3f && joint < way.X - .3f)
                    .Append(way.X + lap)
            )
            {
                // The higher end sets the height of a stone, so that it reaches at least .62 m
                // above the floor at both ends.
                float y = MathF.Max(_run.Floor(x + .02f), _run.Floor(to - .02f)) + .62f;
                if (to - x > .3f)
                    _s.Box((x + to) / 2, y / 2, -.015f, to - x, y, .08f, .015f, "FB");
                x = to;
            }
            x = way.X + way.W - lap;
        }
    }

    private void Fill(Hole h, Kind kind, int lot, bool isCovered, List<Vector3> lanterns)
    {
        bool walk = kind is Kind.Way or Kind.Door;
        _s.Paint(Mat.Plain, TownPaint.Trim);
        if (kind != Kind.Way)
            Masonry.Surround(_s, h, kind == Kind.Door ? .2f : .11f, .05f, !walk, isSlight: !walk);
        else if (h.W < 5 && h.Y < 3 && h.W < _length - .3f)
            Masonry.Surround(_s, h, .28f, .08f);
        if (kind == Kind.Door)
        {
            _s.Paint(Mat.Stone, "#CDB795");
            _s.Box(h.X + h.W / 2, h.Y + .01f, .1f, h.W + .1f, .07f, .36f, .012f, "FB");
            Openings.Door(_s, h, Noise.Rnd(lot, 1) > .5f ? _house.Trim : TownPaint.Brown);
        }
        else if (kind != Kind.Way)
        {
            var isLit = Noise.Rnd(lot, 9) < LitWindows;
            var shutter = kind == Kind.Window && Noise.Rnd(lot, 2) > .6f ? null : _house.Trim.Code;
            Openings.Window(_s, h, shutter, lot, isCovered, isLit);
            if (isLit && kind == Kind.Window)
                lanterns.Add(new Vector3(h.X + h.W / 2, h.Y + h.H * .4f, -.7f).Point(_s.Matrix));
        }
        // The lamp hangs .45 m to the left of the hole, so this limit leaves more than .25 m to
        // the end of the wall.
        if (walk && h.X > .7f && h.W < 5)
        {
            Masonry.Lamp(_s, h.X - .45f, h.Y + 2.9f);
            lanterns.Add(new Vector3(h.X - .45f, h.Y + 2.86f, -.28f).Point(_s.Matrix));
        }
    }

    private int Lot(int hole) => _seed + hole * 17;

    /// <summary>
    /// The cloth is .4 m wider than the hole on each side, hence the margin of .5 m.
    /// </summary>
    private bool HasAwning(int hole)
    {
        var (h, kind) = _holes[hole];
        return kind is Kind.Window or Kind.Door && Noise.Rnd(Lot(hole), 3) > .72f && h.X > .5f && h.X + h.W < _length - .5f && _height > 4;
    }

    private void Awning(Hole h, int lot)
    {
        TownPaint[] cloth = [TownPaint.Coral, TownPaint.Teal, TownPaint.Yellow];
        _s.Push(Place.At(h.X - .4f, h.Y + h.H + AwningDrop, 0));
        // The remainder of a negative lot is not positive, such as -5 % 3 = -2. Math.Max then
        // selects the first colour.
        Masonry.Awning(_s, h.W + .8f, AwningDepth, AwningDrop, cloth[Math.Max(0, lot % 3)], "#F6EAD3");
        _s.Pop();
    }

    /// <summary>Bare brick, an air conditioner, a pipe, rain marks or a poster between the windows.</summary>
    private void Wear()
    {
        for (float x = Bay / 2; x < _length - 1; x += Bay)
        {
            float lot = Noise.Rnd((int)(x * 10), _seed, 5),
                y = 1.4f + 3.5f * Noise.Rnd((int)x, _seed, 6);
            if (!Free(x - .5f, y - .5f, 1, 1))
                continue;
            // A choice whose other condition fails passes on to the next one. A lot of .55 at y =
            // 2 is too low for a cooler, so it becomes a pipe if the whole column is free, else a
            // rain mark on a wall above 6 m, else perhaps a poster.
            if (lot < .5f)
                Masonry.Bare(_s, x, y, 1.3f, 1.1f, (int)(lot * 4) % 2);
            else if (lot < .62f && y > 2.9f && !_house.Timber)
                Masonry.Cooler(_s, x, y);
            else if (lot < .76f && Free(x - .1f, .1f, .2f, _height - .4f))
                Masonry.Pipe(_s, x, _height - .25f, "#C4A27C");
            else if (lot < .86f && _height > 6)
                Signs.Paint(_s, Signs.Leak, x, _height - 1.3f, .7f, 1.7f);
            else if (Free(x - .3f, _run.Floor(x) + 1.3f, .6f, .9f))
                Signs.Paint(_s, lot > .93f ? Signs.Poster1 : Signs.Poster2, x, 1.75f + _run.Floor(x), .5f, .7f);
        }
    }
}
