namespace Korvanth.Workshop.Items;

/// <summary>Reads text files with lines such as "name: text". Lines that begin with # are comments.</summary>
internal static class NamedLines
{
    public static Dictionary<string, string> Read(string file) =>
        Assets
            .Lines(file)
            .Where(l => l.Length > 0 && l[0] != '#' && l.IndexOf(':') > 0)
            .ToDictionary(l => l[..l.IndexOf(':')].Trim(), l => l[(l.IndexOf(':') + 1)..]);
}
