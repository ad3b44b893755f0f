/*
 * Adds walls and their fittings to a Solid, mostly in the wall's frame, where negative z points
 * away from the wall. Wall splits its face into columns that a hole covers wholly or not at all,
 * then Reveal lines the openings with a depth of 0 or more. Surround sets stones around the same
 * Hole and calls ArchStones if it is arched. Walls, surrounds and roofs take the paint that is set
 * before the call. Cornice and Lamp put that paint back afterwards, while Quoins, Pipe, Cooler and
 * Awning leave their own behind.
 */
namespace Korvanth.Workshop.Buildings;

/// <summary>Builds walls, roofs and awnings. In the local frame of a wall, x runs along it, y up, and z into it.</summary>
public static class Masonry
{
    /// <summary>How far trims reach past an edge of the wall, in metres. Two surfaces in the same place would flicker.</summary>
    public const float Lap = .004f;

    /// <summary>Arches are round enough with so many straight parts.</summary>
    private const int ArchParts = 12;

    /// <summary>A wall with holes. The face is divided into columns, so any mix of doors, arches and windows works.</summary>
    public static void Wall(Solid s, float length, float height, float thick, params ReadOnlySpan<Hole> holes)
    {
        var outward = new Vector3(0, 0, -1);
        var edges = ColumnEdges(length, holes);
        // Each column is filled upwards, so its holes must come from the lowest to the highest.
        var fromBelow = holes.ToArray().OrderBy(h => h.Y).ToArray();
        s.BeginFace(default, Vector3.UnitX, Vector3.UnitY, outward);
        for (int i = 0; i + 1 < edges.Length; i++)
        {
            float left = edges[i],
                right = edges[i + 1],
                middle = (left + right) / 2;
            // Sides of two holes that differ only by rounding would leave a sliver of a column.
            if (right - left < 1e-4f)
                continue;
            float leftBottom = 0,
                rightBottom = 0;
            // The sides of each hole are column edges, so the middle of a column is enough to tell
            // whether the hole covers it.
            foreach (var hole in fromBelow.Where(h => h.X < middle && h.X + h.W > middle))
            {
                // Wall is drawn only where there is some below the hole; a door at 0 gets none.
                // With a window from 1 to 2 in a wall of 3 m, the column is filled from 0 to 1
                // here and from 2 to 3 after the loop.
                if (hole.Y > leftBottom + 1e-3f || hole.Y > rightBottom + 1e-3f)
                    Fill(hole.Y);
                // Under an arch the two sides differ in height, so the next piece of wall gets a
                // slanting lower edge. Holes above each other must not overlap, because the last
                // one decides where the wall goes on.
                leftBottom = hole.Top(left);
                rightBottom = hole.Top(right);
            }
            Fill(height);

            void Fill(float top) =>
                s.Poly(outward, new(left, leftBottom, 0), new(right, rightBottom, 0), new(right, top, 0), new(left, top, 0));
        }
        s.EndFace();
        foreach (var hole in holes)
            if (hole.Depth >= 0)
                Reveal(s, hole, hole.Depth == 0 ? thick : hole.Depth);
    }

    /// <summary>Where the columns of a wall meet: at the sides of each hole, and several times along an arch.</summary>
    private static float[] ColumnEdges(float length, ReadOnlySpan<Hole> holes)
    {
        var edges = new SortedSet<float> { 0, length };
        foreach (var hole in holes)
        {
            int parts = hole.Arch ? ArchParts : 1;
            // The cosine puts the edges close together at the sides of an arch, where it is
            // steepest: for a width of 1 m the first part is .017 m wide and those in the middle
            // .129 m. Reveal uses the same angles, so the corners of its arch meet those of the
            // face.
            for (int i = 0; i <= parts; i++)
                edges.Add(hole.Arch ? hole.X + hole.W * (.5f - .5f * MathF.Cos(i * MathF.PI / parts)) : hole.X + hole.W * i / parts);
        }
        // A hole that reaches past an end of the wall is cut off there, as 0 and length remain
        // edges.
        return [.. edges.Where(x => x >= 0 && x <= length)];
    }

