/*
 * Translates between ambient types and the tags that mark places in a level. Both directions rest
 * on GetTag, since the lookup table is built from it.
 */
using Korvanth.Workshop.Levels;

namespace Korvanth.Vashmere.Sound.Ambient;

/// <summary>The background sound of a place. In a level it is a tag such as "AmbientType/Birds".</summary>
public enum AmbientType
{
    Unknown,
    Birds,
    Pigeon,
    GarbageFlies,
    RoomRadio,
    Clock,
    Building,
    LevelSandstone,
    LevelDefault,
    Polygon,
    Halloween,
}

public static class AmbientTypeTags
{
    private static readonly Log _log = Log.GetLogger(nameof(AmbientTypeTags));
    /// <summary>
    /// Covers new enum values without further changes, but two types with the same tag would make
    /// ToDictionary throw.
    /// </summary>
    private static readonly IReadOnlyDictionary<string, AmbientType> _typesByTag = Enum.GetValues<AmbientType>().ToDictionary(GetTag);

    public static string GetTag(AmbientType type) => LevelTags.OfSound(type);

    public static bool IsAmbientTag(string tag) => _typesByTag.ContainsKey(tag);

    public static AmbientType GetAmbientType(string tag)
    {
        // An unknown tag is logged and becomes Unknown, so callers need no null check.
        if (_typesByTag.TryGetValue(tag, out var type))
            return type;
        _log.Error($"Unsupported AmbientType {tag}");
        return AmbientType.Unknown;
    }
}
