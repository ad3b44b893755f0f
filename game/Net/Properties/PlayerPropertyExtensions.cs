namespace Korvanth.Vashmere.Match;

/// <summary>
/// Properties of a player that are sent to all clients: team, money, counters, badge and clan. Only one client may change a counter,
/// because it adds to its own copy. Health and armour are in <see cref="PlayerPropertiesExtensions"/>, which sends nothing.
/// </summary>
public static class PlayerPropertyExtensions
{
    private const string Money = MatchKeys.Money;
    private const string PaidRounds = "paid_rounds";
    private const string RoundKills = "round_kills";
    private const string RoundAssists = "round_assists";
    public const string AvatarKey = "avatar";
    private const string BadgeId = "badgeId";
    private const string Uid = "uid";
    private const string Bot = "bot";
    private const string FromLobby = "from_lobby";
    private const string RestoreRequest = "restore_request";

    /// <summary>The hits log. It is never sent to other clients.</summary>
    internal const string HitsLogs = MatchKeys.HitsLogs;

    private const float PingSeconds = 5;

    extension(PhotonPlayer player)
    {
        public Team GetTeam() => (Team)player.GetProperty<byte>(MatchKeys.Team, 0);

        /// <summary>Sent to all clients, unless the player is already in this team.</summary>
        public void SetTeam(Team team)
        {
            if (player.GetTeam() != team)
                player.Set(MatchKeys.Team, team);
        }

        public MatchTeam GetMatchTeam() => (MatchTeam)player.GetProperty(MatchKeys.MatchTeam, (byte)Match.MatchTeam.None);

        /// <summary>The player's ping in milliseconds.</summary>
        public int GetPing() => player.GetProperty(MatchKeys.Ping, 0);

        /// <summary>Whether the player can see the level of the match.</summary>
        public bool HasLoaded() => player.GetProperty(MatchKeys.HasLoaded, false);

        /// <summary>Sent to all clients.</summary>
        public void SetHasLoaded(bool hasLoaded) => player.Set(MatchKeys.HasLoaded, hasLoaded);

        public int GetMoney() => player.GetProperty(Money, 0);

        /// <summary>Sent to all clients.</summary>
        public void SetMoney(int money) => player.Set(Money, money);

        /// <summary>Sent to all clients. Has no upper limit: modes with money use DefuseController.AddMoney, which has one.</summary>
        public void AddMoney(int delta) => player.Add(Money, delta);

        /// <summary>How many of the match's round results are in the player's money.</summary>
        public int GetPaidRounds() => player.GetProperty(PaidRounds, 0);

        /// <summary>Sent to all clients.</summary>
        public void SetPaidRounds(int count) => player.Set(PaidRounds, count);

        public int GetScore() => player.GetProperty(MatchKeys.Score, 0);

        /// <summary>Sent to all clients.</summary>
        public void AddScore(int delta) => player.Add(MatchKeys.Score, delta);

        /// <summary>Sent to all clients.</summary>
        public void ResetScore() => player.Set(MatchKeys.Score, 0);

        public int GetKills() => player.GetProperty(MatchKeys.Kills, 0);

        /// <summary>Sent to all clients.</summary>
        public void AddKill() => player.Add(MatchKeys.Kills, 1);

        /// <summary>Sent to all clients.</summary>
        public void ResetKills() => player.Set(MatchKeys.Kills, 0);

        public int GetRoundKills() => player.GetProperty(RoundKills, 0);

        /// <summary>Sent to all clients.</summary>
        public void AddRoundKill() => player.Add(RoundKills, 1);

        /// <summary>Sent to all clients.</summary>
        public void ResetRoundKills() => player.Set(RoundKills, 0);

        public int GetAssists() => player.GetProperty(MatchKeys.Assists, 0);

        /// <summary>Sent to all clients.</summary>
        public void AddAssist() => player.Add(MatchKeys.Assists, 1);

        /// <summary>Sent to all clients.</summary>
        public void ResetAssists() => player.Set(MatchKeys.Assists, 0);

        public int GetRoundAssists() => player.GetProperty(RoundAssists, 0);

        /// <summary>Sent to all clients.</summary>
        public void AddRoundAssist() => player.Add(RoundAssists, 1);

        /// <summary>Sent to all clients.</summary>
        public void ResetRoundAssists() => player.Set(RoundAssists, 0);

        public int GetDeaths() => player.GetProperty(MatchKeys.Deaths, 0);

        /// <summary>Sent to all clients.</summary>
        public void AddDeath() => player.Add(MatchKeys.Deaths, 1);

        /// <summary>Sent to all clients.</summary>
        public void ResetDeaths() => player.Set(MatchKeys.Deaths, 0);

        public int GetMvp() => player.GetProperty(MatchKeys.Mvp, 0);

        /// <summary>Sent to all clients.</summary>
        public void AddMvp() => player.Add(MatchKeys.Mvp, 1);

        /// <summary>The avatar as an image file.</summary>
        public byte[]? GetAvatar() => player.GetProperty<byte[]?>(AvatarKey, null);

        /// <summary>Sent to all clients.</summary>
        public void SetAvatar(byte[] avatar) => player.Set(AvatarKey, avatar);

        /// <summary>The player's badge, or 0 if they have none.</summary>
        public int GetBadgeId() => player.GetProperty(BadgeId, 0);

