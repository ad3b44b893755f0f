/*
 * Turns the text of a figure into layers. Semicolons separate the parts: one that starts with =
 * copies the layers of another figure, moved and scaled, and any other is a colour word followed
 * by shapes. The words of a layer are grouped into shapes by their leading letter, and each shape
 * is folded before use, because that sets the box from which the layer's bounds are built. Layers
 * are made lazily, so a faulty part throws while the result is enumerated, not when Read is
 * called.
 */
using System.Globalization;

namespace Korvanth.Workshop.Items.Figures;

/// <summary>Parses the text of a <see cref="Figure"/>.</summary>
internal static class FigureReader
{
    public static IEnumerable<FigureLayer> Read(string text) =>
        text.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            .SelectMany(part => part[0] == '=' ? ReadOther(part[1..].Split(' ')) : [ReadLayer(part)]);

    /// <summary>
    /// The words are name, x, y and scale with exactly one space between them, since empty words
    /// are kept here and would shift the numbers. A fifth word, whatever it says, turns the copy
    /// into metal.
    /// </summary>
    private static IEnumerable<FigureLayer> ReadOther(string[] words)
    {
        var isCast = words.Length > 4;
        return Figure
            .Get(words[0])
            .Layers.Select(l => l.Moved(new(Number(words[1]), Number(words[2])), Number(words[3])))
            .Select(l => isCast ? Cast(l) : l);
    }

    /// <summary>
    /// Only the tone tells the layers apart once all are metal: ink goes three steps down, the
    /// first colour one step up from its own shade, and the rest one step down whatever their shade
    /// was.
    /// </summary>
    private static FigureLayer Cast(FigureLayer layer) =>
        layer with
        {
            Color = 'm',
            Hex = "",
            Shade =
                layer.Color == 'k' ? -3
                : layer.Color == 'a' ? 1 + layer.Shade
                : -1,
        };

    private static FigureLayer ReadLayer(string text)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // The array makes the lazy parser run once, although the shapes are walked again for both
        // bounds.
        var shapes = ReadShapes(words[1..]).ToArray();
        var color = words[0];
        var layer = new FigureLayer
        {
            Shapes = shapes,
            Low = shapes.Aggregate(new Vector2(1e9f), (low, s) => Vector2.Min(low, s.Low)),
            High = shapes.Aggregate(new Vector2(-1e9f), (high, s) => Vector2.Max(high, s.High)),
        };
        // A capital letter means ink, and the length of the word gives the shade: "A--" is colour
        // a with ink and shade 1 - 3 = -2, "b+" is colour b without ink and shade 1. A hex colour
        // has ink unless the word ends with an exclamation mark.
        return color[0] == '#'
            ? layer with
            {
                Hex = color[..7],
                HasInk = !color.EndsWith('!'),
            }
            : layer with
            {
                Color = char.ToLowerInvariant(color[0]),
                HasInk = char.IsUpper(color[0]),
                Shade = color.Length > 1 && color[1] == '-' ? 1 - color.Length : color.Length - 1,
            };
    }

    private static IEnumerable<FigureShape> ReadShapes(string[] words)
    {
        for (int i = 0; i < words.Length; )
        {
            var kind = words[i++];
            if (kind == "+")
                continue;
            var numbers = new List<float>();
            var letters = "";
            if (kind[0] == 'T')
            {
                // The letters are taken by position, because a word such as "7" or "-" would pass
                // for a number in the loop below. A number after them is the optional fourth one.
                numbers.AddRange(words[i..(i + 3)].Select(Number));
                letters = words[i + 3];
                i += 4;
            }
            while (i < words.Length && (char.IsDigit(words[i][0]) || words[i][0] is '-' or '.'))
                numbers.Add(Number(words[i++]));
            yield return Make(kind, numbers, letters);
        }
    }

    private static FigureShape Make(string kind, List<float> n, string letters)
    {
        var isMirrored = kind.Contains('*');
        var turns = kind.IndexOf('@') is > 0 and var at ? int.Parse(kind.AsSpan(at + 1)) : 0;
        // B takes its full width and height, but E takes half of each. Numbers read with
        // ElementAtOrDefault are optional and become 0; a missing one of the others throws.
        FigureShape shape = kind[0] switch
        {
            'O' => new RoundShape(Roundness.Circle, new(n[0], n[1]), new(n[2])),
            'E' => new RoundShape(Roundness.Egg, new(n[0], n[1]), new(n[2], n[3]), 0, n.ElementAtOrDefault(4)),
            'B' => new RoundShape(
                Roundness.Box,
                new(n[0], n[1]),
                new(n[2] / 2, n[3] / 2),
                n.ElementAtOrDefault(4),
                n.ElementAtOrDefault(5)
            ),
            'P' => new AreaShape(Points(n)),
            'Q' => new AreaShape(Smooth(Points(n), isClosed: true)),
            'L' => new StrokeShape(Strokes(Points(n[1..])), n[0] / 2),
            'S' => new StrokeShape(Strokes(Smooth(Points(n[1..]), isClosed: false)), n[0] / 2),
            'T' => new StrokeShape([.. Letters.Lines(letters, new(n[1], n[2]), n[0])], n[0] * (n.Count > 3 ? n[3] : 0.13f)),
            _ => throw new FormatException($"\"{kind}\" is no shape of a figure"),
        };
        return shape.Folded(isMirrored, turns);
    }

    private static Vector2[] Points(List<float> n) =>
        [.. Enumerable.Range(0, n.Count / 2).Select(i => new Vector2(n[i * 2], n[i * 2 + 1]))];

    /// <summary>
    /// Inner points are doubled, since a StrokeShape wants two ends per stroke: a, b, c becomes a,
    /// b, b, c.
    /// </summary>
    private static Vector2[] Strokes(Vector2[] line) =>
        [.. Enumerable.Range(0, line.Length - 1).SelectMany(i => new[] { line[i], line[i + 1] })];

    /// <summary>A smooth curve through all points.</summary>
    private static Vector2[] Smooth(Vector2[] points, bool isClosed)
    {
        var line = new List<Vector2>();
        var count = points.Length;
        // The extra count keeps the index positive for i = -1, which wraps to the last point of a
        // closed curve. An open curve repeats its end points instead.
        Vector2 At(int i) => isClosed ? points[(i % count + count) % count] : points[Math.Clamp(i, 0, count - 1)];
        for (int i = 0; i < (isClosed ? count : count - 1); i++)
        {
            // A Catmull-Rom piece from b to c, with a and d giving the direction at its ends. It
            // leaves out c, because the next piece starts there; only an open curve needs its last
            // point added afterwards.
            var (a, b, c, d) = (At(i - 1), At(i), At(i + 1), At(i + 2));
            // One step for every 3 units, from 2 to 6: a gap of 12 units gets 4.
            var steps = Math.Clamp((int)((c - b).Length() / 3), 2, 6);
            for (int k = 0; k < steps; k++)
            {
                var t = k / (float)steps;
                line.Add(0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t));
            }
        }
        if (!isClosed)
            line.Add(points[^1]);
        return [.. line];
    }

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
