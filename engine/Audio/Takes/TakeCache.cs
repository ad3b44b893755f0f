using System.IO.MemoryMappedFiles;
using System.Reflection;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace Korvanth.Engine.Sounds;

/// <summary>Keeps finished takes on disk, for all clients of this user, so that only what has changed is made again.</summary>
internal static class TakeCache
{
    private const int Mark = 0x314B5456; // a new layout of the file needs a new one

    private static readonly Lazy<string?> _folder = new(OpenFolder);

    /// <summary>Changes with the text of a row, the code of its recipe and the code of the means that recipes use.</summary>
    public static string KeyOf(SoundRow row, int layer)
    {
        var text = $"{CodeOf(row.Recipe.GetType())} {CodeOf(typeof(Wave))} {layer} {row.Text}";
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)).AsSpan(0, 16));
    }

    // The build writes a hash of the sources into each assembly.
    private static string CodeOf(Type type) =>
        type.Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().FirstOrDefault(a => a.Key == "SoundCode")?.Value
        ?? type.Assembly.ManifestModule.ModuleVersionId.ToString();

    public static Take[]? Load(string key)
    {
        if (_folder.Value == null || new FileInfo(FileOf(key)) is not { Exists: true, Length: > 8 } file)
            return null;
        try
        {
            using var mapped = MemoryMappedFile.CreateFromFile(file.FullName, FileMode.Open, null, 0, MemoryMappedFileAccess.Read);
            var view = mapped.CreateViewAccessor(0, file.Length, MemoryMappedFileAccess.Read);
            var count = view.ReadInt32(4);
            if (view.ReadInt32(0) != Mark || count is < 1 or > 100)
                return null;
            var takes = new Take[count];
            long offset = 8 + 12 * count;
            for (int i = 0; i < count; i++)
            {
                var (channels, length, loudness) = (view.ReadInt32(8 + 12 * i), view.ReadInt32(12 + 12 * i), view.ReadSingle(16 + 12 * i));
                if (channels is not (1 or 2) || length < 1 || offset + 2L * channels * length > file.Length)
                    return null;
                takes[i] = new(view, offset, channels, length, loudness);
                offset += 2L * channels * length;
            }
            if (file.LastWriteTimeUtc < DateTime.UtcNow.AddDays(-1))
                file.LastWriteTimeUtc = DateTime.UtcNow;
            return takes;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>False where nothing can be written: the takes then live in memory.</summary>
    public static bool Save(string key, Take[] takes)
    {
        if (_folder.Value == null)
            return false;
        var draft = $"{FileOf(key)}.{Environment.ProcessId}.{Environment.CurrentManagedThreadId}";
        try
        {
            using (var writer = new BinaryWriter(File.Create(draft)))
            {
                writer.Write(Mark);
                writer.Write(takes.Length);
                foreach (var take in takes)
                {
                    writer.Write(take.Channels);
                    writer.Write(take.Length);
                    writer.Write(take.Loudness);
                }
                foreach (var take in takes)
                    writer.Write(MemoryMarshal.AsBytes(take.Samples));
            }
            // Others may read while this is written: they see the whole file or none.
            File.Move(draft, FileOf(key), overwrite: true);
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"Sounds cannot be kept on disk: {failure.Message}");
            return false;
        }
    }

    private static string FileOf(string key) => Path.Combine(_folder.Value!, key + ".takes");

    private static string? OpenFolder()
    {
        try
        {
            var folder = Directory.CreateDirectory(
                Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Vashmere", "sounds")
            );
            // What no version of the game has used for weeks.
            foreach (var file in folder.EnumerateFiles())
                if (file.LastWriteTimeUtc < DateTime.UtcNow.AddDays(-21))
                    file.Delete();
            return folder.FullName;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
