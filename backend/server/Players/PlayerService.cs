namespace Korvanth.Zenk.Server.Players;

/// <summary>The public data of players, and changes of their own data.</summary>
internal sealed class PlayerService(Backend backend) : Service(backend), IPlayerRemoteService
{
    private const long FirstUid = 100000001;

    /// <summary>The columns of a player. The statement also needs <see cref="WithClan"/> after the table <c>player p</c>.</summary>
    public static readonly Fragment Columns = new(
        "p.id, p.uid, p.name, p.avatar, p.seconds, p.signed_out, p.registered, c.id, c.name, c.tag, c.avatar"
    );
    public static readonly Fragment WithClan = new("LEFT JOIN clan_member m ON m.player = p.id LEFT JOIN clan c ON c.id = m.clan");
    private const int ColumnCount = 11;

    public Player GetCurrentPlayer(CancellationToken ct) => Get(Me);

    public void SetOnlineStatus(CancellationToken ct) => SetStatus(OnlineStatus.StateOnline);

    public void SetAwayStatus(CancellationToken ct) => SetStatus(OnlineStatus.StateAway);

    public void SetPlayerName(string newName, CancellationToken ct) => Rename(Me, TextRules.CleanPlayerName(newName));

    private void Rename(string id, string name)
    {
        Db.Execute($"UPDATE player SET name = {name} WHERE id = {id}");
        To<IFriendsRemoteEventListener>(GetFriends(id)).OnFriendNameChanged(id, name);
        To<IClansRemoteEventListener>(GetClanmates(id)).OnPlayerNameChanged(id, name);
    }

    public string SetPlayerAvatar(byte[] avatar, CancellationToken ct)
    {
        var id = Backend.Avatars.Replace(
            Get(Me).AvatarId,
            avatar,
            picture => Db.Execute($"UPDATE player SET avatar = {picture} WHERE id = {Me}")
        );
        To<IFriendsRemoteEventListener>(GetFriends(Me)).OnFriendAvatarChanged(Me, id);
        To<IClansRemoteEventListener>(GetClanmates(Me)).OnPlayerAvatarChanged(Me, id);
        return id;
    }

    /// <summary>Push notifications are not available on desktop computers.</summary>
    public void SetPlayerFirebaseToken(string token, CancellationToken ct) { }

    public void Create(string id, byte[] publicKey)
    {
        var uid = Math.Max(FirstUid, Db.Long($"SELECT MAX(uid) + 1 FROM player"));
        Db.Execute(
            $"INSERT INTO player VALUES ({id}, {uid}, {FirstName(uid)}, '', 0, {Now}, {Now}, {publicKey}, 0, {Backend.Seasons.Current}, 0)"
        );
        Backend.Belongings.Create(id);
    }

    private static string FirstName(long uid) => "Player" + (uid % 10000).ToString("0000");

    /// <summary>Called when the player has connected. Other outstanding changes follow when the client requests the data.</summary>
    public void Welcome(string id)
    {
        // If the computer's date was ahead when the account was made, the player would wait for that day to get free gold.
        Db.Execute($"UPDATE player SET registered = {Now} WHERE id = {id} AND registered > {Now}");
        // Older versions accepted letters that the game can't show. The others stay, unless only underscores or other signs remain.
        var player = Get(id);
        var readable = string.Concat(player.Name.EnumerateRunes().Where(TextLimits.IsReadable)).Trim();
        if (readable != player.Name)
            Rename(id, readable.Any(char.IsLetterOrDigit) ? readable : FirstName(long.Parse(player.Uid)));
        Backend.Seasons.Advance(id);
        Backend.GameEvents.Welcome(id);
        // After a new connection the client has no party.
        Backend.Lobbies.Leave(id);
        Backend.Readers.Add(id);
        TellStatus(id);
    }

    public Player Get(string id) => Find(id) ?? throw Refused.UnknownPlayer;

    public Player? Find(string id) => Db.First($"SELECT {Columns} FROM player p {WithClan} WHERE p.id = {id}", Read);

