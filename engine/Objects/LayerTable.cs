namespace Korvanth.Engine;

/// <summary>
/// The 32 layers, and which of them collide. This affects bodies, character capsules and triggers. Queries only use masks.
/// </summary>
internal static class LayerTable
{
    /// <summary>All layers except the one that default queries ignore.</summary>
    public const int DefaultMask = ~(1 << 2);

    public static readonly IReadOnlyList<string?> Names =
    [
        "Default", // level floor, walls, props
        null,
        "IgnoreRaycast",
        null,
        null,
        null,
        null,
        null,
        "Fps", // first-person arms and weapon
        "CharacterControllerTrigger", // head room of players
        "Weapon", // dropped weapons, the planted bomb
        "Character", // ragdolls
        "Player", // players' capsules
        "PlayerHitbox", // hit boxes on bones
        "BulletLayer", // exact level shapes for shots
        "DynamicOcclusion", // boxes that hide what is behind them
        "CustomGameComponent", // gates of game modes
        "InventoryInspect", // inspected items
        "PlayerHitTrigger", // a coarse capsule around a player
        "BulletTraceCameraTrigger", // the fly-by capsule on the camera
        "AmbientSoundZoneLayer",
        "AmbientSoundTriggerLayer", // the listener's capsule
        "Grenade",
        "DecalsLayer", // surfaces that take scorch marks
        "VisibilityObstructor", // smoke
        "GrenadeDynamicCollision", // capsules that grenades bounce off
        "MainCameraPostProcessLayer",
        "FPSCameraPostProcessLayer",
        "ReverberationZone",
        null,
        null,
        "CharmSimulation",
    ];

    private static readonly int[] _meets = Meetings(
        (0, 0),
        (0, 9),
        (0, 10),
        (0, 11),
        (0, 12),
        (0, 22),
        (11, 14),
        (20, 21),
        (22, 25),
        (31, 31)
    );

    public static bool Meet(int a, int b) => (_meets[a & 31] & 1 << b) != 0;

    /// <summary>The layers that collide with this one.</summary>
    public static int MetBy(int layer) => _meets[layer & 31];

    private static int[] Meetings(params ReadOnlySpan<(int, int)> pairs)
    {
        var meets = new int[32];
        foreach (var (a, b) in pairs)
        {
            meets[a] |= 1 << b;
            meets[b] |= 1 << a;
        }
        return meets;
    }

    public static int Number(string name)
    {
        for (int i = 0; i < Names.Count; i++)
            if (Names[i] == name)
                return i;
        throw new FormatException($"there is no layer \"{name}\"{Base.Names.Suggest(name, Names.OfType<string>())}");
    }

    /// <summary>The mask of several layers.</summary>
    public static int Mask(params ReadOnlySpan<string> names)
    {
        var mask = 0;
        foreach (var name in names)
            mask |= 1 << Number(name);
        return mask;
    }
}
