using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace Korvanth.Workshop;

/// <summary>Keeps shapes that take long to make on disk, for all clients of this user, so that only what has changed is made again.</summary>
internal static class ShapeCache
{
    private const int KeptDays = 21;
    private static readonly Lazy<DirectoryInfo?> _folder = new(Open);

    // A build with other code has another number.
    private static readonly string _code = $"{typeof(ShapeCache).Module.ModuleVersionId} {typeof(Solid).Module.ModuleVersionId}";

    /// <param name="recipe">everything that the shape depends on</param>
    public static Solid Get(string recipe, Func<Solid> make)
    {
        if (_folder.Value is not { } folder)
            return make();
        var key = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{_code} {recipe}")).AsSpan(0, 16));
        var file = Path.Combine(folder.FullName, key + ".shape");
        try
        {
            if (File.Exists(file) && Read(File.ReadAllBytes(file)) is { } there)
                return there;
            var made = make();
            var draft = $"{file}.{Environment.ProcessId}.{Environment.CurrentManagedThreadId}";
            Write(draft, made);
            // Others may read while this is written: they see the whole file or none.
            File.Move(draft, file, overwrite: true);
            return made;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"Shapes cannot be kept on disk: {failure.Message}");
            return make();
        }
    }

    private static void Write(string file, Solid solid)
    {
        using var writer = new BinaryWriter(File.Create(file));
        writer.Write(solid.Vertices.Count);
        writer.Write(solid.Indices.Count);
        writer.Write(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(solid.Vertices)));
        writer.Write(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(solid.Indices)));
        writer.Write(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(solid.TriangleMaterials)));
    }

    /// <summary>None when the file is damaged.</summary>
    private static Solid? Read(ReadOnlySpan<byte> file)
    {
        if (file.Length < 8)
            return null;
        int vertices = MemoryMarshal.Read<int>(file),
            indices = MemoryMarshal.Read<int>(file[4..]);
        file = file[8..];
        if (vertices < 0 || indices < 0 || file.Length != (long)vertices * Marshal.SizeOf<Vertex>() + indices * 4L + indices / 3)
            return null;
        var solid = new Solid();
        Take(solid.Vertices, vertices, ref file);
        Take(solid.Indices, indices, ref file);
        Take(solid.TriangleMaterials, indices / 3, ref file);
        return solid;
    }

    private static void Take<T>(List<T> to, int count, ref ReadOnlySpan<byte> from)
        where T : unmanaged
    {
        CollectionsMarshal.SetCount(to, count);
        var bytes = MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(to));
        from[..bytes.Length].CopyTo(bytes);
        from = from[bytes.Length..];
    }

    private static DirectoryInfo? Open()
    {
        try
        {
            var folder = Directory.CreateDirectory(
                Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Vashmere", "shapes")
            );
            foreach (var file in folder.EnumerateFiles())
                if (file.LastWriteTimeUtc < DateTime.UtcNow.AddDays(-KeptDays))
                    file.Delete();
            return folder;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
