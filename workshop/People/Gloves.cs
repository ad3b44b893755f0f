namespace Korvanth.Workshop.People;

/// <summary>Hands that hold things. Right hand: wrist at the origin, knuckles along +z, thumb side +y, palm towards -x.</summary>
public static class Gloves
{
    public static void Glove(Solid s, bool left, float cell, string hex, string panel, float curl = 1)
    {
        float m = left ? -1 : 1;
        Vector3 V(float x, float y, float z) => new(x * m, y, z);
        var c = new Clay();
        var skin = Color.Parse(hex).Linear;
        var pan = Color.Parse(panel).Linear;
        c.Brick(V(.001f, -.001f, .052f), new(.0165f, .043f, .044f), .016f, .010f);
        c.Limb(V(0, 0, -.02f), V(0, 0, .03f), .0275f, .029f, .02f, .78f, Vector3.UnitX);
        c.Egg(V(-.014f, .026f, .035f), new(.020f, .022f, .034f), .014f);
        for (int f = 0; f < 4; f++)
        {
            float y = .0315f - f * .0212f,
                r = f == 3 ? .0098f : .0112f,
                l = f == 1 ? 1.06f
                : f == 3 ? .84f
                : 1;
            var p = V(.001f, y, .090f - (f == 3 ? .006f : 0));
            float a = 0;
            float[] bend = [52 * curl, 74 * curl, 62 * curl];
            float[] len = [.041f * l, .029f * l, .022f * l];
            c.Egg(p + V(.004f, 0, -.002f), new(.0135f, .0118f, .0135f), .008f);
            for (int k = 0; k < 3; k++)
            {
                a += bend[k] * Maths.DegToRad;
                var q = p + V(-MathF.Sin(a), 0, MathF.Cos(a)) * len[k];
                c.Limb(p, q, r - k * .0006f, r - (k + 1) * .0006f, .003f);
                p = q;
            }
        }
        var t0 = V(-.016f, .030f, .030f);
        var t1 = V(-.040f, .046f, .058f);
        var t2 = V(-.058f, .040f, .086f);
        c.Limb(t0, t1, .0150f, .0128f, .010f);
        c.Limb(t1, t2, .0126f, .0108f, .003f);
        s.Paint(Mat.Cloth, hex, .05f);
        c.Into(
            s,
            cell,
            null,
            (p, n) =>
            {
                float x = p.X * m;
                bool back = n.X * m > .35f && x > .004f;
                return back && p.Z is > .030f and < .080f && MathF.Abs(p.Y) < .034f ? pan
                    : back && p.Z is > .096f and < .112f ? pan * .9f
                    : skin;
            }
        );
        s.Paint(Mat.Plain, panel, .15f);
        for (int f = 0; f < 4; f++)
            s.Ball(V(.0145f, .0315f - f * .0212f, .089f - (f == 3 ? .006f : 0)), new(.0065f, .0095f, .0115f), 10, 6);
    }

    /// <summary>A sleeve from wrist to elbow with folds that gather towards the cuff.</summary>
    public static void Sleeve(Solid s, Vector3 wrist, Vector3 elbow, string hex, string cuff, float cell, int seed = 0)
    {
        var d = (elbow - wrist);
        float l = d.Length();
        d /= l;
        var c = new Clay();
        c.Limb(wrist + d * .035f, elbow, .0400f, .0600f, .01f);
        c.Limb(elbow, elbow + d * .12f, .060f, .066f, .02f);
        var side = Vector3.Cross(d, Vector3.UnitY).Unit();
        var up = Vector3.Cross(side, d);
        c.Bump = p =>
        {
            var q = p - wrist;
            float t = Vector3.Dot(q, d) / l,
                a = MathF.Atan2(Vector3.Dot(q, up), Vector3.Dot(q, side));
            float w = t * 13 + MathF.Sin(a + seed) * 1.5f + MathF.Sin(a * 2 + t * 7 + seed * 2) * .8f,
                k = 1 - MathF.Abs(MathF.Sin(w));
            return .0075f * k * k * Maths.Smooth(.04f, .2f, t) * (.55f + .45f * MathF.Sin(a * 1.5f + t * 5 + seed));
        };
        var tone = Color.Parse(hex).Linear;
        s.Paint(Mat.Cloth, hex, .03f);
        c.Into(
            s,
            cell,
            null,
            (p, n) =>
            {
                float b = Noise.Fbm(p.X * 1.4f + p.Z * 1.1f + 3, p.Y * 1.2f + p.Z * .5f + 3, 13, 3, 5 + seed);
                return tone
                    * (
                        b > .57f ? .55f
                        : b < .41f ? 1.35f
                        : 1
                    );
            }
        );
        s.Paint(Mat.Cloth, cuff, .08f);
        s.Rod(wrist + d * .004f, wrist + d * .064f, .0400f, .0470f, 20, true, .006f);
        s.Paint(Mat.Plain, "#22262A", .3f);
        s.Rod(wrist + d * .024f, wrist + d * .042f, .0442f, .0462f, 20, false);
    }
}
