using Korvanth.Workshop.Buildings;
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels;

/// <summary>The floors, ceilings, stairs and roofs of the plan, and their collisions.</summary>
public sealed partial class Plan
{
    public void Ground(Solid s)
    {
        int nx = _cells.GetLength(0),
            nz = _cells.GetLength(1);
        foreach (var g in _cells.Cast<Cell>().Where(c => c.Space != null).GroupBy(c => c.Space!))
        {
            var a = g.Key;
            Pave(s, a.Paving);
            if (a is Stairs st)
                Steps(s, st);
            else
            {
                s.Density =
                    a is Sea ? .15f
                    : a.Ceiling > 0 ? 1
                    : 1.15f;
                s.BeginFace(new(0, a.Floor, 0), Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY);
                foreach (var r in Strips(g))
                    s.Poly(
                        Vector3.UnitY,
                        new(r.X0, a.Floor, r.Z0),
                        new(r.X1, a.Floor, r.Z0),
                        new(r.X1, a.Floor, r.Z1),
                        new(r.X0, a.Floor, r.Z1)
                    );
                if (a is Sea)
                    Foam(s, g);
                s.EndFace();
                s.Density = 1;
            }
            if (a is Sea)
                OpenSea(s, a);
            if (a.Ceiling > 0 && a is not Door { Arch: true })
            {
                s.Paint(Mat.Plaster, "#EBDCC0");
                s.Density = .6f;
                foreach (var r in Strips(g))
                {
                    Vector3 Corner(float x, float z) => new(x, a.FloorAt(x, z) + a.Ceiling, z);
                    Vector3 first = Corner(r.X0, r.Z0),
                        east = Corner(r.X1, r.Z0),
                        north = Corner(r.X0, r.Z1);
                    // The ceiling above stairs slopes, and the light map needs its normal.
                    s.Poly(Vector3.Cross(east - first, north - first).Unit(), first, east, Corner(r.X1, r.Z1), north);
                }
                s.Density = 1;
            }
        }
        // flat roofs are only visible from above
        s.Density = .12f;
        s.Paint(Mat.Roof, "#C9906A");
        foreach (var g in _cells.Cast<Cell>().Where(c => !c.Outdoors && c.House != _nothing).GroupBy(c => c.House))
        foreach (var r in Strips(g))
            if (!g.Key.Timber)
                s.Poly(
                    Vector3.UnitY,
                    new(r.X0, g.Key.Height, r.Z0),
                    new(r.X1, g.Key.Height, r.Z0),
                    new(r.X1, g.Key.Height, r.Z1),
                    new(r.X0, g.Key.Height, r.Z1)
                );
        s.Density = 1;
        // where a floor meets a higher one
        for (int i = 0; i < nx; i++)
        for (int j = 0; j < nz; j++)
        {
            Riser(i, j, 1, 0);
            Riser(i, j, -1, 0);
            Riser(i, j, 0, 1);
            Riser(i, j, 0, -1);
        }
        void Riser(int i, int j, int di, int dj)
        {
            const float lap = Masonry.Lap / 2;
            int k = i + di,
                l = j + dj;
            if (k < 0 || l < 0 || k >= nx || l >= nz || _cells[i, j].Space is not { } p || _cells[k, l].Space is not { } q || p == q)
                return;
            float x0 = di == 0 ? _xs[i]
                : di > 0 ? _xs[i + 1]
                : _xs[i],
                x1 = di == 0 ? _xs[i + 1] : x0,
                z0 = dj == 0 ? _zs[j]
                : dj > 0 ? _zs[j + 1]
                : _zs[j],
                z1 = dj == 0 ? _zs[j + 1] : z0;
            float p0 = p.FloorAt(x0, z0),
                p1 = p.FloorAt(x1, z1),
                q0 = q.FloorAt(x0, z0),
                q1 = q.FloorAt(x1, z1);
            if (q0 < p0 + .01f && q1 < p1 + .01f)
                return;
            // boards around the pools of brine
            if (p.Paving == Paving.Brine)
                s.Paint(Mat.Wood, "#8A6242");
            else
                s.Paint(Mat.Stone, "#D2B88F");
            // Below a door, the stones stand in front of the wall.
            if (!_cells[k, l].Outdoors)
                (x0, x1, z0, z1) = (x0 - di * lap, x1 - di * lap, z0 - dj * lap, z1 - dj * lap);
            s.Poly(
                new(-di, 0, -dj),
                new(x0, Math.Min(p0, q0), z0),
                new(x1, Math.Min(p1, q1), z1),
                new(x1, Math.Max(q1, Math.Min(p1, q1) + .001f), z1),
                new(x0, Math.Max(q0, Math.Min(p0, q0) + .001f), z0)
            );
        }
    }

