using Korvanth.Engine.Lighting;
using Korvanth.Workshop.Items;
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels;

/// <summary>The picture of a level for menus and loading pages. It is drawn in the background and stored on disk.</summary>
public sealed class PhotographRecipe : Recipe<Texture>
{
    public Level Level = null!;

    /// <summary>The name of a View in the level's text.</summary>
    public string View = "";

    private const int Width = 1280;
    private const int Height = 720;

    protected override Texture Make()
    {
        var view = Level.All<View>().First(v => v.Name == View);
        var eye = Level.Ground(view) with { M42 = Level.Ground(view).M42 + view.High };
        var turn = Matrix4x4.CreateRotationX(view.Pitch * Maths.DegToRad) * eye;
        return LatePictures.Current.Make(
            Width,
            Height,
            isPicture: true,
            () => KeptPixels.Get($"{Level.Name}-{View}-{Level.PictureKey}", Width * Height * 4, () => Take(turn))
        );
    }

    private byte[] Take(Matrix4x4 eye)
    {
        var (solid, light) = Level.Make();
        return new Photograph(solid, light, eye).Develop(Width, Height);
    }
}
