using System.IO.MemoryMappedFiles;
using System.Reflection;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace Korvanth.Engine.Sounds;

/// <summary>Stores created sounds on disk for all clients of this user, so that only changed ones are created again.</summary>
internal static class TakeCache
{
    private const int Mark = 0x314B5456; // a new layout of the file needs a new one

    [PerProcess]
    private static readonly KeptFiles _files = new("sounds", ".takes");

    /// <summary>Changes with the text of a row, the code of its recipe and the code that recipes use.</summary>
    public static string KeyOf(SoundRow row, int layer)
    {
        var text = $"{CodeOf(row.Recipe.GetType())} {CodeOf(typeof(Wave))} {layer} {row.Text}";
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)).AsSpan(0, 16));
    }

    // The build stores a hash of the source code in each assembly.
    private static string CodeOf(Type type) =>
        type.Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().FirstOrDefault(a => a.Key == "SoundCode")?.Value
        ?? type.Assembly.ManifestModule.ModuleVersionId.ToString();

    public static Take[]? Load(string key)
    {
        if (_files.Find(key) is not { } file)
            return null;
        try
        {
            var size = new FileInfo(file).Length;
            if (size <= 8)
                return null;
            using var mapped = MemoryMappedFile.CreateFromFile(file, FileMode.Open, null, 0, MemoryMappedFileAccess.Read);
            var view = mapped.CreateViewAccessor(0, size, MemoryMappedFileAccess.Read);
            var count = view.ReadInt32(4);
            if (view.ReadInt32(0) != Mark || count is < 1 or > 100)
                return null;
            var takes = new Take[count];
            long offset = 8 + 12 * count;
            for (int i = 0; i < count; i++)
            {
                var (channels, length, loudness) = (view.ReadInt32(8 + 12 * i), view.ReadInt32(12 + 12 * i), view.ReadSingle(16 + 12 * i));
                if (channels is not (1 or 2) || length < 1 || offset + 2L * channels * length > size)
                    return null;
                takes[i] = new(view, offset, channels, length, loudness);
                offset += 2L * channels * length;
            }
            return takes;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Returns false if nothing can be written. The sounds then stay in memory.</summary>
    public static bool Save(string key, Take[] takes) =>
        _files.Write(
            key,
            writer =>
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
        );
}
