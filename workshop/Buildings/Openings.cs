/*
 * Fills a hole in a wall with window or door geometry, added to the caller's Solid. The glass lies
 * at h.Depth and the street is towards negative z, so parts with a z below zero stand before the
 * wall. Window draws panes, picks decoration from numbers that Noise.Rnd derives from the seed,
 * then adds frame and shutters. Paint and Glow are state on the Solid: the helpers that raise Glow
 * set it back to zero, and Door puts back the paint it found, while Window does not.
 */
namespace Korvanth.Workshop.Buildings;

/// <summary>Builds windows and doors into the holes of walls.</summary>
public static class Openings
{
    /// <summary>
    /// Glass, frame and shutters. Some windows get curtains, flowers or a light. It must be cheap, because a town has hundreds of them.
    /// </summary>
    /// <param name="isCovered">An awning hangs in front of the window, so its shutters lie flat against the wall.</param>
    public static void Window(Solid s, Hole h, string? shutter, int seed, bool isCovered = false, bool isLit = false)
    {
        // The two panes meet at .64 of the height, where the crossbar hides the seam, so its box
        // must use the same share. The frame stands .05 nearer the street than the glass.
        float cx = h.X + h.W / 2,
            z = h.Depth - .05f,
            bar = h.Y + h.H * .64f,
            lot = Noise.Rnd(seed, 11);
        string[] lights = ["#FFC978", "#F2B468", "#FFD596"];
        var light = lights[(int)(Noise.Rnd(seed, 10) * 3)];
        // The upper panes reflect the sky, the lower ones the street.
        Pane(s, h, bar, h.Y + h.H, isLit ? light : "#7C9DAF", isLit);
        Pane(s, h, h.Y, bar, isLit ? light : "#41606E", isLit);
        // One number decides the decoration. Lit windows get a shelf between .4 and .84 and
        // curtains otherwise; dark ones get curtains only below .28. At .9 an uncovered lit window
        // has curtains and flowers, a dark one only flowers.
        if (isLit && lot is > .4f and < .84f)
            Shelf(s, h, seed);
        else if (isLit || lot < .28f)
            Curtains(s, h, lot < .14f ? "#F0E2C8" : "#D9A08A", isLit);
        if (lot > .84f && !isCovered)
            FlowerBox(s, h, seed);
        s.Paint(Mat.Wood, "#7A4F30");
        s.Box(cx, h.Y + h.H / 2, z, .07f, h.H, .06f, 0, "FTB");
        s.Box(cx, h.Y + h.H * .64f, z, h.W, .05f, .05f, 0, "FRL");
        foreach (float x in new[] { h.X + .03f, h.X + h.W - .03f })
            s.Box(x, h.Y + h.H / 2, z, .06f, h.H, .07f, 0, "FTB");
        if (shutter == null)
            return;
        for (int side = 0; side < 2; side++)
        {
            // A turn of 0 would lay the shutter over its half of the hole. About one in seven, if
            // nothing hangs above, stands out at 95 degrees; the others swing back to between 168
            // and 178. d mirrors the right one.
            float w = h.W / 2,
                d = side == 0 ? 1 : -1,
                turn = !isCovered && Noise.Rnd(seed, side, 4) > .86f ? 95 : 168 + 10 * Noise.Rnd(seed, side),
                a = turn * d;
            // A shutter that lies against the wall begins beside the stones of the frame. Only its front is visible.
            var (from, hidden) = turn > 100 ? (.18f, "N") : (0, "");
            // In a hole 1.2 wide, w is .6. A flat shutter then runs from .18 to .6 away from its
            // hinge, so wide is .42 and middle .39.
            var (middle, wide) = (d * (w + from) / 2, w - from);
            s.Push(Place.At(side == 0 ? h.X : h.X + h.W, h.Y + h.H / 2, -.015f, a));
            s.Paint(Mat.Plain, shutter, .12f);
            s.Box(middle, 0, 0, wide - .02f, h.H, .035f, 0, hidden);
            s.Tint *= .72f;
            for (int i = 0; i < 7; i++)
                s.Box(middle, -h.H / 2 + .1f + (h.H - .2f) * (i + .5f) / 7, 0, wide - .15f, .07f, .042f, 0, "RLTB" + hidden);
            s.Pop();
        }
    }

