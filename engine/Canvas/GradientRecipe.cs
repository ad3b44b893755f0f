namespace Korvanth.Engine;

/// <summary><c>&lt;Gradient Top="White 0.2" Low="White 0.1"/&gt;</c> creates a placeholder for pictures that are still loading.</summary>
public sealed class GradientRecipe : Recipe<Texture>
{
    private const int Height = 16;

    public Color Top = Color.White;
    public Color Low = Color.White;

    protected override Texture Make()
    {
        var texture = new Texture(Height, Height) { Repeats = false, HasMipmaps = false };
        texture.SetPixels([.. Enumerable.Range(0, Height * Height).Select(i => Color.Lerp(Low, Top, i / Height / (Height - 1f)))]);
        return texture;
    }
}
