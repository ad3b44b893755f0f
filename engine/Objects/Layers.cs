/*
 * Translates layer names to numbers and bit masks. The position of a name in the list is its layer
 * number, which Number finds by a linear search and Mask turns into a bit.
 */
namespace Korvanth.Engine;

/// <summary>The names of the 32 layers, by their numbers.</summary>
internal static class Layers
{
    /// <summary>
    /// The nulls hold the places of unnamed layers. Removing one would shift all later numbers,
    /// such as Fps from 8 to 7.
    /// </summary>
    public static readonly IReadOnlyList<string?> Names =
    [
        "Default",
        null,
        "IgnoreRaycast",
        null,
        null,
        null,
        null,
        null,
        "Fps",
        "CharacterControllerTrigger",
        "Weapon",
        "Character",
        "Player",
        "PlayerHitbox",
        "BulletLayer",
        "DynamicOcclusion",
        "CustomGameComponent",
        "InventoryInspect",
        "PlayerHitTrigger",
        "BulletTraceCameraTrigger",
        "AmbientSoundZoneLayer",
        "AmbientSoundTriggerLayer",
        "Grenade",
        "DecalsLayer",
        "VisibilityObstructor",
        "GrenadeDynamicCollision",
        "MainCameraPostProcessLayer",
        "FPSCameraPostProcessLayer",
        "ReverberationZone",
        null,
        null,
        "CharmSimulation",
    ];

    /// <summary>
    /// The comparison is case-sensitive.
    /// </summary>
    public static int Number(string name)
    {
        for (int i = 0; i < Names.Count; i++)
            if (Names[i] == name)
                return i;
        throw new FormatException($"there is no layer \"{name}\"{Base.Names.Suggest(name, Names.OfType<string>())}");
    }

    /// <summary>The bits of several layers.</summary>
    public static int Mask(params ReadOnlySpan<string> names)
    {
        // "Default" and "Fps" give 1 | 256 = 257. No names give 0, and repeated names change
        // nothing. "CharmSimulation" sets bit 31, which makes the mask negative.
        var mask = 0;
        foreach (var name in names)
            mask |= 1 << Number(name);
        return mask;
    }
}
