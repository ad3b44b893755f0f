/*
 * Makes the radar texture of a level from the picture that Overview takes, with its rows in
 * reverse order.
 */
namespace Korvanth.Workshop.Levels;

/// <summary>The radar's picture of a level. North is up.</summary>
public sealed class RadarRecipe : Recipe<Texture>
{
    public Level Level = null!;
    public int Size = 512;

    protected override Texture Make() => Draw(Level, Size);

    public static Texture Draw(Level level, int size) => new(size, size, made => made.Fill(Paint(level, size))) { Repeats = false };

    private static byte[] Paint(Level level, int size)
    {
        var fromTop = Overview.Radar(level, Overview.Frame(level), size);
        var row = size * 4;
        var pixels = new byte[fromTop.Length];
        // A pixel has four bytes. At a size of 512, row 0 goes to row 511, and each row keeps its
        // direction.
        for (int y = 0; y < size; y++)
            fromTop.AsSpan(y * row, row).CopyTo(pixels.AsSpan((size - 1 - y) * row));
        return pixels;
    }
}
