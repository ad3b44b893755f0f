/*
 * Builds a Solid from a line of model text. Semicolons separate parts, and a part is either a
 * reference to another model or a colour followed by shapes joined with " + ". Hard shapes go into
 * the solid at once, while the soft ones of a part gather in one Clay that is added at its end.
 * The solid carries the current paint and a stack of transforms through all these calls, so the
 * colour is set before the shapes and each Push needs its Pop.
 */
using System.Globalization;
using Korvanth.Workshop.Items.Figures;

namespace Korvanth.Workshop.Items;

/// <summary>Small solid models written as text: see Content/Items/charms.txt. Soft shapes of one colour melt together.</summary>
public static class Model
{
    /// <summary>
    /// Keys lose their @, so references name a part without it. A name that occurs both with and
    /// without @ would be a duplicate key and throw.
    /// </summary>
    private static readonly IReadOnlyDictionary<string, string> _texts = NamedLines
        .Read("Items/charms.txt")
        .ToDictionary(t => t.Key.TrimStart('@'), t => t.Value); // @ marks parts of others
    private const float Grid = .001f; // metres per unit: a charm is some 4 cm tall

    /// <summary>cell: 1 for a close look, 1.8 for a weapon in hand. Pictures do without shade.</summary>
    public static Solid Make(string name, string[] colors, float cell = 1, bool shade = true)
    {
        var s = new Solid { EdgeTint = new(1.35f) };
        // text coordinates are x right, y up, z towards the eye; the camera stands at +x
        s.Push(Matrix4x4.CreateScale(Grid) * Place.Of(Vector3.UnitZ, Vector3.UnitY, Vector3.UnitX, default));
        Add(s, name, colors, cell);
        s.Pop();
        if (shade)
            Occlusion.Shade(s, .012f, 32);
        return s;
    }

    private static void Add(Solid s, string name, string[] colors, float cell)
    {
        if (!_texts.TryGetValue(name, out string? text))
            throw new Exception($"no model '{name}'");
        // $1 becomes the first colour, $2 the second. A placeholder without a matching colour
        // stays in the text.
        for (int i = 0; i < colors.Length; i++)
            text = text.Replace("$" + (i + 1), colors[i]);
        foreach (string part in text.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var w = part.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (w[0][0] == '=')
            {
                // The remaining words become the $1, $2 and so on of the referenced model, and its
                // offset is in the units of the model around it. References must not form a
                // circle, since nothing else ends the recursion.
                var at = w[0][1..].Split('@'); // =eyes@0,7,0 stands elsewhere
                var o = at.Length > 1 ? at[1].Split(',').Select(N).ToArray() : [0, 0, 0];
                s.Push(Matrix4x4.CreateTranslation(o[0], o[1], o[2]));
                Add(s, at[0], w[1..], cell);
                s.Pop();
                continue;
            }
            Colour(s, w[0]);
            // The clay is new for each part, so shapes melt together only within a part.
            var clay = new Clay { Paint = .35f };
            bool soft = false;
            // Joining the words again leaves single spaces, which the split relies on. Shape must
            // run for every entry, so |= cannot become a short-circuiting ||.
            foreach (string shape in string.Join(' ', w.Skip(1)).Split(" + "))
                soft |= Shape(s, clay, shape.Split(' '));
            if (soft)
                clay.Into(s, cell);
        }
    }

    private static void Colour(Solid s, string t)
    {
        float gloss = .35f;
        // A suffix sets the gloss: "#E07030~.8" paints that colour with gloss 0.8 instead of 0.35.
        if (t.IndexOf('~') is > 0 and var i)
        {
            gloss = N(t[(i + 1)..]);
            t = t[..i];
        }
        if (Inks.IsMetal(t))
        {
            // Metals are painted white at full gloss, and the squared metal colour then goes into
            // the tint.
            s.Paint(Mat.Plain, "#FFFFFF", 1);
            var c = Inks.Metal(t, .483f);
            s.Tint = c * c;
        }
        else
            s.Paint(Mat.Plain, t, gloss);
    }

    private static float N(string s) => float.Parse(s, CultureInfo.InvariantCulture);

