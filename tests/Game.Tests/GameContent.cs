namespace Korvanth.Tests.Game;

/// <summary>Clients that have the shared parts of the game's content, and besides what a test writes itself.</summary>
internal static class GameContent
{
    public static readonly string Folder = FindFolder();

    public static Client With(params (string Path, string Text)[] own)
    {
        string[] shared = ["UI", "Texts", "Settings", "Sounds"];
        var files = shared
            .SelectMany(part => Directory.GetFiles(Path.Combine(Folder, part), "*.xml", SearchOption.AllDirectories))
            .Append(Path.Combine(Folder, "Icons.xml"))
            .Select(file => (Path.GetRelativePath(Folder, file)[..^".xml".Length].Replace('\\', '/'), File.ReadAllText(file)));
        return new Client(null, [.. files, .. own]);
    }

    private static string FindFolder()
    {
        var place = AppContext.BaseDirectory;
        while (!Directory.Exists(Path.Combine(place, "content")))
            place = Path.GetDirectoryName(place) ?? throw new DirectoryNotFoundException("There is no folder \"content\" above the tests.");
        return Path.Combine(place, "content");
    }
}
