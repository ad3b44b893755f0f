/*
 * Writes a level's mesh and baked light into one packed file and reads them back as a KeptLevel.
 * The file has no field names, so Load must read exactly in the order in which Save writes. Arrays
 * puts a length before each array and copies the elements as raw memory. LevelAhead asks Has
 * before it builds a draft, and calls Save when its work is done.
 */
using System.Collections;
using System.Runtime.InteropServices;

namespace Korvanth.Engine.Lighting;

/// <summary>
/// Stores levels on disk with their computed light, so that the next start shows them at once. Files are called NAME-KEY. A new key of the
/// same name replaces the old file.
/// </summary>
internal static class LitLevels
{
    /// <summary>Increase it when the file format changes.</summary>
    private const int Version = 4;

    [PerProcess]
    private static readonly KeptFiles _files = new("light", ".level");

    /// <summary>
    /// A draft counts too, because only the name is looked up and isFinished is not read.
    /// </summary>
    public static bool Has(string name) => _files.Find(name) != null;

    /// <summary>Returns null if it was never stored, or if the file is damaged.</summary>
    public static KeptLevel? Load(string name) =>
        _files.ReadPacked(
            name,
            reader =>
            {
                // Comes first in the file, so that another format is rejected before any part with
                // a changed layout is read.
                if (reader.ReadInt32() != Version)
                    return null;
                var isFinished = reader.ReadBoolean();
                // Initialisers run from top to bottom and each one advances the reader, so moving
                // a line here breaks loading unless Save changes with it.
                var mesh = new Mesh
                {
                    Name = name,
                    Vertices = Arrays.Read<Vector3>(reader),
                    Normals = Arrays.Read<Vector3>(reader),
                    Uvs = Arrays.Read<Vector2>(reader),
                    Triangles = Arrays.Read<int>(reader),
                    PatternUvs = Arrays.Read<Vector2>(reader),
                    Tints = Arrays.Read<uint>(reader),
                    Marks = Arrays.Read<uint>(reader),
                    Parts = Arrays.Read<MeshPart>(reader),
                    SourceVertices = Arrays.Read<int>(reader),
                    Bones = Arrays.Read<uint>(reader),
                };
                var (width, height) = (reader.ReadInt32(), reader.ReadInt32());
                var map = Arrays.Read<byte>(reader);
                // Save wraps the single box in an array, hence the index. Both the light field and
                // the sights are rebuilt from this box.
                var area = Arrays.Read<Box>(reader)[0];
                var points = Arrays.Read<Vector3>(reader);
                var cells = Arrays.ReadBits(reader);
                // The map has four bytes per texel, so 256 by 128 needs 131072. The number of
                // points is checked by the constructor of LightField.
                if (map.Length != width * height * 4 || mesh.Marks.Length != mesh.Vertices.Length)
                    throw new InvalidDataException("its parts do not fit");
                // The corners stay empty, because Save has already passed them to MarksIn and
                // stored the result as the marks of the mesh.
                return new KeptLevel(
                    mesh,
                    new BakedLight(width, height, map, [], new LightField(area, points), new Sights(area, cells)),
                    isFinished
                );
            }
        );

    public static void Save(string name, Mesh mesh, BakedLight light, bool isFinished)
    {
        var hasWritten = _files.WritePacked(
            name,
            writer =>
            {
                writer.Write(Version);
                writer.Write(isFinished);
                Arrays.Write(writer, mesh.Vertices);
                Arrays.Write(writer, mesh.Normals);
                Arrays.Write(writer, mesh.Uvs);
                Arrays.Write(writer, mesh.Triangles);
                Arrays.Write(writer, mesh.PatternUvs);
                Arrays.Write(writer, mesh.Tints);
                Arrays.Write(writer, mesh.MarksIn(light.Corners));
                Arrays.Write(writer, mesh.Parts);
                Arrays.Write(writer, mesh.SourceVertices);
                Arrays.Write(writer, mesh.Bones);
                writer.Write(light.Width);
                writer.Write(light.Height);
                Arrays.Write(writer, light.Map);
                Arrays.Write(writer, [light.Sights.Area]);
                Arrays.Write(writer, light.Field.Points);
                Arrays.WriteBits(writer, light.Sights.Cells);
            }
        );
        // Older files go only after the new one is written. For "hall-north-5f" the prefix is
        // "hall-north-", so the name needs a dash before its key to single out one level.
        if (hasWritten)
            _files.Drop(name[..(name.LastIndexOf('-') + 1)], except: name);
    }
}

/// <param name="IsFinished">False if the lighting is a draft.</param>
internal sealed record KeptLevel(Mesh Mesh, BakedLight Light, bool IsFinished);

/// <summary>Reads and writes arrays, each with its length.</summary>
internal static class Arrays
{
    public static T[] Read<T>(BinaryReader reader)
        where T : unmanaged
    {
        var length = reader.ReadInt32();
        // Checked before allocating, so that a damaged length cannot ask for an enormous array.
        // The length counts elements, not bytes.
        if (length is < 0 or > 1 << 28)
            throw new InvalidDataException($"an array of {length}");
        // Clearing the memory is unnecessary, because ReadExactly either fills all of it or
        // throws.
        var array = GC.AllocateUninitializedArray<T>(length);
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(array.AsSpan()));
        return array;
    }

    /// <summary>
    /// The memory layout of T becomes part of the format, so changing the fields of a stored struct
    /// such as MeshPart also requires a new Version.
    /// </summary>
    public static void Write<T>(BinaryWriter writer, ReadOnlySpan<T> array)
        where T : unmanaged
    {
        writer.Write(array.Length);
        writer.Write(MemoryMarshal.AsBytes(array));
    }

    /// <summary>
    /// A null array becomes an empty span, so it is stored with length 0 and read back as empty.
    /// </summary>
    public static void Write<T>(BinaryWriter writer, T[] array)
        where T : unmanaged => Write(writer, array.AsSpan());

    /// <summary>
    /// An empty row stands for null. Lengths come back as multiples of 32, because only whole
    /// integers are stored.
    /// </summary>
    public static BitArray?[] ReadBits(BinaryReader reader)
    {
        var rows = new BitArray?[reader.ReadInt32()];
        for (int i = 0; i < rows.Length; i++)
            if (Read<int>(reader) is { Length: > 0 } bits)
                rows[i] = new(bits);
        return rows;
    }

    public static void WriteBits(BinaryWriter writer, BitArray?[] rows)
    {
        writer.Write(rows.Length);
        foreach (var row in rows)
        {
            // Rounds up to whole integers: a row of 40 bits takes 2 and is read back with 64 bits.
            var bits = new int[row == null ? 0 : (row.Length + 31) / 32];
            row?.CopyTo(bits, 0);
            Write(writer, bits);
        }
    }
}
