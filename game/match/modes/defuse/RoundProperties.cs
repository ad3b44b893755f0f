using Korvanth.Vashmere.LevelDesign;

namespace Korvanth.Vashmere.Match.Defuse;

/// <summary>Who begins the round with the bomb.</summary>
public static class BomberProperty
{
    private const string Key = "bomberId";

    public static void Set(Hashtable table, int actorId) => table[Key] = actorId;

    /// <summary>-1 for nobody.</summary>
    public static int Get(Room room) => room.CustomProperties.TryGetNonNullValue(Key, out var actorId) ? (int)actorId : -1;

    public static void Clear(Room room) => room.SetCustomProperties(new() { [Key] = null });
}

/// <summary>The site for which a round is played where the bomb lies there from the start.</summary>
public static class BombSiteProperty
{
    private const string Key = "BombSite";

    public static void Set(Hashtable table, BombSiteType site) => table[Key] = site;

    public static BombSiteType Get(Room room) =>
        room.CustomProperties.TryGetNonNullValue(Key, out var site) ? (BombSiteType)(int)site : BombSiteType.A;
}
