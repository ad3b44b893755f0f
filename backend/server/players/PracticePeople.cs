/*
 * Keeps a set of server-driven players alive beside the real ones. Start writes their accounts,
 * clans and past matches into the database once, then begins Live, which runs a round and asks for
 * the next one after a short pause. A round first decides who is online, then answers friend
 * requests, lobby invitations and clan requests in the name of the person concerned, and last
 * sends somebody into a match. Call, Follow and PlayForFriends hand out people as accounts for
 * practice clients, and Equip notes the time in _calledAt so that IsBusy keeps the same person
 * from being sent twice. Status and call times live only in memory.
 */
using Korvanth.Zenk.Server.Clans;
using Korvanth.Zenk.Server.Inventory;
using Korvanth.Zenk.Server.Stats;
using Korvanth.Zenk.Server.Tables;
using MatchRecordKeys = Korvanth.Rooms.Match.MatchRecordKeys;
using MatchType = Korvanth.Zenk.Protobuf.MatchType;

namespace Korvanth.Zenk.Server.Players;

/// <summary>
/// Bots with a history and their own clans, so that a single player does not find an empty game. They accept friend requests,
/// join parties and accept others in their clans after a moment. They never send messages.
/// </summary>
internal sealed class PracticePeople(Backend backend) : Service(backend)
{
    private const int Matches = 96;
    private const int Battles = 18;
    private const int TeamSize = 5;
    /// <summary>
    /// How long a called person counts as busy while their client is still on its way into a room.
    /// </summary>
    private const long WayIntoRoom = 60 * 1000;
    private const long Hour = 60 * 60 * 1000;

    /// <summary>The delay of their answers.</summary>
    private const long Hesitation = 3000;
    /// <summary>
    /// The pause between two rounds of Live. With the hesitation of 3 seconds, an answer comes
    /// roughly 3 to 4.5 seconds after the request.
    /// </summary>
    private static readonly TimeSpan _glance = TimeSpan.FromSeconds(1.5);

    private static readonly string[] _levels = ["Saltgate", "Candlemere", "LanternHall", "VesperHill"];
    private static readonly string[] _guns = ["akr", "m4", "awm", "deagle", "p90", "usp"];
    /// <summary>
    /// Upper bounds of the ranks by rating, in ascending order. The index of a bound is the number
    /// of the rank.
    /// </summary>
    private static readonly int[] _ranks = [.. Table.Read("ranks").Lines.Select(rank => rank.Int("below"))];

    /// <summary>
    /// Keeps the order of the table, which matters: the first person stands for all in Start and
    /// WantPictures, and a clan sends its first members into battles.
    /// </summary>
    private readonly Person[] _people =
    [
        .. Table
            .Read("people")
            .Lines.Select(line => new Person(IdOf(line["name"]), line["name"], line["clan"], line.Int("level"), line.Int("rating"))),
    ];
    /// <summary>
    /// Holds only people whose status has changed at least once. Whoever is missing is offline.
    /// </summary>
    private readonly Dictionary<string, OnlineStatus> _status = [];
    /// <summary>
    /// The world's uptime, not the date, at which Equip last handed out each person.
    /// </summary>
    private readonly Dictionary<string, long> _calledAt = [];

    private Random Dice => Backend.Options.Dice;

    private sealed record Person(string Id, string Name, string Clan, int Level, int Rating)
    {
        /// <summary>
        /// Takes the first bound above the rating, and the last rank if no bound is. With bounds of
        /// 1000, 1100 and 1200, a rating of 1100 gives rank 2, because a bound itself no longer
        /// belongs to the rank below it.
        /// </summary>
        public int Rank => Array.FindIndex(_ranks, bound => bound > Rating) is var rank and >= 0 ? rank : _ranks.Length - 1;
    }

    public void Start()
    {
        // The first person's row shows that the history exists. Without this check each start
        // would try to create the same ids again.
        if (!Db.Any($"SELECT 1 FROM player WHERE id = {_people[0].Id}"))
            Settle();
        Live();
    }

    public OnlineStatus GetStatus(string id) => _status.GetValueOrDefault(id, OnlineStatus.StateOffline);

