using Korvanth.Workshop.Items;

namespace Korvanth.Workshop;

/// <summary>Makes this game's models, pictures and sounds out of texts, for the client that opens it.</summary>
public static class Recipes
{
    /// <summary>Has all pictures painted that were loaded, even those that nothing shows yet. True when they are there.</summary>
    public static bool FinishPictures() => LatePictures.Current.Finish();

    /// <summary>From now on the running client finds everything computed by its path, like all other assets.</summary>
    public static void Open() => Assets.AddSources<ComputedAssets>();
}
