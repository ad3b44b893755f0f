/*
 * Renders a weapon's silhouette into a square shot, finds the box around the pixels it covers,
 * then scales and centres that box in the icon, with coverage as brightness.
 */
using Korvanth.Workshop.Items;

namespace Korvanth.Workshop.Weapons;

/// <summary>Draws the white outline of a weapon for the interface, with the barrel to the right. Needs no window.</summary>
public static class WeaponIcon
{
    /// <param name="width">0 for the width that the weapon has at this height.</param>
    public static Bitmap Make(string weapon, int height, int width = 0)
    {
        var view = Armoury.Recipe(weapon).View;
        var shot = new Shot(Armoury.Get(weapon).Levels[1], Math.Max(width, height * 4), -view.X, -view.Y, 0, .98f);
        var hit = new bool[shot.Size * shot.Size];
        // The bounds start inverted, so the first sample sets all four.
        int x0 = shot.Size,
            x1 = 0,
            y0 = shot.Size,
            y1 = 0;
        foreach (var s in shot.Samples)
        {
            hit[s.At] = true;
            var (y, x) = Math.DivRem(s.At, shot.Size);
            (x0, x1, y0, y1) = (Math.Min(x0, x), Math.Max(x1, x), Math.Min(y0, y), Math.Max(y1, y));
        }
        float wide = x1 - x0 + 1,
            high = y1 - y0 + 1;
        if (width == 0)
            width = (int)MathF.Ceiling(height * wide / high);
        // The larger ratio makes both sides fit: a 100 by 50 box at height 64 gets width 128 and k
        // = 0.78 shot pixels per icon pixel.
        float k = MathF.Max(wide / width, high / height);
        var icon = new Bitmap(width, height);
        for (int i = 0; i < icon.Pixels.Length; i++)
        {
            int inside = 0;
            // A 5 by 5 grid of points per pixel smooths the edge.
            for (int n = 0; n < 25; n++)
            {
                int x = (int)((x0 + x1) / 2f + (i % width + (n % 5 + .5f) / 5 - width / 2f) * k),
                    y = (int)((y0 + y1) / 2f + (i / width + (n / 5 + .5f) / 5 - height / 2f) * k);
                // As uint, negative coordinates turn huge, so one comparison checks both ends.
                if ((uint)x < shot.Size && (uint)y < shot.Size && hit[y * shot.Size + x])
                    inside++;
            }
            icon.Pixels[i] = new(inside / 25f);
        }
        return icon;
    }
}
