using System.Collections;
using System.IO.Compression;
using System.Runtime.InteropServices;

namespace Korvanth.Engine.Lighting;

/// <summary>Keeps baked light on disk, for all clients of this user, so that only changes are baked again.</summary>
internal static class LightCache
{
    private static string Folder =>
        Directory
            .CreateDirectory(Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Vashmere", "light"))
            .FullName;

    /// <summary>None when it was never baked, or the file is damaged.</summary>
    public static BakedLight? Load(Baker baker, Finish finish)
    {
        var file = FileOf(baker, finish);
        if (!File.Exists(file))
            return null;
        try
        {
            using var reader = new BinaryReader(new BrotliStream(File.OpenRead(file), CompressionMode.Decompress));
            var map = ReadArray<byte>(reader);
            var corners = ReadArray<uint>(reader);
            var points = ReadArray<Vector3>(reader);
            var cells = new BitArray?[reader.ReadInt32()];
            for (int i = 0; i < cells.Length; i++)
                if (ReadArray<int>(reader) is { Length: > 0 } bits)
                    cells[i] = new(bits);
            var (field, sights) = baker.Frames(points, cells);
            return map.Length == baker.Width * baker.Height * 4 ? new(baker.Width, baker.Height, map, corners, field, sights) : null;
        }
        catch (Exception failure) when (failure is IOException or InvalidDataException or ArgumentException or OverflowException)
        {
            EngineLog.Warning($"The light in {file} cannot be read and is baked again: {failure.Message}");
            return null;
        }
    }

    public static void Save(Baker baker, Finish finish, BakedLight light)
    {
        var file = FileOf(baker, finish);
        var draft = $"{file}.{Environment.ProcessId}";
        using (var writer = new BinaryWriter(new BrotliStream(File.Create(draft), CompressionLevel.Fastest)))
        {
            WriteArray<byte>(writer, light.Map);
            WriteArray<uint>(writer, light.Corners);
            WriteArray<Vector3>(writer, light.Field.Points);
            writer.Write(light.Sights.Cells.Length);
            foreach (var cell in light.Sights.Cells)
            {
                var bits = new int[cell == null ? 0 : (cell.Length + 31) / 32];
                cell?.CopyTo(bits, 0);
                WriteArray<int>(writer, bits);
            }
        }
        // Others may read while this is written: they see the whole file or none.
        File.Move(draft, file, true);
    }

    private static string FileOf(Baker baker, Finish finish) => Path.Combine(Folder, baker.Key(finish) + ".light");

    private static T[] ReadArray<T>(BinaryReader reader)
        where T : unmanaged
    {
        var length = reader.ReadInt32();
        if (length is < 0 or > 1 << 28)
            throw new InvalidDataException($"an array of {length}");
        var array = new T[length];
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(array.AsSpan()));
        return array;
    }

    private static void WriteArray<T>(BinaryWriter writer, T[] array)
        where T : unmanaged
    {
        writer.Write(array.Length);
        writer.Write(MemoryMarshal.AsBytes(array.AsSpan()));
    }
}
