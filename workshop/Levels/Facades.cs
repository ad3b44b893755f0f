using Korvanth.Workshop.Buildings;
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels;

/// <summary>
/// Decorates the walls of rooms and those above roofs, and builds the tops of arches. <see cref="StreetWall"/> decorates the walls of
/// streets.
/// </summary>
public static class Facades
{
    /// <summary>The wall of a room: paint in two colours with a rail between them, and frames around the doors.</summary>
    public static void Inside(Solid s, Run r)
    {
        s.Push(r.Frame);
        bool way = r.Before is Door;
        s.Paint(Mat.Plaster, way ? "#D9C09A" : r.Before!.Paint);
        Masonry.Wall(s, r.Length, r.Height, .2f, [.. r.Openings]);
        if (!way)
        {
            float x = 0;
            foreach (var o in r.Openings.Where(o => o.Y < 1).OrderBy(o => o.X).Append(new(r.Length, 0, 0, 0)))
            {
                if (o.X - x > .2f)
                {
                    float y = MathF.Max(r.Floor(x + .02f), r.Floor(o.X - .02f)),
                        w = o.X - x + Masonry.Lap * 2;
                    s.Paint(Mat.Plain, r.House.Trim == TownPaint.Blue ? "#5E8FA6" : "#4F9A95", .1f);
                    s.Box((x + o.X) / 2, (y + 1.05f) / 2, .0f, w, y + 1.05f, .03f, 0, "FB");
                    s.Paint(Mat.Wood, "#8A5A38");
                    s.Box((x + o.X) / 2, y + 1.08f, -.01f, w, .08f, .07f, .01f, "F");
                }
                x = o.X + o.W;
            }
        }
        s.Pop();
    }

    /// <summary>A wall above a lower roof. It is always far away, so it has few triangles.</summary>
    public static void Above(Solid s, Run r)
    {
        s.Push(r.Frame);
        s.Density = .3f;
        s.Paint(Mat.Plaster, r.House.Paint);
        Masonry.Wall(s, r.Length, r.Height, .2f);
        if (!r.House.Timber)
        {
            s.Paint(Mat.Plain, TownPaint.Trim);
            s.Box(r.Length / 2, r.Height + .02f, 0, r.Length, .16f, .3f, 0, "B");
        }
        s.Density = 1;
        s.Pop();
    }

    /// <summary>The round top of an arch.</summary>
    public static void Vault(Solid s, Door d)
    {
        bool ns = d.NorthSouth;
        float r = d.Span / 2,
            l = ns ? d.Box.Depth : d.Box.Width,
            y = d.Ceiling - r;
        s.Push(Place.At(d.Box.Centre.X, d.Floor + y, d.Box.Centre.Y, ns ? 0 : 90));
        s.Paint(Mat.Plaster, "#D9C09A");
        const int N = 12;
        for (int i = 0; i < N; i++)
        {
            float a = i * MathF.PI / N,
                b = (i + 1) * MathF.PI / N;
            Vector3 P(float t, float z) => new(-MathF.Cos(t) * r, MathF.Sin(t) * r, z);
            Vector3 I(float t) => new(MathF.Cos(t), -MathF.Sin(t), 0);
            s.BeginFace(P(a, -l / 2), P(b, 0) - P(a, 0), Vector3.UnitZ, I((a + b) / 2), -1 / r);
            // The plaster runs on around the arch.
            s.Facet(
                I(a) + I(b),
                [P(a, -l / 2), P(b, -l / 2), P(b, l / 2), P(a, l / 2)],
                [I(a), I(b), I(b), I(a)],
                [new(-l / 2, a * r), new(-l / 2, b * r), new(l / 2, b * r), new(l / 2, a * r)]
            );
            s.EndFace();
        }
        s.Pop();
    }
}
