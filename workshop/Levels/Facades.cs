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
    public static void Inside(Solid s, Run wall)
    {
        bool isPassage = wall.Before is Door;
        s.Push(wall.Frame);
        s.Paint(Mat.Plaster, isPassage ? "#D9C09A" : wall.Before!.Paint);
        Masonry.Wall(s, wall.Length, wall.Height, .2f, [.. wall.Openings]);
        if (!isPassage)
        {
            float from = 0;
            foreach (var door in wall.Openings.Where(o => o.Y < 1).OrderBy(o => o.X).Append(new(wall.Length, 0, 0, 0)))
            {
                if (door.X - from > .2f)
                    LowerPaint(s, wall, from, door.X);
                from = door.X + door.W;
            }
        }
        s.Pop();
    }

    private static void LowerPaint(Solid s, Run wall, float from, float to)
    {
        float floor = MathF.Max(wall.Floor(from + .02f), wall.Floor(to - .02f)),
            middle = (from + to) / 2,
            width = to - from + Masonry.Lap * 2;
        s.Paint(Mat.Plain, wall.House.Trim == TownPaint.Blue ? "#5E8FA6" : "#4F9A95", .1f);
        s.Box(middle, (floor + 1.05f) / 2, 0, width, floor + 1.05f, .03f, 0, "FB");
        s.Paint(Mat.Wood, "#8A5A38");
        s.Box(middle, floor + 1.08f, -.01f, width, .08f, .07f, .01f, "F");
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
    public static void Vault(Solid s, Door door)
    {
        const int parts = 12;
        float radius = door.Span / 2,
            half = (door.NorthSouth ? door.Box.Depth : door.Box.Width) / 2;
        s.Push(Place.At(door.Box.Centre.X, door.Floor + (door.Ceiling - radius), door.Box.Centre.Y, door.NorthSouth ? 0 : 90));
        s.Paint(Mat.Plaster, "#D9C09A");
        for (int i = 0; i < parts; i++)
        {
            float a = i * MathF.PI / parts,
                b = (i + 1) * MathF.PI / parts;
            s.BeginFace(At(a, -half), At(b, 0) - At(a, 0), Vector3.UnitZ, Inwards((a + b) / 2), -1 / radius);
            // The plaster runs on around the arch.
            s.Facet(
                Inwards(a) + Inwards(b),
                [At(a, -half), At(b, -half), At(b, half), At(a, half)],
                [Inwards(a), Inwards(b), Inwards(b), Inwards(a)],
                [new(-half, a * radius), new(-half, b * radius), new(half, b * radius), new(half, a * radius)]
            );
            s.EndFace();
        }
        s.Pop();

        Vector3 At(float angle, float z) => new(-MathF.Cos(angle) * radius, MathF.Sin(angle) * radius, z);

        static Vector3 Inwards(float angle) => new(MathF.Cos(angle), -MathF.Sin(angle), 0);
    }
}