    private static void Pave(Solid s, Paving paving)
    {
        var (m, c, g) = paving switch
        {
            Paving.Slabs => (Mat.Paving, "#DDC29B", 0f),
            Paving.Stone => (Mat.Stone, "#DCC8A6", 0f),
            Paving.Tiles => (Mat.Paving, "#D9A583", .1f),
            Paving.Wood => (Mat.Wood, "#B08A5E", 0f),
            Paving.Water => (Mat.Water, "#3E93A6", 0f),
            Paving.Brine => (Mat.Water, "#C98B80", 0f),
            Paving.Grass => (Mat.Plain, "#93A362", 0f),
            Paving.Sand => (Mat.Plaster, "#E0C08E", 0f),
            Paving.Salt => (Mat.Plaster, "#AD9E88", .1f),
            Paving.Snow => (Mat.Plaster, Snowfall.Paint, 0f),
            Paving.Ice => (Mat.Plain, "#6FA5C2", .9f),
            _ => throw new ArgumentOutOfRangeException(nameof(paving), paving, null),
        };
        s.Paint(m, c, g);
    }

    /// <summary>The water is white where it touches stone, and less so a metre away.</summary>
    private void Foam(Solid s, IEnumerable<Cell> water)
    {
        const float wide = 1.3f,
            above = .02f;
        foreach (var c in water)
        foreach (var (di, dj) in new[] { (1, 0), (-1, 0), (0, 1), (0, -1) })
        {
            int i = c.I + di,
                j = c.J + dj;
            if (i < 0 || j < 0 || i >= _cells.GetLength(0) || j >= _cells.GetLength(1) || _cells[i, j].Space == c.Space)
                continue;
            float x = di > 0 ? _xs[c.I + 1] : _xs[c.I],
                z = dj > 0 ? _zs[c.J + 1] : _zs[c.J],
                y = c.Space!.Floor + above;
            Vector3 a = new(x, y, z),
                b = di == 0 ? a with { X = _xs[c.I + 1] } : a with { Z = _zs[c.J + 1] },
                out1 = new(-di * wide, 0, -dj * wide);
            s.Poly(Vector3.UnitY, a, b, b + out1, a + out1);
            foreach (int corner in new[] { 4, 3 })
                s.Vertices[^corner] = s.Vertices[^corner] with { Gloss = 1 };
        }
    }

    /// <summary>If the sea reaches the edge of the plan, it continues until the haze hides it.</summary>
    private void OpenSea(Solid s, Space sea)
    {
        const float far = 800;
        var b = sea.Box;
        bool west = b.X0 <= _xs[0],
            east = b.X1 >= _xs[^1],
            north = b.Z1 >= _zs[^1];
        var hasCharts = s.UseCharts;
        s.UseCharts = false;
        if (west)
            Sheet(b.X0 - far, b.Z0, b.X0, b.Z1);
        if (east)
            Sheet(b.X1, b.Z0, b.X1 + far, b.Z1);
        if (north)
            Sheet(west ? b.X0 - far : b.X0, b.Z1, east ? b.X1 + far : b.X1, b.Z1 + far);
        s.UseCharts = hasCharts;

        void Sheet(float x0, float z0, float x1, float z1) =>
            s.Poly(Vector3.UnitY, new(x0, sea.Floor, z0), new(x1, sea.Floor, z0), new(x1, sea.Floor, z1), new(x0, sea.Floor, z1));
    }

    private static Substance Feel(Paving paving) =>
        paving switch
        {
            Paving.Wood => Substance.Wood,
            Paving.Tiles => Substance.Tile,
            Paving.Grass or Paving.Water or Paving.Brine or Paving.Sand or Paving.Salt or Paving.Snow => Substance.Ground,
            Paving.Ice => Substance.Tile,
            _ => Substance.Concrete,
        };

    private void Steps(Solid s, Stairs st)
    {
        int n = Stairs.StepsIn(st.Rise);
        float yaw = st.Climb switch
        {
            'N' => 0,
            'E' => 90,
            'S' => 180,
            _ => -90,
        };
        bool ns = st.Climb is 'N' or 'S';
        float w = ns ? st.Box.Width : st.Box.Depth,
            l = ns ? st.Box.Depth : st.Box.Width,
            tread = l / n;
        s.Push(Place.At(st.Box.Centre.X, st.Floor, st.Box.Centre.Y, yaw));
        for (int i = 0; i < n; i++)
        {
            float z = -l / 2 + (i + .5f) * tread,
                y = st.Rise * (i + 1) / n;
            // The last step reaches below the floor behind it. Its bevelled edge would leave a bright gap there.
            var overlap = i == n - 1 ? .018f : 0;
            s.Box(0, y / 2 - .1f, z + overlap / 2, w, y + .2f, tread + overlap, .018f, "BFRL");
        }
        s.Pop();
    }

