namespace Korvanth.Engine;

/// <summary>Where the game keeps what belongs to the user of this machine: settings, and what need not be computed again.</summary>
public static class UserFolder
{
    /// <summary>The whole path. On a new account the place for such things may not be there yet.</summary>
    public static string Path { get; } =
        System.IO.Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create),
            "Vashmere"
        );

    /// <summary>A folder in it, which exists now.</summary>
    public static DirectoryInfo Open(string name) => Directory.CreateDirectory(System.IO.Path.Combine(Path, name));
}
