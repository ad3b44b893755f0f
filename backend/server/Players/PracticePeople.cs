using Korvanth.Zenk.Server.Tables;

namespace Korvanth.Zenk.Server.Players;

/// <summary>
/// What the bots do while players are online, so that a single player does not find an empty game. They accept friend requests, join parties
/// and accept others in their clans after a moment. They never send messages.
/// </summary>
internal sealed class PracticePeople(Backend backend) : Service(backend)
{
    /// <summary>The time that a bot may need to join a match, in milliseconds.</summary>
    private const long JoinTime = 60 * 1000;
    private const long Hour = 60 * 60 * 1000;

    /// <summary>The delay of their answers, in milliseconds.</summary>
    private const long AnswerDelay = 3000;
    private static readonly TimeSpan _interval = TimeSpan.FromSeconds(1.5);

    private readonly PracticePerson[] _people = PracticePerson.ReadAll();
    private readonly Dictionary<string, OnlineStatus> _status = [];
    private readonly Dictionary<string, long> _calledAt = [];

    private Random Dice => Backend.Options.Dice;

    public void Start()
    {
        var history = new PracticeHistory(Backend, _people);
        if (!Db.Any($"SELECT 1 FROM player WHERE id = {_people[0].Id}"))
            history.Create();
        history.Continue();
        Update();
    }

    public IEnumerable<string> Online => _status.Where(status => status.Value == OnlineStatus.StateOnline).Select(status => status.Key);

    public OnlineStatus GetStatus(string id) => _status.GetValueOrDefault(id, OnlineStatus.StateOffline);

    /// <summary>Adds avatars to bots and clans without one.</summary>
    public void Portray(byte[][] faces, byte[][] signs)
    {
        foreach (var (i, person) in _people.Index())
            Db.Execute(
                $"UPDATE player SET avatar = {Backend.Avatars.Keep(faces[i % faces.Length])} WHERE id = {person.Id} AND avatar = ''"
            );
        foreach (var (i, clan) in Table.Read("clans").Lines.Index())
            Db.Execute(
                $"UPDATE clan SET avatar = {Backend.Avatars.Keep(signs[i % signs.Length])} WHERE id = {ClanIdOf(clan["tag"])} AND avatar = ''"
            );
    }

    public bool WantPictures => Db.Any($"SELECT 1 FROM player WHERE id = {_people[0].Id} AND avatar = ''");

    public PracticeAccount? Call()
    {
        var free = _people
            .Where(person =>
                GetStatus(person.Id) == OnlineStatus.StateOnline && Backend.Lobbies.Find(person.Id) == null && !IsBusy(person.Id)
            )
            .ToArray();
        return free.Length == 0 ? null : Equip(free[Dice.Next(free.Length)].Id);
    }

    /// <summary>Starts clients for the bots of a party.</summary>
    public void Follow(IEnumerable<string> party, string room)
    {
        foreach (var member in party.Where(member => _people.Any(person => person.Id == member) && !IsBusy(member)).ToArray())
            Backend.Options.PracticePlayers?.PersonWanted(room, Equip(member));
    }

    /// <summary>While players are in the menu, one of their friends is in a match that they can join.</summary>
    private void PlayForFriends()
    {
        if (Backend.Options.PracticePlayers is not { } players)
            return;
        var inMenu = Backend.Sessions.All.Select(session => session.PlayerId).Where(id => Backend.Presence.GetRoom(id) == null).ToArray();
        var friends = FriendsOf(inMenu);
        var free = _people.FirstOrDefault(person =>
            friends.Contains(person.Id) && GetStatus(person.Id) == OnlineStatus.StateOnline && Backend.Lobbies.Find(person.Id) == null
        );
        if (free != null && !friends.Any(IsBusy))
            players.MatchWanted(Equip(free.Id));
    }

    private HashSet<string> FriendsOf(IEnumerable<string> players) =>
        [.. Db.All($"SELECT other FROM relation WHERE status = {RelationshipStatus.Friend} AND player IN {players}", row => row.Text(0))];

    private bool IsBusy(string id) =>
        Backend.Presence.GetRoom(id) != null || _calledAt.GetValueOrDefault(id, -JoinTime) > Backend.World.Uptime - JoinTime;

    private PracticeAccount Equip(string id)
    {
        _calledAt[id] = Backend.World.Uptime;
        var player = Backend.Players.Get(id);
        string Attribute(string name) => player.Attributes.Map.TryGetValue(name, out var value) ? value.String : "";
        return new PracticeAccount(
            id,
            player.Uid,
            player.Name,
            Backend.Accounts.CreateTicket(id, Backend.Options.GameVersion ?? "", "", ""),
            Attribute(ClanKeys.Tag),
            Attribute(ClanKeys.Name),
            Db.First($"SELECT picture FROM avatar WHERE id = {player.AvatarId}", row => row.Bytes(0)),
            SettingsService.Regions[0]
        );
    }

