/*
 * Colours single points for the plain patterns, from one flat colour to sewn, riveted and woven
 * surfaces. Plain, Bands and the two camouflage patterns are single expressions over the shared
 * helpers, while the others find a cell first and draw its details by distance. Where a detail
 * needs a second or third colour, Plates and Carbon look at the number of colours before they draw
 * it.
 */
namespace Korvanth.Workshop.Items;

/// <summary>Simple patterns in dull colours.</summary>
public sealed partial class Pattern
{
    private Vector4 Plain(float x, float y, float t) => Coat(Tone(0) * (1.02f - .05f * y));

    /// <summary>
    /// Pick gives each colour an equal length: four colours change at t = .25, .5 and .75.
    /// </summary>
    private Vector4 Bands(float x, float y, float t) => Coat(Pick(t));

    private Vector4 Camo(float x, float y, float t) => Coat(Camo(x * .8f, y * 1.05f));

    /// <summary>
    /// Rounds down to steps of .2 before sampling, so a whole square gets one colour: x = .47 is
    /// read as .4.
    /// </summary>
    private Vector4 Pixel(float x, float y, float t) => Coat(Camo(MathF.Floor(x * 5) / 5 * .75f, MathF.Floor(y * 5) / 5 * 1.0f));

    /// <summary>Pieces of leather or cloth that are sewn together.</summary>
    private Vector4 Stitch(float x, float y, float t)
    {
        var (_, gap, i, j) = Near(x * .62f + y * .12f, y * .66f, .7f);
        float grain = Fbm(x * 8, y * 8, 2, 3);
        var p = Pick(Rnd(i, j, 4)) * (.86f + .24f * grain);
        // Ink fills the seam itself; the thread runs beside it, in dashes, where gap is between
        // .085 and .125.
        float seam = gap;
        if (seam < .035f)
            p = _ink;
        else if (seam is > .085f and < .125f && Fraction((x + y * .6f) * 5) < .62f)
            p = Tone(colors.Length - 1) * 1.1f;
        return Coat(p);
    }

    /// <summary>Riveted metal sheets, some of them with a warning strip.</summary>
    private Vector4 Plates(float x, float y, float t)
    {
        int j = (int)MathF.Floor(y / .95f);
        float w = .9f + 1.1f * Rnd(j, 0, 3),
            u = x / w + Rnd(j, 1, 3);
        int i = (int)MathF.Floor(u);
        // Multiplied back to pattern units, so that edges and rivets keep their size on sheets of
        // any width.
        float fx = Fraction(u) * w,
            fy = Fraction(y / .95f) * .95f,
            e = MathF.Min(MathF.Min(fx, w - fx), MathF.Min(fy, .95f - fy)),
            k = Rnd(i, j, 4);
        var p = Tone(k < .62f ? 0 : 1) * (.90f + .2f * Rnd(i, j, 5)) * (1.06f - .12f * fy);
        if (k > .86f && colors.Length > 2)
            p = Fraction((fx + fy) * 2.4f) < .5f ? Tone(2) : _ink;
        // Folds the sheet onto one corner, so a single circle gives four rivets, each .13 from
        // both edges.
        float rx = MathF.Min(fx, w - fx) - .13f,
            ry = MathF.Min(fy, .95f - fy) - .13f;
        float rivet = MathF.Sqrt(rx * rx + ry * ry);
        if (rivet < .055f)
            p = Tone(colors.Length - 1) * (rx + ry < 0 ? 1.2f : .6f);
        p = Vector3.Lerp(p * 1.18f, p, Step(.06f, e, .01f));
        return Coat(Vector3.Lerp(_ink, p, Step(.025f, e, .012f)), .35f);
    }

    private Vector4 Carbon(float x, float y, float t)
    {
        float k = 9;
        int i = (int)MathF.Floor(x * k),
            j = (int)MathF.Floor(y * k);
        float fx = Fraction(x * k),
            fy = Fraction(y * k);
        // The sum is taken before the mask, so the threads shift by one cell per row and form
        // diagonals. The mask also works for negative cells.
        bool over = (i + j & 3) < 2;
        float s = over ? .72f + .5f * MathF.Sin(fx * MathF.PI) : .50f + .35f * MathF.Sin(fy * MathF.PI);
        var p = Tone(0) * s;
        // The seed moves the stripes to one of three positions.
        float q = y + .30f * x - .9f - seed % 3 * .5f;
        float z = Fraction(q / 2.9f) * 2.9f;
        if (colors.Length > 1 && z < .34f)
            p = Tone(1);
        else if (colors.Length > 2 && z is > .46f and < .58f)
            p = Tone(2);
        return Coat(p, .55f);
    }
}
