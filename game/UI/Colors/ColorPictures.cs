using Quillon.Utils;

namespace Korvanth.Vashmere.UI;

/// <summary>Creates the textures of the colour pickers.</summary>
public static class ColorPictures
{
    /// <summary>One colour for each degree of hue.</summary>
    public static readonly Color[] Hues = [.. Enumerable.Range(0, 360).Select(hue => Colorist.HSVtoRGB(hue, 1, 1, 1))];

    /// <summary>Creates a texture one pixel wide or high, with the colours from bottom to top or from left to right.</summary>
    public static Texture Line(Color[] colors, bool isUpright)
    {
        var line = isUpright ? Empty(1, colors.Length) : Empty(colors.Length, 1);
        line.SetPixels(colors);
        line.Apply();
        return line;
    }

    public static Texture Empty(int width, int height) => new(width, height) { Repeats = false, HasMipmaps = false };

    /// <summary>Draws all shades of a hue. Saturation grows to the right, value grows upwards.</summary>
    public static void DrawHue(Texture into, float hue)
    {
        float side = into.Width;
        var pixels = new Color[into.Width * into.Height];
        for (int i = 0; i < pixels.Length; i++)
            pixels[i] = Colorist.HSVtoRGB(hue, i % into.Width / side, i / into.Width / side, 1);
        into.SetPixels(pixels);
        into.Apply();
    }

    /// <summary>Converts a pointer position to a point on the picture, from 0 to 1. Points outside move to the nearest edge.</summary>
    public static Vector2 PointOn(CanvasRect picture, Vector2 pointer)
    {
        picture.ScreenToLocal(pointer, out var at);
        var rect = picture.Rect;
        return Vector2.Clamp((at - new Vector2(rect.Left, rect.Bottom)) / rect.Size, Vector2.Zero, Vector2.One);
    }
}
