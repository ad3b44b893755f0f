namespace Korvanth.Workshop.Items;

/// <summary>Tables of the content whose lines read "name: text"; those that begin with # are comments.</summary>
internal static class NamedLines
{
    public static Dictionary<string, string> Read(string file) =>
        Assets
            .Lines(file)
            .Where(l => l.Length > 0 && l[0] != '#' && l.IndexOf(':') > 0)
            .ToDictionary(l => l[..l.IndexOf(':')].Trim(), l => l[(l.IndexOf(':') + 1)..]);
}
