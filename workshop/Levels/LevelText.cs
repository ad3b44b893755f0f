/*
 * Expands the XML text of a level into a flat list of placed pieces. Children walks the elements,
 * and Read fills in their attributes, works out the place and repeats the element. Use then
 * descends into a part with that part's own parameters, while Make creates a piece and appends it
 * to _pieces. Mistakes go to the reader and the walk continues, so one pass can report several.
 */
using System.Globalization;
using System.Xml.Linq;

namespace Korvanth.Workshop.Levels;

/// <summary>
/// Reads the pieces of a level. Each element is named after a class, or after a part that the same text defines. Positions of nested
/// elements are relative to their parents. {…} is computed from the parameters of the part. At is "x z yaw"; Up is the height above the
/// floor.
/// </summary>
internal sealed class LevelText
{
    private readonly ContentReader _reader;
    private readonly Dictionary<string, XElement> _parts;
    private readonly List<Piece> _pieces = [];

    private LevelText(XElement root, ContentReader reader)
    {
        _reader = reader;
        // Only parts directly below the root count, and two with the same name make ToDictionary
        // throw.
        _parts = root.Elements("Part").ToDictionary(p => p.Attribute("Name")?.Value ?? "");
    }

    public static List<Piece> Read(XElement root, ContentReader reader)
    {
        var text = new LevelText(root, reader);
        text.Children(root, Matrix4x4.Identity, [], 0);
        return text._pieces;
    }

    private void Children(XElement parent, Matrix4x4 at, Dictionary<string, string> values, int depth)
    {
        // Depth grows with each nested element as well as with each use of a part, so this also
        // limits plain nesting.
        if (depth > 20)
        {
            _reader.Wrong(parent, "parts use each other in a circle");
            return;
        }
        foreach (var element in parent.Elements())
            if (element.Name.LocalName != "Part")
                Read(element, at, values, depth);
    }

    private void Read(XElement element, Matrix4x4 at, Dictionary<string, string> values, int depth)
    {
        var given = element.Attributes().ToDictionary(a => a.Name.LocalName, a => (Text: Fill(a, values), At: a));
        // A missing or unreadable Times means one copy; zero or less means none. Times, Step, Up
        // and At are removed from the given attributes, so that the rest can be taken as
        // parameters or properties.
        var times = given.Remove("Times", out var n) && int.TryParse(n.Text, out var count) ? count : 1;
        var step = given.Remove("Step", out var s) ? Frame(s.At, s.Text, 0) : Matrix4x4.Identity;
        var up = given.Remove("Up", out var u) ? Number(u.At, u.Text) : 0;
        var place = (given.Remove("At", out var p) ? Frame(p.At, p.Text, up) : Place.At(0, up, 0)) * at;
        // Step is applied in the frame of the copy before. At "1 0" with Step "2 0" gives x = 1,
        // 3, 5, and a Step "2 0 90" leads four copies around a square.
        for (int i = 0; i < times; i++, place = step * place)
        {
            // A part wins over a class of the same name.
            if (_parts.TryGetValue(element.Name.LocalName, out var part))
                Use(part, element, given, place, i, depth);
            else
                Make(element, given, place);
            // Children written inside the element see the values of the surrounding text, not the
            // parameters of the part it uses.
            Children(element, place, values, depth + 1);
        }
    }

    private void Use(
        XElement part,
        XElement element,
        Dictionary<string, (string Text, XAttribute At)> given,
        Matrix4x4 place,
        int i,
        int depth
    )
    {
        // The part's own attributes declare its parameters and their defaults. Values from outside
        // are not visible in the part unless they are passed on.
        var inner = part.Attributes().ToDictionary(a => a.Name.LocalName, a => a.Value);
        foreach (var (name, value) in given)
            if (inner.ContainsKey(name))
                inner[name] = value.Text;
            else
                _reader.Wrong(value.At, $"part {element.Name} has no parameter \"{name}\"{Names.Suggest(name, inner.Keys)}");
        // Set last, so the number of the copy, counted from 0, replaces any parameter called i.
        inner["i"] = i.ToString(CultureInfo.InvariantCulture);
        Children(part, place, inner, depth + 1);
    }

    private void Make(XElement element, Dictionary<string, (string Text, XAttribute At)> given, Matrix4x4 place)
    {
        if (_reader.FindType(element, element.Name.LocalName, typeof(Piece)) is not { } type)
            return;
        var piece = (Piece)Activator.CreateInstance(type)!;
        foreach (var (name, value) in given)
            _reader.Set(piece, name, value.At, value.Text);
        // Comes after the attributes, so the computed place stands.
        piece.Spot = place;
        _pieces.Add(piece);
    }

    private string Fill(XAttribute at, Dictionary<string, string> values)
    {
        var text = at.Value;
        // Each round searches from the start again, so braces inside an inserted value are filled
        // too. A whole name is looked up before any computing, which lets words pass as they are.
        while (text.IndexOf('{') is >= 0 and var from && text.IndexOf('}', from) is >= 0 and var to)
        {
            var inner = text[(from + 1)..to];
            text = text[..from] + (values.TryGetValue(inner, out var value) ? value : Compute(at, inner, values)) + text[(to + 1)..];
        }
        return text;
    }

    /// <summary>
    /// Sum, Product and Atom share the position i, and each calls the next for what binds tighter.
    /// With i = 2 as a parameter, "2*(i+1)" gives 6.
    /// </summary>
    private string Compute(XAttribute at, string sum, Dictionary<string, string> values)
    {
        var i = 0;
        return Sum().ToString("0.####", CultureInfo.InvariantCulture);

        float Sum()
        {
            var v = Product();
            while (i < sum.Length && sum[i] is '+' or '-')
                v += sum[i++] == '+' ? Product() : -Product();
            return v;
        }

        float Product()
        {
            var v = Atom();
            while (i < sum.Length && sum[i] is '*' or '/')
                v = sum[i++] == '*' ? v * Atom() : v / Atom();
            return v;
        }

        float Atom()
        {
            if (i < sum.Length && sum[i] is '-' or '(')
            {
                if (sum[i++] == '-')
                    return -Atom();
                var inner = Sum();
                i++;
                return inner;
            }
            var from = i;
            while (i < sum.Length && (char.IsLetterOrDigit(sum[i]) || sum[i] == '.'))
                i++;
            var word = sum[from..i];
            if (values.TryGetValue(word, out var value))
                return Number(at, value);
            if (word.Length == 0 || char.IsLetter(word[0]))
            {
                _reader.Wrong(at, $"\"{sum}\" cannot be computed: there is no parameter \"{word}\"{Names.Suggest(word, values.Keys)}");
                // Jumping to the end stops the callers' loops, so one sum reports one unknown
                // name.
                i = sum.Length;
                return 0;
            }
            return Number(at, word);
        }
    }

    /// <summary>
    /// Without a float from the reader, the result is 0 and reading goes on.
    /// </summary>
    private float Number(XAttribute at, string text) => _reader.Value(at, typeof(float), text, at.Name.LocalName) as float? ?? 0;

    private Matrix4x4 Frame(XAttribute at, string text, float up)
    {
        // "4 -2 90" with up 1 is x 4, height 1, z -2 and yaw 90. Any other count gives the
        // identity, which drops up as well.
        var n = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(t => Number(at, t)).ToArray();
        if (n.Length is 2 or 3)
            return Place.At(n[0], up, n[1], n.Length > 2 ? n[2] : 0);
        _reader.Wrong(at, $"{at.Name} is \"x z\" or \"x z yaw\", not \"{text}\"");
        return Matrix4x4.Identity;
    }
}
