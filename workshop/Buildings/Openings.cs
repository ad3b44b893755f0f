namespace Korvanth.Workshop.Buildings;

/// <summary>What fills a hole in a wall.</summary>
public static class Openings
{
    /// <summary>Glass, frame and shutters. Cheap: a town has hundreds.</summary>
    public static void Window(Solid s, Hole h, string? shutter, int seed)
    {
        float cx = h.X + h.W / 2,
            z = h.Depth - .05f;
        s.Paint(Mat.Plain, "#4A6A78", 1f);
        s.Poly(
            -Vector3.UnitZ,
            new(h.X, h.Y, h.Depth),
            new(h.X + h.W, h.Y, h.Depth),
            new(h.X + h.W, h.Y + h.H, h.Depth),
            new(h.X, h.Y + h.H, h.Depth)
        );
        s.Paint(Mat.Wood, "#7A4F30");
        s.Box(cx, h.Y + h.H / 2, z, .07f, h.H, .06f, 0, "FTB");
        s.Box(cx, h.Y + h.H * .64f, z, h.W, .05f, .06f, 0, "FRL");
        foreach (float x in new[] { h.X + .03f, h.X + h.W - .03f })
            s.Box(x, h.Y + h.H / 2, z, .06f, h.H, .07f, 0, "FTB");
        if (shutter == null)
            return;
        for (int side = 0; side < 2; side++)
        {
            float w = h.W / 2,
                d = side == 0 ? 1 : -1,
                a = (Noise.Rnd(seed, side, 4) > .86f ? 95 : 168 + 10 * Noise.Rnd(seed, side)) * d;
            s.Push(Place.At(side == 0 ? h.X : h.X + h.W, h.Y + h.H / 2, -.015f, a));
            s.Paint(Mat.Plain, shutter, .12f);
            s.Box(d * w / 2, 0, 0, w - .02f, h.H, .035f);
            s.Tint *= .72f;
            for (int i = 0; i < 7; i++)
                s.Box(d * w / 2, -h.H / 2 + .1f + (h.H - .2f) * (i + .5f) / 7, 0, w - .15f, .07f, .042f, 0, "RLTB");
            s.Pop();
        }
    }

    public static void Door(Solid s, Hole h, string hex)
    {
        var k = (s.Mat, s.Tint, s.Gloss);
        float y1 = h.Arch ? h.Y + h.H - h.W / 2 : h.Y + h.H,
            z = h.Depth - .05f;
        s.Paint(Mat.Wood, hex, .05f);
        for (int i = 0; i < 2; i++)
        {
            float w = h.W / 2,
                x = h.X + w * (i + .5f);
            s.Box(x, (h.Y + y1) / 2, z, w - .015f, y1 - h.Y, .07f, .012f, "F");
            var t = s.Tint;
            s.Tint *= .84f;
            for (int p = 0; p < 2; p++)
                s.Box(x, h.Y + (y1 - h.Y) * (p == 0 ? .28f : .72f), z - .045f, w - .24f, (y1 - h.Y) * .36f, .03f, .014f, "F");
            s.Tint = t;
        }
        if (h.Arch)
        {
            s.Paint(Mat.Plain, "#20323A", .8f);
            var pts = new Vector3[13];
            for (int i = 0; i <= 12; i++)
            {
                float t = i * MathF.PI / 12;
                pts[i] = new(h.X + h.W / 2 - MathF.Cos(t) * h.W / 2, y1 + MathF.Sin(t) * h.W / 2, h.Depth);
            }
            s.Poly(-Vector3.UnitZ, pts);
            s.Paint(Mat.Wood, hex);
            s.Box(h.X + h.W / 2, y1, z - .02f, h.W, .08f, .1f, .015f, "F");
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
