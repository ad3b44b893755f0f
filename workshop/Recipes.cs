using Korvanth.Workshop.Items;

namespace Korvanth.Workshop;

/// <summary>Makes the game's models, pictures and sounds from text, for the current client.</summary>
public static class Recipes
{
    /// <summary>Draws all pictures that were loaded, even if nothing shows them yet. Returns true if all of them are finished.</summary>
    public static bool FinishPictures() => LatePictures.Current.Finish();

    /// <summary>Whether a texture is still being drawn in the background. Until then it is transparent.</summary>
    public static bool IsUnfinished(Texture texture) => LatePictures.Current.IsUnfinished(texture);

    /// <summary>Lets the current client load everything in this project by its path, like other assets.</summary>
    public static void Open() => Assets.AddSources<ComputedAssets>();
}
