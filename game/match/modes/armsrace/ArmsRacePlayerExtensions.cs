namespace Korvanth.Vashmere.Match.ArmsRace;

/// <summary>
/// Each player's level. Every client keeps the levels itself and changes them in the order of the room's messages, so they are never sent.
/// </summary>
public static class ArmsRacePlayerExtensions
{
    // Other modes show their points in the same place.
    private const string Level = MatchKeys.Score;
    private const string WeaponKills = MatchKeys.WeaponKills;
    private const string LevelChangeTime = MatchKeys.LevelChangeTime;

    extension(PhotonPlayer player)
    {
        /// <summary>0 for the first weapon. The number of weapons once the player has finished.</summary>
        public int GetLevel() => player.GetProperty(Level, 0);

        /// <summary>Notifies listeners on this client, like a change from the room.</summary>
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

        /// <returns>Returns the new number.</returns>
        public int AddWeaponKill()
        {
            player.SetWeaponKills(player.GetWeaponKills() + 1);
            return player.GetWeaponKills();
        }

        /// <summary>Seconds on the room's clock. 0 if the level has not changed yet.</summary>
        public double GetLevelChangeTime() => player.GetProperty(LevelChangeTime, 0.0);

        public void SetLevelChangeTime(double time) => player.CustomProperties[LevelChangeTime] = time;

        public void ApplyLevelUp(double time, int level)
        {
            player.SetWeaponKills(0);
            player.SetLevelChangeTime(time);
            player.SetLevelLocally(level);
        }

        /// <summary>The level cannot fall below 0.</summary>
        public void ApplyLevelDown(double time, int level) => player.ApplyLevelUp(time, Math.Max(level, 0));
    }

    /// <summary>Sorted from best to worst.</summary>
    public static PhotonPlayer[] OrderByLevel(this IEnumerable<PhotonPlayer> players) =>
        [.. players.OrderByDescending(player => player, new ArmsRacePlayerComparer())];
}
