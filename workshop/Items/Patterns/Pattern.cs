namespace Korvanth.Workshop.Items;

/// <summary>
/// The pattern of a skin. The first word of its text selects the method. x and y are in units of about a hand's width; t runs from 0 at the
/// butt to 1 at the muzzle. The result is the colour in sRGB. W is how shiny it is; below 0 it glows.
/// </summary>
public sealed partial class Pattern(Art art, Vector3[] colors, int seed)
{
    private static readonly Vector3 _ink = new(.08f, .11f, .15f);

    public Func<float, float, float, Vector4> Paint =>
        art.Kind switch
        {
            "plain" => Plain,
            "bands" => Bands,
            "camo" => Camo,
            "pixel" => Pixel,
            "stitch" => Stitch,
            "plates" => Plates,
            "carbon" => Carbon,
            "stripes" => Stripes,
            "lines" => Lines,
            "facets" => Facets,
            "shards" => Shards,
            "rings" => Rings,
            "tiger" => Tiger,
            "spots" => Spots,
            "scales" => Scales,
            "feathers" => Feathers,
            "moss" => Moss,
            "flowers" => Flowers,
            "frost" => Frost,
            "flames" => Flames,
            "splatter" => Splatter,
            "slash" => Slash,
            "graffiti" => Graffiti,
            "comic" => Comic,
            "waves" => Waves,
            "fans" => Fans,
            "fade" => Fade,
            "cosmos" => Cosmos,
            "crystal" => Crystal,
            "marble" => Marble,
            "engrave" => Engrave,
            "filigree" => Filigree,
            "circuit" => Circuit,
            "hex" => Hex,
            _ => throw new ArgumentException($"There is no pattern called {art.Kind}."),
        };

    public float Rnd(int x, int y, int k) => Noise.Rnd(x, y, seed * 31 + k);

    public float Fbm(float x, float y, int octaves, int k)
    {
        float s = 0,
            a = .5f,
            n = 0;
        for (int i = 0; i < octaves; i++)
        {
            s += a * Noise.Value(x + 40 + i * 7.3f, y + 40 + i * 3.7f, 4096, seed * 31 + k + i);
            n += a;
            x *= 2;
            y *= 2;
            a *= .5f;
        }
        return s / n;
    }

    private Vector3 Tone(int i) => colors[Math.Clamp(i, 0, colors.Length - 1)];

    /// <summary>A smooth gradient through all colours.</summary>
    private Vector3 Run(float t, int from = 0)
    {
        int n = colors.Length - from;
        t = Math.Clamp(t, 0, 1) * (n - 1);
        int i = Math.Min((int)t, n - 2);
        return n < 2 ? Tone(from) : Vector3.Lerp(Tone(from + i), Tone(from + i + 1), t - i);
    }

    /// <summary>One of the colours, without a gradient.</summary>
    private Vector3 Pick(float t, int from = 0) => Tone(from + (int)(Math.Clamp(t, 0, .9999f) * (colors.Length - from)));

    /// <summary>One of the colours, but without an edge where the next one begins.</summary>
    private Vector3 Slide(float t)
    {
        var place = Math.Clamp(t, 0, 1) * colors.Length;
        var i = (int)place;
        return Vector3.Lerp(Tone(i), Tone(i + 1), Maths.Smooth(.5f, 1, place - i));
    }

    private static Vector4 Coat(Vector3 c, float shine = 0) => new(c, shine);

    private static float Step(float edge, float x, float soft = .02f) => Maths.Smooth(edge - soft, edge + soft, x);

    /// <summary>The nearest of many scattered points: the vector to it, how much farther the second one is, and its cell.</summary>
    private (Vector2 D, float Gap, int X, int Y) Near(float x, float y, float jitter = .8f)
    {
        int xi = (int)MathF.Floor(x),
            yi = (int)MathF.Floor(y);
        float a = 99,
            b = 99;
        Vector2 best = default;
        int bx = 0,
            by = 0;
        for (int j = -1; j <= 1; j++)
        for (int i = -1; i <= 1; i++)
        {
            int cx = xi + i,
                cy = yi + j;
            Vector2 d = new(x - cx - .5f - (Rnd(cx, cy, 5) - .5f) * jitter, y - cy - .5f - (Rnd(cx, cy, 6) - .5f) * jitter);
            float q = d.LengthSquared();
            if (q < a)
            {
                b = a;
                a = q;
                best = d;
                bx = cx;
                by = cy;
            }
            else if (q < b)
                b = q;
        }
        return (best, MathF.Sqrt(b) - MathF.Sqrt(a), bx, by);
    }

    private Vector3 Camo(float x, float y)
    {
        var p = Tone(0);
        for (int k = 1; k < colors.Length; k++)
            if (Fbm(x + k * 19, y + k * 5, 3, k * 7) > .55f + .012f * k)
                p = Tone(k);
        return p;
    }

    private static float Square(float v) => v * v;

    private static float Fraction(float v) => v - MathF.Floor(v);
}
