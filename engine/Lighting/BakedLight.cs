using Korvanth.Engine.Drawing;

namespace Korvanth.Engine.Lighting;

/// <summary>Everything that was found out about the light of a level.</summary>
/// <param name="Map">Texels: root of half the sky and bounced light in red, green and blue, the sun's share in alpha.</param>
/// <param name="Corners">The same for each vertex that has no texels.</param>
/// <param name="Field">Light in the air, for moving things.</param>
/// <param name="Sights">What can be seen from where.</param>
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
