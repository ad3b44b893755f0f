using Korvanth.Workshop.Items;

namespace Korvanth.Workshop.Levels;

/// <summary>
/// The picture of a level for menus and loading pages. It is the JPEG file with the asset's path, which <c>tools -- photograph</c> takes.
/// </summary>
public sealed class PhotographRecipe : Recipe<Texture>
{
    public const int Width = 1280;
    public const int Height = 720;

    protected override Texture Make()
    {
        var file = Path + ".jpg";
        var bytes = Assets.Bytes(file);
        return LatePictures.Current.Make(
            Width,
            Height,
            isPicture: true,
            () => Texture.Decode(bytes, Width, Height) ?? throw new ContentException($"{file} has not {Width} x {Height} pixels."),
            isUrgent: true
        );
    }
}
