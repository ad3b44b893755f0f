using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Items;

/// <summary>Shares the charms on each player's weapons with the other players in the room.</summary>
public static class PlayerCharmProperties
{
    private const string KeyPrefix = "charm_";

    extension(PhotonPlayer player)
    {
        /// <summary>Sets the charms for both teams. 0 means no charm.</summary>
        public void SetCharms(Dictionary<WeaponId, int> ct, Dictionary<WeaponId, int> tr) =>
            player.SetCustomProperties(new() { [KeyOf(Team.Ct)] = TableOf(ct), [KeyOf(Team.Tr)] = TableOf(tr) });

        /// <summary>Returns 0 if the weapon has no charm.</summary>
        public int GetCharm(Team team, WeaponId weaponId) =>
            player.CustomProperties.TryGetNonNullValue(KeyOf(team), out var value)
            && value is Hashtable charms
            && charms[(byte)weaponId] is int charm
                ? charm
                : 0;

        /// <summary>True if the room has exactly these charms. It may still have those of an earlier match.</summary>
        public bool HasCharms(Dictionary<WeaponId, int> ct, Dictionary<WeaponId, int> tr) =>
            player.HasCharms(Team.Ct, ct) && player.HasCharms(Team.Tr, tr);

        private bool HasCharms(Team team, Dictionary<WeaponId, int> charms) =>
            player.CustomProperties.TryGetNonNullValue(KeyOf(team), out var value)
            && value is Hashtable known
            && known.Count == charms.Count
            && charms.All(charm => known[(byte)charm.Key] is int id && id == charm.Value);
    }

    private static string KeyOf(Team team) => KeyPrefix + team;

    private static Hashtable TableOf(Dictionary<WeaponId, int> charms)
    {
        var table = new Hashtable();
        foreach (var (weapon, charm) in charms)
            table[(byte)weapon] = charm;
        return table;
    }
}
