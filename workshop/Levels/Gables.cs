/*
 * Builds snow-covered gable roofs with icicles, attic windows and a chimney into a shared Solid.
 * Draw pushes a local frame with the ridge along z and y = 0 at the house's height, and the
 * private methods rely on that frame. Random choices come from the house's seed, so a house gets
 * the same roof on every build.
 */
using Korvanth.Workshop.Buildings;
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels;

/// <summary>Steep roofs with snow, one for each rectangle of a house.</summary>
public static class Gables
{
    /// <summary>
    /// Measured sideways past the wall, while Thick is measured straight up and not across the
    /// slope.
    /// </summary>
    private const float Eaves = .45f;
    private const float Thick = .2f;

    /// <summary>In metres. Narrower parts of a house get a flat top.</summary>
    private const float Narrowest = 2.2f;

    public static void Draw(Solid s, House house, Box2 top)
    {
        s.Density = .2f;
        float span = MathF.Min(top.Width, top.Depth),
            half = MathF.Max(top.Width, top.Depth) / 2;
        // A top of 10 by 6 m gives span 6 and half 5 and is turned by 90 degrees, so the ridge
        // follows the longer side.
        s.Push(Place.At(top.Centre.X, house.Height, top.Centre.Y, top.Width > top.Depth ? 90 : 0));
        if (span < Narrowest)
        {
            s.Paint(Mat.Plaster, Snowfall.Paint);
            s.Box(0, .14f, 0, span + .32f, .28f, half * 2 + .32f, .08f, "B");
        }
        else
            Roof(s, house, span / 2, half);
        s.Pop();
        s.Density = 1;
    }

    private static void Roof(Solid s, House house, float w, float l)
    {
        // Draw sends only w of at least 1.1 here, so w can divide. The drop continues the slope
        // past the wall: w = 6 and steep = .95 give 5.7, cut to 5.2, and a drop of 5.2 / 6 * .45 =
        // .39.
        float steep = .95f + .25f * Noise.Rnd(house.Seed, 31),
            ridge = MathF.Min(w * steep, 5.2f),
            drop = ridge / w * Eaves,
            end = l + .25f;
        foreach (int side in new[] { -1, 1 })
        {
            // Perpendicular to the slope, which falls by ridge over a width of w.
            var outward = new Vector3(side * ridge, w, 0);
            Vector3 P(float x, float y, float z) => new(side * x, y, z);
            s.Paint(Mat.Plaster, Snowfall.Paint);
            s.Poly(
                outward,
                P(0, ridge + Thick, -end),
                P(0, ridge + Thick, end),
                P(w + Eaves, Thick - drop, end),
                P(w + Eaves, Thick - drop, -end)
            );
            s.Poly(
                P(1, 0, 0),
                P(w + Eaves, -drop, -end),
                P(w + Eaves, -drop, end),
                P(w + Eaves, Thick - drop, end),
                P(w + Eaves, Thick - drop, -end)
            );
            Icicles(s, house, side * (w + Eaves - .03f), -drop, l);
            s.Paint(Mat.Wood, "#5B3A28");
            s.Poly(-outward, P(0, ridge, -end), P(0, ridge, end), P(w + Eaves, -drop, end), P(w + Eaves, -drop, -end));
            foreach (int to in new[] { -1, 1 })
            {
                s.Paint(Mat.Plaster, Snowfall.Paint);
                s.Poly(
                    new(0, 0, to),
                    P(0, ridge, to * end),
                    P(0, ridge + Thick, to * end),
                    P(w + Eaves, Thick - drop, to * end),
                    P(w + Eaves, -drop, to * end)
                );
                s.Paint(Mat.Plaster, house.Paint);
                // Half of the gable wall. It starts .1 below the house's top to leave no gap, and
                // the roof reaches .25 beyond it.
                s.Poly(new(0, 0, to), P(0, -.1f, to * l), P(w, -.1f, to * l), P(0, ridge, to * l));
            }
        }
        Attic(s, house, ridge, l);
        Chimney(s, house, w, ridge, l);
    }

    private static void Icicles(Solid s, House house, float x, float y, float l)
    {
        s.Paint(Mat.Plain, "#CFE4F0", .7f);
        for (float z = -l; z < l; z += .34f)
        {
            // The side is not part of the seed, so both eaves have icicles at the same places.
            float lot = Noise.Rnd((int)(z * 9), house.Seed, 41);
            if (lot < .35f)
                continue;
            // Squaring favours short icicles: a lot of .35 hangs .14 m down, .9 hangs .49 m.
            var tip = new Vector3(x, y - .5f * lot * lot - .08f, z);
            for (int i = 0; i < 3; i++)
            {
                // 2.094 is a third of a turn, so corner 3 meets corner 0 and closes the cone.
                Vector3 P(int k) => new(x + MathF.Cos(k * 2.094f) * .035f, y + .02f, z + MathF.Sin(k * 2.094f) * .035f);
                s.Poly(P(i) + P(i + 1) - 2 * new Vector3(x, y + .02f, z), P(i), P(i + 1), tip);
            }
        }
    }

    /// <summary>A small window under each end of the ridge.</summary>
    private static void Attic(Solid s, House house, float ridge, float l)
    {
        // With a ridge of 2 the frame's top is at .76 + .53 = 1.29, where the gable is still wider
        // than the frame.
        if (ridge < 2)
            return;
        foreach (int to in new[] { -1, 1 })
        {
            s.Paint(Mat.Plain, TownPaint.Trim);
            s.Box(0, ridge * .38f, to * (l + .02f), .86f, 1.06f, .08f, .02f);
            bool isLit = Noise.Rnd(house.Seed, to + 5) > .45f;
            s.Paint(Mat.Plain, isLit ? "#DC9C58" : "#3E5566", isLit ? 0 : .9f);
            Glowing.Pane(s, new(0, 0, to), new(0, ridge * .38f, to * (l + .07f)), .66f, .86f, isLit ? 1 : 0);
        }
    }

    private static void Chimney(Solid s, House house, float w, float ridge, float l)
    {
        float x = w * .4f * (Noise.Rnd(house.Seed, 33) > .5f ? 1 : -1),
            z = l * (Noise.Rnd(house.Seed, 34) - .5f);
        s.Paint(Mat.Stone, "#A4573F");
        // At .4 of the half width the roof's underside is at .6 of the ridge, so the shaft runs
        // from .2 below it to 2 above.
        s.Box(x, ridge * .6f + .9f, z, .7f, 2.2f, .7f, .03f, "B");
        s.Paint(Mat.Plain, "#D9CDBF");
        s.Box(x, ridge * .6f + 2.04f, z, .86f, .14f, .86f, .03f);
    }
}
