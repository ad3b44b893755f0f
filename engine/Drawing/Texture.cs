using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>A picture for surfaces and canvases, the bottom row first. Call <see cref="Apply"/> after changing its pixels.</summary>
public class Texture : EngineObject
{
    private byte[]? _rgba;
    private Action<Texture>? _paint;

    /// <summary>Returns the released pixels.</summary>
    private Func<byte[]>? _again;

    /// <summary>In RGBA format.</summary>
    internal byte[] Rgba
    {
        get
        {
            Want();
            return _rgba ??= _again?.Invoke() ?? new byte[checked(Width * Height * 4)];
        }
    }

    /// <summary>Increases with every change, so that each is uploaded once.</summary>
    internal int Version = 1;
    internal GpuTexture? Gpu;

    /// <summary>New pixels since the last frame, for large textures that change gradually.</summary>
    internal readonly List<TexturePart> NewParts = [];

    /// <summary>A transparent picture. It takes no memory until something reads or draws it.</summary>
    public Texture(int width, int height)
        : this(width, height, static _ => { }) { }

    /// <param name="rgba">In RGBA format, the bottom row first. The array is not copied.</param>
    public Texture(int width, int height, byte[] rgba)
    {
        if (width < 1 || height < 1 || rgba.Length != width * height * 4 && this is not RenderTarget)
            throw new ArgumentException($"A texture of {width} x {height} cannot have {rgba.Length} bytes.");
        (Width, Height, _rgba) = (width, height, rgba);
    }

    /// <param name="paint">Called once, when the pixels are first needed. It can call <see cref="Fill"/> later.</param>
    public Texture(int width, int height, Action<Texture> paint)
    {
        if (width < 1 || height < 1)
            throw new ArgumentException($"There is no texture of {width} x {height}.");
        (Width, Height, _paint) = (width, height, paint);
    }

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>Repeats the picture beyond its edges. Otherwise the colour of the edge continues.</summary>
    public bool Repeats { get; init; } = true;

    /// <summary>Creates mipmaps. Not needed for the interface.</summary>
    public bool HasMipmaps { get; init; } = true;

    /// <summary>Anisotropic filtering, from 1 to 16.</summary>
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

    /// <summary>Draws the pixels now, even if they are not needed yet.</summary>
    public void Want()
    {
        var paint = _paint;
        _paint = null;
        paint?.Invoke(this);
    }

    /// <summary>Draws the pixels now if there is a window, so that no frame waits for them. Without one, they are rarely needed.</summary>
    public Texture WantForWindow()
    {
        if (!App.Current.Options.Headless)
            Want();
        return this;
    }

    /// <summary>Replaces all pixels.</summary>
    /// <param name="rgba">In RGBA format, the bottom row first. The array is not copied.</param>
    /// <param name="again">
    /// Returns the same pixels, usually from a file. They are then released as soon as they have been uploaded, and rarely needed again.
    /// </param>
    public void Fill(byte[] rgba, Func<byte[]>? again = null)
    {
        Take(Width, Height, rgba);
        _again = again;
    }

    /// <summary>Uploads the changed pixels.</summary>
    public void Apply()
    {
        Version++;
        _again = null;
    }

    /// <summary>The pixels have been copied to where they are drawn from.</summary>
    internal void ReleasePixels()
    {
        if (_again != null)
            _rgba = null;
    }

    /// <summary>Changes the size and clears all pixels.</summary>
    public void Resize(int width, int height) => Take(width, height, new byte[checked(width * height * 4)]);

    /// <summary>
    /// Loads a PNG or JPEG file. Returns false for other content and for pictures larger than allowed. The size is checked before
    /// decompression, because such files can come from other players.
    /// </summary>
    public bool Decode(byte[] file, int maxSide = 4096)
    {
        if (Picture.Decode(file, maxSide) is not { } picture)
            return false;
        Take(picture.Width, picture.Height, picture.Flipped().Rgba);
        return true;
    }

    /// <summary>The pixels of a PNG or JPEG file for <see cref="Fill"/>, or null if it has another size.</summary>
    public static byte[]? Decode(byte[] file, int width, int height) =>
        Picture.Decode(file, Math.Max(width, height)) is { } picture && (picture.Width, picture.Height) == (width, height)
            ? picture.Flipped().Rgba
            : null;

    public byte[] EncodeJpeg(int quality = 85) => ToPicture().ToJpeg(quality);

    public byte[] EncodePng() => ToPicture().ToPng();

    internal Picture ToPicture() => new Picture(Width, Height, Rgba).Flipped();

    private protected void Take(int width, int height, byte[] rgba)
    {
        (Width, Height, _rgba) = (width, height, rgba);
        Apply();
    }

    /// <summary>Copies another texture into a part of this one.</summary>
    public void Paste(Texture picture, int left, int bottom)
    {
        var (from, to, row) = (picture.Rgba, Rgba, picture.Width * 4);
        for (var y = 0; y < picture.Height; y++)
            from.AsSpan(y * row, row).CopyTo(to.AsSpan(((bottom + y) * Width + left) * 4, row));
        Apply();
    }

    internal override void Free() => Gpu?.Free();
}

/// <summary>A rectangle of a texture. Its pixels are only kept until they are uploaded.</summary>
/// <param name="Rgba">In RGBA format, the bottom row first.</param>
internal readonly record struct TexturePart(int X, int Y, int Width, int Height, ReadOnlyMemory<byte> Rgba);
