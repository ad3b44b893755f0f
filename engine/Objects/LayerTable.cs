namespace Korvanth.Engine;

/// <summary>
/// The 32 layers, and which of them collide. This affects bodies, character capsules and triggers. Queries only use masks.
/// </summary>
internal static class LayerTable
{
    /// <summary>All layers except the one that default queries ignore.</summary>
    public const int DefaultMask = ~(1 << 2);

    /// <summary>By their numbers. Some have no name.</summary>
    public static readonly IReadOnlyList<string?> Names = [.. Enumerable.Range(0, 32).Select(i => Enum.GetName((SceneLayer)i))];

    private static readonly int[] _meets = Meetings(
        (SceneLayer.Default, SceneLayer.Default),
        (SceneLayer.Default, SceneLayer.CharacterControllerTrigger),
        (SceneLayer.Default, SceneLayer.Weapon),
        (SceneLayer.Default, SceneLayer.Character),
        (SceneLayer.Default, SceneLayer.Player),
        (SceneLayer.Default, SceneLayer.Grenade),
        (SceneLayer.Character, SceneLayer.BulletLayer),
        (SceneLayer.AmbientSoundZoneLayer, SceneLayer.AmbientSoundTriggerLayer),
        (SceneLayer.Grenade, SceneLayer.GrenadeDynamicCollision),
        (SceneLayer.CharmSimulation, SceneLayer.CharmSimulation)
    );

    public static bool Meet(int a, int b) => (_meets[a & 31] & 1 << b) != 0;

    /// <summary>The layers that collide with this one.</summary>
    public static int MetBy(int layer) => _meets[layer & 31];

    private static int[] Meetings(params ReadOnlySpan<(SceneLayer, SceneLayer)> pairs)
    {
        var meets = new int[32];
        foreach (var (a, b) in pairs)
        {
            meets[(int)a] |= 1 << (int)b;
            meets[(int)b] |= 1 << (int)a;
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
