using System.Globalization;
using Korvanth.Workshop.Items.Figures;

namespace Korvanth.Workshop.Items;

/// <summary>The look of one item: "kind #colour … word=value …". Words given twice are kept in order.</summary>
public sealed class Art
{
    public readonly string Kind;
    public readonly Vector3[] Colors;
    private readonly List<(string Name, string Value)> _options = [];

    public Art(string text)
    {
        var c = new List<Vector3>();
        var w = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Kind = w[0];
        foreach (string t in w.Skip(1))
            if (t[0] == '#')
                c.Add(Inks.Rgb(t));
            else if (t.IndexOf('=') is > 0 and var i)
                _options.Add((t[..i], t[(i + 1)..]));
            else
                throw new Exception($"'{t}' in '{text}' is neither colour nor option");
        Colors = [.. c];
    }

    public string Text(string name, string otherwise = "") => _options.FirstOrDefault(o => o.Name == name).Value ?? otherwise;

    public IEnumerable<string> All(string name) => _options.Where(o => o.Name == name).Select(o => o.Value);

    public float Number(string name, float otherwise) => Text(name) is { Length: > 0 } t ? N(t) : otherwise;

    public static float N(string s) => float.Parse(s, CultureInfo.InvariantCulture);
}