    /// <summary>The inner sides of a hole.</summary>
    private static void Reveal(Solid s, Hole hole, float depth)
    {
        float left = hole.X,
            right = hole.X + hole.W,
            bottom = hole.Y,
            top = hole.SideTop;
        s.Poly(Vector3.UnitX, new(left, bottom, 0), new(left, bottom, depth), new(left, top, depth), new(left, top, 0));
        s.Poly(-Vector3.UnitX, new(right, bottom, 0), new(right, bottom, depth), new(right, top, depth), new(right, top, 0));
        // A hole that begins at the ground needs no lower side.
        if (bottom > .01f)
            s.Poly(Vector3.UnitY, new(left, bottom, 0), new(right, bottom, 0), new(right, bottom, depth), new(left, bottom, depth));
        if (!hole.Arch)
        {
            s.Poly(-Vector3.UnitY, new(left, top, 0), new(right, top, 0), new(right, top, depth), new(left, top, depth));
            return;
        }
        float radius = hole.W / 2;
        // Each corner has its own normal towards the centre of the arch, so the light changes
        // smoothly over the straight parts.
        for (int i = 0; i < ArchParts; i++)
            s.Facet(
                Inwards(i) + Inwards(i + 1),
                [At(i, 0), At(i + 1, 0), At(i + 1, depth), At(i, depth)],
                [Inwards(i), Inwards(i + 1), Inwards(i + 1), Inwards(i)]
            );

        Vector3 At(int part, float z)
        {
            // The angle runs from the left foot of the arch over its top to the right foot. Part 6
            // of 12 is the top, one radius above the straight sides.
            float angle = part * MathF.PI / ArchParts;
            return new(left + radius - MathF.Cos(angle) * radius, top + MathF.Sin(angle) * radius, z);
        }

        Vector3 Inwards(int part)
        {
            float angle = part * MathF.PI / ArchParts;
            return new(MathF.Cos(angle), -MathF.Sin(angle), 0);
        }
    }

    /// <summary>Stones around an arch or a door that stand out from the wall.</summary>
    /// <param name="isSlight">For windows, of which a town has hundreds: leaves out what is not visible from the street.</param>
    public static void Surround(Solid s, Hole hole, float wide = .22f, float proud = .05f, bool sill = false, bool isSlight = false)
    {
        // Stones are about .42 m high and fill the side exactly: 2 m gives 5 stones of .4 m. At
        // least one avoids a division by zero.
        int stones = Math.Max(1, (int)MathF.Round((hole.SideTop - hole.Y) / .42f));
        float stoneHeight = (hole.SideTop - hole.Y) / stones;
        for (int side = 0; side < 2; side++)
        for (int i = 0; i < stones; i++)
        {
            // Every second stone is .06 m wider. The centre moves with the width, so the inner
            // edge stays in line, one Lap inside the opening.
            float width = wide + (i % 2 == 0 ? .06f : 0),
                x = side == 0 ? hole.X - width / 2 + Lap : hole.X + hole.W + width / 2 - Lap,
                y = hole.Y + stoneHeight * (i + .5f);
            // The box reaches from -proud to .04, so its back lies inside the wall. The missing
            // .012 m of height is the joint between stones.
            s.Box(x, y, -proud / 2 + .02f, width, stoneHeight - .012f, proud + .04f, .015f, isSlight ? "FTB" : Hidden(y));
        }
        // The straight lintel is as wide as the hole with the widest stone on both sides, which
        // explains the extra .12 m: twice .06.
        if (hole.Arch)
            ArchStones(s, hole, wide, proud, isSlight ? 0 : .015f);
        else
            s.Box(
                hole.X + hole.W / 2,
                hole.SideTop + wide / 2 - Lap,
                -proud / 2 + .02f,
                hole.W + wide * 2 + .12f,
                wide,
                proud + .06f,
                .018f,
                "F"
            );
        // The top of the sill is one Lap above the lower edge of the hole, so the two surfaces
        // don't coincide.
        if (sill)
            s.Box(hole.X + hole.W / 2, hole.Y - .05f + Lap, -.06f, hole.W + .36f, .10f, .20f, .02f, "F");
    }

    /// <summary>An odd number of stones along an arch. The one in the middle is larger.</summary>
    private static void ArchStones(Solid s, Hole hole, float wide, float proud, float bevel)
    {
        float radius = hole.W / 2;
        // Setting the lowest bit makes the number odd, so that one stone is in the middle. A
        // radius of 1.2 m gives 10, then 11; small arches get 7.
        int stones = Math.Max(7, (int)(radius * 9) | 1);
        for (int i = 0; i < stones; i++)
        {
            bool isKeystone = i == stones / 2;
            // Each stone leaves 4% of its share free at both ends, which makes the joints.
            float from = (i + .04f) * MathF.PI / stones,
                to = (i + .96f) * MathF.PI / stones,
                middle = (from + to) / 2,
                inner = radius - Lap,
                outer = radius + wide + (isKeystone ? .09f : 0);
            s.Slab(
                [At(from, inner), At(middle, inner), At(to, inner), At(to, outer), At(middle, outer), At(from, outer)],
                -proud - (isKeystone ? .03f : 0),
                .03f,
                bevel
            );
        }

        Vector2 At(float angle, float distance) =>
            new(hole.X + radius - MathF.Cos(angle) * distance, hole.SideTop + MathF.Sin(angle) * distance);
    }

