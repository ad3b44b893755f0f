using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Korvanth.Engine.Geometry;

namespace Korvanth.Engine.Lighting;

/// <summary>Checks whether baked lighting still matches a level.</summary>
internal static class BakeKey
{
    /// <summary>Increase it when the lighting is computed differently.</summary>
    private const int Version = 10;

    public static string Of(Solid level, Light light, Box area, int width, int height, Finish finish)
    {
        // Computed geometry has small rounding errors, so the key is based on rounded sums.
        double places = 0,
            colors = 0;
        foreach (ref readonly var v in CollectionsMarshal.AsSpan(level.Vertices))
        {
            places += v.Position.X + v.Position.Y * 2 + v.Position.Z * 3;
            colors += v.Tint.X + v.Tint.Y * 2 + v.Tint.Z * 3;
        }
        var lamps = string.Concat(light.Lamps.Select(l => $"{l.At:0.0}{l.Power:0.00}"));
        var text =
            $"{Version} {level.Vertices.Count} {level.Indices.Count} {places:0} {colors:0} {width} {height} {area.Min:0} {area.Max:0} {finish} "
            + $"{light.SunDirection:0.00}{light.Sun:0.00}{light.Zenith:0.00}{light.Horizon:0.00}{light.Ground:0.00} "
            + $"{light.SkyPower} {light.SkyCurve} {light.SunSize} {lamps}";
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..16];
    }
}
