using Korvanth.Workshop.Items;

namespace Korvanth.Workshop;

/// <summary>Makes the game's models, pictures and sounds from text, for the current client.</summary>
public static class Recipes
{
    /// <summary>Whether requested pictures are still being drawn.</summary>
    public static bool ArePicturesMissing => LatePictures.Current.Missing > 0;

    /// <summary>Lets the current client load everything in this project by its path, like other assets.</summary>
    public static void Open() => Assets.AddSources<ComputedAssets>();
}
