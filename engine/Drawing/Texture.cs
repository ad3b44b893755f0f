using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>A picture that surfaces and canvases show. Row 0 lies at the bottom. Changes of pixels show after <see cref="Apply"/>.</summary>
public class Texture : EngineObject
{
    /// <summary>Red, green, blue, alpha.</summary>
    internal byte[] Rgba;

    /// <summary>Counts the changes, so that the graphics card gets each once.</summary>
    internal int Version = 1;
    internal GpuTexture? Gpu;

    /// <summary>Rows that have changed since the last drawing, where the rest has not: large pictures that change a little at a time.</summary>
    internal (int From, int To) ChangedRows;

    public Texture(int width, int height)
        : this(width, height, new byte[checked(width * height * 4)]) { }

    /// <param name="rgba">Red, green, blue, alpha; the bottom row first. Not copied.</param>
    public Texture(int width, int height, byte[] rgba)
    {
        if (width < 1 || height < 1 || rgba.Length != width * height * 4 && this is not RenderTarget)
            throw new ArgumentException($"A texture of {width} x {height} cannot have {rgba.Length} bytes.");
        (Width, Height, Rgba) = (width, height, rgba);
    }

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>Goes on beyond its edges as the same picture again; otherwise with the colour of the edge.</summary>
    public bool Repeats { get; init; } = true;

    /// <summary>Keeps smaller copies for the distance. Pictures of the interface need none.</summary>
    public bool HasMipmaps { get; init; } = true;

    /// <summary>How sharp it stays on surfaces seen at a low angle: 1 to 16.</summary>
    public int Anisotropy
    {
        get;
        set => field = Math.Clamp(value, 1, 16);
    } = 4;

    public Color[] GetPixels()
    {
        var pixels = new Color[Width * Height];
        for (int i = 0; i < pixels.Length; i++)
            pixels[i] = PixelAt(i);
        return pixels;
    }

    public Color GetPixel(int x, int y) => PixelAt(y * Width + x);

    private Color PixelAt(int i) => new(Rgba[i * 4] / 255f, Rgba[i * 4 + 1] / 255f, Rgba[i * 4 + 2] / 255f, Rgba[i * 4 + 3] / 255f);

    public void SetPixels(ReadOnlySpan<Color> pixels)
    {
        if (pixels.Length != Width * Height)
            throw new ArgumentException($"{Name} has {Width} x {Height} pixels, not {pixels.Length}.");
        for (int i = 0; i < pixels.Length; i++)
        {
            var color = pixels[i];
            Rgba[i * 4] = Byte(color.R);
            Rgba[i * 4 + 1] = Byte(color.G);
            Rgba[i * 4 + 2] = Byte(color.B);
            Rgba[i * 4 + 3] = Byte(color.A);
        }

        static byte Byte(float v) => (byte)(Math.Clamp(v, 0, 1) * 255 + 0.5f);
    }

    /// <summary>Lets the changed pixels be seen.</summary>
    public void Apply() => Version++;

    internal void ApplyRows(int from, int to) =>
        ChangedRows = ChangedRows.From == ChangedRows.To ? (from, to) : (Math.Min(ChangedRows.From, from), Math.Max(ChangedRows.To, to));

    /// <summary>Gives it another size; its pixels are clear afterwards.</summary>
    public void Resize(int width, int height) => Take(width, height, new byte[checked(width * height * 4)]);

    /// <summary>
    /// Becomes the picture in a PNG or JPEG file. False for anything else, and when a side is longer than allowed: that is
    /// tested before anything is unpacked, because such files come from strangers.
    /// </summary>
    public bool Decode(byte[] file, int maxSide = 4096)
    {
        if (Picture.Decode(file, maxSide) is not { } picture)
            return false;
        Take(picture.Width, picture.Height, picture.Flipped().Rgba);
        return true;
    }

    public byte[] EncodeJpeg(int quality = 85) => ToPicture().ToJpeg(quality);

    public byte[] EncodePng() => ToPicture().ToPng();

    internal Picture ToPicture() => new Picture(Width, Height, Rgba).Flipped();

    private protected void Take(int width, int height, byte[] rgba)
    {
        (Width, Height, Rgba) = (width, height, rgba);
        Apply();
    }

    internal override void Free() => Gpu?.Free();
}
