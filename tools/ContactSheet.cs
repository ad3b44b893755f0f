/*
 * Collects pictures in one pixel array and writes it as a PNG. Both public Take methods hand a
 * drawing function to the private one, which lets it write a temporary file, decodes that and
 * shrinks or stretches the result into a cell. Save can follow once the cells are filled.
 */
namespace Korvanth.Tools;

/// <summary>Many small pictures in a large one. Columns and rows are counted from the upper left.</summary>
internal sealed class ContactSheet(int columns, int rows, int width, int height)
{
    private readonly Color[] _pixels = new Color[columns * width * rows * height];

    /// <summary>Adds the picture of one camera.</summary>
    /// <returns>False if this machine can't draw.</returns>
    public bool Take(Camera camera, int column, int row) => Take(file => App.Current.SavePicture(file, camera, width, height), column, row);

    /// <summary>Adds the whole screen.</summary>
    public bool Take(int column, int row) => Take(App.Current.SavePicture, column, row);

    /// <summary>
    /// The picture takes a detour through a file because the drawing functions write to a path. The
    /// file is deleted on failure too.
    /// </summary>
    private bool Take(Func<string, bool> draw, int column, int row)
    {
        var file = Path.GetTempFileName();
        try
        {
            var picture = new Texture(1, 1);
            if (!draw(file) || !picture.Decode(File.ReadAllBytes(file)))
                return false;
            var pixels = picture.GetPixels();
            for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++)
                _pixels[((rows - 1 - row) * height + y) * columns * width + column * width + x] = Mean(pixels, picture, x, y);
            return true;
        }
        finally
        {
            File.Delete(file);
        }
    }

    /// <summary>The average of all pixels that become one pixel of the sheet.</summary>
    private Color Mean(Color[] pixels, Texture picture, int x, int y)
    {
        // A picture 500 wide in a cell 250 wide gives two source pixels for each x: 20 and 21 for
        // x = 10. If the picture is smaller than the cell, Math.Max still keeps one pixel, so the
        // count is never zero.
        int left = x * picture.Width / width,
            right = Math.Max(left + 1, (x + 1) * picture.Width / width),
            bottom = y * picture.Height / height,
            top = Math.Max(bottom + 1, (y + 1) * picture.Height / height);
        float r = 0,
            g = 0,
            b = 0;
        for (int v = bottom; v < top; v++)
        for (int u = left; u < right; u++)
        {
            var pixel = pixels[v * picture.Width + u];
            (r, g, b) = (r + pixel.R, g + pixel.G, b + pixel.B);
        }
        var count = (right - left) * (top - bottom);
        return new(r / count, g / count, b / count, 1);
    }

    public bool Save(string name)
    {
        var sheet = new Texture(columns * width, rows * height);
        sheet.SetPixels(_pixels);
        // The folder "out" must exist, since WriteAllBytes does not create it. An older sheet with
        // the same name is replaced.
        var file = $"out/{name}.png";
        File.WriteAllBytes(file, sheet.EncodePng());
        Console.WriteLine(file);
        return true;
    }
}
