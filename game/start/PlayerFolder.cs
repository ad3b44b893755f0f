namespace Korvanth.Vashmere.Start;

/// <summary>Every window that is open at the same time is another person, with an account and settings of their own.</summary>
public sealed class PlayerFolder : IDisposable
{
    private readonly FileStream _lock;

    private PlayerFolder(string path, FileStream taken) => (Path, _lock) = (path, taken);

    public string Path { get; }

    /// <summary>The first one that no other window has.</summary>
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
                // Taken: the next one.
            }
        }
    }

    public void Dispose() => _lock.Dispose();
}
