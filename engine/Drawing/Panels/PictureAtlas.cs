namespace Korvanth.Engine.Drawing;

/// <summary>
/// The texture that letters, icons and small pictures of the interface share. When it is full it is cleared. Its users compare <see
/// cref="Generation"/> and add their pictures again.
/// </summary>
internal sealed class PictureAtlas
{
    public const int Size = 2048;

    private static readonly PerApp<PictureAtlas> _current = new(() => new PictureAtlas());

    public static PictureAtlas Current => _current.Value;

    private readonly List<(int X, int Y, int High)> _shelves = [];
    private int _foot;

    public int Generation { get; private set; } = 1;

    /// <summary>Its pixels are only where they are drawn from.</summary>
    public readonly Texture Texture = new(Size, Size, static made => made.Fill(Blank(), Blank))
    {
        Repeats = false,
        HasMipmaps = false,
        Name = "Interface",
    };

    /// <param name="rgba">The top row first.</param>
    /// <param name="isWhole">The picture fills its rectangle. Otherwise it ends softly.</param>
    /// <param name="uvLow">The lower left corner, from 0 to 1.</param>
    public void Add(int width, int height, ReadOnlySpan<byte> rgba, bool isWhole, out Vector2 uvLow, out Vector2 uvHigh)
    {
        if (width + 2 > Size || height + 2 > Size)
            throw new ArgumentException($"A picture of {width} x {height} does not fit into the interface's texture.");
        if (!TryPlace(width, height, out var x, out var y))
        {
            _shelves.Clear();
            _foot = 0;
            Generation++;
            TryPlace(width, height, out x, out y);
        }
        Write(x, y, width, height, rgba, isWhole);
        uvLow = new Vector2(x, y) / Size;
        uvHigh = new Vector2(x + width, y + height) / Size;
    }

    /// <summary>Replaces the pixels of a picture with the same position and size.</summary>
    public void Replace(Vector2 uvLow, int width, int height, ReadOnlySpan<byte> rgba, bool isWhole) =>
        Write((int)MathF.Round(uvLow.X * Size), (int)MathF.Round(uvLow.Y * Size), width, height, rgba, isWhole);

    private void Write(int x, int y, int width, int height, ReadOnlySpan<byte> rgba, bool isWhole)
    {
        // A border separates neighbouring pictures. It is transparent, or repeats the edge of a whole picture.
        var pixels = new byte[(width + 2) * (height + 2) * 4];
        for (int row = -1; row <= height; row++)
        {
            var from = isWhole ? Math.Clamp(row, 0, height - 1) : row;
            if (from < 0 || from >= height)
                continue;
            var line = pixels.AsSpan((row + 1) * (width + 2) * 4, (width + 2) * 4);
            var source = rgba.Slice((height - 1 - from) * width * 4, width * 4);
            source.CopyTo(line[4..]);
            if (!isWhole)
                continue;
            source[..4].CopyTo(line);
            source[^4..].CopyTo(line[^4..]);
        }
        Texture.NewParts.Add(new(x - 1, y - 1, width + 2, height + 2, pixels));
    }

    private static byte[] Blank() => new byte[Size * Size * 4];

    /// <summary>Uses the lowest row that is high enough, or a new one if too much space would be wasted.</summary>
    private bool TryPlace(int width, int height, out int x, out int y)
    {
        (x, y) = (0, 0);
        int high = height + 2,
            best = -1;
        for (int i = 0; i < _shelves.Count; i++)
            if (_shelves[i].High >= high && _shelves[i].X + width + 2 <= Size && (best < 0 || _shelves[i].High < _shelves[best].High))
                best = i;
        var hasRoom = _foot + high <= Size;
        if (best < 0 && !hasRoom)
            return false;
        if (best < 0 || hasRoom && _shelves[best].High > high * 5 / 4 + 4)
        {
            best = _shelves.Count;
            _shelves.Add((0, _foot, high));
            _foot += high;
        }
        var shelf = _shelves[best];
        _shelves[best] = shelf with { X = shelf.X + width + 2 };
        (x, y) = (shelf.X + 1, shelf.Y + 1);
        return true;
    }
}
