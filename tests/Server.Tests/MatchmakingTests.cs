/*
 * Tests how searching players are grouped, confirmed and sent to a match. A Search has its own
 * connection, separate from the player's main one, and queues the events that arrive there, while
 * Hears and Reaches take them out in order. Progress is told by a number: 20 while searching, 30
 * when a match is found and must be confirmed, 40 after confirming, and a final event carries the
 * id of the match. Time limits are tested by moving the Town's clock, which some tests stop first
 * so that nothing happens between their steps. PracticePlayers takes the place of the bots' host
 * and records how many are wanted.
 */
using System.Collections.Concurrent;
using Korvanth.Rooms.Match;
using Korvanth.Zenk.Matchmaking.Api;
using Korvanth.Zenk.Matchmaking.Protobuf;
using Korvanth.Zenk.Server.Matchmaking;
using static Korvanth.Zenk.Server.Tests.Resident;
using IHandshakeRemoteService = Korvanth.Zenk.Matchmaking.Api.IHandshakeRemoteService;
using IMatchmakingRemoteService = Korvanth.Zenk.Matchmaking.Api.IMatchmakingRemoteService;

namespace Korvanth.Zenk.Server.Tests;

public class MatchmakingTests
{
    /// <summary>
    /// Two single players, or two pairs, are enough for a match in this profile, while
    /// local_ranked_defuse takes ten players.
    /// </summary>
    private const string Practice = "testfra-local_ranked_defuse";

    [Fact]
    public async Task A_found_match_without_all_confirmations_is_cancelled()
    {
        using var town = new Town();
        var (first, second) = (Pair(town, "a", "b"), Pair(town, "c", "d"));
        using var a = new Search(town, first[0]);
        using var b = new Search(town, first[1]);
        using var c = new Search(town, second[0]);
        using var d = new Search(town, second[1]);
        Search[] all = [a, b, c, d];
        foreach (var search in all)
            search.Start(Practice, "Saltgate", "Lantern");

        Assert.All(all, search => Assert.Equal(2, search.Reaches(30).MatchGroup.Teams.Count));
        // The clock stands still while three of the four confirm, so the time limit cannot run out
        // before the test moves past it.
        town.Clock.IsRunning = false;
        foreach (var search in (Search[])[a, c, d])
            search.Service.Confirm(default);
        town.Clock.Skip(TimeSpan.FromSeconds(23));
        // The failure goes to the party of the player who did not confirm, so a is out as well,
        // although a did confirm.
        Assert.Equal(MatchmakingFailCause.GroupMemberNotConfirmed, a.Hears<OnMatchmakingFailEvent>().Cause);
        town.Clock.IsRunning = true;
        // The other party had done its part and goes back to searching without a new start. The
        // order of these two calls matters, because waiting for 20 first would discard the 40.
        c.Reaches(40);
        c.Reaches(20);

        // This party now accepts one level, while the other still searches for two. Saltgate is
        // the one they share and must therefore be chosen.
        foreach (var search in (Search[])[a, b])
            search.Start(Practice, "Saltgate");
        foreach (var search in all)
        {
            Assert.Equal("Saltgate", search.Reaches(30).MatchGroup.FilterCondition);
            search.Service.Confirm(default);
        }
        var id = a.Hears<OnMatchmakingDoneEvent>().Id;
        // All four must be sent to the same match, whichever party they came from.
        Assert.All((Search[])[b, c, d], search => Assert.Equal(id, search.Hears<OnMatchmakingDoneEvent>().Id));
        Assert.Equal(2, (await town.Server.MatchBackend.GetFoundMatch(id))!.Sides.Count(side => side.UserIds.Length == 2));
        var now = town.Clock.GetUtcNow();
        var player = new ReportedPlayer(first[0].Id, "a", []);
        // The room of a found match is named after its id. The report of its end removes the
        // stored match, so the lookup that follows finds nothing.
        await town.Server.MatchBackend.FinishMatch(new MatchReport($"match_{id}", MatchKind.Regular, now, now, [], [player], []));
        Assert.Null(await town.Server.MatchBackend.GetFoundMatch(id));
    }

