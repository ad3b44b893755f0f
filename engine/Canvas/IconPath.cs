using System.Globalization;

namespace Korvanth.Engine;

/// <summary>
/// An icon as a short text on a grid of 24 units height: M and L are points, C is a curve, Z closes the shape, "O x y r" is a circle, "B x
/// y w h r" a rounded box. Y points down. Overlapping shapes cut holes.
/// </summary>
internal sealed class IconPath
{
    private readonly List<Vector2[]> _outlines = [];

    public float Width { get; }
    public float Height => 24;

    public IconPath(string text, float width = 24)
    {
        Width = width;
        var open = new List<Vector2>();
        int at = 0;
        while (at < text.Length)
        {
            char step = text[at++];
            switch (step)
            {
                case 'M':
                    open = [Point()];
                    break;
                case 'L':
                    open.Add(Point());
                    break;
                case 'C':
                    Curve(open, open[^1], Point(), Point(), Point());
                    break;
                case 'Z':
                    _outlines.Add([.. open]);
                    break;
                case 'O':
                    var middle = Point();
                    _outlines.Add(Round(middle, middle, Number(), 40));
                    break;
                case 'B':
                    Vector2 corner = Point(),
                        size = Point();
                    float radius = Number();
                    _outlines.Add(Round(corner + new Vector2(radius), corner + size - new Vector2(radius), radius, 24));
                    break;
                case ' ':
                    break;
                default:
                    throw new FormatException($"\"{step}\" at {at} is no step of an icon; expected M, L, C, Z, O or B");
            }
        }

        Vector2 Point() => new(Number(), Number());

        float Number()
        {
            while (at < text.Length && text[at] is ' ' or ',')
                at++;
            int start = at;
            while (at < text.Length && (char.IsDigit(text[at]) || text[at] is '.' or '-'))
                at++;
            return float.TryParse(text.AsSpan(start, at - start), CultureInfo.InvariantCulture, out var number)
                ? number
                : throw new FormatException($"An icon wants a number at {start}: {text}");
        }
    }

    private static void Curve(List<Vector2> open, Vector2 a, Vector2 b, Vector2 c, Vector2 d)
    {
        const int steps = 12;
        for (int i = 1; i <= steps; i++)
        {
            float t = i / (float)steps,
                u = 1 - t;
            open.Add(a * u * u * u + b * 3 * u * u * t + c * 3 * u * t * t + d * t * t * t);
        }
    }

    // Creates a box with rounded corners around these inner corners. If they are equal, it is a circle.
    private static Vector2[] Round(Vector2 low, Vector2 high, float radius, int steps)
    {
        var outline = new Vector2[steps];
        for (int i = 0; i < steps; i++)
        {
            int quarter = i * 4 / steps;
            float inQuarter = (i - quarter * steps / 4) / (steps / 4 - (low == high ? 0f : 1f));
            var (sin, cos) = MathF.SinCos((quarter + inQuarter) * MathF.PI / 2);
            outline[i] = new Vector2(quarter is 0 or 3 ? high.X : low.X, quarter < 2 ? high.Y : low.Y) + new Vector2(cos, sin) * radius;
        }
        return outline;
    }

    /// <summary>
    /// Returns the coverage of each pixel. Each row of pixels is divided in eight, and horizontally the coverage is exact.
    /// </summary>
    public byte[] Draw(int width, int height)
    {
        const int cuts = 8;
        var cover = new float[width * height];
        var crossings = new List<float>();
        float scaleX = width / Width,
            scaleY = height / Height;
        for (int line = 0; line < height * cuts; line++)
        {
            float y = (line + 0.5f) / cuts / scaleY;
            crossings.Clear();
            foreach (var outline in _outlines)
                for (int a = 0, b = outline.Length - 1; a < outline.Length; b = a++)
                    if (outline[a].Y > y != outline[b].Y > y)
                        crossings.Add(
                            (outline[a].X + (y - outline[a].Y) * (outline[b].X - outline[a].X) / (outline[b].Y - outline[a].Y)) * scaleX
                        );
            crossings.Sort();
            for (int i = 0; i + 1 < crossings.Count; i += 2)
                Fill(cover.AsSpan(line / cuts * width, width), crossings[i], crossings[i + 1], 1f / cuts);
        }
        return Array.ConvertAll(cover, c => (byte)(Math.Clamp(c, 0, 1) * 255 + 0.5f));
    }

    private static void Fill(Span<float> row, float from, float to, float amount)
    {
        from = Math.Clamp(from, 0, row.Length);
        to = Math.Clamp(to, 0, row.Length);
        for (int x = (int)from; x < row.Length && x < to; x++)
            row[x] += amount * (Math.Min(to, x + 1) - Math.Max(from, x));
    }
}
