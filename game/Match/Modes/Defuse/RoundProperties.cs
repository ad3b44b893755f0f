using Korvanth.Vashmere.LevelDesign;

namespace Korvanth.Vashmere.Match.Defuse;

/// <summary>The room property for the player who starts the round with the bomb.</summary>
public static class BomberProperty
{
    private const string Key = "bomberId";

    public static void Set(Hashtable table, int actorId) => table[Key] = actorId;

    /// <summary>Returns the player's number, or -1 if there is none.</summary>
    public static int Get(Room room) => room.CustomProperties.TryGetNonNullValue(Key, out var actorId) ? (int)actorId : -1;

    public static void Clear(Room room) => room.SetCustomProperties(new() { [Key] = null });
}

/// <summary>The room property for the site of a round that starts with a planted bomb.</summary>
public static class BombSiteProperty
{
    private const string Key = "BombSite";

    public static void Set(Hashtable table, BombSiteType site) => table[Key] = site;

    public static BombSiteType Get(Room room) =>
        room.CustomProperties.TryGetNonNullValue(Key, out var site) ? (BombSiteType)(int)site : BombSiteType.A;
}
