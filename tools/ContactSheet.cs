namespace Korvanth.Tools;

/// <summary>Many small pictures on one large one.</summary>
internal sealed class ContactSheet(int columns, int rows, int width, int height)
{
    private readonly Texture _sheet = new(columns * width, rows * height) { HasMipmaps = false };
    private readonly Color[] _pixels = new Color[columns * width * rows * height];

    /// <summary>Puts what a camera sees into a field, counted from the upper left.</summary>
    /// <returns>False where nothing can be drawn.</returns>
    public bool Take(Camera camera, int column, int row)
    {
        var file = Path.GetTempFileName();
        try
        {
            var picture = new Texture(width, height);
            if (!App.Current.SavePicture(file, camera, width, height) || !picture.Decode(File.ReadAllBytes(file)))
                return false;
            var from = picture.GetPixels();
            for (int y = 0; y < height; y++)
                from.AsSpan(y * width, width)
                    .CopyTo(_pixels.AsSpan(((rows - 1 - row) * height + y) * columns * width + column * width, width));
            return true;
        }
        finally
        {
            File.Delete(file);
        }
    }

    public void Save(string file)
    {
        _sheet.SetPixels(_pixels);
        File.WriteAllBytes(file, _sheet.EncodePng());
        Console.WriteLine(file);
    }
}