    /// <summary>The houses seen from above, as rectangles.</summary>
    public IEnumerable<(House House, Box2 Top)> Tops() =>
        _cells
            .Cast<Cell>()
            .Where(c => !c.Outdoors && c.House != _nothing)
            .GroupBy(c => c.House)
            .SelectMany(house => Strips(house).Select(top => (house.Key, top)));

    /// <summary>Joins cells to few rectangles: first along x, then equal ones along z.</summary>
    private IEnumerable<Box2> Strips(IEnumerable<Cell> some)
    {
        var left = some.Select(c => (c.I, c.J)).ToHashSet();
        foreach (var (i, j) in left.OrderBy(c => c.J).ThenBy(c => c.I).ToArray())
        {
            if (!left.Contains((i, j)))
                continue;
            int i1 = i,
                j1 = j;
            while (left.Contains((i1 + 1, j)))
                i1++;
            while (Enumerable.Range(i, i1 - i + 1).All(k => left.Contains((k, j1 + 1))))
                j1++;
            for (int a = i; a <= i1; a++)
            for (int b = j; b <= j1; b++)
                left.Remove((a, b));
            yield return new(_xs[i], _zs[j], _xs[i1 + 1], _zs[j1 + 1]);
        }
    }

    public IEnumerable<Shape> Shapes()
    {
        static Shape Block(Box2 b, float lo, float hi, Substance f, Stops stops = Stops.All) =>
            new(Place.At(b.Centre.X, lo, b.Centre.Y), new(b.Width, hi - lo, b.Depth), f, stops);
        var all = _cells.Cast<Cell>().ToArray();
        foreach (var b in Strips(all.Where(c => c.Space == null && c.House != _nothing)))
            yield return Block(b, Deep, _top, Substance.Plaster);
        foreach (var g in all.Where(c => c.Space != null).GroupBy(c => c.Space!))
        {
            var a = g.Key;
            if (a is Stairs st)
            {
                float yaw = st.Climb switch
                {
                    'N' => 0,
                    'E' => 90,
                    'S' => 180,
                    _ => -90,
                };
                bool ns = st.Climb is 'N' or 'S';
                yield return new(
                    Place.At(st.Box.Centre.X, Deep, st.Box.Centre.Y, yaw),
                    new(ns ? st.Box.Width : st.Box.Depth, st.Floor - Deep, ns ? st.Box.Depth : st.Box.Width),
                    Substance.Concrete,
                    Rise: st.Rise
                );
            }
            else
                foreach (var b in Strips(g))
                    yield return Block(b, Deep, a.Floor, Feel(a.Paving));
            // the wall beside the curve of an arch, in eight steps
            if (a is Door { Arch: true } d)
                for (int i = 0; i < 8; i++)
                {
                    float r = d.Span / 2,
                        w = r / 4,
                        x = -r + (i + .5f) * w,
                        y = d.Floor + d.Ceiling - r + MathF.Sqrt(r * r - x * x);
                    yield return new(
                        Place.At(x, 0, 0) * Place.At(d.Box.Centre.X, y, d.Box.Centre.Y, d.NorthSouth ? 0 : 90),
                        new(w, d.Floor + d.Ceiling - y + .01f, d.NorthSouth ? d.Box.Depth : d.Box.Width),
                        Substance.Plaster,
                        Stops.Shots | Stops.Looks
                    );
                }
            if (a.Ceiling > 0)
                foreach (var b in Strips(g))
                {
                    float y = Math.Max(a.FloorAt(b.X0, b.Z0), a.FloorAt(b.X1, b.Z1)) + a.Ceiling;
                    if (y < _top)
                        yield return Block(b, y, _top, Substance.Plaster);
                }
        }
    }

    /// <summary>The solid parts of the plan as few large boxes. The renderer and bots use them to find out what is hidden.</summary>
    public IEnumerable<Box2> Masses() =>
        Strips(_cells.Cast<Cell>().Where(c => c.Space == null && c.House != _nothing)).Where(b => Math.Min(b.Width, b.Depth) > .8f);
}
