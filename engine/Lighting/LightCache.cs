namespace Korvanth.Engine.Lighting;

/// <summary>Stores baked lighting on disk for all clients of this user, so that only changes are computed again.</summary>
internal static class LightCache
{
    [PerProcess]
    private static readonly KeptFiles _files = new("light", ".light");

    /// <summary>Returns null if it was never baked, or if the file is damaged.</summary>
    public static BakedLight? Load(Baker baker, Finish finish) =>
        _files.ReadPacked(
            baker.Key(finish),
            reader =>
            {
                var map = Arrays.Read<byte>(reader);
                var corners = Arrays.Read<uint>(reader);
                var points = Arrays.Read<Vector3>(reader);
                var (field, sights) = baker.Frames(points, Arrays.ReadBits(reader));
                return map.Length == baker.Width * baker.Height * 4
                    ? new BakedLight(baker.Width, baker.Height, map, corners, field, sights)
                    : null;
            }
        );

    /// <summary>Computes the lighting and stores it. Final lighting continues where an earlier run has ended.</summary>
    /// <param name="sights">Those of a draft, if they are known.</param>
    public static BakedLight Bake(Baker baker, Finish finish, int threads, CancellationToken stop, Sights? sights = null)
    {
        var bands = finish == Finish.Draft ? null : new KeptBands(baker.Key(finish));
        var light = baker.Run(finish, threads, stop, bands, sights);
        _files.WritePacked(
            baker.Key(finish),
            writer =>
            {
                Arrays.Write(writer, light.Map);
                Arrays.Write(writer, light.Corners);
                Arrays.Write(writer, light.Field.Points);
                Arrays.WriteBits(writer, light.Sights.Cells);
            }
        );
        bands?.End();
        return light;
    }
}
