using System.Xml;
using System.Xml.Linq;

namespace Korvanth.Engine;

/// <summary>An asset on disk. Its text is parsed once for all clients of the process.</summary>
internal sealed class ContentEntry(string path, string file, string root, Func<XElement> parse)
{
    private readonly Lazy<XElement> _element = new(parse);

    public string Path => path;

    /// <summary>Relative to the content folder. For error messages.</summary>
    public string File => file;

    /// <summary>The name of its root element, read without parsing the rest.</summary>
    public string Root => root;
    public XElement Element => _element.Value;
}

/// <summary>All assets of a content folder by path. Created once per process.</summary>
internal sealed class ContentFolder
{
    private static readonly Shared<string, ContentFolder> _known = new(static folder => new ContentFolder(folder));

    private readonly Dictionary<string, ContentEntry[]> _byPath;

    /// <summary>Sorted by path.</summary>
    public readonly ContentEntry[] Entries;

    public static ContentFolder At(string? folder) => _known[System.IO.Path.GetFullPath(folder ?? Beside(AppContext.BaseDirectory))];

    private readonly string _folder;

    private ContentFolder(string folder)
    {
        _folder = folder;
        var files = Directory.Exists(folder) ? Directory.GetFiles(folder, "*.xml", SearchOption.AllDirectories) : [];
        Entries = [.. files.AsParallel().SelectMany(file => Peek(folder, file)).OrderBy(e => e.Path, StringComparer.Ordinal)];
        _byPath = Entries.GroupBy(e => e.Path).ToDictionary(g => g.Key, g => g.ToArray());
    }

    public string[] Lines(string file) => System.IO.File.ReadAllLines(System.IO.Path.Combine(_folder, file));

    public byte[] Bytes(string file) => System.IO.File.ReadAllBytes(System.IO.Path.Combine(_folder, file));

    public ContentEntry[] At(ReadOnlySpan<char> path) =>
        _byPath.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(path, out var found) ? found : [];

    // The folder "content" next to the program, or in a parent folder during development.
    private static string Beside(string? folder)
    {
        for (var place = folder; place != null; place = System.IO.Path.GetDirectoryName(place))
            if (Directory.Exists(System.IO.Path.Combine(place, "content")))
                return System.IO.Path.Combine(place, "content");
        return System.IO.Path.Combine(folder!, "content");
    }

    private static IEnumerable<ContentEntry> Peek(string folder, string file)
    {
        var name = System.IO.Path.GetRelativePath(folder, file).Replace('\\', '/');
        var path = name[..^".xml".Length];
        string root;
        try
        {
            using var reader = XmlReader.Create(file);
            reader.MoveToContent();
            root = reader.LocalName;
        }
        catch (XmlException)
        {
            // The error is reported when the asset is loaded.
            root = "";
        }
        if (root != "Assets")
            return [new ContentEntry(path, name, root, () => Parse(file, name))];
        return Parse(file, name).Elements().Select(e => Small(e, path, name)).ToArray();
    }

    // The path of an asset within a collection is not one of its fields.
    private static ContentEntry Small(XElement element, string path, string file)
    {
        var own = element.Attribute("Path");
        own?.Remove();
        return new ContentEntry(own?.Value ?? path, file, element.Name.LocalName, () => element);
    }

    private static XElement Parse(string file, string name)
    {
        try
        {
            return XDocument.Load(file, LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException failure)
        {
            throw new ContentException($"{name}:{failure.LineNumber}: {failure.Message}");
        }
    }
}
