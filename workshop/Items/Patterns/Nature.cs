/*
 * Colours single points for patterns taken from nature; Paint picks one method and the caller runs
 * it for each point. Irregular shapes come from Fbm, and scattered things from Near, whose cell
 * numbers go into Rnd so that a whole spot, leaf or flower agrees on its look. Scales and Feathers
 * instead search rows that overlap, where the first hit lies on top. None of the methods writes a
 * field.
 */
namespace Korvanth.Workshop.Items;

/// <summary>Fur, feathers, leaves and ice.</summary>
public sealed partial class Pattern
{
    private Vector4 Tiger(float x, float y, float t)
    {
        // Stripes appear where the sine s exceeds cut. The noise w bends them, and cut swings
        // between .25 and .80 along y, so a stripe grows thin where cut is high.
        float w = Fbm(x * .9f, y * .8f, 3, 4),
            s = MathF.Sin(x * 4.6f + (w - .5f) * 7 + y * 1.1f),
            cut = .25f + .55f * MathF.Abs(Fraction(y * .42f + .1f) - .5f) * 2;
        var p = Vector3.Lerp(Tone(0), Tone(1), Maths.Smooth(.5f, 2.6f, y + (w - .5f)));
        return Coat(Vector3.Lerp(p, Tone(2), Step(cut, s, .10f)));
    }

    /// <summary>
    /// Each spot is a broken ring around a tinted middle. r is the distance divided by a radius
    /// that wobbles in three lobes, so 1 is the rim. The ring lies between .58 and 1 and is left
    /// open where the sine drops to -.72 or less.
    /// </summary>
    private Vector4 Spots(float x, float y, float t)
    {
        var (d, _, i, j) = Near(x * 2.1f, y * 2.1f, .75f);
        float a = MathF.Atan2(d.Y, d.X),
            r = d.Length() / (.34f + .05f * MathF.Sin(a * 3 + Rnd(i, j, 4) * 6));
        var p = Vector3.Lerp(Tone(0), Tone(1), Maths.Smooth(.4f, 2.6f, y));
        if (r < 1)
            p =
                r > .58f && MathF.Sin(a * 2.5f + Rnd(i, j, 5) * 6) > -.72f ? Tone(2)
                : r < .58f ? Vector3.Lerp(p, Tone(3), .8f)
                : p;
        return Coat(p);
    }

    /// <summary>Rows of round scales. The upper rows overlap the lower ones.</summary>
    private Vector4 Scales(float x, float y, float t)
    {
        float u = x * 3.1f,
            v = y * 3.1f;
        const float R = .60f,
            row = .46f;
        // Starts at the lowest j whose circle can reach the point, so smaller j covers larger j.
        // With v = .3 the first j is 0 and fy is .3; on the scale's axis r is .5, a hit at once.
        for (int j = (int)MathF.Ceiling((v - R) / row); ; j++)
        {
            float o = (j & 1) * .5f;
            int i = (int)MathF.Floor(u - o + .5f);
            float fx = u - o - i,
                fy = v - j * row,
                r = MathF.Sqrt(fx * fx + fy * fy) / R;
            // The test on fy ends the loop, which has no bound of its own: fy falls by row each
            // turn, and once it is -R or less the row is taken whatever r is.
            if (r > 1 && fy > -R)
                continue;
            float a = Rnd(i, j, 3);
            var p = Run(t * .80f + a * .24f - .02f) * (.80f + .34f * (fy / R) + .10f * a);
            p = Vector3.Lerp(p, Vector3.One, .30f * Step(.60f, r, .08f) * (1 - Step(.80f, r, .06f)) * (fx < 0 ? 1 : .35f));
            return Coat(Vector3.Lerp(p, _ink, Step(.88f, r, .07f) * .8f), .35f);
        }
    }

    /// <summary>Long feathers that point to the butt.</summary>
    private Vector4 Feathers(float x, float y, float t)
    {
        float u = y * 2.3f + x * .35f,
            v = x * 1.05f;
        const float L = 1.15f,
            row = .52f;
        // Goes down from the highest j whose feather can reach the point, so higher rows cover
        // lower ones. Here too fy ends the loop: at 0 or below the feather is taken without
        // testing r.
        for (int j = (int)MathF.Floor((v + L) / row); ; j--)
        {
            float o = (j & 1) * .5f;
            int i = (int)MathF.Floor(u - o + .5f);
            float fx = (u - o - i) / .62f,
                fy = (j * row - v) / L,
                r = fx * fx + fy * fy;
            if (r > 1 && fy > 0)
                continue;
            float a = Rnd(i, j, 4);
            var p = Run(t * .62f + Math.Clamp(fy, 0, 1) * .34f + a * .10f - .03f) * (.94f + .12f * a);
            // The absolute value of fx mirrors the dark barbs on both sides of the shaft, which
            // gives them a V shape.
            if (Fraction((fy * 2.2f - MathF.Abs(fx) * .8f) * 2.6f) < .16f)
                p *= .80f;
            if (MathF.Abs(fx) < .075f)
                p = Vector3.Lerp(p, Vector3.One, .5f);
            // r is a squared distance here, unlike in Scales, so .84 lies at about .92 of the way
            // to the rim.
            return Coat(Vector3.Lerp(p, _ink, Step(.84f, r, .08f) * .85f), .1f);
        }
    }

