namespace Korvanth.Engine;

/// <summary>The weight of a font.</summary>
public enum Weight
{
    Medium,
    SemiBold,
    Bold,
    Regular,
}

/// <summary>A font with several typefaces. The first one that contains a character is used.</summary>
public sealed class Font : EngineObject
{
    /// <summary>The font of the game. Texts have the same width on every computer, also without a window.</summary>
    [PerProcess]
    public static readonly Font Standard = new("Inter", new FontFace[4][]);

    private readonly FontFace[]?[] _faces;

    private Font(string name, FontFace[]?[] faces)
    {
        Name = name;
        _faces = faces;
    }

    /// <summary>The height of capital letters as a share of the font size. Texts are centred by their capitals.</summary>
    internal const float CapitalHeight = 0.727f;

    /// <summary>Displayed for unknown characters.</summary>
    internal const char Box = '\uffff';
    private const float BoxWidth = 0.7f;

    private FontFace[] Faces(Weight weight) => _faces[(int)weight] ??= [FontFiles.Get(weight.ToString())];

    /// <summary>The typeface that has this character. Null if no typeface has it and a box is drawn.</summary>
    internal FontFace? FaceOf(char sign, Weight weight)
    {
        foreach (var face in Faces(weight))
            if (face.Has(sign))
                return face;
        return null;
    }

    /// <summary>The width of a character as a share of the font size.</summary>
    public float Advance(char sign, Weight weight) => FaceOf(sign, weight)?.Advance(sign) ?? (IsInvisible(sign) ? 0 : BoxWidth);

    /// <summary>The width of one line.</summary>
    public float Measure(ReadOnlySpan<char> text, float size, Weight weight = Weight.Medium)
    {
        float width = 0;
        foreach (var sign in text)
            width += Advance(sign, weight);
        return width * size;
    }

    /// <summary>
    /// Draws one line as a mask from 0 to 255, the top row first, for generated textures. Its height is twice the font size, and its
    /// capitals are centred.
    /// </summary>
    public byte[] Print(string text, int size, Weight weight, out int width)
    {
        width = (int)MathF.Ceiling(Measure(text, size, weight)) + size / 4;
        var line = new byte[width * size * 2];
        var baseline = size + size * CapitalHeight / 2;
        var pen = size / 8f;
        foreach (var sign in text)
        {
            if (sign != ' ' && FaceOf(sign, weight) is { } face)
                Stamp(face.Draw(sign, size), line, width, (int)MathF.Round(pen), (int)MathF.Round(baseline));
            pen += Advance(sign, weight) * size;
        }
        return line;
    }

    private static void Stamp(in LetterMask letter, byte[] line, int width, int pen, int baseline)
    {
        for (int y = 0; y < letter.Height; y++)
        for (int x = 0; x < letter.Width; x++)
        {
            var (column, row) = (pen + letter.X + x, baseline + (int)MathF.Round(letter.Y) + y);
            if (column >= 0 && column < width && row >= 0 && row < line.Length / width)
            {
                ref var pixel = ref line[row * width + column];
                pixel = Math.Max(pixel, letter.Mask[y * letter.Width + x]);
            }
        }
    }

    // Low surrogates, joining characters and control characters are not displayed.
    private static bool IsInvisible(char sign) =>
        char.IsLowSurrogate(sign) || char.IsControl(sign) || sign is >= '\u200b' and <= '\u200f' or '\ufe0f';
}