    [Fact]
    public void A_player_who_lets_two_matches_lapse_has_to_pause()
    {
        using var town = new Town();
        using var honest = new Search(town, town.SignIn("a"));
        using var idle = new Search(town, town.SignIn("b"));
        honest.Start(Practice, "Saltgate");
        // The honest player confirms each time and is put back into the search, so a single start
        // before the loop is enough. The idle player drops out and has to start again.
        for (var times = 0; times < 2; times++)
        {
            idle.Start(Practice, "Saltgate");
            honest.Reaches(30);
            honest.Service.Confirm(default);
            town.Clock.Skip(TimeSpan.FromSeconds(23));
            Assert.Equal(MatchmakingFailCause.GroupMemberNotConfirmed, idle.Hears<OnMatchmakingFailEvent>().Cause);
        }
        // One lapse has no consequence, as the second start in the loop shows. After two, starting
        // is refused until five minutes have passed.
        Assert.Equal(3004, Refusal(() => idle.Start(Practice, "Saltgate")));
        town.Clock.Skip(TimeSpan.FromMinutes(5));
        idle.Start(Practice, "Saltgate");
        honest.Reaches(30);
    }

    [Fact]
    public void A_search_ends_for_the_whole_party()
    {
        using var town = new Town();
        var pair = Pair(town, "a", "b");
        using var a = new Search(town, pair[0]);
        using var b = new Search(town, pair[1]);
        a.Start(Practice, "Saltgate");
        b.Start(Practice, "Saltgate");
        // The party's search begins when both members have started. Waiting for it ensures that
        // the disconnection hits a running search.
        b.Reaches(20);

        // Closes just the connection for matchmaking. The player remains signed in, yet b's search
        // fails too.
        a.Dispose();

        var failure = b.Hears<OnMatchmakingFailEvent>();
        Assert.Equal(MatchmakingFailCause.GroupMemberDisconnected, failure.Cause);
        // The event still lists the whole group and marks the one who is gone as offline, so b can
        // be told who it was.
        Assert.Equal([pair[0].Id], failure.Group.Players.Where(player => !player.Online).Select(player => player.Id));
    }

    [Fact]
    public async Task Invalid_searches_are_refused()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        using var search = new Search(town, ada);

