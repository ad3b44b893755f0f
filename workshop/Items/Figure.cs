/*
 * Reads the text of a figure into layers of shapes and answers how far a point lies from a shape,
 * or which outlines the shape has. The constructor splits the text, Make turns each shape's
 * numbers into points, and Finish works out its box. Distance folds the asked point back onto the
 * one piece that was written, while Outlines copies that piece outwards, so a change to folding
 * must be made in both. A reference to another figure goes through Get and takes moved copies of
 * its layers, leaving the fetched figure as it was.
 */
using System.Globalization;

namespace Korvanth.Workshop.Items;

/// <summary>
/// A flat picture written as text on a grid from -50 to 50 (y down). Layers are parted by ';', each is a colour and
/// shapes joined by '+': O x y r; E x y rx ry [turn]; B x y w h r [turn]; P polygon; Q smooth closed curve;
/// L width points; S the same, smooth; T height x y WORD. '*' mirrors, '@n' repeats round the middle.
/// Colours: a to f from the recipe, k ink, w white, m metal; capitals get an ink outline; '-' darker, '+' lighter.
/// </summary>
public sealed class Figure
{
    public sealed class Shape
    {
        /// <summary>
        /// After Make this is one of O, E, B, L and P: Q has become P, and S and T have become L.
        /// </summary>
        public char Op;
        /// <summary>
        /// For O, E and B the centre and then the half size; for L the two ends of each segment in
        /// turn; for P the corners.
        /// </summary>
        public Vector2[] Points = [];
        /// <summary>
        /// Half the stroke of L and the corner radius of B. It is zero for the others.
        /// </summary>
        public float Width;
        public bool Mirror;
        public int Turns;
        /// <summary>
        /// Place and Scale lead from the shape's own frame to that of the figure: p * Scale +
        /// Place.
        /// </summary>
        public Vector2 Place;
        public float Scale = 1;
        public Vector2 Low;
        public Vector2 High;
        private float _sin;
        private float _cos = 1;

        /// <summary>
        /// Call it after the points, width, mirror and turns are set, because the box is built from
        /// all of them.
        /// </summary>
        public void Finish(float turn)
        {
            (_sin, _cos) = MathF.SinCos(turn * Maths.DegToRad);
            if (Op is 'O' or 'E' or 'B')
            {
                // A turned shape gets a square box that holds it at any angle, since 1.42 is just
                // above the root of 2. Half sizes of 10 and 4 give 14.2 each way.
                float r = turn == 0 ? 0 : MathF.Max(Points[1].X, Points[1].Y) * 1.42f;
                var e = turn == 0 ? Points[1] : new Vector2(r);
                Low = Points[0] - e;
                High = Points[0] + e;
            }
            else
            {
                // The box starts inside out, so the first point sets both corners.
                Low = new(1e9f);
                High = -Low;
                foreach (var p in Points)
                {
                    Low = Vector2.Min(Low, p);
                    High = Vector2.Max(High, p);
                }
                Low -= new Vector2(Width);
                High += new Vector2(Width);
            }
            if (Mirror)
            {
                // A box from -3 to 20 becomes -20 to 20.
                float x = MathF.Max(MathF.Abs(Low.X), MathF.Abs(High.X));
                Low.X = -x;
                High.X = x;
            }
            if (Turns > 0)
            {
                float r = MathF.Max(Low.Length(), High.Length());
                Low = new(-r);
                High = new(r);
            }
        }

        /// <summary>Figures inside figures: shapes keep their folds and are measured in their own frame.</summary>
        public Shape Moved(Vector2 at, float k)
        {
            // The copy shares the Points array with the original, so the points must not be
            // changed in place. They and Width stay in the shape's own units.
            var s = (Shape)MemberwiseClone();
            // Moves add up for figures nested in figures: place 10 and scale 0.5, moved by 5 at k
            // = 2, give place 25 and scale 1. A negative k would swap Low and High.
            s.Place = Place * k + at;
            s.Scale = Scale * k;
            s.Low = Low * k + at;
            s.High = High * k + at;
            return s;
        }