    /// <summary>Bark or stone below leaves.</summary>
    private Vector4 Moss(float x, float y, float t)
    {
        // y is stretched far more than x, so the grain of the ground runs along x. Leaves cover it
        // where n is above .50.
        float g = Fbm(x * .9f, y * 5, 4, 3),
            n = Fbm(x * 1.1f, y * 1.1f, 4, 13);
        var p = Tone(0) * (.72f + .55f * g);
        var (d, gap, i, j) = Near(x * 5, y * 5, .9f);
        if (n > .50f)
            p = Pick(Rnd(i, j, 4), 1) * (.78f + .35f * (d.X * -.6f + d.Y * -.8f + .5f)) * (gap < .08f ? .7f : 1);
        return Coat(p);
    }

    private Vector4 Flowers(float x, float y, float t)
    {
        var p = Tone(0);
        var (l, _, li, lj) = Near(x * 1.9f + 31, y * 1.9f, .8f);
        float la = Rnd(li, lj, 3) * MathF.Tau;
        // Turns the offset into the leaf's own axes. The outline is a parabola: half as wide as
        // .15 in the middle, and closed where q.X is about .42.
        Vector2 q = new(l.X * MathF.Cos(la) + l.Y * MathF.Sin(la), l.Y * MathF.Cos(la) - l.X * MathF.Sin(la));
        float leaf = MathF.Abs(q.Y) - (.15f - q.X * q.X * .85f);
        if (leaf < 0)
            p = MathF.Abs(q.Y) < .015f ? Tone(1) * .7f : Tone(1) * (q.Y > 0 ? 1 : .86f);
        var (d, _, i, j) = Near(x * 1.25f, y * 1.25f, .45f);
        // The cosine of 2.5 times the angle, without its sign, repeats every 72 degrees: five
        // petals, with no seam where Atan2 jumps. Flowers are painted after leaves and so hide
        // them.
        float a = MathF.Atan2(d.Y, d.X) + Rnd(i, j, 4) * 6,
            size = .30f + .14f * Rnd(i, j, 5),
            r = d.Length() / size,
            petal = .72f + .28f * MathF.Abs(MathF.Cos(a * 2.5f));
        if (r < petal + .07f)
            p =
                r > petal - .02f ? _ink
                : r < .27f ? Tone(colors.Length - 1)
                : r < .33f ? _ink
                : Pick(Rnd(i, j, 6), 2) * (.78f + .28f * r);
        return Coat(p);
    }

    /// <summary>Cracked ice below a layer of snow.</summary>
    private Vector4 Frost(float x, float y, float t)
    {
        float n = Fbm(x * .7f, y * .8f, 3, 3);
        // The noise n shifts the points before the search, which bends the cracks. gap is near 0
        // halfway between two points, so it marks the cracks.
        var (d, gap, i, j) = Near(x * 1.5f + n * 1.2f, y * 1.6f + n, .95f);
        var (_, fine, _, _) = Near(x * 4.2f, y * 4.2f + n * 2, .95f);
        var p = Run(t * .75f + (n - .5f) * .6f + .10f * Rnd(i, j, 4), 1) * (1 + .22f * (d.X * -.5f - d.Y));
        p = Vector3.Lerp(Tone(0), p, Step(.035f, gap, .03f));
        p = Vector3.Lerp(Vector3.Lerp(p, Tone(0), .35f), p, Step(.035f, fine, .03f));
        // The term with y favours snow at small y: it adds nothing at .30 and takes off .6 at
        // 1.30.
        float snow = Maths.Smooth(.50f, .53f, Fbm(x * 1.9f, y * .4f, 3, 8) + (.30f - y) * .60f);
        return Coat(Vector3.Lerp(p, new(.97f, .985f, 1), snow), snow > .5f ? 0 : .5f);
    }
}
