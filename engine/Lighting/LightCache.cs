using System.IO.Compression;

namespace Korvanth.Engine.Lighting;

/// <summary>Keeps baked light on disk, for all clients of this user, so that only changes are baked again.</summary>
internal static class LightCache
{
    public static string Folder => UserFolder.Open("light").FullName;

    /// <summary>None when it was never baked, or the file is damaged.</summary>
    public static BakedLight? Load(Baker baker, Finish finish)
    {
        var file = FileOf(baker, finish);
        if (!File.Exists(file))
            return null;
        try
        {
            File.SetLastWriteTimeUtc(file, DateTime.UtcNow);
            using var reader = new BinaryReader(new BrotliStream(File.OpenRead(file), CompressionMode.Decompress));
            var map = Arrays.Read<byte>(reader);
            var corners = Arrays.Read<uint>(reader);
            var points = Arrays.Read<Vector3>(reader);
            var (field, sights) = baker.Frames(points, Arrays.ReadBits(reader));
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
            Arrays.Write(writer, light.Map);
            Arrays.Write(writer, light.Corners);
            Arrays.Write(writer, light.Field.Points);
            Arrays.WriteBits(writer, light.Sights.Cells);
        }
        // Others may read while this is written: they see the whole file or none.
        File.Move(draft, file, true);
        DropOld();
    }

    /// <summary>Light of levels that nobody has opened for a month, and what interrupted runs have left.</summary>
    private static void DropOld()
    {
        foreach (var file in new DirectoryInfo(Folder).GetFiles())
            if (file.LastWriteTimeUtc < DateTime.UtcNow.AddDays(-30))
                file.Delete();
    }

    private static string FileOf(Baker baker, Finish finish) => Path.Combine(Folder, baker.Key(finish) + ".light");
}
