using Korvanth.Engine.Geometry;

namespace Korvanth.Engine.Lighting;

/// <summary>Finds a place in the light map for every chart.</summary>
public static class ChartPacker
{
    /// <summary>Shelf packing, tallest first; the density shrinks until everything fits.</summary>
    /// <returns>texels a metre</returns>
    public static float Pack(List<Chart> charts, int size, float density)
    {
        for (float d = density; ; d *= .94f)
        {
            foreach (var c in charts)
            {
                if (c.Max.X - c.Min.X < 1e-4f || c.Max.Y - c.Min.Y < 1e-4f)
                {
                    c.Max.X = c.Min.X + .01f;
                    c.Max.Y = c.Min.Y + .01f;
                }
                c.InnerWidth = Math.Clamp((int)MathF.Ceiling((c.Max.X - c.Min.X) * d * c.Density), 2, size - 4);
                c.InnerHeight = Math.Clamp((int)MathF.Ceiling((c.Max.Y - c.Min.Y) * d * c.Density), 2, size - 4);
                c.Width = c.InnerWidth + 2;
                c.Height = c.InnerHeight + 2;
            }
            int x = 4,
                y = 0,
                row = 4;
            bool fits = true;
            foreach (var c in charts.OrderByDescending(c => c.Height))
            {
                if (x + c.Width > size)
                {
                    x = 0;
                    y += row;
                    row = 0;
                }
                if (y + c.Height > size)
                {
                    fits = false;
                    break;
                }
                c.X = x;
                c.Y = y;
                x += c.Width;
                row = Math.Max(row, c.Height);
            }
            if (fits)
                return d;
        }
    }
}
