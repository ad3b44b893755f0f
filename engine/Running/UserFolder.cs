namespace Korvanth.Engine;

/// <summary>The folder for data of this computer's user: settings and cached files.</summary>
public static class UserFolder
{
    /// <summary>The whole path. The parent folder may be missing for a new user account.</summary>
    public static string Path { get; } =
        System.IO.Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create),
            "Vashmere"
        );

    /// <summary>Returns a subfolder and creates it if necessary.</summary>
    public static DirectoryInfo Open(string name) => Directory.CreateDirectory(System.IO.Path.Combine(Path, name));
}
