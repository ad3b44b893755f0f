/*
 * Colours single points for the loud patterns, each method turning a point into a colour by itself
 * once Paint has picked it. Flames, Splatter, Graffiti and Waves compute a height from noise or
 * sines and cut it into bands of colour, so outlines follow the shapes. Slash, Comic and Fans test
 * the point against drawn shapes, where the order of the tests decides what lies on top.
 */
namespace Korvanth.Workshop.Items;

/// <summary>Fire, scratches, spray paint and comics.</summary>
public sealed partial class Pattern
{
    /// <summary>Flames that run from the muzzle to the butt. They are hottest at the muzzle.</summary>
    private Vector4 Flames(float x, float y, float t)
    {
        float warp = .16f * MathF.Sin(x * 2.1f + seed) + .10f * MathF.Sin(x * 4.7f + y * 2),
            v = y * 1.55f + warp;
        int lane = (int)MathF.Floor(v);
        // v - lane stays between 0 and 1, so peak does too, and the fractional power below never
        // gets a negative base.
        float peak = 1 - MathF.Abs(v - lane - .5f) * 2,
            v2 = y * 3.3f + warp * 1.5f + .4f;
        int lane2 = (int)MathF.Floor(v2);
        float peak2 = 1 - MathF.Abs(v2 - lane2 - .5f) * 2;
        // f is the heat: it rises towards the muzzle and in the middle of each lane, by a random
        // amount per lane, which makes tongues of different lengths. The art's "heat" shifts it
        // everywhere.
        float f =
            t * 1.75f
            - .62f
            + art.Number("heat", 0)
            + MathF.Pow(peak, .8f) * (.30f + .50f * Rnd(lane, 0, 3))
            + peak2 * .16f * Rnd(lane2, 1, 3);
        int n = colors.Length;
        float q = f * (n - 1),
            e = q - MathF.Floor(q);
        // Below 0 the ground colour stays. With 4 colours f = .5 gives q = 1.5 and colour 2. The
        // cool start of colour 1 becomes an ink outline.
        int i = Math.Clamp((int)MathF.Floor(q) + 1, 0, n - 1);
        return Coat(i == 1 && e < .13f ? _ink : Tone(i));
    }

    private Vector4 Splatter(float x, float y, float t)
    {
        float n = Fbm(x * .9f, y * .9f, 4, 3) + .25f * (Fbm(x * 4, y * 4, 2, 9) - .5f),
            run = MathF.Max(0, Noise.Value(x * 4.2f, 3, 999, 5) - .5f) * .9f;
        // Reads the noise at a smaller y, which pulls paint towards larger y. run depends on x
        // alone, so a whole column shifts together and looks like a drip. The larger value wins,
        // so drips only add paint.
        n = MathF.Max(n, Fbm(x * .9f, (y - run) * .9f, 3, 3) - .02f);
        var p = Tone(0) * (.92f + .16f * Fbm(x * 1.5f, y * 1.5f, 3, 40));
        var (d, _, i, j) = Near(x * 3.4f, y * 3.4f, .9f);
        // Coarse noise limits the loose drops to places near the large blots.
        bool drop = d.Length() < .26f * Rnd(i, j, 4) && Fbm(x * .9f, y * .9f, 2, 3) > .42f;
        float e = n - .57f;
        if (e > 0 || drop)
            p = e is > .03f and < .055f ? Vector3.Lerp(Tone(1), Vector3.One, .35f) : Tone(e > .10f ? 2 : 1);
        return Coat(p, e > 0 ? .6f : 0);
    }

    /// <summary>Scratches of a large paw.</summary>
    private Vector4 Slash(float x, float y, float t)
    {
        // Starts at the third colour, because the first two are kept for the scratches.
        var p = Run(t * .9f + (Fbm(x, y, 3, 3) - .5f) * .25f, 2);
        for (int k = 0; k < 4; k++)
        {
            float bx = .9f + k * 2.9f + Rnd(k, 0, 4) * .9f;
            for (int l = 0; l < 3; l++)
            {
                // u is the distance across a claw mark and v the place along it, from -1 to 1. The
                // width w shrinks to 0 at both ends, where no point can pass the test below. The
                // first mark hit returns, so earlier marks lie on top.
                float u = x - bx - l * .52f + y * .75f,
                    v = (y - .55f - (l % 2) * .18f) / (1.25f - .14f * l),
                    w = .23f * MathF.Max(0, 1 - v * v) * (.75f + .6f * Noise.Value(y * 9, l + k * 9, 999, 5));
                // The deep part is off centre, which leaves a broader shiny rim on the side where
                // u is positive.
                if (MathF.Abs(u) < w)
                    return u < w * .55f && u > -w * .75f ? Coat(Tone(0)) : Coat(Tone(1), .7f);
            }
        }
        return Coat(p);
    }