    private static void Pane(Solid s, Hole h, float low, float high, string hex, bool isLit)
    {
        var n = -Vector3.UnitZ;
        Span<Vector3> corners =
        [
            new(h.X, low, h.Depth),
            new(h.X + h.W, low, h.Depth),
            new(h.X + h.W, high, h.Depth),
            new(h.X, high, h.Depth),
        ];
        if (!isLit)
        {
            s.Paint(Mat.Plain, hex, 1);
            s.Poly(n, corners);
            return;
        }
        // Only surfaces that are lit per vertex can glow.
        s.Paint(Mat.Plain, hex);
        s.Tint *= .7f;
        s.Glow = .26f;
        s.Facet(n, corners, [n, n, n, n]);
        s.Glow = 0;
    }

    /// <summary>Curtains behind the panes, drawn to the sides. Light shines through them.</summary>
    private static void Curtains(Solid s, Hole h, string hex, bool isLit)
    {
        s.Paint(Mat.Plain, hex);
        s.Tint *= isLit ? .35f : 1;
        s.Glow = isLit ? .1f : 0;
        var n = -Vector3.UnitZ;
        // The cloth lies .012 nearer the street than the pane, which would otherwise cover it, and
        // still behind the frame.
        float z = h.Depth - .012f,
            top = h.Y + h.H,
            tie = h.Y + h.H * .3f;
        foreach (var (x, way) in new[] { (h.X, 1), (h.X + h.W, -1) })
        {
            // way mirrors the right curtain. In a hole 1 wide, each reaches .44 at the top, which
            // leaves a gap of .12, narrows to .17 at the tie and widens to .24 at the sill.
            float full = x + way * h.W * .44f,
                slim = x + way * h.W * .17f;
            s.Facet(n, [new(x, top, z), new(full, top, z), new(slim, tie, z), new(x, tie, z)], [n, n, n, n]);
            s.Facet(n, [new(x, tie, z), new(slim, tie, z), new(x + way * h.W * .24f, h.Y, z), new(x, h.Y, z)], [n, n, n, n]);
        }
        s.Glow = 0;
    }

    /// <summary>Jars and books on a shelf, dark before the light of the room.</summary>
    private static void Shelf(Solid s, Hole h, int seed)
    {
        var n = -Vector3.UnitZ;
        float z = h.Depth - .012f,
            board = h.Y + h.H * .3f;
        s.Paint(Mat.Plain, "#6B4226");
        s.Glow = .03f;
        Flat(new(h.X, board - .05f), new(h.X + h.W, board - .05f), new(h.X + h.W, board), new(h.X, board));
        // A book is .05 wide and moves x by .07. A jar adds its own width to that, and a gap of .2
        // if its lot is above .8. Jars stay below .16, so stopping .2 before the edge keeps them
        // inside the hole.
        for (float x = h.X + .14f; x < h.X + h.W - .2f; x += .07f)
        {
            float lot = Noise.Rnd((int)(x * 100), seed),
                high = h.H * (.1f + .12f * Noise.Rnd((int)(x * 100), seed, 1));
            if (lot < .4f)
            {
                Flat(new(x, board), new(x + .05f, board), new(x + .05f, board + high), new(x, board + high));
                continue;
            }
            float wide = .1f + .06f * lot;
            Flat(
                new(x + wide * .2f, board),
                new(x + wide * .8f, board),
                new(x + wide, board + high * .5f),
                new(x + wide * .7f, board + high),
                new(x + wide * .3f, board + high),
                new(x, board + high * .5f)
            );
            x += wide + (lot > .8f ? .2f : 0);
        }
        s.Glow = 0;

        void Flat(params ReadOnlySpan<Vector2> outline)
        {
            Span<Vector3> corners = stackalloc Vector3[outline.Length],
                normals = stackalloc Vector3[outline.Length];
            for (int i = 0; i < outline.Length; i++)
                (corners[i], normals[i]) = (new(outline[i], z), n);
            s.Facet(n, corners, normals);
        }
    }