    private void Update()
    {
        // Scheduled first, so that it goes on after a failure.
        Backend.After(_interval, Update);
        foreach (var (place, person) in SortByPresence().Index())
            UpdateStatus(person, place);
        AcceptFriends();
        AcceptInvitations();
        AcceptClanRequest();
        PlayForFriends();
    }

    /// <summary>
    /// Returns the bots that are most likely online first. This changes every hour. Friends of players are online more often, so that players do
    /// not only meet strangers.
    /// </summary>
    private PracticePerson[] SortByPresence()
    {
        const uint friendBonus = 10;
        var friends = FriendsOf(Backend.Sessions.All.Select(session => session.PlayerId));
        uint Absence(PracticePerson person) =>
            (uint)HashCode.Combine(person.Level, person.Rating, Now / Hour) % 1000 / (friends.Contains(person.Id) ? friendBonus : 1);
        return [.. _people.OrderBy(Absence)];
    }

    /// <summary>The first bots are always online, and all others as long as they are in a party or a match.</summary>
    private void UpdateStatus(PracticePerson person, int place)
    {
        const int online = 18,
            away = 4;
        var lobby = Backend.Lobbies.Find(person.Id);
        if (lobby != null && !lobby.Everybody.Any(other => Backend.Sessions.Find(other) != null))
        {
            Backend.Lobbies.Leave(person.Id);
            lobby = null;
        }
        var status =
            lobby != null || Backend.Presence.GetRoom(person.Id) != null || place < online ? OnlineStatus.StateOnline
            : place < online + away ? OnlineStatus.StateAway
            : OnlineStatus.StateOffline;
        if (GetStatus(person.Id) == status)
            return;
        _status[person.Id] = status;
        Backend.Players.TellStatus(person.Id);
    }

    private void AcceptFriends()
    {
        var asked = Db.All(
            $"SELECT player, other FROM relation WHERE player IN {_people.Select(person => person.Id)} AND status = {RelationshipStatus.RequestInitiator} AND changed < {Now - AnswerDelay}",
            row => (Person: row.Text(0), Asking: row.Text(1))
        );
        foreach (var (person, asking) in asked)
            Backend.ActAs(person, () => Backend.Friends.AcceptFriendRequest(asking, default));
    }

    private void AcceptInvitations()
    {
        var invited = Backend
            .Lobbies.Invitations.Where(i =>
                i.Invitation.Date < Now - AnswerDelay && _people.Any(person => person.Id == i.Invitation.Invited)
            )
            .ToArray();
        foreach (var (lobby, invitation) in invited)
            Backend.ActAs(
                invitation.Invited,
                () =>
                {
                    if (Backend.Lobbies.Find(invitation.Invited) != null || !TryJoin(lobby.Id, invitation.Type))
                        Backend.Lobbies.RefuseInvitationToLobby(lobby.Id, default);
                }
            );
    }

    /// <summary>Returns false if the party is full by now, for example, or if its owner has blocked the bot.</summary>
    private bool TryJoin(string lobby, LobbyPlayerType place)
    {
        try
        {
            Backend.Lobbies.JoinLobby(lobby, place, default);
            return true;
        }
        catch (RpcException)
        {
            return false;
        }
    }

    // Only one at a time: the next request may be for the last place, or from the same player.
    private void AcceptClanRequest()
    {
        var asked = Db.First(
            $"""
            SELECT r.player, m.player FROM clan_request r JOIN clan c ON c.id = r.clan
            JOIN clan_member m ON m.clan = r.clan AND m.role = {ClanKeys.Leader}
            WHERE r.invitation = 0 AND r.closed = 0 AND r.created < {Now - AnswerDelay}
            AND c.places > (SELECT COUNT(*) FROM clan_member WHERE clan = c.id) AND m.player IN {_people.Select(person => person.Id)}
            """,
            row => new { Player = row.Text(0), Leader = row.Text(1) }
        );
        if (asked != null)
            Backend.ActAs(asked.Leader, () => Backend.Clans.InviteToClan(asked.Player, default));
    }

    public static string IdOf(string name) =>
        "person" + Convert.ToHexStringLower(System.Text.Encoding.UTF8.GetBytes(name)).PadRight(18, '0')[..18];

    public static string ClanIdOf(string tag) => "practiceclan" + tag.ToLowerInvariant();
}