        public bool HasBadge() => player.GetBadgeId() != 0;

        /// <summary>Sent to all clients.</summary>
        public void SetBadgeId(int badgeId) => player.Set(BadgeId, badgeId);

        public string GetUid() => player.GetProperty(Uid, "");

        /// <summary>Sent to all clients.</summary>
        public void SetUid(string uid) => player.Set(Uid, uid);

        public string? GetClanTag() => player.GetProperty<string?>(MatchKeys.ClanTag, null);

        /// <summary>Sent to all clients.</summary>
        public void SetClanTag(string? clanTag) => player.Set(MatchKeys.ClanTag, clanTag);

        public string? GetClanName() => player.GetProperty<string?>(MatchKeys.ClanName, null);

        /// <summary>Sent to all clients.</summary>
        public void SetClanName(string? clanName) => player.Set(MatchKeys.ClanName, clanName);

        public bool IsBot() => player.GetProperty(Bot, false);

        /// <summary>Sent to all clients.</summary>
        public void SetBot(bool isBot) => player.Set(Bot, isBot);

        /// <summary>Sent to all clients.</summary>
        public void SetFromLobby(bool isFromLobby) => player.Set(FromLobby, isFromLobby);

        public string? GetLobbyId() => player.GetProperty<string?>(MatchKeys.LobbyId, null);

        public RestoreRequestState GetRestoreRequest() => (RestoreRequestState)player.GetProperty<byte>(RestoreRequest, 0);

        /// <summary>Sent to all clients.</summary>
        public void SetRestoreRequest(RestoreRequestState state) => player.Set(RestoreRequest, state);

        /// <summary>The player's new rating, or null if the server has not rated the match yet.</summary>
        public T? GetRankAssignmentResult<T>()
            where T : RankAssigmentResult =>
            player.GetProperty<string?>(MatchKeys.RankResult, null) is { } text ? Json.Read<T>(text) : null;

        /// <summary>The rank before the match, or -1 if there is none.</summary>
        public int GetRankOld() => player.GetRankAssignmentResult<RankAssigmentResult>()?.RankOld ?? -1;

        /// <summary>The damage the player has taken since their last spawn, by attacker. Each client keeps its own log.</summary>
        public Hashtable GetHitsLog()
        {
            if (player.CustomProperties[HitsLogs] is not Hashtable log)
                player.CustomProperties[HitsLogs] = log = [];
            return log;
        }

        public void AddHitDamage(PhotonPlayer shooter, int damage) =>
            player.GetHitsLog()[shooter.actorID] = player.GetHitDamage(shooter) + damage;

        public int GetHitDamage(PhotonPlayer shooter) => player.GetHitsLog()[shooter.actorID] as int? ?? 0;

        public void ClearHitsLog() => player.GetHitsLog().Clear();

        /// <summary>
        /// The player who gets the assist: of those who did enough damage, the one who did least. Null if there is none or they have left.
        /// Nobody helps to kill themselves, for example with their own grenade.
        /// </summary>
        public PhotonPlayer? GetAssistsPlayer(PhotonPlayer killer, int minDamage)
        {
            var helpers = player
                .GetHitsLog()
                .Where(hit => (int)hit.Key != killer.actorID && (int)hit.Key != player.actorID && (int)hit.Value! >= minDamage)
                .ToArray();
            return helpers.Length == 0 ? null : PhotonPlayer.Find((int)helpers.MinBy(hit => (int)hit.Value!).Key);
        }

        private void Set(string key, object? value) => player.SetCustomProperties(new() { [key] = value });

        private void Add(string key, int delta) => player.Set(key, player.GetProperty(key, 0) + delta);
    }

    extension(PhotonPlayer[] players)
    {
        public PhotonPlayer[] GetByTeam(Team team, bool excludeLocal = false) => [.. players.GetByTeamEnumerable(team, excludeLocal)];

        public IEnumerable<PhotonPlayer> GetByTeamEnumerable(Team team, bool excludeLocal = false) =>
            players.Where(player => player.GetTeam() == team && !(excludeLocal && player == PhotonNetwork.player));

        /// <summary>Also true for a team without players.</summary>
        public bool IsAllDead(Team team) => players.GetByTeamEnumerable(team).All(player => player.IsDead());

        /// <summary>Also true for a team without players.</summary>
        public bool IsAllInactive(Team team) => players.GetByTeamEnumerable(team).All(player => player.IsInactive);

        public int GetCtPlayersCount() => players.GetByTeamEnumerable(Team.Ct).Count();

        public int GetTrPlayersCount() => players.GetByTeamEnumerable(Team.Tr).Count();

        /// <summary>Sorts the players by score, the best first.</summary>
        public PhotonPlayer[] OrderByScore() => [.. players.OrderByDescending(player => player, new PlayerScoreComparer())];
    }

    /// <summary>Publishes the local player's ping at regular intervals.</summary>
    public static IEnumerator UpdatePing()
    {
        while (true)
        {
            if (!PhotonNetwork.connectedAndReady)
                yield return new WaitSeconds(PingSeconds);
            PhotonNetwork.player.Set(MatchKeys.Ping, PhotonNetwork.GetPing());
            yield return new WaitSeconds(PingSeconds);
        }
    }
}
