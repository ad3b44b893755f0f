using Quillon.Utils;

namespace Korvanth.Vashmere.UI;

/// <summary>The pictures from which colours are picked.</summary>
public static class ColorPictures
{
    /// <summary>All hues in their order.</summary>
    public static readonly Color[] Hues = [.. Enumerable.Range(0, 360).Select(hue => Colorist.HSVtoRGB(hue, 1, 1, 1))];

    /// <summary>One line of colours, upwards or to the right.</summary>
    public static Texture Line(Color[] colors, bool isUpright)
    {
        var line = isUpright ? Empty(1, colors.Length) : Empty(colors.Length, 1);
        line.SetPixels(colors);
        line.Apply();
        return line;
    }

    public static Texture Empty(int width, int height) => new(width, height) { Repeats = false, HasMipmaps = false };

    /// <summary>One hue: more of it to the right, lighter upwards.</summary>
    public static void DrawHue(Texture into, float hue)
    {
        float side = into.Width;
        var pixels = new Color[into.Width * into.Height];
        for (int i = 0; i < pixels.Length; i++)
            pixels[i] = Colorist.HSVtoRGB(hue, i % into.Width / side, i / into.Width / side, 1);
        into.SetPixels(pixels);
        into.Apply();
    }

    /// <summary>Where the pointer stands on a picture, 0 to 1; outside of it at the nearest edge.</summary>
    public static Vector2 PointOn(CanvasRect picture, Vector2 pointer)
    {
        picture.ScreenToLocal(pointer, out var at);
        var rect = picture.Rect;
        return Vector2.Clamp((at - new Vector2(rect.Left, rect.Bottom)) / rect.Size, Vector2.Zero, Vector2.One);
    }
}
