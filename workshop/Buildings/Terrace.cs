/*
 * Adds floor, podium, railing, props, lamps and a distant town to one Solid, with the terrace
 * floor at y 0, the town's ground at y -14 and the view towards +z. Paint, Density, Glow and the
 * pushed placement are state of that Solid and hold for the shapes that follow, so the order of
 * calls matters: Glow goes back to 0 after a lit part, and each Push has its Pop. Build calls Town
 * last, as Town leaves its own low Density behind. TerracePicture also reads Lamps, so the halos
 * and the modelled lamps share their positions.
 */
namespace Korvanth.Workshop.Buildings;

/// <summary>Builds the scene behind the menu: a roof terrace above the town in the evening.</summary>
public static class Terrace
{
    // The lamps hang between the soldiers' heads and the tabs of the menu's pages.
    private const float LampHeight = 2.9f,
        LampSag = 0.38f;

    public static Solid Build()
    {
        var s = new Solid { UseCharts = true };
        s.Density = 2;
        s.Paint(Mat.Paving, "#D8BFA0");
        for (int i = 0; i < 4; i++)
        for (int j = 0; j < 3; j++)
        {
            // Tiles of 4 by 3.4 m cover x -8 to 8 and z -6 to 4.2, so the floor ends under the
            // railing at z 4.05.
            float x = -8 + i * 4,
                z = -6 + j * 3.4f;
            s.Poly(Vector3.UnitY, new(x, 0, z), new(x + 4, 0, z), new(x + 4, 0, z + 3.4f), new(x, 0, z + 3.4f));
        }
        // podium with a lit seam
        const float R = 1.02f;
        s.Paint(Mat.Stone, "#E6D3B6");
        s.Lathe(56, false, new(R + .10f, 0), new(R + .10f, .07f), new(R + .07f, .09f), new(R, .09f));
        s.Paint(Mat.Plain, "#FF8F35");
        s.Glow = 1;
        // The seam fills the height from .09 to .125 between the two rims, set back .02 from the
        // stone edge.
        s.Lathe(56, false, new(R - .02f, .09f), new(R - .02f, .125f));
        s.Glow = 0;
        s.Paint(Mat.Plain, "#EADCC4", .25f);
        s.Lathe(56, false, new(R, .125f), new(R, .18f), new(R - .03f, .20f));
        var ring = new Vector3[56];
        // The cap repeats the last point of the rim, radius .99 at height .20, in the same 56
        // steps. Change both together.
        for (int i = 0; i < 56; i++)
            ring[i] = new(MathF.Cos(i * MathF.Tau / 56) * (R - .03f), .20f, MathF.Sin(i * MathF.Tau / 56) * (R - .03f));
        s.Density = 3;
        s.Paint(Mat.Plain, "#B9A78C", .2f);
        s.Poly(Vector3.UnitY, ring);
        s.Density = 1.5f;
        // open railing with pots, posts with a line of lamps
        s.Paint(Mat.Plain, "#F0E2C8");
        s.Box(0, .10f, 4.05f, 16.2f, .20f, .34f, .025f);
        s.Box(0, .92f, 4.05f, 16.2f, .10f, .26f, .025f);
        for (int i = 0; i < 41; i++)
        {
            // The 41 places run from x -8 to 8. Every eighth is a square pier, which gives six
            // piers 3.2 m apart. The balusters end at .2 + .68 = .88, just inside the top rail,
            // which begins at .87.
            s.Push(Place.At(-8 + i * .4f, .2f, 4.05f));
            if (i % 8 == 0)
                s.Box(0, .36f, 0, .26f, .72f, .26f, .03f);
            else
                s.Lathe(8, false, new(.05f, 0), new(.05f, .05f), new(.085f, .2f), new(.04f, .45f), new(.05f, .62f), new(.05f, .68f));
            s.Pop();
        }
        (float x, float r, string c, string? f)[] pots =
        [
            (-4.6f, .30f, "#C86F4A", "#E25C8C"),
            (-3.5f, .22f, "#3F8E8B", null),
            (3.3f, .26f, "#D9B38A", "#F0B13C"),
            (4.7f, .30f, "#C86F4A", "#E25C8C"),
        ];
        for (int i = 0; i < pots.Length; i++)
        {
            s.Push(Place.At(pots[i].x, 0, 3.35f));
            Plants.Pot(s, pots[i].r, pots[i].c, 240, "#6C9C4B", 60 + i, .6f + pots[i].r, pots[i].f);
            s.Pop();
        }
        s.Push(Place.At(-5.6f, 0, 1.6f));
        Plants.Palm(s, 5.7f, 8);
        s.Pop();
        s.Push(Place.At(-5.6f, 0, 1.6f));
        s.Paint(Mat.Stone, "#DCC7A4");
        s.Lathe(14, false, new(.5f, 0), new(.62f, .5f), new(.52f, .5f), new(.5f, .4f));
        s.Paint(Mat.Plain, "#5B4230");
        // The soil lies .08 below the rim, and its radius of .52 reaches into the wall, so no gap
        // shows.
        s.Push(Place.At(0, .42f, 0));
        s.Lathe(14, true, new(.52f, 0), new(.01f, .02f));
        s.Pop();
        s.Pop();
        // right: an awning, crates, a rack; left: barrels
        s.Push(Place.At(3.9f, 0, 1.9f, 12));
        Props.Crate(s, 1.0f, "#B98A56", "#8E6238");
        s.Pop();
        s.Push(Place.At(4.95f, 0, 2.2f, -8));
        Props.Crate(s, .9f, "#3F8E8B", "#2B6C6B");
        s.Pop();
        // This crate stands on the first one: y 1.0 is the size passed there.
        s.Push(Place.At(4.2f, 1.0f, 2.0f, -14));
        Props.Crate(s, .62f, "#C2945E", "#94683C");
        s.Pop();
        s.Push(Place.At(-3.4f, 0, 2.3f));
        Props.Barrel(s, "#D0623E", "#F3E6CF");
        s.Pop();
        s.Push(Place.At(-4.1f, 0, 2.7f, 30));
        Props.Barrel(s, "#2F7F8C", "#F3E6CF");
        s.Pop();
        foreach (float x in new[] { -6.8f, 6.8f })
        {
            s.Paint(Mat.Wood, "#8A5A38");
            s.Box(x, 1.475f, 3.6f, .12f, 2.95f, .12f, .02f, "B");
        }
        Props.Line(s, new(-6.8f, LampHeight, 3.6f), new(6.8f, LampHeight, 3.6f), LampSag, null);
        foreach (var p in Lamps())
        {
            s.Paint(Mat.Plain, "#2B2A2C");
            // The rod runs from the top of the ball to .01 below the line, because Lamps puts the
            // centres .14 under it.
            s.Rod(p + new Vector3(0, .05f, 0), p + new Vector3(0, .13f, 0), .02f, .02f, 6);
            s.Paint(Mat.Plain, "#FFD79A");
            s.Glow = 1;
            s.Ball(p, new(.05f), 8, 6);
            s.Glow = 0;
        }
        Town(s);
        return s;
    }