        /// <summary>
        /// The point is brought into the shape's own frame, and the distance is scaled back to the
        /// units of the figure.
        /// </summary>
        public float Distance(Vector2 p) => Scale == 1 && Place == default ? Own(p) : Own((p - Place) / Scale) * Scale;

        /// <summary>
        /// Negative inside, positive outside. The repeats are folded first, then the mirror, and
        /// the shape's own turn is undone last.
        /// </summary>
        private float Own(Vector2 p)
        {
            if (Turns > 0)
            {
                // The angle is counted from straight up. Taking off whole steps brings the point
                // into the sector around the top, where the shape is written: with four repeats,
                // 100 degrees becomes 10.
                float a = MathF.Atan2(p.X, -p.Y),
                    w = MathF.Tau / Turns;
                a -= MathF.Round(a / w) * w;
                float l = p.Length();
                (float s, float c) = MathF.SinCos(a);
                p = new(s * l, -c * l);
            }
            // The left side reads from the right, so what is written at x > 0 is what shows.
            if (Mirror)
                p.X = MathF.Abs(p.X);
            if (Op is 'O' or 'E' or 'B')
            {
                p -= Points[0];
                if (_sin != 0)
                    p = new(p.X * _cos + p.Y * _sin, p.Y * _cos - p.X * _sin);
                var h = Points[1];
                if (Op == 'O')
                    return p.Length() - h.X;
                if (Op == 'E')
                {
                    var q = p / h;
                    float k = q.Length();
                    // Scales the distance by the slope instead of solving for the nearest point.
                    // It is exact on the axes: radii 20 and 10 with a point at (30, 0) give 1.5 *
                    // 0.5 / 0.075 = 10. At the centre this would divide zero by zero, so the
                    // smaller radius is returned.
                    return k < 1e-4f ? -MathF.Min(h.X, h.Y) : k * (k - 1) / (q / h).Length();
                }
                // The box is shrunk by its corner radius, measured, and grown again. Half sizes 10
                // and 5, radius 2 and a point at (13, 0) give b = (5, -3) and a distance of 5 - 2
                // = 3.
                var b = Vector2.Abs(p) - h + new Vector2(Width);
                return Vector2.Max(b, Vector2.Zero).Length() + MathF.Min(MathF.Max(b.X, b.Y), 0) - Width;
            }
            // Holds a squared distance until the end, which saves a root for each segment.
            float best = 1e9f;
            var o = Points;
            if (Op == 'L')
            {
                for (int i = 0; i + 1 < o.Length; i += 2)
                    best = MathF.Min(best, Segment(p, o[i], o[i + 1]));
                return MathF.Sqrt(best) - Width;
            }
            bool inside = false;
            for (int i = 0, j = o.Length - 1; i < o.Length; j = i++)
            {
                best = MathF.Min(best, Segment(p, o[j], o[i]));
                // Each edge that crosses the line from the point towards +x flips the answer.
                // Comparing both ends with the same > counts a shared corner once and skips level
                // edges, which would divide by zero.
                if (o[i].Y > p.Y != o[j].Y > p.Y && p.X < (o[j].X - o[i].X) * (p.Y - o[i].Y) / (o[j].Y - o[i].Y) + o[i].X)
                    inside = !inside;
            }
            return inside ? -MathF.Sqrt(best) : MathF.Sqrt(best);
        }

