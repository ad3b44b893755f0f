namespace Korvanth.Vashmere.Match.ArmsRace;

/// <summary>
/// How far each player has climbed. Every client keeps it for itself and changes it when the room's calls say so, in their one order;
/// nothing of it is sent.
/// </summary>
public static class ArmsRacePlayerExtensions
{
    // What other modes show as points is the rung here.
    private const string Level = MatchKeys.Score;
    private const string WeaponKills = MatchKeys.WeaponKills;
    private const string LevelChangeTime = MatchKeys.LevelChangeTime;

    extension(PhotonPlayer player)
    {
        /// <summary>0 for the first weapon. The number of weapons once the player has finished.</summary>
        public int GetLevel() => player.GetProperty(Level, 0);

        /// <summary>Tells the listeners on this client, as if the change had come from the room.</summary>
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

        /// <returns>How many there are now.</returns>
        public int AddWeaponKill()
        {
            player.SetWeaponKills(player.GetWeaponKills() + 1);
            return player.GetWeaponKills();
        }

        /// <summary>Seconds of the room's clock. 0 if the level has not changed yet.</summary>
        public double GetLevelChangeTime() => player.GetProperty(LevelChangeTime, 0.0);

        public void SetLevelChangeTime(double time) => player.CustomProperties[LevelChangeTime] = time;

        public void ApplyLevelUp(double time, int level)
        {
            player.SetWeaponKills(0);
            player.SetLevelChangeTime(time);
            player.SetLevelLocally(level);
        }

        /// <summary>Nobody falls off the ladder.</summary>
        public void ApplyLevelDown(double time, int level) => player.ApplyLevelUp(time, Math.Max(level, 0));
    }

    /// <summary>The best first.</summary>
    public static PhotonPlayer[] OrderByLevel(this IEnumerable<PhotonPlayer> players) =>
        [.. players.OrderByDescending(player => player, new ArmsRacePlayerComparer())];
}