    /// <summary>
    /// Gives the centres of 11 lamps. t leaves out 0 and 1, where the posts stand, and 4t(1 - t) is
    /// 0 at the posts and 1 in the middle: for i = 6, y is 2.9 - .38 - .14 = 2.38 at x 0. The ends
    /// must match the line drawn in Build.
    /// </summary>
    public static IEnumerable<Vector3> Lamps()
    {
        for (int i = 1; i < 12; i++)
        {
            float t = i / 12f;
            yield return new(float.Lerp(-6.8f, 6.8f, t), LampHeight - LampSag * 4 * t * (1 - t) - .14f, 3.6f);
        }
    }

    private static void Town(Solid s)
    {
        // The sea is larger than everything else together, and its light is the same everywhere.
        s.Density = .01f;
        s.Paint(Mat.Plain, "#2F6E86", .9f);
        s.Poly(Vector3.UnitY, new(-400, -14, 90), new(400, -14, 90), new(400, -14, 700), new(-400, -14, 700));
        s.Density = .25f;
        string[] c = ["#F1E4CC", "#E3B67C", "#DE9F83", "#E9CBA4", "#D89A5C"];
        for (int i = 0; i < 46; i++)
        {
            // If all five random values are .5, the house is at x 0 and z 48, 9 wide and 14.19
            // high, with its roof at y .19.
            float x = (Noise.Rnd(i, 1, 3) - .5f) * 110,
                z = 14 + Noise.Rnd(i, 2, 3) * 68,
                w = 6 + Noise.Rnd(i, 3, 3) * 6,
                d = 6 + Noise.Rnd(i, 4, 3) * 5,
                h = 10.5f + Noise.Rnd(i, 5, 3) * 4.5f + z * .030f;
            // Near the middle, roofs stay below the terrace floor: at z 40 the limit is 12.9, so
            // the roof is at y -1.1.
            if (MathF.Abs(x) < 16 && z < 40)
                h = MathF.Min(h, 11.5f + z * .035f);
            s.Paint(Mat.Plaster, c[i % 5]);
            s.Box(x, -14 + h / 2, z, w, h, d, 0, "B");
            s.Paint(Mat.Plain, "#EADBC0");
            s.Box(x, -14 + h, z, w + .3f, .3f, d + .3f, .04f);
            for (int r = 0; r < (int)(h / 3); r++)
            for (int k = 0; k < (int)(w / 2); k++)
            {
                // i * 9 + k keeps the columns of different houses apart as long as a house has at
                // most nine.
                bool lit = Noise.Rnd(i * 9 + k, r, 5) > .62f;
                s.Paint(Mat.Plain, lit ? "#FFC46B" : "#3A4754", .3f);
                s.Glow = lit ? .5f : 0;
                // Windows are on the side that faces the terrace. Their steps of 1.9 and 2.9 are
                // smaller than the 2 and 3 that count them, so the last ones stay on the wall: a
                // width of 9 gives 4 columns, which end 7.2 from the edge.
                s.Box(x - w / 2 + 1.1f + k * 1.9f, -14 + h - 1.9f - r * 2.9f, z - d / 2 - .02f, .8f, 1.2f, .08f, 0, "F");
                s.Glow = 0;
            }
            if (i % 6 == 2)
            {
                s.Push(Place.At(x, -14 + h, z));
                s.Paint(Mat.Plaster, "#F1E4CC");
                s.Lathe(8, false, new(1.9f, 0), new(1.9f, 2.6f));
                s.Paint(Mat.Plain, "#3E9A98", .3f);
                s.Lathe(16, false, new(2.1f, 2.6f), new(2.0f, 3.3f), new(1.5f, 4.3f), new(.7f, 4.9f), new(.05f, 5.1f));
                s.Pop();
            }
        }
    }
}
