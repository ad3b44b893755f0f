using Korvanth.Engine.Animation;

namespace Korvanth.Workshop.People;

/// <summary>Mask, goggles, helmet and scarf: no face is ever seen, and each side has a shape of its own.</summary>
public static class SoldierHead
{
    public static void Build(Solid s, Outfit o, float cell)
    {
        var c = new Vector3(0, 1.685f, .012f);
        Face(s, o, cell, c);
        Helmet(s, o, cell, c + new Vector3(0, .030f, -.010f));
        Scarf(s, o, cell);
    }

    private static void Face(Solid s, Outfit o, float cell, Vector3 c)
    {
        s.Bone = (byte)Bone.Head;
        s.Paint(Mat.Cloth, o.Mask, .03f);
        var face = new Clay();
        face.Egg(c + new Vector3(0, .0f, -.002f), new(.094f, .122f, .112f), .03f);
        face.Limb(c + new Vector3(0, -.075f, .050f), c + new Vector3(0, -.060f, .062f), .046f, .044f, .04f);
        face.Egg(c + new Vector3(0, -.018f, .112f), new(.015f, .022f, .016f), .02f);
        face.Limb(new(0, 1.52f, 0), new(0, 1.60f, .006f), .066f, .064f, .03f);
        face.Bump = p => -.0028f * MathF.Sin(p.Y * 130 + MathF.Sin(p.X * 40) * 1.5f) * Maths.Smooth(1.66f, 1.60f, p.Y);
        face.Into(s, cell * .8f);
        // goggles: frame, lens, strap
        s.Paint(Mat.Plain, "#1B1F23", .25f);
        var frame = new Clay();
        frame.Brick(c + new Vector3(0, .026f, .088f), new(.082f, .036f, .040f), .030f, .01f);
        frame.Egg(c + new Vector3(0, -.022f, .135f), new(.020f, .026f, .03f), .012f, 1);
        frame.Into(s, cell * .7f);
        s.Paint(Mat.Plain, o.Heavy ? "#2A6F8C" : "#B9642A", 1f);
        var lens = new Clay();
        lens.Brick(c + new Vector3(0, .028f, .094f), new(.070f, .026f, .040f), .024f, .004f);
        lens.Egg(c + new Vector3(0, -.014f, .140f), new(.018f, .022f, .03f), .012f, 1);
        lens.Into(s, cell * .7f);
    }

    /// <summary>A shell cut high over the ears.</summary>
    private static void Helmet(Solid s, Outfit o, float cell, Vector3 h)
    {
        s.Paint(Mat.Plain, o.Helmet, .30f);
        var shell = new Clay();
        shell.Egg(h, new(.124f, .132f, .146f), .01f);
        shell.Brick(h + new Vector3(0, -.105f, .085f), new(.2f, .122f, .125f), .03f, .012f, 1);
        shell.Brick(h + new Vector3(0, -.150f, -.02f), new(.2f, .122f, .12f), .05f, .012f, 1);
        shell.Brick(h + new Vector3(0, -.205f, -.1f), new(.2f, .122f, .14f), .03f, .012f, 1);
        Vector3 paint = Color.Parse(o.Helmet).Linear,
            team = Color.Parse(o.Team).Linear;
        shell.Into(s, cell * .75f, null, (p, n) => o.Heavy && MathF.Abs(p.X) < .021f && p.Z < h.Z + .12f ? team : paint);
        s.Paint(Mat.Plain, "#24292D", .3f);
        s.Box(h + new Vector3(0, .058f, .130f), new(.046f, .044f, .024f), .006f);
        s.Box(h + new Vector3(0, .058f, .146f), new(.024f, .026f, .014f), .004f);
        foreach (float x in new[] { -1f, 1f })
        {
            s.Paint(Mat.Plain, "#24292D", .3f);
            s.Push(Place.At(h.X + x * .1205f, h.Y + .004f, h.Z - .006f, x * 4));
            s.Box(0, 0, 0, .012f, .018f, .110f, .003f);
            s.Pop();
            s.Paint(Mat.Plain, o.Heavy ? "#2E373E" : "#4A4030", .3f);
            s.Push(Place.At(h.X + x * .094f, h.Y - .048f, h.Z + .004f, 0, 0, x * -90));
            s.Lathe(12, true, new(.038f, 0), new(.042f, .010f), new(.040f, .030f), new(.030f, .038f));
            s.Pop();
            s.Paint(Mat.Plain, o.Team, .2f);
            s.Push(Place.At(h.X + x * .130f, h.Y - .048f, h.Z + .004f, 0, 0, x * -90));
            s.Lathe(10, true, new(.016f, 0), new(.016f, .004f));
            s.Pop();
        }
        if (!o.Heavy)
        {
            s.Paint(Mat.Cloth, o.Team, .04f);
            var band = new Clay();
            band.Add(
                h - new Vector3(.17f),
                h + new Vector3(.17f),
                0,
                p =>
                {
                    var q = p - h;
                    float y = q.Y - .012f - q.Z * .10f;
                    float e = new Vector3(q.X / .128f, q.Y / .136f, q.Z / .150f).Length();
                    return MathF.Max((e - 1) * .13f - .002f, MathF.Abs(y) - .020f) - .002f;
                }
            );
            band.Into(s, cell * .8f);
        }
    }

    /// <summary>A thick ring of cloth.</summary>
    private static void Scarf(Solid s, Outfit o, float cell)
    {
        s.Bone = (byte)Bone.Neck;
        s.Paint(Mat.Cloth, o.Scarf, .03f);
        var scarf = new Clay();
        float thick = o.Heavy ? .026f : .040f,
            wide = o.Heavy ? .074f : .092f;
        scarf.Add(
            new(-.16f, 1.42f, -.16f),
            new(.16f, 1.62f, .17f),
            0,
            p =>
            {
                var q = p - new Vector3(0, 1.515f, .008f);
                q.Y += q.Z * .22f;
                float a = MathF.Atan2(q.X, q.Z),
                    ring = new Vector2(q.X, q.Z * .94f).Length() - wide;
                return new Vector2(ring, q.Y * (o.Heavy ? 1 : .82f)).Length()
                    - thick * (1 + .10f * MathF.Sin(a * 5 + q.Y * 60) + .05f * MathF.Sin(a * 11 - q.Y * 90));
            }
        );
        if (!o.Heavy)
        {
            scarf.Limb(new(-.02f, 1.49f, .12f), new(-.05f, 1.36f, .165f), .038f, .022f, .02f, .55f, Vector3.UnitZ);
        }
        scarf.Into(s, cell);
    }
}
