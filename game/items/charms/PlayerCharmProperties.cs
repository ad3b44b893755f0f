using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Items;

/// <summary>Which charm hangs on each of a player's weapons, as the whole room knows it.</summary>
public static class PlayerCharmProperties
{
    private const string KeyPrefix = "charm_";

    extension(PhotonPlayer player)
    {
        /// <summary>For both sides at once; 0 for weapons without a charm.</summary>
        public void SetCharms(Dictionary<WeaponId, int> ct, Dictionary<WeaponId, int> tr) =>
            player.SetCustomProperties(new() { [KeyOf(Team.Ct)] = TableOf(ct), [KeyOf(Team.Tr)] = TableOf(tr) });

        /// <summary>0 for none.</summary>
        public int GetCharm(Team team, WeaponId weaponId) =>
            player.CustomProperties.TryGetNonNullValue(KeyOf(team), out var value)
            && value is Hashtable charms
            && charms[(byte)weaponId] is int charm
                ? charm
                : 0;

        /// <summary>The room knows just these. Those of an earlier match may still be there.</summary>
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