    private Vector4 Graffiti(float x, float y, float t)
    {
        var p = Tone(0) * (.9f + .2f * Fbm(x * 3, y * 3, 3, 2));
        // Later colours are sprayed over earlier ones, each with a thin ink line outside and a
        // pale line inside its edge.
        for (int k = 1; k < colors.Length; k++)
        {
            float f = Fbm(x * .62f + k * 17, y * .85f, 3, k * 5),
                drip = .10f * MathF.Max(0, Noise.Value(x * 5.5f, k, 999, k) - .55f) * 4;
            f = Fbm(x * .62f + k * 17, (y - drip) * .85f, 2, k * 5) * .85f + f * .15f;
            float e = f - .60f;
            if (e > -.022f)
                p =
                    e < 0 ? _ink
                    : e < .022f ? new(.97f, .95f, .9f)
                    : Vector3.Lerp(Tone(k), Tone(k) * 1.25f, Maths.Smooth(.02f, .12f, e));
        }
        float spray = Noise.Value(x * 22, y * 22, 9999, 7) * Fbm(x * 1.3f, y * 1.3f, 2, 70);
        // Max keeps the remainder from dividing by zero when there is one colour; Tone then clamps
        // the index.
        return Coat(Vector3.Lerp(p, Tone(1 + seed % Math.Max(1, colors.Length - 1)), Step(.62f, spray, .03f)));
    }

    /// <summary>A comic: dots of different sizes, a star and thick ink lines.</summary>
    private Vector4 Comic(float x, float y, float t)
    {
        float zig = MathF.Abs(Fraction(x * .85f) - .5f) * 1.1f,
            q = y + zig + x * .12f - 1.25f;
        float u = (x + y) * 5.2f,
            v = (x - y) * 5.2f,
            dot = MathF.Sqrt(Square(Fraction(u) - .5f) + Square(Fraction(v) - .5f));
        if (MathF.Abs(q) < .055f || MathF.Abs(q + .42f) < .04f)
            return Coat(_ink);
        // a is the ground and b the dots. Between the two ink lines both are the same colour, so
        // no dots show there.
        Vector3 a = q > 0 ? Tone(0)
            : q > -.42f ? Tone(2)
            : Tone(1),
            b = q > 0 ? Tone(1)
            : q > -.42f ? Tone(2)
            : Tone(3);
        // Dots shrink with distance above the zigzag and grow below it: grow is .24 at q = 1 and
        // .32 at q = -1.
        float grow = q > 0 ? .58f - q * .34f : .12f - q * .20f;
        return Coat(Vector3.Lerp(b, a, Step(grow, dot, .05f)));
    }

    private Vector4 Waves(float x, float y, float t)
    {
        float w = Fbm(x * .45f, y * .5f, 2, 3),
            f = y * 1.15f + MathF.Sin(x * 1.15f + w * 5) * .42f + w * 1.3f + x * .22f,
            q = Fraction(f * .55f) * colors.Length;
        int i = (int)q;
        float e = MathF.Min(q - i, i + 1 - q);
        return Coat(Vector3.Lerp(_ink, Tone(i) * (1.06f - .10f * (q - i)), Step(.05f, e, .03f)));
    }

    /// <summary>Waves made of fans of rings.</summary>
    private Vector4 Fans(float x, float y, float t)
    {
        float v = y * 1.9f,
            u = x * 1.15f;
        Vector3 p = Tone(0);
        for (int k = 0; k < 3; k++)
        {
            // Tries the row with the highest j first and stops at the first fan that holds the
            // point, so that fan covers the ones behind it.
            int j = (int)MathF.Floor(v) + 2 - k;
            float o = (j & 1) * .5f;
            int i = (int)MathF.Floor(u + o);
            float fx = (u + o - i - .5f) * 2,
                fy = (j - v) * 1.05f,
                r = MathF.Sqrt(fx * fx + fy * fy * .5f);
            if (r > 1)
                continue;
            // Four rings per fan: even ones take a colour that alternates from fan to fan, odd
            // ones the first colour. At r = .6 the ring is 2.4, an even one.
            float ring = r * 4;
            p = (int)ring % 2 == 0 ? Tone(1 + (i + j & 1)) : Tone(0);
            p = Vector3.Lerp(_ink, p, Step(.07f, MathF.Min(Fraction(ring), 1 - Fraction(ring)), .04f));
            break;
        }
        return Coat(p);
    }
}
