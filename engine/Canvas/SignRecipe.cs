namespace Korvanth.Engine;

/// <summary>
/// <c>&lt;Sign Path="Icons/SiteA" Letter="A" Ground="SiteA"/&gt;</c> creates a white letter on a coloured box, for places where icons keep
/// their own colours.
/// </summary>
public sealed class SignRecipe : Recipe<Sprite>
{
    private const int Size = 96;
    private const int LetterSize = 68;

    public string Letter = "";
    public Color Ground = Color.White;

    protected override Sprite Make()
    {
        var (ground, pixels) = (new IconPath("B0 0 24 24 5").Draw(Size, Size), new Color[Size * Size]);
        for (int i = 0; i < pixels.Length; i++)
            pixels[i] = Ground.WithAlpha(ground[i] / 255f * Ground.A);
        var letter = Font.Standard.FaceOf(Letter[0], Weight.Bold)!.Draw(Letter[0], LetterSize);
        int left = (Size - letter.Width) / 2,
            top = (Size - letter.Height) / 2;
        for (int i = 0; i < letter.Mask.Length; i++)
        {
            // Letters are stored from the top, textures from the bottom.
            var at = (Size - 1 - top - i / letter.Width) * Size + left + i % letter.Width;
            pixels[at] = Color.Lerp(pixels[at], Color.White, letter.Mask[i] / 255f);
        }
        var texture = new Texture(Size, Size) { Repeats = false, HasMipmaps = false };
        texture.SetPixels(pixels);
        return new Sprite(texture);
    }
}
