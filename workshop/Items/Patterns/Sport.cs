namespace Korvanth.Workshop.Items;

/// <summary>Stripes, plates and folded paper.</summary>
public sealed partial class Pattern
{
    /// <summary>Racing stripes that lean forward: a broad one between thin ones.</summary>
    private Vector4 Stripes(float x, float y, float t)
    {
        float s = x + y * .55f,
            q = Fraction(s / 4.6f + seed * .17f) * 4.6f;
        var p = Tone(0);
        if (q < 1.25f)
            p = Tone(1);
        else if (q is > 1.45f and < 1.75f)
            p = Tone(2);
        else if (q is > 1.95f and < 2.1f || q is > 4.25f and < 4.45f)
            p = Tone(3);
        float e = MathF.Min(MathF.Abs(q - 1.25f), q);
        return Coat(Vector3.Lerp(_ink, p, Step(.035f, e, .015f)));
    }

    /// <summary>A line along the weapon that steps up and down. The second colour is below it.</summary>
    private Vector4 Lines(float x, float y, float t)
    {
        float step = 0;
        for (int i = 0; i < 6; i++)
            step += (Rnd(i, 0, 3) - .5f) * .42f * Math.Clamp((x - 1.2f - i * 1.9f) * 2.4f, 0, 1);
        float q = y - .36f - Math.Clamp(step, -.16f, .22f);
        var p = q > .17f ? Tone(3) : Tone(0);
        if (MathF.Abs(q) < .085f)
            p = Tone(1);
        else if (q is > .13f and < .17f || q is < -.13f and > -.17f)
            p = Tone(2);
        return Coat(p * (.97f + .06f * Noise.Value(x * 14, y, 999, 3)));
    }

    /// <summary>Folded paper: flat triangles that are lit differently.</summary>
    private Vector4 Facets(float x, float y, float t)
    {
        x *= 1.25f;
        y *= 1.45f;
        float s = x - y * .5f;
        int i = (int)MathF.Floor(s),
            j = (int)MathF.Floor(y);
        float fx = s - i,
            fy = y - j;
        int up = fx + fy > 1 ? 1 : 0;
        float k = Rnd(i * 2 + up, j, 3);
        var p = Run(t * .8f + k * .35f - .06f) * (.80f + .36f * Rnd(i * 2 + up, j, 4) + (up == 1 ? .05f : 0));
        float edge = MathF.Min(MathF.Abs(fx + fy - 1), MathF.Min(MathF.Min(fx, 1 - fx), MathF.Min(fy, 1 - fy)));
        return Coat(Vector3.Lerp(Vector3.Lerp(p, Vector3.One, .35f), p, Step(.025f, edge, .02f)), .2f);
    }

    /// <summary>Large broken plates in all colours with ink between them. Some have dots.</summary>
    private Vector4 Shards(float x, float y, float t)
    {
        var (_, gap, i, j) = Near(x * .95f + y * .35f, y * 1.15f - x * .2f, .95f);
        float k = Rnd(i, j, 9),
            q = Math.Clamp(t + (k - .5f) * .55f, 0, .999f);
        var p = Slide(q) * (.92f + .16f * Rnd(i, j, 10));
        if (k > .66f)
            p = Vector3.Lerp(
                p,
                Tone(colors.Length / 2),
                .35f * (1 - Step(.17f, MathF.Sqrt(Square(Fraction(x * 4 + y * 2) - .5f) + Square(Fraction(y * 4 - x * 2) - .5f)), .05f))
            );
        return Coat(Vector3.Lerp(_ink, p, Step(.05f, gap, .02f)));
    }

    /// <summary>Rings around a few points that cross each other.</summary>
    private Vector4 Rings(float x, float y, float t)
    {
        float f = 0;
        for (int k = 0; k < 4; k++)
        {
            Vector2 o = new(.8f + k * 2.2f + Rnd(k, 0, 3), Rnd(k, 1, 3) * 2.2f);
            f += MathF.Floor((new Vector2(x, y) - o).Length() * 2.1f);
        }
        int i = ((int)f % colors.Length + colors.Length) % colors.Length;
        return Coat(Tone(i));
    }
}
