/*
 * Translates between surface types and tags, with a dictionary built once from GetTag for every
 * enum value.
 */
using Korvanth.Workshop.Levels;

namespace Korvanth.Vashmere.Player;

/// <summary>Finds a collider's surface type by its tag.</summary>
public static class SurfaceTypes
{
    private static readonly Log _log = Log.GetLogger(nameof(SurfaceTypes));

    /// <summary>
    /// Two surface types with the same tag would make ToDictionary throw.
    /// </summary>
    private static readonly IReadOnlyDictionary<string, SurfaceType> _byTag = Enum.GetValues<SurfaceType>()
        .ToDictionary(GetTag, surface => surface);

    public static string GetTag(SurfaceType surface) => LevelTags.OfSurface(surface);

    public static bool IsSurfaceTag(string tag) => _byTag.ContainsKey(tag);

    /// <summary>
    /// An unknown tag is logged as an error and gives Unknown; IsSurfaceTag tests without logging.
    /// </summary>
    public static SurfaceType Parse(string tag)
    {
        if (_byTag.TryGetValue(tag, out var surface))
            return surface;
        _log.Error("Unsupported SurfaceType " + tag);
        return SurfaceType.Unknown;
    }
}
