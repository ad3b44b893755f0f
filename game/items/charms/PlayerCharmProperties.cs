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

        public bool HasCharms() => player.CustomProperties.ContainsKey(KeyOf(Team.Ct));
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
