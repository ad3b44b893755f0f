using Korvanth.Engine.Geometry;

namespace Korvanth.Engine.Lighting;

/// <summary>Assigns a position in the light map to every chart.</summary>
internal static class ChartPacker
{
    /// <summary>Places charts in rows, the tallest first. The resolution is reduced until everything fits.</summary>
    public static (int Width, int Height) Pack(List<Chart> charts, int largest, float density)
    {
        foreach (var c in charts)
            if (c.Max.X - c.Min.X < 1e-4f || c.Max.Y - c.Min.Y < 1e-4f)
                (c.Max.X, c.Max.Y) = (c.Min.X + 0.01f, c.Min.Y + 0.01f);
        var texels = charts.Sum(c => (c.Max.X - c.Min.X) * (c.Max.Y - c.Min.Y) * density * density * c.Density * c.Density);
        var width = 256;
        while (width < largest && width * width < texels * 1.4f)
            width *= 2;
        for (; ; density *= 0.94f)
        {
            foreach (var c in charts)
            {
                c.InnerWidth = Math.Clamp((int)MathF.Ceiling((c.Max.X - c.Min.X) * density * c.Density), 2, width - 4);
                c.InnerHeight = Math.Clamp((int)MathF.Ceiling((c.Max.Y - c.Min.Y) * density * c.Density), 2, width - 4);
                (c.Width, c.Height) = (c.InnerWidth + 2, c.InnerHeight + 2);
            }
            if (Place(charts, width) is { } height && height <= largest)
                return (width, height);
        }
    }

    private static int? Place(List<Chart> charts, int width)
    {
        // The first texels are reserved: they are white, for faces with light per vertex.
        int x = 4,
            y = 0,
            shelf = 4;
        foreach (var c in charts.OrderByDescending(c => c.Height))
        {
            if (x + c.Width > width)
            {
                x = 0;
                y += shelf;
                shelf = 0;
            }
            (c.X, c.Y) = (x, y);
            x += c.Width;
            shelf = Math.Max(shelf, c.Height);
        }
        return y + shelf;
    }
}
