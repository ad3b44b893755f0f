/*
 * Turns a statistic, a mode and, where needed, a gun into one key, and reads or changes the
 * integer under that key. Reads take an optional mode: a named one reads a single key, while an
 * empty one adds up the modes in StatsGameModes. Writes always take a mode, because totals are
 * computed on reading and not stored. Ratios are worked out from these counts, and level and
 * experience have keys without a mode.
 */
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Profile;

/// <summary>Reads and writes a player's statistics for each mode and each gun, and their level.</summary>
public static class PlayerStatsExtensions
{
    private const string LevelXp = "level_xp";
    private const string LevelId = "level_id";

    /// <summary>The modes that count for the totals.</summary>
    public static readonly string[] StatsGameModes = ["DeathMatch", "Defuse"];

    /// <summary>
    /// Lower case makes the spelling of the mode irrelevant: "kills" in "DeathMatch" becomes
    /// "deathmatch_kills". Reads and writes must both build their keys here, or they would miss
    /// each other's values.
    /// </summary>
    public static string GetModeKey(string stat, string mode) => $"{mode.ToLowerInvariant()}_{stat}";

    /// <summary>
    /// The gun's own text is part of the key, so renaming a WeaponId changes the keys of its
    /// statistics.
    /// </summary>
    public static string GetGunKey(string stat, string mode, WeaponId gun) =>
        $"gun_{mode.ToLowerInvariant()}_{gun.ToString().ToLowerInvariant()}_{stat}";

    extension(ZenkPlayerStats stats)
    {
        public int GetKills(string mode = "") => stats.Get("kills", mode);

        public int GetDeaths(string mode = "") => stats.Get("deaths", mode);

        public int GetAssists(string mode = "") => stats.Get("assists", mode);

        public int GetShots(string mode = "") => stats.Get("shots", mode);

        public int GetHits(string mode = "") => stats.Get("hits", mode);

        public int GetHeadshots(string mode = "") => stats.Get("headshots", mode);

        public int GetGamesPlayed(string mode = "") => stats.Get("games_played", mode);

        /// <summary>The part of shots that hit, in percent.</summary>
        public float GetAccuracy(string mode = "") => Percent(stats.GetHits(mode), stats.GetShots(mode));

        /// <summary>The part of kills that were headshots, in percent.</summary>
        public float GetHeadshotRate(string mode = "") => Percent(stats.GetHeadshots(mode), stats.GetKills(mode));

        // No deaths count as one, which avoids a division by zero: 7 kills without a death give 7.
        public float GetKillDeathRatio(string mode = "") => stats.GetKills(mode) / (float)Math.Max(1, stats.GetDeaths(mode));

        // The mode must be named here. An empty one is no total but would count under "_kills",
        // which GetKills does not read.
        public void IncrementKills(string mode) => stats.IncrementStat(GetModeKey("kills", mode));

        public void IncrementDeaths(string mode) => stats.IncrementStat(GetModeKey("deaths", mode));

        public void IncrementAssists(string mode) => stats.IncrementStat(GetModeKey("assists", mode));

        public void IncrementShots(string mode) => stats.IncrementStat(GetModeKey("shots", mode));

        public void IncrementHits(string mode) => stats.IncrementStat(GetModeKey("hits", mode));

        public void IncrementHeadshots(string mode) => stats.IncrementStat(GetModeKey("headshots", mode));

        public void IncrementGamesPlayed(string mode) => stats.IncrementStat(GetModeKey("games_played", mode));

        public void AddDamage(string mode, int amount) => stats.Add(GetModeKey("damage", mode), amount);

        public int GetGunKills(WeaponId gun, string mode = "") => stats.GetOfGun("kills", gun, mode);

        public int GetGunShots(WeaponId gun, string mode = "") => stats.GetOfGun("shots", gun, mode);

        public int GetGunHits(WeaponId gun, string mode = "") => stats.GetOfGun("hits", gun, mode);

        public int GetGunHeadshots(WeaponId gun, string mode = "") => stats.GetOfGun("headshots", gun, mode);

        // With an empty mode, hits and shots are each totalled before dividing, so a mode with
        // more shots weighs more than in an average of percentages.
        public float GetGunAccuracy(WeaponId gun, string mode = "") => Percent(stats.GetGunHits(gun, mode), stats.GetGunShots(gun, mode));

        public void IncrementGunKills(string mode, WeaponId gun) => stats.IncrementStat(GetGunKey("kills", mode, gun));

        public void IncrementGunShots(string mode, WeaponId gun) => stats.IncrementStat(GetGunKey("shots", mode, gun));

        public void IncrementGunHits(string mode, WeaponId gun) => stats.IncrementStat(GetGunKey("hits", mode, gun));

        public void IncrementGunHeadshots(string mode, WeaponId gun) => stats.IncrementStat(GetGunKey("headshots", mode, gun));

        public void AddGunDamage(string mode, WeaponId gun, int amount) => stats.Add(GetGunKey("damage", mode, gun), amount);

        /// <summary>The experience since the last level.</summary>
        public int GetLevelXp() => stats.GetIntStat(LevelXp);

        // Sets only the remainder within the level and raises no level; ProfileManager.AddXp works
        // out both values together.
        public void SetLevelXp(int xp) => stats.SetIntStat(LevelXp, xp);

        /// <summary>The first level is 0.</summary>
        public int GetLevelId() => stats.GetIntStat(LevelId);

        // Stores the level as given; ProfileManager.AddXp limits it to the highest level
        // beforehand.
        public void SetLevelId(int level) => stats.SetIntStat(LevelId, level);

        // The lambda receives one mode at a time from Sum, so the key is built per mode: an empty
        // mode reads "deathmatch_kills" and "defuse_kills" and adds them.
        private int Get(string stat, string mode) => Sum(mode, one => stats.GetIntStat(GetModeKey(stat, one)));

        private int GetOfGun(string stat, WeaponId gun, string mode) => Sum(mode, one => stats.GetIntStat(GetGunKey(stat, one, gun)));

        // Reads the old value and writes the sum, so a negative amount would lower it.
        private void Add(string key, int amount) => stats.SetIntStat(key, stats.GetIntStat(key) + amount);
    }

    /// <param name="mode">Empty for the total of all modes.</param>
    private static int Sum(string mode, Func<string, int> ofMode) => mode == "" ? StatsGameModes.Sum(ofMode) : ofMode(mode);

    /// <summary>
    /// Nothing to divide by gives 0. The cast comes before the division because whole numbers would
    /// drop the fraction: 1 of 4 is 25, not 0.
    /// </summary>
    private static float Percent(int part, int whole) => whole < 1 ? 0 : part / (float)whole * 100;
}
