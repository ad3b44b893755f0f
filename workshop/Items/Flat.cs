/*
 * Paints a figure into a square bitmap from distances to the edges of its shapes. Draw takes the
 * layers in order, so later ones cover earlier ones: it measures a layer into d, then blends ink
 * and fill pixel by pixel. Meanwhile the layers with ink merge their distances into all, from
 * which the white border or the neon light is made at the end and laid beneath the picture.
 */
namespace Korvanth.Workshop.Items;

/// <summary>Paints figures: ink outlines, a soft bevel on every shape, metal, and the white rim of a cut-out sticker.</summary>
public static class Flat
{
    public static readonly Vector3 Ink = Rgb("#18212B");

    public static Vector3 Rgb(string hex)
    {
        // Only the first six digits count; fewer throw. "#FF8000" becomes about (1, 0.5, 0).
        int v = Convert.ToInt32(hex.TrimStart('#')[..6], 16);
        return new Vector3((v >> 16) & 255, (v >> 8) & 255, v & 255) / 255;
    }

    /// <summary>Dark, middle, light, glint.</summary>
    public static readonly IReadOnlyDictionary<string, Vector3[]> Metals = new Dictionary<string, Vector3[]>
    {
        ["bronze"] = [Rgb("#5A2C14"), Rgb("#B8703A"), Rgb("#F2B27A"), Rgb("#FFE9CF")],
        ["silver"] = [Rgb("#48545F"), Rgb("#9EADB8"), Rgb("#DCE6EC"), Rgb("#FFFFFF")],
        ["gold"] = [Rgb("#7A4208"), Rgb("#E0A02A"), Rgb("#FFDC6E"), Rgb("#FFFBE0")],
        ["elite"] = [Rgb("#8A0E24"), Rgb("#F07A1E"), Rgb("#FFD04A"), Rgb("#FFF8DC")],
        ["platinum"] = [Rgb("#1E5560"), Rgb("#6FB9BE"), Rgb("#CFF3EE"), Rgb("#FFFFFF")],
        ["diamond"] = [Rgb("#31359A"), Rgb("#6F9BFF"), Rgb("#C9F0FF"), Rgb("#FFFFFF")],
        ["steel"] = [Rgb("#23292F"), Rgb("#5D6871"), Rgb("#A9B6BF"), Rgb("#F2F7FA")],
    };

    /// <summary>
    /// Needs four tones. A t of 0.5 becomes 1.5, halfway between m[1] and m[2]; the cap at 2 lets t
    /// = 1 reach m[3] without reading past the end.
    /// </summary>
    public static Vector3 Metal(Vector3[] m, float t)
    {
        t = Math.Clamp(t, 0, 1) * 3;
        int i = Math.Min(2, (int)t);
        return Vector3.Lerp(m[i], m[i + 1], t - i);
    }

    /// <summary>
    /// Only the fraction of h counts, so any number works: 0 is red, 1/3 green and 2/3 blue.
    /// </summary>
    private static Vector3 Hue(float h)
    {
        h = (h - MathF.Floor(h)) * 6;
        return Vector3.Clamp(new Vector3(MathF.Abs(h - 3) - 1, 2 - MathF.Abs(h - 2), 2 - MathF.Abs(h - 4)), Vector3.Zero, Vector3.One);
    }