    /// <summary>True when it went into the clay.</summary>
    private static bool Shape(Solid s, Clay clay, string[] w)
    {
        string op = w[0];
        // A leading "!" is passed on as carve by E and B only; the other shapes ignore it.
        int carve = op[0] == '!' ? 1 : 0;
        op = op.TrimStart('!');
        var n = new List<float>();
        var rest = new List<string>();
        foreach (string t in w.Skip(1))
            if (float.TryParse(t, CultureInfo.InvariantCulture, out float f))
                n.Add(f);
            else
                rest.Add(t);
        // A trailing * draws the shape twice, the second time with x negated. This reaches only
        // points read through P; sizes stay as they are.
        foreach (float m in op.EndsWith('*') ? new[] { 1f, -1f } : [1f])
        {
            Vector3 P(int i) => new(n[i] * m, n[i + 1], n[i + 2]);
            switch (op[0])
            {
                case 'E':
                    clay.Egg(P(0), new(n[3], n[4], n[5]), 1.6f, carve);
                    break;
                case 'L':
                    clay.Limb(P(0), P(3), n[6], n[7], 1.6f);
                    break;
                case 'B':
                    clay.Brick(P(0), new(n[3], n[4], n[5]), n[6], 1.2f, carve);
                    break;
                case 'R':
                    s.Rod(P(0), P(3), n[6], n[7], 16);
                    break;
                case 'H':
                    s.Box(P(0), new(n[3], n[4], n[5]), n.Count > 6 ? n[6] : 0);
                    break;
                case 'K':
                    s.Push(Matrix4x4.CreateTranslation(P(0)));
                    int sides = rest.Count > 0 ? int.Parse(rest[0].TrimStart('@')) : 26;
                    var profile = Enumerable.Range(0, (n.Count - 3) / 2).Select(i => new Vector2(n[3 + i * 2], n[4 + i * 2])).ToArray();
                    if (profile[0].Y > profile[^1].Y) // the lathe wants them rising
                        Array.Reverse(profile);
                    s.Lathe(sides, true, profile);
                    s.Pop();
                    break;
                case 'T':
                {
                    var c = P(0);
                    bool flat = rest.Contains("z");
                    // 29 points over 28 steps repeat the first point at the end, which closes the
                    // ring. With "z" it faces the eye, otherwise it lies level.
                    s.Tube(
                        [
                            .. Enumerable
                                .Range(0, 29)
                                .Select(i =>
                                {
                                    (float sn, float cs) = MathF.SinCos(i * MathF.Tau / 28);
                                    return c + (flat ? new Vector3(cs, sn, 0) : new Vector3(cs, 0, sn)) * n[3];
                                }),
                        ],
                        _ => new(n[4]),
                        8,
                        false
                    );
                    break;
                }
                case 'P':
                {
                    // a thin painted plate
                    var p = Enumerable.Range(0, n.Count / 3).Select(i => P(i * 3)).ToArray();
                    // The first three corners give the normal, so they must not lie on one line.
                    // Turning it towards positive z makes the plate face the eye whatever the
                    // order or mirroring of its corners.
                    var d = Vector3.Cross(p[1] - p[0], p[2] - p[0]);
                    if (d.Z < 0)
                        d = -d;
                    s.Poly(d, p);
                    break;
                }
                case 'S':
                {
                    // scales round an egg, as on a cone
                    for (int r = 0; r < n[5]; r++)
                    {
                        // Five rows stand at 70, 36, 2, -32 and -66 degrees. At least two rows are
                        // needed, because the divisor is the row count minus one.
                        float a = Maths.Lerp(70, -66, r / (n[5] - 1)) * Maths.DegToRad,
                            q = MathF.Cos(a) * n[3];
                        // Wider rows get more scales, but never fewer than five. Odd rows are
                        // turned by half a step, so their scales sit between those of the row
                        // above.
                        int k = Math.Max(5, (int)(q * .9f));
                        for (int i = 0; i < k; i++)
                        {
                            (float sn, float cs) = MathF.SinCos((i + r % 2 * .5f) * MathF.Tau / k);
                            s.Ball(new Vector3(n[0] + cs * q, n[1] + MathF.Sin(a) * n[4], n[2] + sn * q), new(2.7f, 1.5f, 2.7f), 8, 4);
                        }
                    }
                    break;
                }
                case 'F':
                    Relief(s, rest, n);
                    break;
                default:
                    throw new Exception($"no shape '{op}'");
            }
            if (op[0] is 'E' or 'L' or 'B')
                continue;
        }
        return op[0] is 'E' or 'L' or 'B';
    }