        /// <summary>The same shape as closed outlines, for cutting it from sheet.</summary>
        public IEnumerable<Vector2[]> Outlines()
        {
            var all = new List<Vector2[]>();
            if (Op is 'O' or 'E' or 'B')
            {
                var h = Points[1];
                var o = new List<Vector2>();
                // The smallest radius keeps the points of a sharp corner apart.
                float r = Op == 'B' ? MathF.Max(Width, .01f) : 0;
                int n = Op == 'B' ? 16 : 30;
                // The half step keeps the 16 points of a box off the axes, so no sign is zero and
                // each corner gets four of them.
                for (int i = 0; i < n; i++)
                {
                    (float s, float c) = MathF.SinCos((i + .5f) * MathF.Tau / n);
                    var p =
                        Op == 'B'
                            ? new Vector2(MathF.Sign(c) * (h.X - r) + c * r, MathF.Sign(s) * (h.Y - r) + s * r)
                            : new Vector2(c * h.X, s * h.Y);
                    o.Add(Points[0] + new Vector2(p.X * _cos - p.Y * _sin, p.X * _sin + p.Y * _cos));
                }
                all.Add([.. o]);
            }
            else if (Op == 'L')
                for (int i = 0; i + 1 < Points.Length; i += 2)
                {
                    // A segment without length has no direction and would normalise to NaN. With
                    // any fixed direction it becomes a round dot.
                    Vector2 a = Points[i],
                        b = Points[i + 1],
                        d = (b - a).LengthSquared() < 1e-6f ? Vector2.UnitX : Vector2.Normalize(b - a);
                    float w = MathF.Atan2(d.Y, d.X);
                    all.Add([
                        .. Enumerable
                            .Range(0, 12)
                            .Select(k =>
                            {
                                (float s, float c) = MathF.SinCos(w + MathF.PI / 2 + (k < 6 ? k : k - 1) * MathF.PI / 5);
                                // Six points go round a and six round b, 36 degrees apart. Points
                                // 5 and 6 have the same angle at different ends, which makes the
                                // straight side.
                                return (k < 6 ? a : b) + new Vector2(c, s) * Width;
                            }),
                    ]);
                }
            else
                all.Add(Points);
            // The spread runs to its end before the new list is assigned, so the functions inside
            // still read the old one.
            if (Turns > 0)
                all =
                [
                    .. Enumerable
                        .Range(0, Turns)
                        .SelectMany(i =>
                        {
                            (float s, float c) = MathF.SinCos(i * MathF.Tau / Turns);
                            return all.Select(o => o.Select(p => new Vector2(p.X * c - p.Y * s, p.X * s + p.Y * c)).ToArray());
                        }),
                ];
            if (Mirror)
                all = [.. all.SelectMany(Mirrored)];
            // Place and scale come last, because the repeats and the mirror turn about the middle
            // of the shape's own frame.
            return all.Select(o => o.Select(p => p * Scale + Place).ToArray());
        }

        /// <summary>Two pieces, or one when the shape crosses the middle.</summary>
        private static IEnumerable<Vector2[]> Mirrored(Vector2[] o)
        {
            static Vector2 Flip(Vector2 p) => new(-p.X, p.Y);
            // The small tolerance lets a shape that just touches the middle count as lying beside
            // it.
            if (o.All(p => p.X > -.01f))
                return [o, [.. o.Select(Flip)]];
            var half = new List<Vector2>();
            for (int i = 0; i < o.Length; i++)
            {
                Vector2 a = o[i],
                    b = o[(i + 1) % o.Length];
                if (a.X >= 0)
                    half.Add(a);
                // Adds the point where the edge meets the middle: from (3, 0) to (-1, 4) that is y
                // = 0 + 4 * 3 / 4 = 3.
                if (a.X >= 0 != b.X >= 0)
                    half.Add(new(0, a.Y + (b.Y - a.Y) * a.X / (a.X - b.X)));
            }
            // start behind the cut, so that both cut points are the ends
            int cut = half.FindIndex(p => p.X == 0);
            // Joining works only with exactly two points on the middle. Otherwise the whole
            // outline and its mirror image are returned, and the two may overlap.
            if (cut < 0 || half.Count(p => p.X == 0) != 2)
                return [o, [.. o.Select(Flip)]];
            if (half[(cut + 1) % half.Count].X == 0)
                cut = (cut + 1) % half.Count;
            var run = Enumerable.Range(0, half.Count).Select(i => half[(cut + i) % half.Count]).ToList();
            // The way back leaves out both ends, so the cut points are not doubled.
            return
            [
                [.. run, .. run.Skip(1).SkipLast(1).Reverse().Select(Flip)],
            ];
        }