    public Player Read(Row row)
    {
        var id = row.Text(0);
        var player = new Player
        {
            Id = id,
            Uid = row.Text(1),
            Name = row.Text(2),
            AvatarId = row.Text(3),
            TimeInGame = row.Int(4) + (int)Backend.Presence.GetSecondsInRoom(id),
            LogoutDate = row.Long(5),
            RegistrationDate = row.Long(6),
            PlayerStatus = GetStatus(id),
            Attributes = new Attributes(),
            TesterRole = Backend.Settings.Testers.Contains(row.Text(1)) ? "tester" : "",
        };
        if (row.Has(7))
            Describe(player.Attributes, row.Text(7), row.Text(8), row.Text(9), row.Text(10));
        return player;
    }

    /// <summary>Returns these players with their relationship to the viewer.</summary>
    public List<PlayerFriend> GetAsSeenBy(string viewer, params IEnumerable<string> ids) =>
        Db.All(
            $"SELECT {Columns}, r.status, r.changed FROM player p {WithClan} LEFT JOIN relation r ON r.player = {viewer} AND r.other = p.id WHERE p.id IN {ids}",
            ReadFriend
        );

    /// <summary>Reads the status and time of a relationship after the player's columns.</summary>
    public PlayerFriend ReadFriend(Row row) =>
        new()
        {
            Player = Read(row),
            RelationshipStatus = (RelationshipStatus)row.Int(ColumnCount),
            LastRelationshipUpdate = row.Long(ColumnCount + 1),
        };

    public PlayerStatus GetStatus(string id) =>
        new()
        {
            PlayerId = id,
            OnlineStatus = Backend.Sessions.Find(id)?.Status ?? Backend.People.GetStatus(id),
            PlayInGame = Backend.Presence.Describe(id),
        };

    public IEnumerable<string> GetFriends(string id) =>
        Db.All($"SELECT other FROM relation WHERE player = {id} AND status = {RelationshipStatus.Friend}", row => row.Text(0));

    /// <summary>The other members of the player's clan.</summary>
    public IEnumerable<string> GetClanmates(string id) =>
        Db.All(
            $"SELECT o.player FROM clan_member m JOIN clan_member o ON o.clan = m.clan WHERE m.player = {id} AND o.player != {id}",
            row => row.Text(0)
        );

    public void TellStatus(string id)
    {
        var status = GetStatus(id);
        To<IFriendsRemoteEventListener>(GetFriends(id)).OnPlayerStatusChanged(id, status);
        To<IClansRemoteEventListener>(GetClanmates(id)).OnOnlineStatusChanged(status);
    }

    /// <summary>Sends changed clan data of a player. A removed attribute is sent as an empty text.</summary>
    public void TellClan(string id)
    {
        var change = new OnPlayerAttributesChanged { PlayerId = id, Attributes = new Attributes() };
        var clan = Db.First(
            $"SELECT c.id, c.name, c.tag, c.avatar FROM clan_member m JOIN clan c ON c.id = m.clan WHERE m.player = {id}",
            row => new[] { row.Text(0), row.Text(1), row.Text(2), row.Text(3) }
        );
        Describe(change.Attributes, clan ?? ["", "", "", ""]);
        To<IFriendsRemoteEventListener>(GetFriends(id)).OnPlayerAttributesChanged(change);
        To<IClansRemoteEventListener>(GetClanmates(id)).OnPlayerAttributesChanged(change);
    }

    private static void Describe(Attributes attributes, params string[] clan)
    {
        string[] names = [ClanKeys.Id, ClanKeys.Name, ClanKeys.Tag, ClanKeys.AvatarId];
        for (var i = 0; i < names.Length; i++)
            attributes.Map[names[i]] = new Protobuf.Attribute { Type = PropertyType.String, String = clan[i] };
    }

    private void SetStatus(OnlineStatus status)
    {
        Backend.Sessions.Find(Me)!.Status = status;
        TellStatus(Me);
    }
}
