namespace Korvanth.Workshop.Levels;

/// <summary>A level's picture for the radar, north up.</summary>
public sealed class RadarRecipe : Recipe<Texture>
{
    public Level Level = null!;
    public int Size = 512;

    protected override Texture Make()
    {
        var fromTop = Overview.Radar(Level, Overview.Frame(Level), Size);
        var row = Size * 4;
        var pixels = new byte[fromTop.Length];
        for (int y = 0; y < Size; y++)
            fromTop.AsSpan(y * row, row).CopyTo(pixels.AsSpan((Size - 1 - y) * row));
        return new Texture(Size, Size, pixels) { Repeats = false };
    }
}
