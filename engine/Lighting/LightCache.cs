using System.IO.Compression;

namespace Korvanth.Engine.Lighting;

/// <summary>Stores baked lighting on disk for all clients of this user, so that only changes are computed again.</summary>
internal static class LightCache
{
    [PerProcess]
    private static readonly KeptFiles _files = new("light", ".light");

    /// <summary>Returns null if it was never baked, or if the file is damaged.</summary>
    public static BakedLight? Load(Baker baker, Finish finish)
    {
        if (_files.Find(baker.Key(finish)) is not { } file)
            return null;
        try
        {
            using var reader = new BinaryReader(new BrotliStream(File.OpenRead(file), CompressionMode.Decompress));
            var map = Arrays.Read<byte>(reader);
            var corners = Arrays.Read<uint>(reader);
            var points = Arrays.Read<Vector3>(reader);
            var (field, sights) = baker.Frames(points, Arrays.ReadBits(reader));
            return map.Length == baker.Width * baker.Height * 4 ? new(baker.Width, baker.Height, map, corners, field, sights) : null;
        }
        catch (Exception failure)
            when (failure is IOException or UnauthorizedAccessException or InvalidDataException or ArgumentException or OverflowException)
        {
            EngineLog.Warning($"The light in {file} cannot be read and is baked again: {failure.Message}");
            return null;
        }
    }

    public static void Save(Baker baker, Finish finish, BakedLight light) =>
        _files.Write(
            baker.Key(finish),
            file =>
            {
                using var writer = new BinaryWriter(new BrotliStream(file.BaseStream, CompressionLevel.Fastest, leaveOpen: true));
                Arrays.Write(writer, light.Map);
                Arrays.Write(writer, light.Corners);
                Arrays.Write(writer, light.Field.Points);
                Arrays.WriteBits(writer, light.Sights.Cells);
            }
        );
}
