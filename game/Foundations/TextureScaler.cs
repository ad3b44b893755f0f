/*
 * Maps each target pixel back into the source and blends up to four neighbours, first across, then
 * up. The texture is resized only after the whole result is computed from the old pixels and size.
 */
namespace Korvanth.Vashmere.Common;

/// <summary>Resizes textures.</summary>
public static class TextureScaler
{
    /// <summary>Resizes the texture in place with bilinear filtering.</summary>
    public static void ScaleBilinear(Texture texture, int width, int height)
    {
        var (from, fromWidth, fromHeight) = (texture.GetPixels(), texture.Width, texture.Height);
        var to = new Color[width * height];
        for (var y = 0; y < height; y++)
        for (var x = 0; x < width; x++)
        {
            var (left, right, across) = Between(x, width, fromWidth);
            var (low, high, up) = Between(y, height, fromHeight);
            var below = Color.Lerp(from[low * fromWidth + left], from[low * fromWidth + right], across);
            var above = Color.Lerp(from[high * fromWidth + left], from[high * fromWidth + right], across);
            to[y * width + x] = Color.Lerp(below, above, up);
        }
        texture.Resize(width, height);
        texture.SetPixels(to);
        texture.Apply();

        static (int, int, float) Between(int place, int size, int fromSize)
        {
            // Maps pixel centres, not corners: from 4 pixels to 2, place 0 gives 0.5, an even
            // blend of pixels 0 and 1. Clamping keeps positions inside the source at its edges.
            var at = Math.Clamp((place + 0.5f) * fromSize / size - 0.5f, 0, fromSize - 1);
            return ((int)at, Math.Min((int)at + 1, fromSize - 1), at - (int)at);
        }
    }
}
