namespace Korvanth.Vashmere.Match.ArmsRace;

/// <summary>
/// The players' levels. Each client stores them and updates them by the room's calls, which arrive in the same order everywhere;
/// the levels themselves are not sent.
/// </summary>
public static class ArmsRacePlayerExtensions
{
    // The level is shown where other modes show the score.
    private const string Level = MatchKeys.Score;
    private const string WeaponKills = MatchKeys.WeaponKills;
    private const string LevelChangeTime = MatchKeys.LevelChangeTime;

    extension(PhotonPlayer player)
    {
        /// <summary>0 for the first weapon. The number of weapons once the player has finished.</summary>
        public int GetLevel() => player.GetProperty(Level, 0);

        /// <summary>Changes the level on this client and raises the same event as a change from the room.</summary>
        public void SetLevelLocally(int level)
        {
            player.CustomProperties[Level] = level;
            PhotonNetworkExtension.SendMonoMessageFast(
                PhotonNetworkingMessage.OnPhotonPlayerPropertiesChanged,
                [player, new Hashtable { [Level] = level }]
            );
        }

        /// <summary>Kills with the weapon of the current level. Other players always see 0.</summary>
        public int GetWeaponKills() => player.GetProperty(WeaponKills, 0);

        public void SetWeaponKills(int kills) => player.CustomProperties[WeaponKills] = kills;

        /// <returns>The new number of kills.</returns>
        public int AddWeaponKill()
        {
            player.SetWeaponKills(player.GetWeaponKills() + 1);
            return player.GetWeaponKills();
        }

        /// <summary>When the level last changed, by the room's clock. 0 if it has not changed yet.</summary>
        public double GetLevelChangeTime() => player.GetProperty(LevelChangeTime, 0.0);

        public void SetLevelChangeTime(double time) => player.CustomProperties[LevelChangeTime] = time;

        public void ApplyLevelUp(double time, int level)
        {
            player.SetWeaponKills(0);
            player.SetLevelChangeTime(time);
            player.SetLevelLocally(level);
        }

        /// <summary>Lowers the level, but not below the first one.</summary>
        public void ApplyLevelDown(double time, int level) => player.ApplyLevelUp(time, Math.Max(level, 0));
    }

    /// <summary>Sorts the players by level, the best first.</summary>
    public static PhotonPlayer[] OrderByLevel(this IEnumerable<PhotonPlayer> players) =>
        [.. players.OrderByDescending(player => player, new ArmsRacePlayerComparer())];
}
