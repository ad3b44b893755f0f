/*
 * Paints one square sheet of signs and wall damage into a byte buffer, four bytes per pixel, and
 * hands it to a texture. Make asks KeptPixels for the pixels and gives it a function that draws a
 * new sheet. Draw first places letters, boards, posters and the ring at fixed positions, all
 * through Blend, and then Weather goes over each row. Weather must come last, because it fades
 * what is drawn and fills the areas for leaks and bricks itself. Those positions are repeated as
 * limits in Weather, so an area that moves must move in both places.
 */
namespace Korvanth.Workshop.Buildings;

/// <summary>Draws the texture of <see cref="Signs"/>: letters, arrows, posters, rain marks and bare brick, all of them weathered.</summary>
public sealed class SignSheet
{
    private const int Size = 1024;

    private readonly byte[] _rgba = new byte[Size * Size * 4];

    public static Texture Make()
    {
        var texture = new Texture(Size, Size)
        {
            Name = "Signs",
            Repeats = false,
            Anisotropy = 8,
        };
        texture.Fill(Read(), Read);
        return texture;

        static byte[] Read() => KeptPixels.Get("Signs", Size * Size * 4, () => new SignSheet().Draw());
    }

    private byte[] Draw()
    {
        const string ink = "#C2452D",
            teal = "#1F7F7E",
            cream = "#FBF0DA";
        Text("A", 160, 200, 400, ink);
        Text("B", 480, 200, 400, teal);
        Arrow(0, teal, "B");
        Arrow(160, ink, "A");
        Rect(0, 400, 512, 128, "#23343D");
        Rect(8, 408, 496, 3, "#E9B44C");
        Rect(8, 517, 496, 3, "#E9B44C");
        Text("BAKERY & TEA", 256, 466, 70, "#F4D58D");
        Posters(cream);
        Ring(ink);
        Text("LOADING ZONE", 768, 608, 74, "#3B3A3C");
        Rect(512, 660, 192, 96, cream);
        Rect(516, 664, 184, 88, "#27333B");
        Text("K7 - 204", 608, 710, 44, cream);
        // Weather touches only the bytes of its own row, so the order in which rows run does not
        // matter.
        Workers.For(0, Size, Weather);
        return _rgba;

        void Arrow(int y, string hex, string letter)
        {
            Rect(640, y, 384, 160, hex);
            Rect(650, y + 10, 364, 4, cream);
            Rect(650, y + 146, 364, 4, cream);
            Text(letter, 720, y + 84, 150, cream);
            Rect(800, y + 68, 110, 24, cream);
            // The arrow's head is made of columns one pixel wide: the first is 112 high, the last
            // 2, all centred on y + 80 like the shaft.
            for (int i = 0; i < 56; i++)
                Rect(900 + i, y + 80 - (56 - i), 1, (56 - i) * 2, cream);
        }
    }

    private void Posters(string cream)
    {
        Rect(640, 320, 160, 224, "#E9DFC9");
        Rect(650, 330, 140, 130, "#E0703F");
        // Each row of the sun is as wide as the circle of radius 44 there: 88 pixels in the
        // middle, none at the ends. The blue strip comes later and covers its lowest rows.
        for (int y = -44; y <= 44; y++)
        {
            var half = (int)MathF.Sqrt(44 * 44 - y * y);
            Rect(720 - half, 400 + y, half * 2, 1, "#F7D488");
        }
        Rect(650, 430, 140, 30, "#274B5C");
        Text("REGATTA", 720, 486, 32, "#274B5C");
        Text("SUMMER", 720, 516, 24, "#E0703F");
        Rect(800, 320, 160, 224, "#224A5A");
        // Each bar starts 12 higher and is 12 taller than the one before, so all of them end at
        // 490.
        for (int i = 0; i < 6; i++)
            Rect(812 + i * 23, 420 - i * 12, 16, 70 + i * 12, i % 2 == 0 ? "#F1A545" : "#E8E0CF");
        Text("RADIO 9", 880, 522, 34, cream);
    }

    private void Ring(string ink)
    {
        var color = Color.Parse(ink);
        for (int y = 0; y < 480; y++)
        for (int x = 0; x < 480; x++)
        {
            float dx = x - 240,
                dy = y - 240,
                r = MathF.Sqrt(dx * dx + dy * dy),
                a = MathF.Atan2(dy, dx);
            // Adding 1 keeps the value positive, so the remainder cuts the circle into 24 steps,
            // each painted for .62 of its length. Only the outer band is dashed, since && binds
            // before ||; the thin inner ring is whole.
            var dash = (a / MathF.Tau + 1) * 24 % 1 < .62f;
            if (r is > 214 and < 234 && dash || r is > 196 and < 201)
                Blend(x, 544 + y, color, 1);
        }
        Text("A", 240, 544 + 246, 330, ink);
    }

    private void Rect(int x, int y, int w, int h, string hex)
    {
        var color = Color.Parse(hex);
        for (int j = Math.Max(0, y); j < Math.Min(Size, y + h); j++)
        for (int i = Math.Max(0, x); i < Math.Min(Size, x + w); i++)
            Blend(i, j, color, 1);
    }

    /// <param name="line">The height of a line of text, in pixels.</param>
    private void Text(string text, int x, int y, int line, string hex)
    {
        var color = Color.Parse(hex);
        // x is the middle of the text, and its mask begins size pixels above y. A line of 400
        // gives a size of 330.
        var size = (int)(line / 1.21f);
        var mask = Font.Standard.Print(text, size, Weight.Bold, out var width);
        for (int i = 0; i < mask.Length; i++)
            if (mask[i] > 0)
                Blend(x - width / 2 + i % width, y - size + i / width, color, mask[i] / 255f);
    }

