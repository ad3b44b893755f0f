using Korvanth.Engine.Drawing;

namespace Korvanth.Engine.Lighting;

/// <summary>The complete lighting of a level.</summary>
/// <param name="Map">
/// Each texel contains the square root of half the ambient light in red, green and blue, and the share of sunlight in alpha.
/// </param>
/// <param name="Corners">The same for each vertex without texels.</param>
/// <param name="Field">Light probes for moving objects.</param>
/// <param name="Sights">The visibility between places of the level.</param>
internal sealed record BakedLight(int Width, int Height, byte[] Map, uint[] Corners, LightField Field, Sights Sights)
{
    public static Vector4 Encode(Vector4 light) => new(Root(light.X), Root(light.Y), Root(light.Z), Math.Clamp(light.W, 0, 1));

    private static float Root(float light) => MathF.Min(1, MathF.Sqrt(MathF.Max(0, light) / 2));

    public static uint Pack(Vector4 light) => MeshBuilder.Pack(Encode(light));

    public static Vector4 Unpack(uint texel)
    {
        var root = new Vector4(texel & 255, texel >> 8 & 255, texel >> 16 & 255, 0) / 255;
        return root * root * 2 + new Vector4(0, 0, 0, (texel >> 24) / 255f);
    }
}