    /// <summary>A roof with four slopes over a rectangle, closed below. The rectangle lies around the origin.</summary>
    public static void HippedRoof(Solid s, float wide, float deep, float from, float rise)
    {
        float x = wide / 2,
            z = deep / 2,
            ridge = MathF.Abs(x - z),
            top = from + rise;
        // The ridge runs along the longer side, and this is half its length. A roof of 10 by 6 m
        // has a ridge from -2 to 2 along x. At its ends the upper corners of a slope coincide,
        // which makes a triangle; over a square all four slopes meet in one point.
        var (rx, rz) = wide > deep ? (ridge, 0f) : (0f, ridge);
        Vector3 a = new(-x, from, -z),
            b = new(x, from, -z),
            c = new(x, from, z),
            d = new(-x, from, z);
        s.Poly(new(0, x, -rise), a, b, new(rx, top, -rz), new(-rx, top, -rz));
        s.Poly(new(rise, x, 0), b, c, new(rx, top, rz), new(rx, top, -rz));
        s.Poly(new(0, x, rise), c, d, new(-rx, top, rz), new(rx, top, rz));
        s.Poly(new(-rise, x, 0), d, a, new(-rx, top, -rz), new(-rx, top, rz));
        s.Poly(-Vector3.UnitY, a, b, c, d);
    }

    public static void Cornice(Solid s, float x, float w, float y, float deep = .22f)
    {
        // The caller's paint is kept here and put back at the end.
        var k = (s.Mat, s.Tint);
        s.Paint(Mat.Plain, TownPaint.Trim);
        // Two steps, one on the other: the upper reaches out by deep, the lower by half of it.
        // Together they cover the heights from y - .13 to y + .11.
        s.Box(x + w / 2, y + .05f, -deep / 2 + .1f, w + deep, .12f, deep + .2f, .025f);
        s.Box(x + w / 2, y - .07f, -deep / 4 + .1f, w + deep / 2, .12f, deep / 2 + .2f, .02f);
        (s.Mat, s.Tint) = k;
    }

    /// <summary>
    /// Stones at a corner of the wall, by turns long and short. From the corner at x they extend
    /// towards dir, which is 1 or -1, and reach one Lap past it on the other side.
    /// </summary>
    public static void Quoins(Solid s, float x, float h, int dir)
    {
        s.Paint(Mat.Plain, TownPaint.Trim);
        // Rounded down, so a height below .42 m gets no stones, and the loop never divides by 0.
        int n = (int)(h / .42f);
        for (int i = 0; i < n; i++)
        {
            float w = i % 2 == 0 ? .62f : .40f;
            float y = (i + .5f) * h / n;
            s.Box(x + dir * (w / 2 - Lap), y, -.015f, w, h / n - .014f, .09f, .018f, Hidden(y));
        }
    }

    /// <summary>The sides of a stone that nobody can see: the back, and the top above eye level or the bottom below it.</summary>
    private static string Hidden(float height) =>
        height > 2.2f ? "FT"
        : height < 1 ? "FB"
        : "F";

    /// <summary>
    /// The number k chooses the picture and also its distance from the wall, so patches of both
    /// kinds can overlap without flickering.
    /// </summary>
    public static void Bare(Solid s, float x, float y, float w, float h, int k) =>
        Signs.Paint(s, k == 0 ? Signs.Bare1 : Signs.Bare2, x, y, w, h, -.004f - k * .001f);

    public static void Pipe(Solid s, float x, float h, string hex)
    {
        s.Paint(Mat.Plain, hex, .25f);
        s.Rod(new(x, .2f, -.09f), new(x, h, -.09f), .05f, .05f, 8);
        // Clips sit at .9, 2.6, 4.3 m and so on, below the upper end. They reach .01 m into the
        // wall.
        for (float y = .9f; y < h; y += 1.7f)
            s.Box(x, y, -.06f, .15f, .05f, .14f, .01f);
    }

    public static void Lamp(Solid s, float x, float y)
    {
        var k = (s.Mat, s.Tint);
        s.Paint(Mat.Plain, "#2B3A41", .4f);
        s.Box(x, y, -.02f, .10f, .26f, .04f, .012f);
        s.Rod(new(x, y + .08f, -.02f), new(x, y + .16f, -.26f), .014f, .014f, 6);
        // The frame is placed so that the tip of the shade, .26 above its origin, is level with
        // the end of the arm. The glass then fills the space between the base at 0 and the shade
        // at .165.
        s.Push(Place.At(x, y - .10f, -.27f));
        s.Lathe(8, true, new(.03f, .26f), new(.13f, .18f), new(.12f, .165f));
        s.Lathe(8, true, new(.06f, -.03f), new(.075f, -.01f), new(.075f, 0));
        s.Paint(Mat.Plain, "#FFE7B0", .6f);
        s.Lathe(8, false, new(.065f, 0), new(.095f, .165f));
        s.Pop();
        (s.Mat, s.Tint) = k;
    }

