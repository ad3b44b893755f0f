namespace Korvanth.Vashmere.Start;

/// <summary>Gives each open window of the game its own folder, and so its own account and settings.</summary>
public sealed class PlayerFolder : IDisposable
{
    private readonly FileStream _lock;

    private PlayerFolder(string path, FileStream taken) => (Path, _lock) = (path, taken);

    public string Path { get; }

    /// <summary>Takes the first folder that no other window is using.</summary>
    public static PlayerFolder Take(string root)
    {
        for (var number = 1; ; number++)
        {
            var path = number == 1 ? root : System.IO.Path.Combine(root, "players", number.ToString());
            Directory.CreateDirectory(path);
            try
            {
                return new(path, new(System.IO.Path.Combine(path, "player.lock"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None));
            }
            catch (IOException)
            {
                // Another window is using this folder. Try the next one.
            }
        }
    }

    public void Dispose() => _lock.Dispose();
}
