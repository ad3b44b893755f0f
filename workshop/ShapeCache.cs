/*
 * Keeps built solids in files, so that an equal recipe is answered by reading instead of building.
 * Get looks up the recipe's key and, if there is no file or Read returns null, calls make and
 * writes the result. A file holds two counts followed by the raw memory of three lists, so Write
 * and Read must agree on the order, and the layout of Vertex is part of the format.
 */
using System.Runtime.InteropServices;

namespace Korvanth.Workshop;

/// <summary>Stores solids on disk that take long to build. All clients of the user share them.</summary>
internal static class ShapeCache
{
    [PerProcess]
    private static readonly KeptFiles _files = new("shapes", ".shape");

    /// <param name="recipe">Everything that the solid depends on.</param>
    public static Solid Get(string recipe, Func<Solid> make)
    {
        var key = ContentKey.Of(recipe);
        if (_files.Find(key) is { } file && Read(file) is { } there)
            return there;
        var made = make();
        _files.Write(key, writer => Write(writer, made));
        return made;
    }

    private static Solid? Read(string file)
    {
        try
        {
            return Read(File.ReadAllBytes(file));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    private static void Write(BinaryWriter writer, Solid solid)
    {
        writer.Write(solid.Vertices.Count);
        writer.Write(solid.Indices.Count);
        writer.Write(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(solid.Vertices)));
        writer.Write(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(solid.Indices)));
        writer.Write(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(solid.TriangleMaterials)));
    }

    /// <summary>Returns null if the file is damaged.</summary>
    private static Solid? Read(ReadOnlySpan<byte> file)
    {
        if (file.Length < 8)
            return null;
        int vertices = MemoryMarshal.Read<int>(file),
            indices = MemoryMarshal.Read<int>(file[4..]);
        file = file[8..];
        // Checked before anything is allocated or sliced. Materials take one byte per triangle and
        // have no count of their own: 6 indices need 24 bytes plus 2. The sums are done in long,
        // so huge counts from a damaged file cannot overflow into a matching length.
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
        // SetCount only sizes the list; the copy then fills every element. Moving from forward
        // lets the next call start where this one ended.
        CollectionsMarshal.SetCount(to, count);
        var bytes = MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(to));
        from[..bytes.Length].CopyTo(bytes);
        from = from[bytes.Length..];
    }
}