    /// <summary>Adds avatars to bots and clans without one.</summary>
    public void Portray(byte[][] faces, byte[][] signs)
    {
        // The remainder hands the pictures out in turn, so fewer pictures than people are enough,
        // but an empty array would divide by zero. The condition on the avatar keeps pictures that
        // are already set.
        foreach (var (i, person) in _people.Index())
            Db.Execute(
                $"UPDATE player SET avatar = {Backend.Avatars.Keep(faces[i % faces.Length])} WHERE id = {person.Id} AND avatar = ''"
            );
        foreach (var (i, clan) in Table.Read("clans").Lines.Index())
            Db.Execute(
                $"UPDATE clan SET avatar = {Backend.Avatars.Keep(signs[i % signs.Length])} WHERE id = {ClanIdOf(clan["tag"])} AND avatar = ''"
            );
    }

    /// <summary>
    /// Is also false as long as the first person has no row, so it only says something after Start.
    /// </summary>
    public bool WantPictures => Db.Any($"SELECT 1 FROM player WHERE id = {_people[0].Id} AND avatar = ''");

    /// <summary>
    /// Picks a random person who is online, in no lobby and not busy, and marks them as called
    /// through Equip. Returns null if nobody is free, so callers must expect that.
    /// </summary>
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
        // The array fixes the choice before Equip changes who is busy. Members who are real
        // players are passed over.
        foreach (var member in party.Where(member => _people.Any(person => person.Id == member) && !IsBusy(member)).ToArray())
            Backend.Options.PracticePlayers?.PersonWanted(room, Equip(member));
    }

    /// <summary>While players are in the menu, one of their friends is in a match that they can join.</summary>
    private void PlayForFriends()
    {
        if (Backend.Options.PracticePlayers is not { } players)
            return;
        // Presence in a room is the only test, so a player who waits in a lobby counts as being in
        // the menu too.
        var inMenu = Backend.Sessions.All.Select(session => session.PlayerId).Where(id => Backend.Presence.GetRoom(id) == null).ToArray();
        var friends = FriendsOf(inMenu);
        var free = _people.FirstOrDefault(person =>
            friends.Contains(person.Id) && GetStatus(person.Id) == OnlineStatus.StateOnline && Backend.Lobbies.Find(person.Id) == null
        );
        // One busy friend is enough for all players in the menu, and a real player in a room
        // counts as well. Because a called friend is busy at once, the following rounds do not
        // start another match while the first client is still connecting.
        if (free != null && !friends.Any(IsBusy))
            players.MatchWanted(Equip(free.Id));
    }

    private HashSet<string> FriendsOf(IEnumerable<string> players) =>
        [.. Db.All($"SELECT other FROM relation WHERE status = {RelationshipStatus.Friend} AND player IN {players}", row => row.Text(0))];

    /// <summary>
    /// Somebody called at 10,000 is busy until just before 70,000, even without a room. The default
    /// for people never called makes the comparison false from uptime 0 on. A default of 0 would
    /// make everybody busy for the first minute.
    /// </summary>
    private bool IsBusy(string id) =>
        Backend.Presence.GetRoom(id) != null || _calledAt.GetValueOrDefault(id, -WayIntoRoom) > Backend.World.Uptime - WayIntoRoom;

    /// <summary>
    /// Collects what a client needs to sign in as this person, including a new ticket. Call it only
    /// for somebody who is really sent out, since it also starts their busy time.
    /// </summary>
    private PracticeAccount Equip(string id)
    {
        _calledAt[id] = Backend.World.Uptime;
        var player = Backend.Players.Get(id);
        // A person without a clan has no such attributes and gets empty texts.
        string Attribute(string name) => player.Attributes.Map.TryGetValue(name, out var value) ? value.String : "";
        return new PracticeAccount(
            id,
            player.Uid,
            player.Name,
            Backend.Accounts.CreateTicket(id, "", "", ""),
            Attribute("CLAN_TAG"),
            Attribute("CLAN_NAME"),
            Db.First($"SELECT picture FROM avatar WHERE id = {player.AvatarId}", row => row.Bytes(0)),
            SettingsService.Regions[0]
        );
    }

    /// <summary>
    /// People come first, because founding a clan logs each member's joining in that member's name.
    /// </summary>
    private void Settle()
    {
        foreach (var person in _people)
            Create(person);
        foreach (var clan in Table.Read("clans").Lines)
            Found(clan);
        for (var i = 0; i < Matches; i++)
            Backend.Matches.Add(Remember(i));
        for (var i = 0; i < Battles; i++)
            Backend.Matches.Add(RememberBattle(i));
    }

    private void Create(Person person)
    {
        Backend.Players.Create(person.Id, []);
        // All numbers grow from the level so that they fit together. Level 20 gives 186 games,
        // 111,600 seconds of play at ten minutes each, and a registration 60 days ago.
        var games = 6 + person.Level * 9;
        Db.Execute(
            $"UPDATE player SET name = {person.Name}, seconds = {games * 600}, registered = {Now - person.Level * 72 * Hour} WHERE id = {person.Id}"
        );
        Set("level_id", person.Level);
        Set("level_xp", Dice.Next(3000));
        // A rating of 1100 means a skill of 1.0, which gives as many kills as deaths.
        var skill = person.Rating / 1100.0;
        // The shares add up to 1. The ranked share must stay equal to the quarter used for the
        // ranked counters below, or the two counts of ranked games would differ.
        foreach (var (mode, share) in (ReadOnlySpan<(string, double)>)[("defuse", 0.4), ("deathmatch", 0.35), ("rankeddefuse", 0.25)])
            Play(mode, (int)(games * share), skill);

        var ranked = games / 4;
        // Ten matches are reached from level 4 on: 42 games give 10, while level 3 has 33 games
        // and gives 8. Below that the rank is not written and keeps its initial value.
        var isCalibrated = ranked >= 10;
        Set("ranked_calibration_match_count", Math.Min(10, ranked));
        Set("ranked_played_matches", ranked);
        // Half the skill is the share of wins, held between 30 and 70 percent. A skill of 1.2 wins
        // 60 percent, so 27 of 46 matches.
        Set("ranked_won_match_count", (int)(ranked * Math.Clamp(skill * 0.5, 0.3, 0.7)));
        Set("ranked_current_mmr", person.Rating);
        if (isCalibrated)
        {
            Set("ranked_rank", person.Rank);
            // The best rank is the present one or the one above it, never beyond the last.
            Set("ranked_best_rank", Math.Min(_ranks.Length - 1, person.Rank + Dice.Next(2)));
        }
        // Shuffling and then taking from the front gives different badges without repetition.
        // Level 30 gets two, and anybody below level 12 none.
        foreach (
            var badge in Backend
                .Catalogue.All.Where(item => item.Kind == "Badge")
                .OrderBy(_ => Dice.Next())
                .Take(person.Level / 12)
                .ToArray()
        )
            Backend.Belongings.Give(person.Id, badge.Id);

        void Set(string name, int value) => Backend.Stats.Set(person.Id, name, value);

        void Play(string mode, int matches, double skilled)
        {
            // Kills divided by deaths gives the skill. With 74 matches and a skill of 1.2 there
            // are 1154 kills, 962 deaths and 21,926 shots, a fifth of which hit.
            var kills = (int)(matches * 13 * skilled);
            var shots = kills * 19;
            Set($"{mode}_games_played", matches);
            Set($"{mode}_kills", kills);
            Set($"{mode}_deaths", matches * 13);
            Set($"{mode}_assists", matches * 3);
            Set($"{mode}_shots", shots);
            Set($"{mode}_hits", shots / 5);
            Set($"{mode}_headshots", (int)(kills * 0.3 * skilled));
            Set($"{mode}_damage", kills * 104);
            // Every player has other favourite weapons.
            foreach (var (place, gun) in _guns.OrderBy(_ => Dice.Next()).Index())
            {
                // Each place gets half of the one before: 1/2, 1/4 and so on down to 1/64 for the
                // sixth gun. The sum stays below 1, so the guns together never exceed the totals
                // of the mode.
                var part = 1.0 / (2 << place);
                Set($"gun_{mode}_{gun}_kills", (int)(kills * part));
                Set($"gun_{mode}_{gun}_shots", (int)(shots * part));
                Set($"gun_{mode}_{gun}_hits", (int)(shots * part / 5));
                Set($"gun_{mode}_{gun}_headshots", (int)(kills * part * 0.3));
            }
        }
    }

    private void Found(Table.Line clan)
    {
        var (id, tag) = (ClanIdOf(clan["tag"]), clan["tag"]);
        // The highest level leads the clan. At least one person must carry the tag exactly as
        // written in the table, because the founding date and the average rating need a member.
        var members = _people.Where(person => person.Clan == tag).OrderByDescending(person => person.Level).ToArray();
        var type = Enum.Parse<ClanType>(clan["type"]);
        // Founding lies 48 hours per level of the leader back and joining 40 hours per level of
        // the member, while registration lies 72 hours per level back. So nobody joins before the
        // clan exists or before having an account.
        Db.Execute(
            $"INSERT INTO clan VALUES ({id}, {clan["name"]}, {tag}, {type}, '', {Now - members[0].Level * 48 * Hour}, 20, {clan["description"]}, {Backend.Seasons.Current}, 0)"
        );
        foreach (var (place, member) in members.Index())
        {
            int role =
                place == 0 ? Roles.Leader
                : place == 1 ? 10
                : place < 4 ? 100
                : Roles.Member;
            Db.Execute($"INSERT INTO clan_member VALUES ({member.Id}, {id}, {role}, {Now - member.Level * 40 * Hour}, 0, 0)");
            Backend.ActAs(member.Id, () => Backend.ClanMessages.Log(id, ClanNews.Joined, new ClanLogMessage { PrimaryMember = member.Id }));
        }
        var rating = (int)members.Average(member => member.Rating);
        // Matches and wins grow with the size of the clan, and wins stay below matches: eight
        // members give 52 played and 24 won.
        var own = new Dictionary<string, int>
        {
            ["clan_ranked_current_mmr"] = rating,
            ["clan_ranked_rank"] = Array.FindIndex(_ranks, bound => bound > rating),
            ["clan_ranked_played_matches"] = 20 + members.Length * 4,
            ["clan_ranked_won_match_count"] = 8 + members.Length * 2,
            ["clan_ranked_calibration_match_count"] = 10,
        };
        Backend.ClanStats.Store(id, own, new Dictionary<string, IReadOnlyDictionary<string, int>>());
    }

    private FinishedMatch Remember(int number)
    {
        var players = _people.OrderBy(_ => Dice.Next()).Take(2 * TeamSize).ToArray();
        // Numbers 0, 3, 6 and so on are ranked. Only these change ratings.
        var isRanked = number % 3 == 0;
        var match = Begin($"practice{number:000}", isRanked ? "RankedDefuse" : "Defuse", out var winner);
        foreach (var (place, player) in players.Index())
        {
            // Alternating places split ten shuffled people into two teams of five.
            var team = 1 + place % 2;
            match.Players.Add(Describe(player, team, isRanked ? (team == winner ? 1 : -1) * Dice.Next(12, 30) : 0, isRanked));
        }
        return match;
    }

    private FinishedMatch RememberBattle(int number)
    {
        // Shuffling the table and taking two ensures that a clan never meets itself.
        var clans = Table.Read("clans").Lines.OrderBy(_ => Dice.Next()).Take(2).ToArray();
        var match = Begin($"practicebattle{number:000}", "ClanRankedDefuse", out var winner);
        match.MatchType = MatchType.ClanBattle;
        foreach (var (place, clan) in clans.Index())
        {
            var team = 1 + place;
            // Drawn once per clan, so all its members gain or lose the same amount, between 12 and
            // 29. The other clan's amount is drawn separately.
            var change = (team == winner ? 1 : -1) * Dice.Next(12, 30);
            var members = _people.Where(person => person.Clan == clan["tag"]).Take(TeamSize);
            match.Clans.Add(
                new MatchClan
                {
                    ClanId = ClanIdOf(clan["tag"]),
                    ClanName = clan["name"],
                    ClanTag = clan["tag"],
                    Properties =
                    {
                        Number(MatchRecordKeys.Team, team),
                        Number(MatchRecordKeys.Rank, 4),
                        Number(MatchRecordKeys.DeltaMmr, change),
                    },
                    Players = { members.Select(member => Describe(member, team, change, isRanked: true)) },
                }
            );
        }
        return match;
    }

    /// <summary>A random time in the last three weeks.</summary>
    private FinishedMatch Begin(string id, string mode, out int winner)
    {
        // The fixed half hour keeps even the newest match in the past. The match itself also lasts
        // half an hour, so it starts at least one hour ago.
        var finished = Now - Hour / 2 - (long)(Dice.NextDouble() * 21 * 24 * Hour);
        // The upper limit of Next is excluded, so the winner is 1 or 2, and the losers get 2 to 8
        // rounds against 10.
        winner = Dice.Next(1, 3);
        var lost = Dice.Next(2, 9);
        return new FinishedMatch
        {
            MatchId = id,
            StartDate = finished - Hour / 2,
            FinishDate = finished,
            Properties =
            {
                Text(MatchRecordKeys.LevelName, _levels[Dice.Next(_levels.Length)]),
                Text(MatchRecordKeys.GameMode, mode),
                Number(MatchRecordKeys.WinTeam, winner),
                Number(MatchRecordKeys.Score + "Tr", winner == 1 ? 10 : lost),
                Number(MatchRecordKeys.Score + "Ct", winner == 2 ? 10 : lost),
            },
        };
    }

    private MatchPlayer Describe(Person player, int team, int change, bool isRanked)
    {
        // The draw of 5 to 19 is scaled by the rating: at 1320 it becomes 6 to 22 kills.
        var kills = (int)(Dice.Next(5, 20) * player.Rating / 1100.0);
        return new MatchPlayer
        {
            PlayerId = player.Id,
            PlayerName = player.Name,
            Properties =
            {
                Number(MatchRecordKeys.Team, team),
                Number(MatchRecordKeys.Kills, kills),
                Number(MatchRecordKeys.Deaths, Dice.Next(6, 17)),
                Number(MatchRecordKeys.Assists, Dice.Next(0, 7)),
                Number(MatchRecordKeys.Score, kills * 2 + Dice.Next(8)),
                Number(MatchRecordKeys.Mvp, Dice.Next(4)),
                Number(MatchRecordKeys.Ping, Dice.Next(12, 60)),
                Number(MatchRecordKeys.Rank, isRanked ? player.Rank : -1),
                Number("Mmr", player.Rating),
                Number(MatchRecordKeys.DeltaMmr, change),
            },
        };
    }

    private void Live()
    {
        // Status comes before everything else in a round, because PlayForFriends chooses among
        // those who are online now.
        var awake = WhoIsAwake();
        foreach (var (place, person) in awake.Index())
            Look(person, place);
        AcceptFriends();
        AcceptInvitations();
        AcceptClanRequests();
        PlayForFriends();
        Backend.After(_glance, Live);
    }

    /// <summary>
    /// Those who are here first. Everybody has other hours, but friends of somebody who plays come more often: nobody shall find only
    /// strangers.
    /// </summary>
    private Person[] WhoIsAwake()
    {
        const uint friendsComeOftener = 10;
        var friends = FriendsOf(Backend.Sessions.All.Select(session => session.PlayerId));
        // The lowest number comes first. Converting to uint avoids negative remainders, so
        // strangers get 0 to 999 and friends a tenth of that: 730 becomes 73. The hour is part of
        // the hash, so the order holds for an hour and then changes, unless friendships or
        // sessions do.
        uint Sleepiness(Person person) =>
            (uint)HashCode.Combine(person.Level, person.Rating, Now / Hour) % 1000 / (friends.Contains(person.Id) ? friendsComeOftener : 1);
        return [.. _people.OrderBy(Sleepiness)];
    }

    /// <summary>Some are always here, and all others as long as a party or a match wants them.</summary>
    private void Look(Person person, int place)
    {
        const int online = 18,
            away = 4;
        var lobby = Backend.Lobbies.Find(person.Id);
        // A lobby in which no member has a session any more would hold the person online forever,
        // so they leave it and their place decides again.
        if (lobby != null && !lobby.Everybody.Any(other => Backend.Sessions.Find(other) != null))
        {
            Backend.Lobbies.Leave(person.Id);
            lobby = null;
        }
        // Places 0 to 17 are online, 18 to 21 away and the rest offline. A lobby or a room
        // outweighs the place.
        var status =
            lobby != null || Backend.Presence.GetRoom(person.Id) != null || place < online ? OnlineStatus.StateOnline
            : place < online + away ? OnlineStatus.StateAway
            : OnlineStatus.StateOffline;
        if (GetStatus(person.Id) == status)
            return;
        // Stored before the announcement, so that GetStatus already returns the new status when
        // others are told.
        _status[person.Id] = status;
        Backend.Players.TellStatus(person.Id);
    }

    private void AcceptFriends()
    {
        // Reads the person's own side of the relation, where the other one is marked as the
        // initiator.
        var asked = Db.All(
            $"SELECT player, other FROM relation WHERE player IN {_people.Select(person => person.Id)} AND status = {RelationshipStatus.RequestInitiator} AND changed < {Now - Hesitation}",
            row => (Person: row.Text(0), Asking: row.Text(1))
        );
        foreach (var (person, asking) in asked)
            Backend.ActAs(person, () => Backend.Friends.AcceptFriendRequest(asking, default));
    }

    private void AcceptInvitations()
    {
        // Works on a copy, because joining and refusing can change the invitations during the
        // loop.
        var invited = Backend
            .Lobbies.Invitations.Where(i =>
                i.Invitation.Date < Now - Hesitation && _people.Any(person => person.Id == i.Invitation.Invited)
            )
            .ToArray();
        foreach (var (lobby, invitation) in invited)
            Backend.ActAs(
                invitation.Invited,
                () =>
                {
                    // Checked only when this invitation's turn comes, since an earlier one may
                    // have changed the answer. Of two invitations to the same person, the first is
                    // accepted and the second refused.
                    if (lobby.IsJoinable && lobby.HasPlace(invitation.Type) && Backend.Lobbies.Find(invitation.Invited) == null)
                        Backend.Lobbies.JoinLobby(lobby.Id, invitation.Type, default);
                    else
                        Backend.Lobbies.RefuseInvitationToLobby(lobby.Id, default);
                }
            );
    }

    private void AcceptClanRequests()
    {
        // Finds open requests to clans whose leader is one of these people. That leader then
        // answers by inviting the player who asked.
        var asked = Db.All(
            $"""
            SELECT r.player, m.player FROM clan_request r JOIN clan_member m ON m.clan = r.clan AND m.role = {Roles.Leader}
            WHERE r.invitation = 0 AND r.closed = 0 AND r.created < {Now - Hesitation} AND m.player IN {_people.Select(person => person.Id)}
            """,
            row => (Asking: row.Text(0), Leader: row.Text(1))
        );
        foreach (var (asking, leader) in asked)
            Backend.ActAs(leader, () => Backend.Clans.InviteToClan(asking, default));
    }

    /// <summary>
    /// The id depends only on the name, so it is the same after every start and finds the stored
    /// rows. Max becomes person4d6178000000000000. Only the first nine bytes of the name count, so
    /// names must differ within them.
    /// </summary>
    public static string IdOf(string name) =>
        "person" + Convert.ToHexStringLower(System.Text.Encoding.UTF8.GetBytes(name)).PadRight(18, '0')[..18];

    /// <summary>
    /// Tags that differ only in upper and lower case would share an id.
    /// </summary>
    private static string ClanIdOf(string tag) => "practiceclan" + tag.ToLowerInvariant();

    private static Property Number(string name, int value) =>
        new()
        {
            Name = name,
            Type = PropertyType.Int,
            IntValue = value,
        };

    private static Property Text(string name, string value) =>
        new()
        {
            Name = name,
            Type = PropertyType.String,
            StringValue = value,
        };
}
