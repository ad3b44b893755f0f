using Korvanth.Workshop.Items;

namespace Korvanth.Workshop;

/// <summary>Makes this game's models, pictures and sounds out of texts, for the client that opens it.</summary>
public static class Recipes
{
    /// <summary>Some pictures that were asked for are still being painted.</summary>
    public static bool ArePicturesMissing => LatePictures.Current.Missing > 0;

    /// <summary>From now on the running client finds everything computed by its path, like all other assets.</summary>
    public static void Open() => Assets.AddSources<ComputedAssets>();
}