    private void Blend(int x, int y, Color color, float share)
    {
        // A negative number becomes a huge uint, so one comparison checks both borders.
        if ((uint)x >= Size || (uint)y >= Size)
            return;
        var p = _rgba.AsSpan((y * Size + x) * 4, 4);
        // On a transparent pixel, the colour is not mixed. Only its alpha is partial.
        var under = p[3] == 0 ? 1 : share;
        // Mixing with an empty pixel would darken the edges of letters. A share of .5 there gives
        // the full colour with alpha 127; on an opaque pixel it mixes half and leaves alpha at
        // 255.
        p[0] = (byte)float.Lerp(p[0], color.R * 255, under);
        p[1] = (byte)float.Lerp(p[1], color.G * 255, under);
        p[2] = (byte)float.Lerp(p[2], color.B * 255, under);
        p[3] = (byte)Math.Max(p[3], share * 255);
    }

    /// <summary>Adds marks of rain, faded colours and worn places to a row of pixels.</summary>
    private void Weather(int y)
    {
        for (int x = 0; x < Size; x++)
        {
            var p = _rgba.AsSpan((y * Size + x) * 4, 4);
            if (x is >= 720 and < 848 && y is >= 660 and < 1020)
            {
                Leak(p, (x - 720) / 128f, (y - 660) / 360f);
                continue;
            }
            var grain = Noise.Fbm(x / 1024f, y / 1024f, 120, 2, 8);
            if (x >= 848 && y >= 640)
            {
                // Two patches lie one above the other, each 192 rows high; the last row reaches v
                // = 1.005.
                Brick(p, (x - 848) / 176f, (y - 640) % 192 / 190f, (y - 640) / 192, grain);
                continue;
            }
            var wash = Noise.Fbm(x / 1024f, y / 1024f, 24, 4, 5);
            // Only the two big letters, the ring and the loading text count as paint on the wall,
            // and they lose alpha where the noise is low. Boards and posters keep theirs and only
            // change in brightness.
            var isPaint = x < 640 && y < 400 || y >= 544 && x < 480 || y is >= 560 and < 656;
            var keep = isPaint ? Maths.Smooth(.33f, .47f, wash * .75f + grain * .25f) * .88f : 1;
            p[3] = (byte)(p[3] * keep);
            var light = .86f + .24f * (wash - .3f);
            for (int k = 0; k < 3; k++)
                p[k] = (byte)Math.Clamp(p[k] * light, 0, 255);
        }
    }

    private static void Leak(Span<byte> p, float u, float v)
    {
        // The stain fades to nothing at both sides and towards the bottom. v hardly moves the
        // noise, which stretches it into vertical streaks. The colour is constant; only alpha
        // varies, up to 150.
        var share =
            MathF.Pow(MathF.Sin(u * MathF.PI), 1.5f)
            * MathF.Pow(1 - v, 1.3f)
            * Maths.Smooth(.28f, .75f, Noise.Fbm(u * .5f, v * .03f, 24, 3, 4));
        (p[0], p[1], p[2], p[3]) = (70, 52, 40, (byte)(150 * share));
    }

    /// <summary>A place without plaster: brick with a dark upper and a light lower edge.</summary>
    private static void Brick(Span<byte> p, float u, float v, int kind, float grain)
    {
        // Odd rows shift by half a brick. A brick is about 35 pixels wide and 17 high, so the
        // distance to the upright joints is doubled to make them as thick as the level ones.
        float m = Blob(u, v),
            row = v * 11,
            column = u * 5 + (int)row % 2 * .5f,
            joint = Maths.Smooth(
                .02f,
                .2f,
                MathF.Min(row - MathF.Floor(row), MathF.Min(column - MathF.Floor(column), 1 - column + MathF.Floor(column)) * 2)
            ),
            tone = .78f + .35f * Noise.Rnd((int)column, (int)row, kind) + (grain - .5f) * .3f;
        var inner = m > .05f;
        // This samples the shape slightly higher up. Just below the upper edge that point falls
        // outside, so the brick darkens there as if in shadow.
        var upper = Maths.Smooth(.0f, .10f, Blob(u, v - .045f));
        var color = inner
            ? Vector3.Lerp(new(150, 126, 104), new Vector3(186, 116, 82) * tone, joint) * float.Lerp(.55f, 1, upper)
            : new Vector3(246, 236, 216);
        // Alpha falls to zero at the border of the patch, so noise that pushes the shape outwards
        // is not cut off in a straight line.
        var rim = MathF.Min(MathF.Min(u, 1 - u), MathF.Min(v, 1 - v));
        p[0] = (byte)Math.Clamp(color.X, 0, 255);
        p[1] = (byte)Math.Clamp(color.Y, 0, 255);
        p[2] = (byte)Math.Clamp(color.Z, 0, 255);
        p[3] = (byte)(255 * Maths.Smooth(.0f, .03f, m) * Maths.Smooth(0, .03f, rim) * (inner ? 1 : .55f));

        float Blob(float a, float b)
        {
            float dx = (a - .5f) * 2,
                dy = (b - .5f) * 2;
            // Positive means inside. With neutral noise of .5 the middle is .68 and the edge lies
            // at about .72 of the half width; kind shifts the noise so that the two patches
            // differ.
            return 1.02f
                - MathF.Sqrt(dx * dx + dy * dy) * .95f
                + (Noise.Fbm(a * .5f + kind * .37f, b * .5f, 9, 4, 40 + kind, .6f) - .5f) * 1.5f
                - .34f;
        }
    }
}