    private static void FlowerBox(Solid s, Hole h, int seed)
    {
        float cx = h.X + h.W / 2;
        s.Paint(Mat.Plain, "#B5653A");
        s.Box(cx, h.Y + .09f, -.11f, h.W * .86f, .18f, .2f, .015f, "FB");
        Plants.Bush(
            s,
            new(cx, h.Y + .26f, -.12f),
            new(h.W * .42f, .13f, .12f),
            34,
            "#6C9C4B",
            seed,
            .16f,
            seed % 2 == 0 ? "#E2574C" : "#E25C8C",
            .4f
        );
    }

    public static void Door(Solid s, Hole h, string hex)
    {
        // Paint overwrites this state, so it is kept here for whoever draws next.
        var k = (s.Mat, s.Tint, s.Gloss);
        float y1 = h.SideTop,
            z = h.Depth - .05f;
        // The gap between the two doors is dark. Otherwise one could look through the house.
        s.Paint(Mat.Plain, "#1C2225");
        s.Poly(-Vector3.UnitZ, new(h.X, h.Y, h.Depth), new(h.X + h.W, h.Y, h.Depth), new(h.X + h.W, y1, h.Depth), new(h.X, y1, h.Depth));
        s.Paint(Mat.Wood, hex, .05f);
        for (int i = 0; i < 2; i++)
        {
            float w = h.W / 2,
                x = h.X + w * (i + .5f);
            s.Box(x, (h.Y + y1) / 2, z, w - .015f, y1 - h.Y, .07f, .012f, "F");
            var t = s.Tint;
            s.Tint *= .84f;
            // The panels fill .10 to .46 and .54 to .90 of the height. They are .24 narrower than
            // the leaf, so the hole must be more than .48 wide.
            for (int p = 0; p < 2; p++)
                s.Box(x, h.Y + (y1 - h.Y) * (p == 0 ? .28f : .72f), z - .045f, w - .24f, (y1 - h.Y) * .36f, .03f, .014f, "F");
            s.Tint = t;
        }
        if (h.Arch)
        {
            s.Paint(Mat.Plain, "#20323A", .8f);
            var pts = new Vector3[13];
            // The points follow a half circle from the left end of the transom to the right. Point
            // 6 is the top, half the hole's width above y1.
            for (int i = 0; i <= 12; i++)
            {
                float t = i * MathF.PI / 12;
                pts[i] = new(h.X + h.W / 2 - MathF.Cos(t) * h.W / 2, y1 + MathF.Sin(t) * h.W / 2, h.Depth);
            }
            s.Poly(-Vector3.UnitZ, pts);
            s.Paint(Mat.Wood, hex);
            s.Box(h.X + h.W / 2, y1, z - .02f, h.W, .08f, .1f, .015f, "F");
            // The spokes stand at 45, 90 and 135 degrees; at 0 and 180 they would vanish in the
            // transom.
            for (int i = 1; i < 4; i++)
            {
                float t = i * MathF.PI / 4;
                s.Rod(
                    new(h.X + h.W / 2, y1, z),
                    new(h.X + h.W / 2 - MathF.Cos(t) * h.W / 2, y1 + MathF.Sin(t) * h.W / 2, z),
                    .022f,
                    .022f,
                    6
                );
            }
        }
        s.Paint(Mat.Plain, "#C9A35A", .8f);
        s.Ball(new(h.X + h.W / 2 + .07f, h.Y + 1.02f, z - .07f), new(.032f), 8, 5);
        (s.Mat, s.Tint, s.Gloss) = k;
    }
}
