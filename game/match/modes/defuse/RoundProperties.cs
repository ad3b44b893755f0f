using Korvanth.Vashmere.LevelDesign;

namespace Korvanth.Vashmere.Match.Defuse;

/// <summary>The player who has the bomb at the start of the round.</summary>
public static class BomberProperty
{
    private const string Key = "bomberId";

    public static void Set(Hashtable table, int actorId) => table[Key] = actorId;

    /// <summary>Returns -1 if nobody has the bomb.</summary>
    public static int Get(Room room) => room.CustomProperties.TryGetNonNullValue(Key, out var actorId) ? (int)actorId : -1;

    public static void Clear(Room room) => room.SetCustomProperties(new() { [Key] = null });
}

/// <summary>The site where the bomb lies at the start of a round of Escalation.</summary>
public static class BombSiteProperty
{
    private const string Key = "BombSite";

    public static void Set(Hashtable table, BombSiteType site) => table[Key] = site;

    public static BombSiteType Get(Room room) =>
        room.CustomProperties.TryGetNonNullValue(Key, out var site) ? (BombSiteType)(int)site : BombSiteType.A;
}
