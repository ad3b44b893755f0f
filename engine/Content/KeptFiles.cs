namespace Korvanth.Engine;

/// <summary>
/// A folder of things that were computed, for all clients of this user: what lies there needs no second making. What no version of the
/// game has used for weeks goes.
/// </summary>
/// <param name="folder">below the player's own data</param>
/// <param name="ending">of its files' names</param>
public sealed class KeptFiles(string folder, string ending)
{
    private const int KeptDays = 21;

    private readonly Lazy<string?> _folder = new(() => Open(folder));

    /// <summary>The file of that name. Null if it was never written, or if files cannot be stored.</summary>
    public string? Find(string name)
    {
        if (_folder.Value == null || new FileInfo(PathOf(name)) is not { Exists: true } file)
            return null;
        try
        {
            if (file.LastWriteTimeUtc < DateTime.UtcNow.AddDays(-1))
                file.LastWriteTimeUtc = DateTime.UtcNow;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // Somebody else's file can still be read.
        }
        return file.FullName;
    }

    /// <returns>False where nothing can be kept.</returns>
    public bool Write(string name, Action<BinaryWriter> write)
    {
        if (_folder.Value == null)
            return false;
        var draft = $"{PathOf(name)}.{Environment.ProcessId}.{Environment.CurrentManagedThreadId}";
        try
        {
            using (var writer = new BinaryWriter(File.Create(draft)))
                write(writer);
            // Others may read while this is written: they see the whole file or none.
            File.Move(draft, PathOf(name), overwrite: true);
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"Nothing can be kept in {_folder.Value}: {failure.Message}");
            Remove(new FileInfo(draft));
            return false;
        }
    }

    /// <summary>Removes what begins like this: former versions of one thing.</summary>
    public void Drop(string beginning, string? except = null)
    {
        if (_folder.Value == null)
            return;
        foreach (var file in new DirectoryInfo(_folder.Value).GetFiles($"{beginning}*{ending}"))
            if (file.Name != except + ending)
                Remove(file);
    }

    private string PathOf(string name) => Path.Combine(_folder.Value!, name + ending);

    private static string? Open(string name)
    {
        try
        {
            var folder = UserFolder.Open(name);
            foreach (var file in folder.GetFiles())
                if (file.LastWriteTimeUtc < DateTime.UtcNow.AddDays(-KeptDays))
                    Remove(file);
            return folder.FullName;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Some systems refuse while another window reads the file; then it goes in a few weeks.</summary>
    private static void Remove(FileInfo file)
    {
        try
        {
            file.Delete();
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException) { }
    }
}
