using BitMiracle.LibJpeg;
using BitMiracle.LibJpeg.Classic;

namespace Korvanth.Engine.Drawing;

/// <summary>Pixels in RGBA format, the top row first.</summary>
internal sealed record Picture(int Width, int Height, byte[] Rgba)
{
    /// <summary>Other programs write about ten. Each one costs a few bytes, but goes through the whole picture.</summary>
    private const int MostScans = 100;

    /// <summary>
    /// Decodes a PNG or JPEG file, whatever its name. Returns null for other content and for pictures larger than allowed.
    /// </summary>
    public static Picture? Decode(byte[] file, int maxSide)
    {
        if (Png.Is(file))
            return Png.Read(file, maxSide);
        return file.AsSpan().StartsWith((ReadOnlySpan<byte>)[0xFF, 0xD8, 0xFF]) ? DecodeJpeg(file, maxSide) : null;
    }

    private static Picture? DecodeJpeg(byte[] file, int maxSide)
    {
        try
        {
            var reader = new jpeg_decompress_struct(new Silent()) { Progress = new jpeg_progress_mgr() };
            reader.Progress.OnProgress += (_, _) =>
            {
                if (reader.Input_scan_number > MostScans)
                    throw new InvalidDataException("The picture has too many scans");
            };
            reader.jpeg_stdio_src(new MemoryStream(file));
            reader.jpeg_read_header(true);
            int width = reader.Image_width,
                height = reader.Image_height;
            if (width > maxSide || height > maxSide || width < 1 || height < 1)
                return null;
            reader.Out_color_space = reader.Num_components == 1 ? J_COLOR_SPACE.JCS_GRAYSCALE : J_COLOR_SPACE.JCS_RGB;
            reader.jpeg_start_decompress();
            var channels = reader.Output_components;
            var rgba = new byte[width * height * 4];
            var row = new byte[1][];
            row[0] = new byte[width * channels];
            for (int y = 0; y < height; y++)
            {
                reader.jpeg_read_scanlines(row, 1);
                for (int x = 0; x < width; x++)
                {
                    var at = (y * width + x) * 4;
                    for (int c = 0; c < 3; c++)
                        rgba[at + c] = row[0][x * channels + (channels == 1 ? 0 : c)];
                    rgba[at + 3] = 255;
                }
            }
            reader.jpeg_finish_decompress();
            return new(width, height, rgba);
        }
        // The file comes from outside. Any error means that it is not a valid picture.
        catch (Exception)
        {
            return null;
        }
    }

    public byte[] ToJpeg(int quality)
    {
        var rows = new SampleRow[Height];
        for (int y = 0; y < Height; y++)
        {
            var row = new byte[Width * 3];
            for (int x = 0; x < Width; x++)
                Rgba.AsSpan((y * Width + x) * 4, 3).CopyTo(row.AsSpan(x * 3));
            rows[y] = new(row, Width, 8, 3);
        }
        using var file = new MemoryStream();
        using (var picture = new JpegImage(rows, Colorspace.RGB))
            picture.WriteJpeg(file, new CompressionParameters { Quality = quality });
        return file.ToArray();
    }

    public byte[] ToPng(bool withAlpha = true) => Png.Write(this, withAlpha);

    /// <summary>Returns a copy with the bottom row first, as graphics cards expect.</summary>
    public Picture Flipped()
    {
        var turned = new byte[Rgba.Length];
        var row = Width * 4;
        for (int y = 0; y < Height; y++)
            Rgba.AsSpan(y * row, row).CopyTo(turned.AsSpan((Height - 1 - y) * row));
        return this with { Rgba = turned };
    }

    /// <summary>Prevents the library from writing to the console.</summary>
    private sealed class Silent : jpeg_error_mgr
    {
        public override void output_message() { }

        public override void emit_message(int level) { }
    }
}
