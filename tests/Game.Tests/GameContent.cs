namespace Korvanth.Tests.Game;

/// <summary>Clients that have the shared parts of the game's content, and besides what a test writes itself.</summary>
internal static class GameContent
{
    public static readonly string Folder = FindFolder();

    public static Client With(params (string Path, string Text)[] own)
    {
        string[] shared = ["UI/", "Texts/", "Settings/", "Sounds/", "Icons"];
        return new Client(null, [.. All.Where(file => shared.Any(file.Path.StartsWith)), .. own]);
    }

    /// <summary>The whole game's, for a test that changes a part of it.</summary>
    public static IEnumerable<(string Path, string Text)> All =>
        Directory
            .GetFiles(Folder, "*.xml", SearchOption.AllDirectories)
            .Select(file => (Path.GetRelativePath(Folder, file)[..^".xml".Length].Replace('\\', '/'), File.ReadAllText(file)));

    private static string FindFolder()
    {
        var place = AppContext.BaseDirectory;
        while (!Directory.Exists(Path.Combine(place, "content")))
            place = Path.GetDirectoryName(place) ?? throw new DirectoryNotFoundException("There is no folder \"content\" above the tests.");
        return Path.Combine(place, "content");
    }
}
