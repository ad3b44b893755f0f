using System.IO.Compression;

namespace Korvanth.Engine;

/// <summary>
/// A folder of computed files for all clients of this user, so that they are not computed again. Files that were not used for weeks are
/// deleted.
/// </summary>
/// <param name="folder">Below the player's data folder.</param>
/// <param name="ending">The extension of the files.</param>
public sealed class KeptFiles(string folder, string ending)
{
    private const int KeptDays = 21;

    private readonly Lazy<string?> _folder = new(() => Open(folder));
    private bool _hasWarned;

    /// <summary>Returns null if the file was never written, or if files cannot be stored.</summary>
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
            // The file can be read even if its date cannot be updated.
        }
        return file.FullName;
    }

    /// <returns>Returns false if nothing can be stored.</returns>
    public bool Write(string name, Action<BinaryWriter> write)
    {
        if (_folder.Value == null)
            return false;
        var draft = $"{PathOf(name)}.{Environment.ProcessId}.{Environment.CurrentManagedThreadId}";
        try
        {
            using (var writer = new BinaryWriter(File.Create(draft)))
                write(writer);
            // Other processes may read the file, so it is written under another name first.
            File.Move(draft, PathOf(name), overwrite: true);
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // Once is enough: with a full disk, this happens to each file.
            if (!_hasWarned)
                EngineLog.Warning($"Nothing can be kept in {_folder.Value}: {failure.Message}");
            _hasWarned = true;
            Remove(new FileInfo(draft));
            return false;
        }
    }

    /// <summary>Writes a compressed file.</summary>
    public bool WritePacked(string name, Action<BinaryWriter> write) =>
        Write(
            name,
            file =>
            {
                using var writer = new BinaryWriter(new BrotliStream(file.BaseStream, CompressionLevel.Fastest, leaveOpen: true));
                write(writer);
            }
        );

    /// <summary>Reads a compressed file. Returns null if it was never written, or if it is damaged.</summary>
    public T? ReadPacked<T>(string name, Func<BinaryReader, T?> read)
        where T : class
    {
        if (Find(name) is not { } file)
            return null;
        try
        {
            using var reader = new BinaryReader(new BrotliStream(File.OpenRead(file), CompressionMode.Decompress));
            return read(reader);
        }
        catch (Exception failure)
        {
            // Damaged data fails in many ways.
            EngineLog.Warning($"{file} cannot be read and is made again: {failure.Message}");
            return null;
        }
    }

    /// <summary>Deletes all files whose names begin like this, such as old versions.</summary>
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

    /// <summary>Some systems refuse this while another process reads the file. It is then deleted later.</summary>
    private static void Remove(FileInfo file)
    {
        try
        {
            file.Delete();
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException) { }
    }
}