        // There is no found match to confirm yet.
        Assert.Equal(3003, Refusal(() => search.Service.Confirm(default)));
        Assert.Equal(3001, Refusal(() => search.Start("moon_ranked_defuse", "Saltgate")));
        // A search needs at least one level, and the following line shows that their number is
        // limited too.
        Assert.Equal(3006, Refusal(() => search.Start(Practice)));
        Assert.Equal(3006, Refusal(() => search.Start(Practice, [.. Enumerable.Range(0, 4000).Select(number => "Level" + number)])));
        Assert.Equal(3007, Refusal(() => search.Start("local_clan_ranked_defuse", "Saltgate")));
        // Calls the service directly, because the helper would fill in the player's real lobby.
        // Ada is in no lobby, so she cannot search for the group she names.
        Assert.Equal(
            3005,
            Refusal(() =>
                search.Service.Start(
                    new()
                    {
                        Profile = Practice,
                        GroupId = "theirs",
                        GroupSize = 2,
                        Filter = new() { Conditions = { "Saltgate" } },
                    },
                    default
                )
            )
        );
        // The ban is stored as a time in Unix seconds, here 15 minutes ahead, and not as a
        // duration.
        var until = (int)(town.Clock.GetUtcNow().ToUnixTimeSeconds() + 900);
        await town.Server.MatchBackend.StoreStats([new(ada.Id, new() { ["ranked_banned_until"] = until })]);
        Assert.Equal(3004, Refusal(() => search.Start(Practice, "Saltgate")));
    }

    /// <summary>Many parties that fit badly must not occupy the backend.</summary>
    [Fact]
    public void A_search_for_teams_ends_after_a_limited_number_of_steps()
    {
        var levels = Enumerable.Range(0, 50).Select(number => "Level" + number).ToArray();
        // Parties of three cannot fill a team of five: one leaves two places free and two are
        // already six. With 190 of them that share all their levels, there are very many
        // combinations to try in vain.
        var parties = Enumerable
            .Range(0, 190)
            .Select(_ => new Party("", "local_ranked_defuse", 3, levels) { Seekers = { new Seeker(null!, "", "", 1000) } })
            .ToList();
        var pairing = new Pairing("local_ranked_defuse", teamSize: 5, now: 0, mostSteps: 100);
        // Measures the processor time of this thread and not the time that passes, so a busy
        // computer does not make the test fail.
        var start = ProcessorTime.OfThisThread;
        // The fixed seed makes the search take the same course in each run.
        Assert.Empty(pairing.Find(parties, new Random(1)));
        Assert.InRange(ProcessorTime.OfThisThread - start, TimeSpan.Zero, TimeSpan.FromSeconds(2));
    }

    [Fact]
    public void Bots_join_a_player_who_searches_alone()
    {
        var host = new PracticePlayers();
        using var town = new Town(options => options with { PracticePlayers = host });
        using var search = new Search(town, town.SignIn("ada"));
        search.Start("local_ranked_defuse", "Saltgate");
        search.Reaches(20);
        // Bots are called after a player has waited for a while, and 11 seconds are enough for
        // that.
        town.Clock.Skip(TimeSpan.FromSeconds(11));

        // A match takes two teams of five, so nine places are left beside ada. Take waits until
        // the server has made its request.
        Assert.Equal(9, host.Wanted.Take());
    }

    [Fact]
    public void Searches_go_on_if_bots_fail_to_start()
    {
        var host = new PracticePlayers { IsFailing = true };
        using var town = new Town(options => options with { PracticePlayers = host });
        using var ada = new Search(town, town.SignIn("ada"));
        using var bo = new Search(town, town.SignIn("bo"));
        using var cy = new Search(town, town.SignIn("cy"));
        // Bo and Cy find each other in the same moment in which Ada has waited long enough for bots.
        town.Clock.IsRunning = false;
        // Ada wants another level than the others, so she cannot be matched with them and remains
        // the one who needs bots.
        ada.StartAlone(Practice, "Saltgate");
        bo.StartAlone(Practice, "Lantern");
        cy.StartAlone(Practice, "Lantern");
        town.Clock.Skip(TimeSpan.FromSeconds(11));
        // The host throws during the same round, but the match of bo and cy must still reach them.
        Assert.All((Search[])[bo, cy], search => search.Reaches(30));
        // Waits for the failure to be logged before the log is cleared, or the entry could appear
        // after the clearing.
        Patience.Until(() => !town.Log.IsEmpty, () => { });
        town.Log.Clear();

        host.IsFailing = false;
        town.Clock.Skip(TimeSpan.FromSeconds(11));
        // Ada's search has survived the failure and asks again. A single opponent is enough in
        // this profile, hence 1.
        Assert.Equal(1, host.Wanted.Take());
    }

    /// <summary>Teams are only smaller to spare the computer some bots.</summary>
    [Fact]
    public void Ranked_teams_are_complete_if_the_operator_has_turned_off_the_bots()
    {
        using var town = new Town(options =>
            options with
            {
                FirstSettings = () => new BackendSettings { Bots = false },
                PracticePlayers = new PracticePlayers(),
                RankedTeamSize = 3,
            }
        );
        var searches = Enumerable.Range(0, 10).Select(number => new Search(town, town.SignIn($"friend{number}"))).ToArray();
        foreach (var search in searches)
            search.StartAlone("local_ranked_defuse", "Saltgate");
        // Ten players in teams of five make one match, so a found match with smaller teams would
        // show that the reduced size was used.
        Assert.All(
            searches,
            search =>
                Assert.All(search.Reaches(30).MatchGroup.Teams, team => Assert.Equal(5, team.Groups.Sum(group => group.Players.Count)))
        );
        // The searches are in an array and not in using declarations, so they are ended here,
        // before the Town is disposed.
        foreach (var search in searches)
            search.Dispose();
    }

    [Fact]
    public async Task Players_meet_others_of_about_the_same_rating_first()
    {
        using var town = new Town();
        var (ada, master, bo) = (town.SignIn("ada"), town.SignIn("master"), town.SignIn("bo"));
        await town.Server.MatchBackend.StoreStats([new(master.Id, new() { ["ranked_current_mmr"] = 5000 })]);
        using var search = new Search(town, ada);
        using var other = new Search(town, master);
        using var last = new Search(town, bo);
        search.StartAlone(Practice, "Saltgate");
        other.StartAlone(Practice, "Saltgate");
        // Makes sure that ada and the master are both waiting before bo arrives. They could have
        // been matched by then, but their ratings are too far apart.
        other.Reaches(20);
        last.StartAlone(Practice, "Saltgate");
        var players = search.Reaches(30).MatchGroup.Teams.SelectMany(team => team.Groups).SelectMany(group => group.Players);
        // Bo came last and still gets the match with ada. The ids are sorted because the order of
        // the teams does not matter.
        Assert.Equal(new[] { ada.Id, bo.Id }.Order(), players.Select(player => player.Id).Order());
    }

    [Fact]
    public void A_new_search_ends_the_players_older_one()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        using var old = new Search(town, ada);
        using var current = new Search(town, ada);
        old.StartAlone(Practice, "Saltgate");
        old.Reaches(20);
        // The same player searches again on a second connection while the first is still open.
        current.StartAlone(Practice, "Saltgate");
        current.Reaches(20);

        using var other = new Search(town, bo);
        other.StartAlone(Practice, "Saltgate");
        var teams = other.Reaches(30).MatchGroup.Teams;
        // Ada must appear once. If her older search were still active, she could be matched
        // against herself or take two places.
        Assert.Equal(
            new[] { ada.Id, bo.Id }.Order(),
            teams.SelectMany(team => team.Groups).SelectMany(group => group.Players).Select(player => player.Id).Order()
        );
    }

    /// <summary>
    /// Signs in two players and puts them in one lobby. It is public, so the second can join
    /// without an invitation, and the first is its owner.
    /// </summary>
    private static Resident[] Pair(Town town, string one, string other)
    {
        Resident[] pair = [town.SignIn(one), town.SignIn(other)];
        var lobby = pair[0].Lobby.CreateLobby("FriendLobby", LobbyType.Public, 5, 0, default);
        pair[1].Lobby.JoinLobby(lobby.Id, LobbyPlayerType.Any, default);
        return pair;
    }

    /// <summary>
    /// Stands in for the program that starts bots. It starts none, but records the requests and can
    /// be told to fail.
    /// </summary>
    private sealed class PracticePlayers : IPracticePlayers
    {
        public void PersonWanted(string room, PracticeAccount person) { }

        public void MatchWanted(PracticeAccount person) { }

        /// <summary>
        /// The server adds to it while the test waits in another thread, so a blocking collection
        /// serves as both queue and signal.
        /// </summary>
        public BlockingCollection<int> Wanted { get; } = [];

        public bool IsFailing { get; set; }

        public void PlayersWanted(string profile, string[] conditions, int count)
        {
            // Throws before anything is recorded, so a failed request leaves no count behind for a
            // later Take.
            if (IsFailing)
                throw new IOException("The disk is full.");
            Wanted.Add(count);
        }

        public bool IsPractice(string playerId) => false;
    }

    /// <summary>A player's search, with its own connection.</summary>
    private sealed class Search : IDisposable
    {
        private readonly ClientService _connection = new();
        private readonly ConcurrentQueue<object> _heard = [];
        private readonly Resident _player;

        public Search(Town town, Resident player)
        {
            _player = player;
            _connection.RequestTimeout = _connection.ConnectionTimeout = _connection.Timeout = Resident.LongestAnswer;
            _connection.Connect("127.0.0.1", town.Server.Port);
            // The listener is added before the handshake makes the player known, so no event can
            // arrive unheard. It keeps the first value of an event, whose type is enough to tell
            // events apart.
            _connection.AddEventListener(Remote.Listener<IMatchmakingRemoteListener>((_, values) => _heard.Enqueue(values[0]!))!);
            // The ticket from the player's main connection ties this one to the same player.
            Remote.Service<IHandshakeRemoteService>(_connection).Handshake(new HandshakeMessage { Ticket = player.Ticket }, default);
        }

        public IMatchmakingRemoteService Service => Remote.Service<IMatchmakingRemoteService>(_connection);

        /// <summary>
        /// Searches with the lobby the player is in at that moment, or with an empty group id if
        /// there is none. The group size is 2 in either case, so single players can use it too.
        /// </summary>
        public void Start(string profile, params string[] levels)
        {
            var lobby = _player.Player.GetCurrentPlayer(default).PlayerStatus.PlayInGame?.LobbyId ?? "";
            Service.Start(
                new()
                {
                    Profile = profile,
                    Filter = new() { Conditions = { levels } },
                    GroupId = lobby,
                    GroupSize = 2,
                },
                default
            );
        }

        /// <summary>
        /// Leaves out the group altogether and therefore does not have to ask for the player's
        /// lobby first.
        /// </summary>
        public void StartAlone(string profile, string level) =>
            Service.Start(
                new()
                {
                    Profile = profile,
                    Filter = new() { Conditions = { level } },
                },
                default
            );

        /// <summary>
        /// Waits for the next event of this type and throws away those of other types that come
        /// before it. Tests must therefore ask for events in the order in which they arrive, as a
        /// skipped one cannot be read later.
        /// </summary>
        public T Hears<T>()
        {
            object? heard = null;
            Patience.Until(() => _heard.TryDequeue(out heard) && heard is T, () => { }, () => $"No {typeof(T).Name} came.");
            return (T)heard!;
        }

        /// <summary>
        /// Passes over progress with other numbers until the wanted one comes. The loop has no
        /// limit of its own and relies on Hears to fail when no more events arrive.
        /// </summary>
        public OnMatchmakingProgressEvent Reaches(int stage)
        {
            while (true)
                if (Hears<OnMatchmakingProgressEvent>() is var progress && progress.TaskId == stage)
                    return progress;
        }

        /// <summary>
        /// Also serves the tests as a sudden disconnection. It then runs a second time at the end
        /// of the using scope, so it has to tolerate being repeated.
        /// </summary>
        public void Dispose() => _connection.Disconnect();
    }
}
