namespace Korvanth.Vashmere.Match;

/// <summary>
/// A player's health, armour and protection. Every client stores them itself and changes them by the match's remote calls. Only <see
/// cref="ClearAll"/> sends anything. Money and score are in <see cref="PlayerPropertyExtensions"/>, which sends all changes.
/// </summary>
public static class PlayerPropertiesExtensions
{
    private const string Health = MatchKeys.Health;
    private const string Armor = MatchKeys.Armor;
    private const string IsDeath = MatchKeys.IsDeath;
    private const string SpawnTime = MatchKeys.SpawnTime;
    private const string DeathTime = MatchKeys.DeathTime;
    private const string Helmet = MatchKeys.Helmet;
    private const string Untouchable = MatchKeys.Untouchable;
    private const string UntouchableDuration = MatchKeys.UntouchableDuration;

    private const int MaxArmor = 100;

    private static readonly Log _log = Log.GetLogger(nameof(PlayerPropertiesExtensions));

    extension(PhotonPlayer player)
    {
        /// <summary>
        /// Reads a property. Returns the default if it is missing or has the wrong type, because other clients can write anything.
        /// </summary>
        public T GetProperty<T>(string key, T orElse) =>
            player.CustomProperties.TryGetValue(key, out var value) && value is T typed ? typed : orElse;

        public int GetHealth() => player.GetProperty(Health, 0);

        public bool IsDead() => player.GetHealth() < 1;

        /// <summary>On this client only. Raises its events for changed health, death and respawn.</summary>
        public void SetHealth(int health)
        {
            var (wasDead, before) = (player.IsDead(), player.GetHealth());
            player.CustomProperties[Health] = health;
            if (health != before)
                Notify(player, Health, health);
            if (player.IsDead() != wasDead)
                Notify(player, IsDeath, !wasDead);
        }

        public int GetArmor() => player.GetProperty(Armor, 0);

        /// <summary>On this client only.</summary>
        public void SetArmor(int armor)
        {
            if (armor > MaxArmor)
                _log.Warning("Armor can't be more than 100");
            player.CustomProperties[Armor] = Math.Clamp(armor, 0, MaxArmor);
        }

        public bool HasHelmet() => player.GetProperty(Helmet, false);

        /// <summary>On this client only.</summary>
        public void SetHelmet(bool has) => player.CustomProperties[Helmet] = has;

        /// <summary>In seconds, by the room's clock.</summary>
        public double GetSpawnTime() => player.GetProperty(SpawnTime, 0.0);

        /// <summary>On this client only.</summary>
        public void SetSpawnTime(double time) => player.CustomProperties[SpawnTime] = time;

        public double GetDeathTime() => player.GetProperty(DeathTime, 0.0);

        /// <summary>On this client only.</summary>
        public void SetDeathTime(double time) => player.CustomProperties[DeathTime] = time;

        /// <summary>On this client only. Says whether the player was protected at the last spawn; that may have ended since.</summary>
        public void SetUntouchable(bool isUntouchable) => player.CustomProperties[Untouchable] = isUntouchable;

        public double GetUntouchableDuration() => player.GetProperty(UntouchableDuration, 0.0);

        /// <summary>On this client only.</summary>
        public void SetUntouchableDuration(double seconds) => player.CustomProperties[UntouchableDuration] = seconds;

        /// <param name="time">The room's current time.</param>
        public bool IsUntouchable(double time) =>
            player.GetProperty(Untouchable, false) && time - player.GetSpawnTime() < player.GetUntouchableDuration();

        /// <summary>Resets the player's properties on all clients.</summary>
        public void ClearAll()
        {
            var changes = new Hashtable();
            foreach (var key in player.CustomProperties.Keys)
                changes[key] = null;
            player.SetCustomProperties(changes);
        }
    }

    private static void Notify(PhotonPlayer player, string key, object value) =>
        PhotonNetworkExtension.SendMonoMessageFast(
            PhotonNetworkingMessage.OnPhotonPlayerPropertiesChanged,
            [player, new Hashtable { [key] = value }]
        );
}