    /// <summary>A figure as enamel in metal wire: every layer a plate, outlined layers on a rim.</summary>
    private static void Relief(Solid s, List<string> w, List<float> n)
    {
        // A leading "-" mirrors the figure in x, for a relief seen from behind.
        string name = w[0];
        bool back = name[0] == '-';
        var f = Figure.Get(name.TrimStart('-'));
        float k = n[0] / 100,
            depth = n[1];
        // Without colours of its own, the relief shades this tint. It is restored at the end
        // because later shapes and the clay of the same part still need it.
        var keep = (s.Tint, s.Gloss);
        var colors = w.Skip(1).ToArray();
        int step = 0;
        foreach (var l in f.Layers)
        {
            step++;
            var outlines = l
                .Shapes.SelectMany(q => q.Outlines())
                .Select(o => o.Select(p => new Vector2((back ? -p.X : p.X) * k, -p.Y * k)).ToArray())
                .ToList();
            // An inked layer is drawn twice: first a darker, wider and lower rim, then the face
            // that rises out of it.
            foreach (int rim in l.HasInk ? new[] { 1, 0 } : [0])
            {
                if (rim == 1)
                {
                    s.Tint = keep.Tint * .42f;
                    s.Gloss = .6f;
                }
                else if (colors.Length == 0)
                {
                    s.Tint = keep.Tint * (l.Shade < 0 ? .6f : 1) * (l.Color == 'k' ? .25f : 1);
                    s.Gloss = keep.Gloss;
                }
                else if (l.Hex == "" && l.Color is >= 'a' and <= 'f' or 'm')
                {
                    // Letters a to f pick a colour by position and fall back to the last one
                    // given: with two colours, d takes the second.
                    Colour(s, colors[l.Color == 'm' ? 0 : Math.Min(l.Color - 'a', colors.Length - 1)]);
                    s.Tint *= l.Shade < 0 ? .55f : 1;
                }
                else
                    Colour(
                        s,
                        l.Hex != "" ? l.Hex
                            : l.Color == 'k' ? "#18212B"
                            : "#F7F2E6"
                    );
                // Each layer stands .16 higher than the one before, so their faces do not
                // coincide. With depth 2, the third layer has its rim at 2.2 and its face at 2.48.
                float h = depth * (rim == 1 ? .86f : 1) + step * .16f;
                s.Push(Matrix4x4.CreateTranslation(n[2], n[3], n[4]));
                foreach (var o in outlines)
                    if (o.Length > 2)
                        s.Slab(rim == 1 ? Grow(o, .9f) : o, -h, h, MathF.Min(.5f, h * .3f));
                s.Pop();
            }
        }
        (s.Tint, s.Gloss) = keep;
    }

    private static Vector2[] Grow(Vector2[] o, float by)
    {
        // The sign of this sum tells which way the outline runs, so that the points move outwards
        // for either direction. An outline with no area does not grow.
        float area = 0;
        for (int i = 0; i < o.Length; i++)
            area += o[i].X * o[(i + 1) % o.Length].Y - o[(i + 1) % o.Length].X * o[i].Y;
        var r = new Vector2[o.Length];
        for (int i = 0; i < o.Length; i++)
        {
            // The tangent averages the directions of both neighbouring edges. The tiny terms
            // prevent a division by zero when points coincide or the edges double back.
            Vector2 a = o[i] - o[(i + o.Length - 1) % o.Length],
                b = o[(i + 1) % o.Length] - o[i],
                t = Vector2.Normalize(a / (a.Length() + 1e-6f) + b / (b.Length() + 1e-6f) + new Vector2(1e-6f));
            r[i] = o[i] + new Vector2(t.Y, -t.X) * by * MathF.Sign(area);
        }
        return r;
    }
}
