namespace Korvanth.Workshop.Effects;

/// <summary>
/// Overlays that cover the screen for a while: smoke around the player, the heat of an explosion, and the shadow inside a scope.
/// </summary>
internal static class Veils
{
    private const int Width = 160,
        Height = 90,
        LensSize = 256;

    /// <summary>Where the shadow inside a scope begins, as a share of the radius.</summary>
    private const float ClearLens = 0.87f;

    /// <summary>Light and dark clouds, each about as large as a head.</summary>
    public static Texture Smoke() =>
        Draw(
            (x, y) =>
            {
                var lumps = Noise.Fbm(x * 0.8f + 0.5f, y * 0.5f + 0.5f, 4, 4, 11);
                return Color.Lerp(Color.Parse("#B9BDB8"), Color.Parse("#DADDD8"), Maths.Smooth(0.3f, 0.75f, lumps));
            }
        );

    /// <summary>The middle of the screen stays clear.</summary>
    public static Texture Heat() =>
        Draw(
            (x, y) =>
            {
                var far = MathF.Sqrt(x * x + y * y);
                var flames = Noise.Fbm(x * 0.5f + 0.5f, y * 0.5f + 0.5f, 5, 3, 4);
                var color = Color.Lerp(Color.Parse("#FFD9A0"), Color.Parse("#E8541C"), Maths.Smooth(0.5f, 1.3f, far));
                return color.WithAlpha(Maths.Smooth(0.25f, 1.15f, far + (flames - 0.5f) * 0.5f));
            }
        );

    /// <summary>A round lens that darkens towards its edge.</summary>
    public static Texture Lens() =>
        Draw((x, y) => Color.Parse("#040608").WithAlpha(Maths.Smooth(ClearLens, 1, MathF.Sqrt(x * x + y * y))), LensSize, LensSize);

    /// <param name="at">From -1 to 1, to the right and upwards.</param>
    private static Texture Draw(Func<float, float, Color> at, int width = Width, int height = Height)
    {
        return new Texture(width, height, Paint) { Repeats = false, HasMipmaps = false }.WantForWindow();

        void Paint(Texture made)
        {
            var pixels = new Color[width * height];
            for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++)
                pixels[y * width + x] = at((x + 0.5f) / width * 2 - 1, (y + 0.5f) / height * 2 - 1);
            made.SetPixels(pixels);
        }
    }
}