    public static void Cooler(Solid s, float x, float y)
    {
        s.Paint(Mat.Metal, "#D9D5C8", .3f);
        s.Box(x, y, -.17f, .82f, .58f, .34f, .03f);
        s.Paint(Mat.Plain, "#2E383D", .2f);
        // A lathe turns around y, so the frame is tipped by 90 degrees to make the disc face away
        // from the wall. It lies just before the front of the case at -.34, and the bars lie
        // before the disc.
        s.Push(Place.At(x - .12f, y, -.345f, 0, 90));
        s.Lathe(18, true, new(.22f, 0), new(.22f, .012f));
        s.Pop();
        s.Paint(Mat.Plain, "#C9C4B5", .3f);
        for (int i = 0; i < 5; i++)
            s.Box(x - .12f, y - .16f + i * .08f, -.364f, .42f, .014f, .01f);
        s.Box(x, y - .33f, -.16f, .86f, .04f, .30f, .01f);
        s.Paint(Mat.Plain, "#8F8A7C", .2f);
        // The drain ends 2.4 m below the centre of the case, so a lower y takes it below 0.
        s.Rod(new(x + .34f, y - .3f, -.05f), new(x + .34f, y - 2.4f, -.05f), .022f, .022f, 6);
    }

    /// <summary>How far the fringe hangs down from an awning, in metres.</summary>
    public const float AwningFringe = .22f;

    /// <summary>Striped cloth over a door, held by struts from the wall, or over a table, held by posts of its own.</summary>
    public static void Awning(Solid s, float width, float depth, float drop, string color1, string color2, bool hasPosts = false)
    {
        const int folds = 4;
        // One normal serves the whole cloth, so the folds don't show as edges in the light. The
        // depth must not be 0.
        var up = new Vector3(0, 1, -drop / depth * .9f).Unit();
        // Stripes are at least .3 m wide and fill the width: 2 m gives 6 of .333 m. Below .3 m
        // there is no cloth at all.
        int stripes = (int)(width / .3f);
        for (int i = 0; i < stripes; i++)
        {
            s.Paint(Mat.Cloth, i % 2 == 0 ? color1 : color2);
            float left = i * width / stripes,
                right = (i + 1) * width / stripes;
            for (int fold = 0; fold < folds; fold++)
            {
                // The cloth has an upper and a lower face, .012 m apart, so that it is also
                // visible from below.
                s.Poly(up, Cloth(left, fold, 0), Cloth(right, fold, 0), Cloth(right, fold + 1, 0), Cloth(left, fold + 1, 0));
                s.Poly(
                    -up,
                    Cloth(left, fold, -.012f),
                    Cloth(right, fold, -.012f),
                    Cloth(right, fold + 1, -.012f),
                    Cloth(left, fold + 1, -.012f)
                );
            }
            // Long and short fringes take turns. Each is a pointed flap whose sides have 70% of
            // its full length, drawn once for the front and once, .01 m behind, for the back.
            float fringe = i % 2 == 0 ? AwningFringe : .18f;
            Fringe(-1, -depth);
            Fringe(1, -depth + .01f);

            void Fringe(float outward, float z) =>
                s.Poly(
                    new(0, 0, outward),
                    new(left, -drop, z),
                    new(right, -drop, z),
                    new(right, -drop - fringe * .7f, z),
                    new((left + right) / 2, -drop - fringe, z),
                    new(left, -drop - fringe * .7f, z)
                );
        }
        s.Paint(Mat.Plain, "#39424A", .4f);
        foreach (float x in new[] { .05f, width - .05f })
        {
            // Struts run from the front edge down to the wall. With posts they are left out, and
            // only the rods under the cloth remain.
            if (!hasPosts)
                s.Rod(new(x, -drop - .02f, -depth + .03f), new(x, -drop - .65f, 0), .016f, .016f, 6);
            s.Rod(new(x, -drop - .01f, -depth + .03f), new(x, -.02f, 0), .016f, .016f, 6);
        }

        // The cloth sags a little.
        Vector3 Cloth(float x, int fold, float lift)
        {
            // The sine is 0 at both ends, so the cloth still meets the wall at 0 and the fringe at
            // -drop; halfway it hangs .10 m lower than a straight line.
            float t = fold / (float)folds;
            return new(x, -drop * t - .10f * MathF.Sin(t * MathF.PI) + lift, -depth * t);
        }
    }
}
