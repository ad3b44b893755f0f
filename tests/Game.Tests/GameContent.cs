/*
 * Finds the game's content folder and prepares content for tests. With builds a Client from the
 * shared parts plus a test's own assets, while Changed copies the whole folder to a temporary
 * place, so that the real files stay untouched.
 */
namespace Korvanth.Vashmere.Tests;

/// <summary>Creates clients with the shared parts of the game's content and the content of a test.</summary>
internal static class GameContent
{
    public static readonly string Folder = FindFolder();

    public static Client With(params (string Path, string Text)[] own)
    {
        string[] shared = ["UI", "Texts", "Settings", "Sounds"];
        // Assets are named by relative path without extension and with forward slashes, so
        // Settings\Game.xml becomes Settings/Game on each platform.
        var files = shared
            .SelectMany(part => Directory.GetFiles(Path.Combine(Folder, part), "*.xml", SearchOption.AllDirectories))
            .Append(Path.Combine(Folder, "Icons.xml"))
            .Select(file => (Path.GetRelativePath(Folder, file)[..^".xml".Length].Replace('\\', '/'), File.ReadAllText(file)));
        return new Client(null, [.. files, .. own]);
    }

    /// <summary>A copy of the game's complete content in which one text is changed.</summary>
    public static string Changed(string file, string from, string to)
    {
        var copy = TemporaryFolder.Create();
        foreach (var source in Directory.GetFiles(Folder, "*", SearchOption.AllDirectories))
        {
            var target = Path.Combine(copy, Path.GetRelativePath(Folder, source));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(source, target);
        }
        var changed = Path.Combine(copy, file);
        var text = File.ReadAllText(changed);
        // Without this check, a text that is no longer in the file would leave the copy unchanged
        // and the test would prove nothing.
        Assert.Contains(from, text, StringComparison.Ordinal);
        File.WriteAllText(changed, text.Replace(from, to, StringComparison.Ordinal));
        return copy;
    }

    private static string FindFolder()
    {
        var place = AppContext.BaseDirectory;
        // Climbs from the folder of the tests towards the root, where GetDirectoryName returns
        // null and the search ends with an exception.
        while (!Directory.Exists(Path.Combine(place, "content")))
            place = Path.GetDirectoryName(place) ?? throw new DirectoryNotFoundException("There is no folder \"content\" above the tests.");
        return Path.Combine(place, "content");
    }
}
