using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>A letter in the shared texture. Its position is relative to the baseline, with y down.</summary>
internal readonly record struct DrawnLetter(Vector2 UvLow, Vector2 UvHigh, int Width, int Height, int X, float Y);

/// <summary>The position of a picture in its own texture, or in the shared one if the texture is null.</summary>
internal readonly record struct ShownPicture(Texture? Texture, Vector2 Low, Vector2 High);

/// <summary>Adds letters, icons and small pictures to a shared texture on first use, so that all languages work.</summary>
internal sealed class CanvasPictures
{
    /// <summary>Larger pictures use their own texture, which needs another draw call.</summary>
    private const int LargestShared = 320;

    /// <summary>A copy of one version of a texture.</summary>
    private readonly record struct Copy(ShownPicture Picture, int Version, Vector2 Size);

    private static readonly PerApp<CanvasPictures> _current = new(() => new CanvasPictures());

    public static CanvasPictures Current => _current.Value;

    private readonly PictureAtlas _atlas = PictureAtlas.Current;
    private readonly Dictionary<(char, Weight, int), DrawnLetter> _letters = [];
    private readonly Dictionary<(IconPath, int), ShownPicture> _icons = [];
    private readonly Dictionary<(Texture, int Half), Copy> _textures = [];

    /// <summary>Changes when all entries are removed because the texture was full.</summary>
    public int Generation { get; private set; }

    public DrawnLetter Letter(char sign, Weight weight, int em)
    {
        if (_letters.TryGetValue((sign, weight, em), out var known))
            return known;
        if (char.IsWhiteSpace(sign) || Font.Standard.Advance(sign, weight) == 0)
            return _letters[(sign, weight, em)] = default;
        var mask = Font.Standard.FaceOf(sign, weight)?.Draw(sign, em) ?? UnknownSign(em);
        if (mask.Width == 0)
            return _letters[(sign, weight, em)] = default;
        // A power below 1 makes light text on a dark background a little bolder.
        var (low, high) = Add(Stencil(mask.Mask, 0.86f), mask.Width, mask.Height);
        return _letters[(sign, weight, em)] = new(low, high, mask.Width, mask.Height, mask.X, mask.Y);
    }

    // An empty box for unsupported characters.
    private static LetterMask UnknownSign(int em)
    {
        int width = em * 5 / 9,
            height = em * 8 / 11,
            line = Math.Max(1, em / 14);
        var mask = new byte[width * height];
        for (int i = 0; i < mask.Length; i++)
            if (i % width < line || i % width >= width - line || i / width < line || i / width >= height - line)
                mask[i] = 255;
        return new(mask, width, height, em / 14, -height);
    }

    private static byte[] Stencil(ReadOnlySpan<byte> mask, float power)
    {
        var pixels = new byte[mask.Length * 4];
        for (int i = 0; i < mask.Length; i++)
        {
            pixels[i * 4] = pixels[i * 4 + 1] = pixels[i * 4 + 2] = 255;
            pixels[i * 4 + 3] = (byte)(MathF.Pow(mask[i] / 255f, power) * 255);
        }
        return pixels;
    }

    /// <param name="pixels">The displayed height. Icons are drawn in this size.</param>
    public ShownPicture Sprite(Sprite sprite, float pixels)
    {
        if (sprite.Icon is { } icon)
            return Icon(icon, IconSize(pixels));
        var size = new Vector2(sprite.Texture!.Width, sprite.Texture.Height);
        var (texture, low, high) = Texture(sprite.Texture, pixels * size.Y / sprite.Area.Height);
        var room = high - low;
        return new(
            texture,
            low + room * new Vector2(sprite.Area.Left, sprite.Area.Bottom) / size,
            low + room * new Vector2(sprite.Area.Right, sprite.Area.Top) / size
        );
    }

    private ShownPicture Icon(IconPath icon, int height)
    {
        if (_icons.TryGetValue((icon, height), out var known))
            return known;
        int width = Math.Max(1, (int)MathF.Round(height * icon.Width / icon.Height));
        var (low, high) = Add(Stencil(icon.Draw(width, height), 1), width, height);
        return _icons[(icon, height)] = new(null, low, high);
    }

    /// <param name="pixels">The displayed height. Small pictures use a scaled copy, which looks better.</param>
    public ShownPicture Texture(Texture texture, float pixels)
    {
        if (texture is RenderTarget || Math.Max(texture.Width, texture.Height) > LargestShared)
            return new(texture, Vector2.Zero, Vector2.One);
        int half = 0;
        while (texture.Height >> half + 1 >= pixels && Math.Min(texture.Width, texture.Height) >> half > 8)
            half++;
        var size = new Vector2(texture.Width, texture.Height);
        if (_textures.TryGetValue((texture, half), out var known) && known.Version == texture.Version)
            return known.Picture;
        var (rgba, width, height) = (TopFirst(texture), texture.Width, texture.Height);
        for (int i = 0; i < half; i++)
            (rgba, width, height) = (Halved(rgba, width, height), width / 2, height / 2);
        var picture = known.Picture;
        if (known.Size == size)
            _atlas.Replace(picture.Low, width, height, rgba, isWhole: true);
        else
        {
            var (low, high) = Add(rgba, width, height, isWhole: true);
            picture = new(null, low, high);
        }
        _textures[(texture, half)] = new(picture, texture.Version, size);
        texture.ReleasePixels();
        return picture;
    }

    /// <summary>Transparent pixels must not affect the colour of others.</summary>
    private static byte[] Halved(byte[] rgba, int width, int height)
    {
        int w = width / 2,
            h = height / 2;
        var half = new byte[w * h * 4];
        for (int y = 0; y < h; y++)
        for (int x = 0; x < w; x++)
        {
            int red = 0,
                green = 0,
                blue = 0,
                alpha = 0;
            for (int i = 0; i < 4; i++)
            {
                var at = ((y * 2 + i / 2) * width + x * 2 + i % 2) * 4;
                int seen = rgba[at + 3];
                red += rgba[at] * seen;
                green += rgba[at + 1] * seen;
                blue += rgba[at + 2] * seen;
                alpha += seen;
            }
            if (alpha == 0)
                continue;
            var to = (y * w + x) * 4;
            half[to] = (byte)(red / alpha);
            half[to + 1] = (byte)(green / alpha);
            half[to + 2] = (byte)(blue / alpha);
            half[to + 3] = (byte)((alpha + 2) / 4);
        }
        return half;
    }

    // Uses a few sizes only, so that a growing icon is not drawn again in each frame.
    private static int IconSize(float pixels)
    {
        int size = 16;
        while (size < pixels)
            size += size < 64 ? 8 : size / 2;
        return Math.Min(size, 1024);
    }

    private static byte[] TopFirst(Texture texture)
    {
        var (rgba, row) = (texture.Rgba, texture.Width * 4);
        var turned = new byte[rgba.Length];
        for (int y = 0; y < texture.Height; y++)
            rgba.AsSpan(y * row, row).CopyTo(turned.AsSpan((texture.Height - 1 - y) * row));
        return turned;
    }

    private (Vector2 Low, Vector2 High) Add(byte[] pixels, int width, int height, bool isWhole = false)
    {
        _atlas.Add(width, height, pixels, isWhole, out var low, out var high);
        if (_atlas.Generation != Generation)
        {
            Generation = _atlas.Generation;
            _letters.Clear();
            _icons.Clear();
            _textures.Clear();
        }
        return (low, high);
    }
}
