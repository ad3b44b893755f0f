using System.Globalization;

namespace Korvanth.Engine;

/// <summary>A character with its position on the baseline, from the upper left corner with y down.</summary>
internal readonly record struct PlacedLetter(char Sign, Weight Weight, bool IsSlanted, float Size, float X, float Y, Color? Color);

/// <summary>The style of a text.</summary>
internal readonly record struct TextStyle(float Size, Weight Weight, float Track, bool Markup, float Room, bool Cut);

/// <summary>
/// Breaks a text into lines and computes the positions of all characters. It supports the tags &lt;color=#RRGGBB&gt;, &lt;size=N&gt;,
/// &lt;b&gt; and &lt;i&gt;, which can be nested.
/// </summary>
internal sealed class TextLayout
{
    /// <summary>The distance between two baselines, relative to the font size.</summary>
    public const float LineHeight = 1.35f;

    private readonly record struct Mark(string Name, float Size, Weight Weight, bool IsSlanted, Color? Color);

    public readonly List<PlacedLetter> Letters = [];

    /// <summary>The last character, the width and the height of each line.</summary>
    public readonly List<(int End, float Width, float Height)> Lines = [];

    private readonly List<Mark> _marks = [];
    private TextStyle _style;

    public float Width { get; private set; }
    public float Height { get; private set; }

    public void Set(string text, in TextStyle style)
    {
        _style = style;
        Letters.Clear();
        Lines.Clear();
        _marks.Clear();
        _marks.Add(new("", style.Size, style.Weight, false, null));
        ReadLetters(text);
        Break();
    }

    private void ReadLetters(string text)
    {
        for (int i = 0; i < text.Length; i++)
        {
            if (_style.Markup && text[i] == '<' && ReadMark(text, ref i))
                continue;
            var mark = _marks[^1];
            Letters.Add(new(text[i], mark.Weight, mark.IsSlanted, mark.Size, 0, 0, mark.Color));
        }
    }

    // Unknown tags are displayed as text.
    private bool ReadMark(string text, ref int at)
    {
        int end = text.IndexOf('>', at);
        if (end < 0)
            return false;
        var inside = text.AsSpan(at + 1, end - at - 1);
        if (inside.StartsWith("/"))
        {
            var name = inside[1..];
            if (_marks.Count < 2 || !name.SequenceEqual(_marks[^1].Name))
                return false;
            _marks.RemoveAt(_marks.Count - 1);
        }
        else if (Read(inside, _marks[^1]) is { } mark)
            _marks.Add(mark);
        else
            return false;
        at = end;
        return true;
    }

    private static Mark? Read(ReadOnlySpan<char> inside, Mark now)
    {
        if (inside.SequenceEqual("b"))
            return now with { Name = "b", Weight = Weight.Bold };
        if (inside.SequenceEqual("i"))
            return now with { Name = "i", IsSlanted = true };
        if (inside.StartsWith("size=") && float.TryParse(inside[5..], CultureInfo.InvariantCulture, out var size) && size is > 0 and < 1000)
            return now with { Name = "size", Size = size };
        if (inside.StartsWith("color="))
            try
            {
                return now with { Name = "color", Color = Color.Parse(inside[6..].Trim('"').ToString()) };
            }
            catch (FormatException)
            {
                return null;
            }
        return null;
    }

    private float Advance(in PlacedLetter letter) => Font.Standard.Advance(letter.Sign, letter.Weight) * letter.Size + _style.Track;

    private void Break()
    {
        (Width, Height) = (0, 0);
        int start = 0;
        do
        {
            int end = EndOfLine(start, out int next);
            Place(start, end, next);
            start = next;
        } while (start < Letters.Count);
        // A line break at the end adds an empty line.
        if (Letters.Count > 0 && Letters[^1].Sign == '\n')
            Place(Letters.Count, Letters.Count, Letters.Count);
    }

    /// <param name="next">The beginning of the next line, after the space or line break.</param>
    private int EndOfLine(int start, out int next)
    {
        float x = 0;
        int blank = -1;
        for (int i = start; i < Letters.Count; i++)
        {
            var letter = Letters[i];
            if (letter.Sign == '\n')
            {
                next = i + 1;
                return i;
            }
            if (letter.Sign == ' ')
                blank = i;
            x += Advance(letter);
            if (_style.Cut || x - _style.Track <= _style.Room + 0.01f || letter.Sign == ' ' || i == start)
                continue;
            next = blank < 0 ? i : blank + 1;
            return blank < 0 ? i : blank;
        }
        next = Letters.Count;
        return next;
    }

    private void Place(int start, int end, int next)
    {
        float x = 0,
            size = start < end ? 0 : _marks[0].Size;
        for (int i = start; i < end; i++)
            size = Math.Max(size, Letters[i].Size);
        // Centres the capital letters in the line.
        float height = size * LineHeight,
            baseline = Height + (height + size * Font.CapitalHeight) / 2;
        for (int i = start; i < next; i++)
        {
            Letters[i] = Letters[i] with { X = x, Y = baseline };
            if (i < end)
                x += Advance(Letters[i]);
        }
        x = Math.Max(0, x - _style.Track);
        // The room of an empty line can be negative, in a rectangle that is narrower than its margins.
        if (_style.Cut && start < end && x > _style.Room + 0.01f)
            x = CutLine(start, end, baseline);
        Lines.Add((next, x, height));
        Width = Math.Max(Width, x);
        Height += height;
    }

    // Replaces the end of a long line by dots. The remaining characters exist, but are not displayed.
    private float CutLine(int start, int end, float baseline)
    {
        const char dots = '…',
            nothing = '\0';
        int last = end - 1;
        while (last > start && Letters[last].X + Font.Standard.Advance(dots, Letters[last].Weight) * Letters[last].Size > _style.Room)
            last--;
        while (last > start && Letters[last - 1].Sign == ' ')
            last--;
        Letters[last] = Letters[last] with { Sign = dots };
        for (int i = last + 1; i < end; i++)
            Letters[i] = Letters[i] with { Sign = nothing, X = Letters[last].X, Y = baseline };
        return Letters[last].X + Font.Standard.Advance(dots, Letters[last].Weight) * Letters[last].Size;
    }
}