    /// <summary>finish: "" flat colours, gold/silver/… all metal, holo, neon. rim: width of the white border in units.</summary>
    public static Bitmap Draw(
        Figure f,
        Vector3[] colors,
        int size,
        string metal = "gold",
        string finish = "",
        float rim = 4.5f,
        float room = 56,
        float ink = 1.7f
    )
    {
        var r = new Bitmap(size, size);
        // The figure's origin is in the middle of the picture. With size 224 and room 56, k is 2
        // pixels per unit.
        float k = size / (2 * room),
            px = 1 / k;
        // Lives through all layers, and 1e9 stands for no outline nearby. In contrast, d is
        // overwritten by each layer, and only inside its box, so it must not be read outside.
        var all = new float[size * size];
        Array.Fill(all, 1e9f);
        var d = new float[size * size];
        // A finish that names a metal wins over metal. The lookup happens even if no layer is
        // shiny, so an unknown metal throws for any figure.
        var ramp = Metals[Metals.ContainsKey(finish) ? finish : metal];
        foreach (var layer in f.Layers)
        {
            // Ink layers are measured well past their edge, because the border and the rounding
            // over 7 units below need distances there. A wider effect needs a larger margin.
            float margin = (layer.Ink ? rim + 8 : 0) + 3;
            int x0 = Math.Clamp((int)((layer.Low.X - margin + room) * k), 0, size),
                x1 = Math.Clamp((int)((layer.High.X + margin + room) * k) + 1, 0, size),
                y0 = Math.Clamp((int)((layer.Low.Y - margin + room) * k), 0, size),
                y1 = Math.Clamp((int)((layer.High.Y + margin + room) * k) + 1, 0, size);
            // Each call writes only its own row of d, so the order of rows doesn't matter.
            // Blending has to wait for all rows, as it reads the neighbours above and below.
            void Rows(int y)
            {
                for (int x = x0; x < x1; x++)
                {
                    var p = new Vector2((x + .5f) * px - room, (y + .5f) * px - room);
                    float best = 1e9f;
                    foreach (var s in layer.Shapes)
                    {
                        // too far away to matter: the box is enough
                        var q = Vector2.Max(Vector2.Max(s.Low - p, p - s.High), Vector2.Zero);
                        // The square keeps its sign, so once a pixel is inside one shape, best is
                        // negative and the remaining shapes are skipped. The order of shapes thus
                        // affects the depth that the bevel sees.
                        if (q.LengthSquared() < MathF.Min(best * MathF.Abs(best), margin * margin))
                            best = MathF.Min(best, s.Distance(p));
                    }
                    d[y * size + x] = best;
                }
            }
            if ((x1 - x0) * (y1 - y0) > 3000)
                Parallel.For(y0, y1, Rows);
            else
                for (int y = y0; y < y1; y++)
                    Rows(y);
            var c = Colour(layer, colors);
            bool shiny = layer.Color == 'm' || Metals.ContainsKey(finish) && layer.Color is not ('k' or 'w');
            // The weights add up to 1, so a middle grey gives 0 and white gives 0.275.
            float tone = layer.Color == 'm' ? layer.Shade * .14f : (c.X * .3f + c.Y * .55f + c.Z * .15f - .5f) * .55f;
            for (int y = y0; y < y1; y++)
            for (int x = x0; x < x1; x++)
            {
                int i = y * size + x;
                float e = d[i];
                if (layer.Ink)
                {
                    // rounding the corners between parts keeps the rim smooth
                    float a = all[i],
                        h = MathF.Max(7 - MathF.Abs(a - e), 0) / 7;
                    // Where both distances are equal, the outline grows by 1.75 units; from a
                    // difference of 7 on, it is the plain minimum.
                    all[i] = MathF.Min(a, e) - h * h * 7 * .25f;
                    // Ink goes on before the fill, which then covers its inner part and leaves a
                    // line of width ink outside the edge.
                    float o = Math.Clamp(.5f - (e - ink) * k, 0, 1);
                    if (o > 0)
                        r.Over(i, Ink, o);
                }
                // The edge runs through the middle of a one-pixel ramp: with k = 2, cover is 0 at
                // e = 0.25, half at 0 and full at -0.25.
                float cover = Math.Clamp(.5f - e * k, 0, 1);
                if (cover <= 0)
                    continue;
                // Neighbours are clamped to the layer's box, as d holds other values beyond it.
                // Distances grow outwards, so the slope points out of the shape, and lit is near 1
                // where the edge faces low x and low y. The small addend avoids dividing by 0 on
                // flat spots.
                float gx = d[y * size + Math.Min(x + 1, x1 - 1)] - d[y * size + Math.Max(x - 1, x0)],
                    gy = d[Math.Min(y + 1, y1 - 1) * size + x] - d[Math.Max(y - 1, y0) * size + x],
                    gl = MathF.Sqrt(gx * gx + gy * gy) + 1e-5f,
                    lit = (gx * -.5f + gy * -.86f) / gl,
                    edge = Maths.Smooth(-5f, -.3f, e);
                float X = (x + .5f) * px - room,
                    Y = (y + .5f) * px - room;
                Vector3 q;
                if (shiny)
                {
                    float sheen = .5f + .5f * MathF.Sin((X * .7f + Y) * .075f + 1.1f);
                    q = Metal(ramp, .40f + tone + sheen * .22f + lit * edge * .42f);
                }
                else
                {
                    q = c * (1.04f - Y * .0022f);
                    float s = layer.Ink ? 1 : .45f;
                    q = lit > 0 ? Vector3.Lerp(q, Vector3.One, lit * edge * .34f * s) : q * (1 + lit * edge * .34f * s);
                }
                if (finish == "holo" && layer.Color != 'k')
                {
                    float w = X * .013f + Y * .009f + MathF.Sin(Y * .09f + X * .02f) * .10f;
                    var rain = Vector3.Lerp(Hue(w), Vector3.One, .35f);
                    q = Vector3.Lerp(q, q * .45f + rain * .62f, .62f);
                    if (MathF.Abs((X + Y * .6f) % 34 - 4) < 3)
                        q = Vector3.Lerp(q, Vector3.One, .35f);
                }
                r.Over(i, Vector3.Clamp(q, Vector3.Zero, Vector3.One), cover);
            }
        }
        // This also leaves out the light of neon, which needs a rim above 0 although its width is
        // fixed.
        if (rim <= 0)
            return r;
        // Neon takes its light from the first colour, so colors must not be empty for it.
        var white = finish == "neon" ? Vector3.Lerp(colors[0], Vector3.One, .25f) : new Vector3(.975f, .965f, .94f);
        for (int i = 0; i < all.Length; i++)
        {
            float a = all[i] - ink;
            ref var p = ref r.Pixels[i];
            if (finish == "neon")
            {
                float line = Math.Clamp(.5f - (a - 2.2f) * k, 0, 1),
                    glow = MathF.Exp(-MathF.Max(a - 2, 0) * .30f) * .8f * Maths.Smooth(9, 6, a);
                // The factor 1 - p.W puts the new colour beneath what is already there. The next
                // line reads the raised W, so the glow fills only what the line leaves open.
                p += new Vector4(white * line, line) * (1 - p.W);
                p += new Vector4(colors[0] * glow, glow * .6f) * (1 - p.W);
                continue;
            }
            float cover = Math.Clamp(.5f - (a - rim) * k, 0, 1);
            float fold = Maths.Smooth(rim - 1.6f, rim - .2f, a) * .10f; // the cut edge is a little darker
            p += new Vector4(white * (1 - fold) * cover, cover) * (1 - p.W);
        }
        return r;
    }

    private static Vector3 Colour(Figure.Layer l, Vector3[] colors)
    {
        // A hex colour wins over the letter. Letters past the end share the last colour: with two
        // colours, d gets colors[1].
        var c =
            l.Hex != "" ? Rgb(l.Hex)
            : l.Color == 'k' ? Ink
            : l.Color is 'w' or 'm' ? new(.97f, .95f, .91f)
            : colors.Length == 0 ? new(.6f)
            : colors[Math.Min(l.Color - 'a', colors.Length - 1)];
        // A fraction counts as a whole step, so a shade of 1.5 lightens twice.
        for (int i = 0; i < MathF.Abs(l.Shade); i++)
            c = l.Shade < 0 ? c * .74f + Ink * .06f : Vector3.Lerp(c, Vector3.One, .38f);
        return c;
    }
}
