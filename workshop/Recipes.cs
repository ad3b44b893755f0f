using Korvanth.Workshop.Effects;
using Korvanth.Workshop.Items;
using Korvanth.Workshop.People;
using Korvanth.Workshop.Weapons;

namespace Korvanth.Workshop;

/// <summary>Makes this game's models, pictures and sounds out of texts, for the client that opens it.</summary>
public static class Recipes
{
    /// <summary>Some pictures that were asked for are still being painted.</summary>
    public static bool ArePicturesMissing => LatePictures.Current.Missing > 0;

    /// <summary>From now on the running client finds everything computed by its path, like all other assets.</summary>
    public static void Open()
    {
        Assets.AddSource(new Arsenal());
        Assets.AddSource(new Wardrobe());
        Assets.AddSource(new Collection());
        Assets.AddSource(new EffectPictures());
    }
}