        /// <summary>
        /// Returns the squared distance. The lower limit on the length makes a segment without
        /// length count as the point a.
        /// </summary>
        private static float Segment(Vector2 p, Vector2 a, Vector2 b)
        {
            var ab = b - a;
            var ap = p - a;
            float t = Math.Clamp(Vector2.Dot(ap, ab) / MathF.Max(ab.LengthSquared(), 1e-9f), 0, 1);
            return (ap - ab * t).LengthSquared();
        }
    }

    public sealed class Layer
    {
        /// <summary>
        /// Stays '\0' when the layer has a Hex colour instead.
        /// </summary>
        public char Color;
        public string Hex = "";
        public float Shade;
        public bool Ink;
        public readonly List<Shape> Shapes = [];
        /// <summary>
        /// Inside out like the box in Finish, until the first shape widens it.
        /// </summary>
        public Vector2 Low = new(1e9f);
        public Vector2 High = new(-1e9f);
    }

    public readonly List<Layer> Layers = [];

    private static readonly IReadOnlyDictionary<string, string> _texts = NamedLines.Read("Items/figures.txt");
    private static readonly Shared<string, Figure> _made = new(name =>
        new(_texts.TryGetValue(name, out var text) ? text : throw new ArgumentException($"There is no figure called {name}."))
    );

    public static IEnumerable<string> Names => _texts.Keys;

    public static Figure Get(string name) => _made[name];

    public Figure(string text)
    {
        foreach (string part in text.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            if (part[0] == '=') // another figure, moved and scaled: =name x y size, and m to cast it in metal
            {
                // Fields must be parted by single spaces here, since empty ones are not dropped as
                // they are for shapes.
                var w = part[1..].Split(' ');
                var at = new Vector2(N(w[1]), N(w[2]));
                float k = N(w[3]);
                foreach (var l in Get(w[0]).Layers)
                {
                    var q = Moved(l, at, k);
                    // Any fifth field casts the figure in metal. Ink turns darkest, colour a
                    // lighter than the rest and keeps its own shade: "a+" ends at 2, the others at
                    // -1.
                    if (w.Length > 4)
                        (q.Color, q.Hex, q.Shade) = (
                            'm',
                            "",
                            l.Color is 'k' ? -3
                            : l.Color == 'a' ? 1 + l.Shade
                            : -1
                        );
                    Layers.Add(q);
                }
                continue;
            }
            var t = part.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            var layer = new Layer();
            string c = t[0];
            if (c[0] == '#')
            {
                layer.Hex = c[..7];
                // A hex colour has an ink outline unless '!' ends it, whereas a letter has one
                // only as a capital.
                layer.Ink = !c.EndsWith('!');
            }
            else
            {
                layer.Color = char.ToLowerInvariant(c[0]);
                layer.Ink = char.IsUpper(c[0]);
                // The number of signs is the strength: "b--" gives -2 and "b+" gives 1. The first
                // sign decides the direction.
                layer.Shade =
                    c.Length < 2 ? 0
                    : c[1] == '-' ? -(c.Length - 1)
                    : c.Length - 1;
            }
            int i = 1;
            while (i < t.Length)
            {
                string op = t[i++];
                if (op == "+")
                    continue;
                var n = new List<float>();
                string word = "";
                if (op[0] == 'T')
                {
                    // The word is taken by its position, because one that starts with a digit
                    // would be read as a number below. A number after the word is the stroke as a
                    // share of the height.
                    n.AddRange([N(t[i]), N(t[i + 1]), N(t[i + 2])]);
                    word = t[i + 3];
                    i += 4;
                }
                while (i < t.Length && (char.IsDigit(t[i][0]) || t[i][0] is '-' or '.'))
                    n.Add(N(t[i++]));
                layer.Shapes.Add(Make(op, n, word));
            }
            foreach (var s in layer.Shapes)
            {
                layer.Low = Vector2.Min(layer.Low, s.Low);
                layer.High = Vector2.Max(layer.High, s.High);
            }
            Layers.Add(layer);
        }
    }

