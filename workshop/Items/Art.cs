using System.Globalization;
using Korvanth.Workshop.Items.Figures;

namespace Korvanth.Workshop.Items;

/// <summary>
/// The look of an item, read from a text such as "kind #colour … word=value …". A word can occur more than once; its values keep their
/// order.
/// </summary>
public sealed class Art
{
    public readonly string Kind;
    public readonly Vector3[] Colors;
    private readonly List<(string Name, string Value)> _options = [];

    public Art(string text)
    {
        var colors = new List<Vector3>();
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Kind = words[0];
        foreach (var word in words.Skip(1))
            if (word[0] == '#')
                colors.Add(Inks.Rgb(word));
            else if (word.IndexOf('=') is > 0 and var i)
                _options.Add((word[..i], word[(i + 1)..]));
            else
                throw new FormatException($"\"{word}\" in \"{text}\" is neither a colour nor an option.");
        Colors = [.. colors];
    }

    public string Text(string name, string otherwise = "") => _options.FirstOrDefault(o => o.Name == name).Value ?? otherwise;

    public IEnumerable<string> All(string name) => _options.Where(o => o.Name == name).Select(o => o.Value);

    public float Number(string name, float otherwise) => Text(name) is { Length: > 0 } t ? N(t) : otherwise;

    public static float N(string s) => float.Parse(s, CultureInfo.InvariantCulture);
}
