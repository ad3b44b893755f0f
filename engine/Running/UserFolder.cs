namespace Korvanth.Engine;

/// <summary>The folder for data of this computer's user: settings and cached files.</summary>
public static class UserFolder
{
    /// <summary>In bytes.</summary>
    private const long LeastRoom = 8 * 1024 * 1024;

    private static readonly (string Path, string? Refused) _chosen = Choose(
        System.IO.Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
            "Vashmere"
        )
    );

    /// <summary>The whole path. If the user's own folder can't be written, this is an empty one that lasts until the end of the program.</summary>
    public static string Path => _chosen.Path;

    /// <summary>The user's own folder if it can't be written. Otherwise null.</summary>
    public static string? Refused => _chosen.Refused;

    /// <summary>True if the disk has no room for what the game must write to start.</summary>
    public static bool IsDiskFull
    {
        get
        {
            try
            {
                return new DriveInfo(Path).AvailableFreeSpace < LeastRoom;
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or ArgumentException)
            {
                // Folders in a network may not say it.
                return false;
            }
        }
    }

    /// <summary>Returns a subfolder and creates it if necessary.</summary>
    public static DirectoryInfo Open(string name) => Directory.CreateDirectory(System.IO.Path.Combine(Path, name));

    internal static (string Path, string? Refused) Choose(string own)
    {
        try
        {
            Directory.CreateDirectory(own);
            var trial = System.IO.Path.Combine(own, $"{Environment.ProcessId}.trial");
            File.Create(trial, 1, FileOptions.DeleteOnClose).Dispose();
            return (own, null);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"A temporary folder takes the place of {own}: {failure.Message}");
            return (TemporaryFolder.Create(), own);
        }
    }
}
