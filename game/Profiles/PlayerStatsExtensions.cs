/*
 * Maps each statistic to a key made of its name, a mode and, for guns, the weapon, and reads or
 * writes it on the given ZenkPlayerStats. Getters pass through Sum, which either reads one mode or
 * adds up the modes in StatsGameModes. Writers build their keys with the same two methods, so a
 * getter finds what they wrote. Level and experience have a single key each, without a mode;
 * ProfileManager applies the levelling rules to them.
 */
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Profile;

/// <summary>Reads and writes a player's statistics for each mode and each gun, and their level.</summary>
public static class PlayerStatsExtensions
{
    /// <summary>The modes that count for the totals.</summary>
    public static readonly string[] StatsGameModes = [ModeNames.DeathMatch, ModeNames.Defuse];

    /// <summary>
    /// Shared by getters and writers; a key built in another way would split one statistic into
    /// two.
    /// </summary>
    public static string GetModeKey(string stat, string mode) => StatKeys.OfMode(stat, mode);

    /// <summary>
    /// The text of the weapon goes into the key, so if that text changes, counts stored under the
    /// old one are no longer found.
    /// </summary>
    public static string GetGunKey(string stat, string mode, WeaponId gun) => StatKeys.OfGun(stat, mode, gun.ToString());

    extension(ZenkPlayerStats stats)
    {
        // With 10 kills in DeathMatch and 5 in Defuse, the empty default returns 15. Kills in a
        // mode outside StatsGameModes show up only when that mode is named.
        public int GetKills(string mode = "") => stats.Get(StatKeys.Kills, mode);

        public int GetDeaths(string mode = "") => stats.Get(StatKeys.Deaths, mode);

        public int GetAssists(string mode = "") => stats.Get(StatKeys.Assists, mode);

        public int GetShots(string mode = "") => stats.Get(StatKeys.Shots, mode);

        public int GetHits(string mode = "") => stats.Get(StatKeys.Hits, mode);

        public int GetHeadshots(string mode = "") => stats.Get(StatKeys.Headshots, mode);

        public int GetGamesPlayed(string mode = "") => stats.Get(StatKeys.GamesPlayed, mode);

        /// <summary>The part of shots that hit, in percent.</summary>
        public float GetAccuracy(string mode = "") => Percent(stats.GetHits(mode), stats.GetShots(mode));

        /// <summary>The part of kills that were headshots, in percent.</summary>
        public float GetHeadshotRate(string mode = "") => Percent(stats.GetHeadshots(mode), stats.GetKills(mode));

        // Deaths count as at least 1, so 5 kills without a death give 5 instead of a division by
        // zero. The cast keeps the fraction: 3 kills and 2 deaths give 1.5.
        public float GetKillDeathRatio(string mode = "") => stats.GetKills(mode) / (float)Math.Max(1, stats.GetDeaths(mode));

        // The mode has no default here, because a write changes exactly one key and doesn't go
        // through Sum.
        public void IncrementKills(string mode) => stats.IncrementStat(GetModeKey(StatKeys.Kills, mode));

        public void IncrementDeaths(string mode) => stats.IncrementStat(GetModeKey(StatKeys.Deaths, mode));

        public void IncrementAssists(string mode) => stats.IncrementStat(GetModeKey(StatKeys.Assists, mode));

        public void IncrementShots(string mode) => stats.IncrementStat(GetModeKey(StatKeys.Shots, mode));

        public void IncrementHits(string mode) => stats.IncrementStat(GetModeKey(StatKeys.Hits, mode));

        public void IncrementHeadshots(string mode) => stats.IncrementStat(GetModeKey(StatKeys.Headshots, mode));

        public void IncrementGamesPlayed(string mode) => stats.IncrementStat(GetModeKey(StatKeys.GamesPlayed, mode));

        public void AddDamage(string mode, int amount) => stats.Add(GetModeKey(StatKeys.Damage, mode), amount);

        public int GetGunKills(WeaponId gun, string mode = "") => stats.GetOfGun(StatKeys.Kills, gun, mode);

        public int GetGunShots(WeaponId gun, string mode = "") => stats.GetOfGun(StatKeys.Shots, gun, mode);

        public int GetGunHits(WeaponId gun, string mode = "") => stats.GetOfGun(StatKeys.Hits, gun, mode);

        public int GetGunHeadshots(WeaponId gun, string mode = "") => stats.GetOfGun(StatKeys.Headshots, gun, mode);

        // Hits and shots are totalled before the division, so modes with more shots weigh more: 10
        // of 20 and 0 of 80 give 10 percent, not 25.
        public float GetGunAccuracy(WeaponId gun, string mode = "") => Percent(stats.GetGunHits(gun, mode), stats.GetGunShots(gun, mode));

        public void IncrementGunKills(string mode, WeaponId gun) => stats.IncrementStat(GetGunKey(StatKeys.Kills, mode, gun));

        public void IncrementGunShots(string mode, WeaponId gun) => stats.IncrementStat(GetGunKey(StatKeys.Shots, mode, gun));

        public void IncrementGunHits(string mode, WeaponId gun) => stats.IncrementStat(GetGunKey(StatKeys.Hits, mode, gun));

        public void IncrementGunHeadshots(string mode, WeaponId gun) => stats.IncrementStat(GetGunKey(StatKeys.Headshots, mode, gun));

        public void AddGunDamage(string mode, WeaponId gun, int amount) => stats.Add(GetGunKey(StatKeys.Damage, mode, gun), amount);

        /// <summary>The experience since the last level.</summary>
        public int GetLevelXp() => stats.GetIntStat(StatKeys.LevelXp);

        // Replaces the value and never raises the level; ProfileManager.AddXp carries surplus
        // experience over into levels.
        public void SetLevelXp(int xp) => stats.SetIntStat(StatKeys.LevelXp, xp);

        /// <summary>The first level is 0.</summary>
        public int GetLevelId() => stats.GetIntStat(StatKeys.LevelId);

        // Leaves the experience as it is, so a full reset must set both, as
        // ProfileManager.UpMedalAsync does.
        public void SetLevelId(int level) => stats.SetIntStat(StatKeys.LevelId, level);

        private int Get(string stat, string mode) => Sum(mode, one => stats.GetIntStat(GetModeKey(stat, one)));

        private int GetOfGun(string stat, WeaponId gun, string mode) => Sum(mode, one => stats.GetIntStat(GetGunKey(stat, one, gun)));

        private void Add(string key, int amount) => stats.SetIntStat(key, stats.GetIntStat(key) + amount);
    }

    /// <param name="mode">Empty for the total of all modes.</param>
    private static int Sum(string mode, Func<string, int> ofMode) => mode == "" ? StatsGameModes.Sum(ofMode) : ofMode(mode);

    /// <summary>
    /// Returns 0 when nothing was counted yet. Without the cast, 1 of 4 would be cut to 0 before
    /// the multiplication instead of giving 25.
    /// </summary>
    private static float Percent(int part, int whole) => whole < 1 ? 0 : part / (float)whole * 100;
}