    /// <summary>
    /// Keeps the point as decimal mark whatever the language of the computer.
    /// </summary>
    private static float N(string s) => float.Parse(s, CultureInfo.InvariantCulture);

    private static Layer Moved(Layer l, Vector2 at, float k)
    {
        var r = new Layer
        {
            Color = l.Color,
            Hex = l.Hex,
            Shade = l.Shade,
            Ink = l.Ink,
            Low = l.Low * k + at,
            High = l.High * k + at,
        };
        r.Shapes.AddRange(l.Shapes.Select(s => s.Moved(at, k)));
        return r;
    }

    private static Shape Make(string op, List<float> n, string word)
    {
        var s = new Shape { Op = op[0], Mirror = op.Contains('*') };
        if (op.IndexOf('@') is > 0 and var at)
            s.Turns = int.Parse(op.AsSpan(at + 1));
        float turn = 0;
        // An odd number at the end is dropped.
        Vector2[] Pairs(int from) =>
            [.. Enumerable.Range(0, (n.Count - from) / 2).Select(i => new Vector2(n[from + i * 2], n[from + i * 2 + 1]))];
        switch (s.Op)
        {
            case 'O':
                s.Points = [new(n[0], n[1]), new(n[2])];
                break;
            case 'E':
                s.Points = [new(n[0], n[1]), new(n[2], n[3])];
                turn = n.Count > 4 ? n[4] : 0;
                break;
            case 'B':
                s.Points = [new(n[0], n[1]), new(n[2] / 2, n[3] / 2)];
                s.Width = n.Count > 4 ? n[4] : 0;
                turn = n.Count > 5 ? n[5] : 0;
                break;
            case 'P':
                s.Points = Pairs(0);
                break;
            case 'Q':
                s.Points = Curve(Pairs(0), true);
                s.Op = 'P';
                break;
            case 'L' or 'S':
                s.Width = n[0] / 2;
                // Must run before Op is overwritten, which still tells S from L here.
                var l = s.Op == 'S' ? Curve(Pairs(1), false) : Pairs(1);
                s.Op = 'L';
                // Points a, b, c become the pairs a b, b c, since L reads its points by twos.
                s.Points = [.. Enumerable.Range(0, l.Length - 1).SelectMany(i => new[] { l[i], l[i + 1] })];
                break;
            case 'T':
                s.Op = 'L';
                // Without a fourth number the half stroke is 0.13 of the height, so 2.6 for
                // letters 20 high.
                s.Width = n[0] * (n.Count > 3 ? n[3] : .13f);
                s.Points = [.. Letters.Lines(word, new(n[1], n[2]), n[0])];
                break;
            default:
                throw new Exception($"no shape '{op}'");
        }
        s.Finish(turn);
        return s;
    }

    /// <summary>
    /// Draws a Catmull-Rom curve through all the points. The neighbours of a piece wrap round when
    /// closed and stop at the ends when open.
    /// </summary>
    private static Vector2[] Curve(Vector2[] p, bool closed)
    {
        var r = new List<Vector2>();
        int n = p.Length;
        Vector2 At(int i) => closed ? p[(i % n + n) % n] : p[Math.Clamp(i, 0, n - 1)];
        for (int i = 0; i < (closed ? n : n - 1); i++)
        {
            Vector2 a = At(i - 1),
                b = At(i),
                c = At(i + 1),
                d = At(i + 2);
            // About one step for three units: 12 units take 4 steps, and 40 take the limit of 6.
            int steps = Math.Clamp((int)((c - b).Length() / 3), 2, 6);
            for (int k = 0; k < steps; k++)
            {
                float t = k / (float)steps;
                r.Add(.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t));
            }
        }
        // Each piece leaves out its end because the next one starts there. The last piece of an
        // open curve has no next.
        if (!closed)
            r.Add(p[^1]);
        return [.. r];
    }
}
