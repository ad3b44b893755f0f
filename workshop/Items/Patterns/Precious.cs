/*
 * Colours single points for patterns of precious materials, with the shine given to Coat telling
 * metal and glass from duller ground. Fade, Cosmos and Marble rest on Fbm, while Crystal, Engrave
 * and Filigree use Near to divide the surface into stones or scrolls. Paint returns one of the
 * methods, and each computes a point without help from its neighbours.
 */
namespace Korvanth.Workshop.Items;

/// <summary>Metal, stone and glass.</summary>
public sealed partial class Pattern
{
    /// <summary>
    /// Stretching t to run from -.03 to 1.03 lets Run clamp it, so the end colours get a little
    /// room of their own.
    /// </summary>
    private Vector4 Fade(float x, float y, float t) => Coat(Run(t * 1.06f - .03f + (Fbm(x, y, 2, 3) - .5f) * .07f + (y - 1) * .035f), .25f);

    private Vector4 Cosmos(float x, float y, float t)
    {
        float n = Fbm(x * .8f, y * .9f + x * .2f, 5, 3),
            m = Fbm(x * .55f + 9, y * .7f, 4, 13);
        var p = Run(Math.Clamp((n - .28f) * 1.9f, 0, 1)) * (.55f + .9f * m);
        for (int k = 0; k < 2; k++)
        {
            float s = k == 0 ? 2.1f : 5.5f;
            var (d, _, i, j) = Near(x * s, y * s, .7f);
            float r = d.Length(),
                big = Rnd(i, j, 20 + k);
            // Leaves out cells with a low value, which also keeps the division by big below far
            // from zero.
            if (big < .45f)
                continue;
            // The smaller of two thin diamonds makes a star with four points. With big = 1 an arm
            // is about .31 of a cell long and .05 wide to each side.
            float star =
                k == 0
                    ? MathF.Max(
                        0,
                        1
                            - MathF.Min(MathF.Abs(d.X) * 16 + MathF.Abs(d.Y) * 2.6f, MathF.Abs(d.Y) * 16 + MathF.Abs(d.X) * 2.6f)
                                / (big * .8f)
                    )
                    : 1 - Step(.10f * big, r, .05f);
            p = Vector3.Lerp(p, new(1, .98f, .92f), star);
        }
        return Coat(p, .3f);
    }

    /// <summary>Cut glass. Each stone has a light and a dark side.</summary>
    private Vector4 Crystal(float x, float y, float t)
    {
        var (d, gap, i, j) = Near(x * 1.15f + y * .4f, y * 1.3f, .95f);
        // side is the place along a random axis through the stone, and b the distance from that
        // axis. The sign of side picks the light or dark half, and the highlight widens along the
        // light one.
        float a = Rnd(i, j, 3) * MathF.Tau,
            side = d.X * MathF.Cos(a) + d.Y * MathF.Sin(a),
            b = MathF.Abs(d.X * MathF.Sin(a) - d.Y * MathF.Cos(a));
        var p = Run(t * .75f + Rnd(i, j, 4) * .30f) * (.78f + .42f * Rnd(i, j, 5));
        p *= side > 0 ? 1.28f : .70f;
        if (b < .05f + side * .2f && side > 0)
            p = Vector3.Lerp(p, Vector3.One, .35f);
        p = Vector3.Lerp(Vector3.Lerp(Tone(colors.Length - 1), Vector3.One, .5f), p, Step(.035f, gap, .03f));
        // The factors above can push a colour past 1, so it is cut off here.
        return Coat(Vector3.Min(p, Vector3.One), .9f);
    }

    private Vector4 Marble(float x, float y, float t)
    {
        // Noise crosses .5 along winding curves, so the distance from .5 gives thin veins: a for
        // those in the second colour, b for the gold ones. wx bends both.
        float wx = Fbm(x * .7f, y * .8f, 4, 3) - .5f,
            a = MathF.Abs(Fbm(x * .7f + wx * 2, y * .9f - wx * 2, 4, 9) - .5f),
            b = MathF.Abs(Fbm(x * .5f - wx * 1.5f + 7, y * .6f, 3, 19) - .5f);
        var p = Vector3.Lerp(Tone(0), Tone(1), Maths.Smooth(.35f, .75f, Fbm(x * .6f, y * .6f, 4, 33)) * .55f);
        p = Vector3.Lerp(Tone(1), p, Maths.Smooth(.0f, .06f, a));
        float gold = 1 - Step(.010f, b, .008f);
        return Coat(Vector3.Lerp(p, Tone(2), gold), gold > .5f ? .9f : .4f);
    }

    /// <summary>Scrolls engraved in metal.</summary>
    private Vector4 Engrave(float x, float y, float t)
    {
        var (d, gap, i, j) = Near(x * 1.45f, y * 1.45f, .30f);
        // The added .02 keeps the logarithm finite at the centre. s grows with angle and log of r,
        // which makes a spiral; Fraction drops the whole turn where Atan2 jumps. Every other cell
        // is mirrored.
        float r = d.Length() + .02f,
            a = MathF.Atan2(d.Y, d.X) * ((i + j & 1) == 0 ? 1 : -1),
            s = Fraction(a / MathF.Tau + MathF.Log(r) * 1.05f + Rnd(i, j, 3)),
            line = MathF.Min(s, 1 - s) * r * 3.4f;
        float w = .11f + .09f * r;
        var p = Run(.5f + .5f * MathF.Sin(x * .9f + y * .7f), 1);
        // The second factor ends the groove before the border of the cell.
        float cut = (1 - Step(w, line, .04f)) * Step(.02f, gap, .02f);
        float rim = Step(w, line, .04f) * (1 - Step(w + .07f, line, .03f));
        p = Vector3.Lerp(p, Vector3.One, rim * .45f);
        return Coat(Vector3.Lerp(p, Tone(0), cut), Maths.Lerp(1, .2f, cut));
    }

    /// <summary>The same scrolls as wires on enamel. The first colour is that of the wire.</summary>
    private Vector4 Filigree(float x, float y, float t)
    {
        var (d, gap, i, j) = Near(x * 1.25f, y * 1.25f, .30f);
        float r = d.Length() + .02f,
            a = MathF.Atan2(d.Y, d.X) * ((i + j & 1) == 0 ? 1 : -1),
            s = Fraction(a / MathF.Tau + MathF.Log(r) * .95f + Rnd(i, j, 3)),
            line = MathF.Min(s, 1 - s) * r * 3.4f,
            wire = 1 - Step(.085f + .06f * r, line, .035f);
        // Unlike in Engrave, the borders between cells become wires too.
        wire = MathF.Max(wire, 1 - Step(.035f, gap, .02f));
        var p = Run(t * .8f + .2f * Rnd(i, j, 5), 1) * (1.1f - .35f * r);
        return Coat(Vector3.Lerp(p, Tone(0), wire), Maths.Lerp(.15f, 1, wire));
    }
}
