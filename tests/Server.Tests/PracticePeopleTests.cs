/*
 * Tests the bots that fill a town when HasPracticeTraders is on: their profiles, their clans and
 * their replies to people. Each test starts its own Town, signs in residents, sends requests and
 * then moves the town's clock forward, after which it waits for the events that show the reply.
 * CalledPlayers takes the place of the service that starts practice matches, so that tests can see
 * its calls, make them fail, or mark a player as practice.
 */
using System.Collections.Concurrent;

namespace Korvanth.Zenk.Server.Tests;

public class PracticePeopleTests
{
    /// <summary>
    /// How far the tests move the town's clock to give bots time to answer. It is no real waiting
    /// time.
    /// </summary>
    private static readonly TimeSpan _aMoment = TimeSpan.FromSeconds(10);

    [Fact]
    public void A_newcomer_finds_people_and_clans_who_welcome_them()
    {
        using var town = new Town(options => options with { HasPracticeTraders = true });
        var ada = town.SignIn("ada");
        // Assert.Single also proves that the name finds exactly one player, so the id used below
        // is unambiguous.
        var mira = Assert.Single(ada.Friends.SearchPlayers("Mira", 0, 20, default)).Player;
        Assert.Equal("GULL", mira.Attributes.Map["CLAN_TAG"].String);
        var stats = ada.Call<IPlayerStatsRemoteService>()
            .GetPlayerStats(mira.Id, default)
            .Stat.ToDictionary(stat => stat.Name, stat => stat.IntValue);
        Assert.True(stats["level_id"] > 0 && stats["defuse_kills"] > 0);
        var matches = ada.Call<IMatchesRemoteService>()
            .GetPlayerMatches(
                new GetPlayerMatchesRequest
                {
                    PlayerId = mira.Id,
                    Offset = new Offset { Length = 50 },
                },
                default
            );
        // The request asks for up to 50 matches, more than the upper bound of 40, so the page size
        // cannot hide a history that is too long.
        Assert.InRange(matches.Matches.Count, 8, 40);

        // The same pattern repeats for friends, lobbies and clans: send the request, skip the
        // clock, then wait for the event. Hears removes the event it returns, so each step checks
        // its own.
        ada.Friends.SendFriendRequest(mira.Id, default);
        town.Clock.Skip(_aMoment);
        Assert.Equal(mira.Id, ada.Hears<PlayerFriend>("onFriendAdded").Player.Id);

        var lobbies = ada.Call<IMatchmakingRemoteService>();
        lobbies.CreateLobby("FriendLobby", LobbyType.Private, 5, 0, default);
        lobbies.InvitePlayerToLobby(mira.Id, LobbyPlayerType.Member, default);
        town.Clock.Skip(_aMoment);
        Assert.Equal(mira.Id, ada.Hears<PlayerFriend>("onNewPlayerJoinedLobby").Player.Id);

        var clans = ada.Call<IClanRemoteService>();
        var clan = Assert.Single(clans.FindClan("SALT", 0, 10, default));
        clans.RequestToJoinClan(clan.Id, default);
        town.Clock.Skip(_aMoment);
        Assert.Equal(clan.Id, ada.Hears<OnJoinedToClanEvent>("OnJoinedToClan").Clan.Id);
        // Holds when exactly ten clans are recommended, since 10 + 2 = 12. The limit of 50 leaves
        // room for a larger, wrong count to show.
        Assert.Equal(12, clans.GetRecommendedClans(50, default).Length + 2);

        // After a restart, the bots have the same accounts.
        town.Restart();
        // A new player does the search, so the check does not depend on Ada's connection from
        // before the restart.
        Assert.Equal(mira.Uid, Assert.Single(town.SignIn("bo").Friends.SearchPlayers("Mira", 0, 20, default)).Player.Uid);
    }

    [Fact]
    public void The_clans_of_bots_play_on_in_later_seasons()
    {
        using var town = new Town(options => options with { HasPracticeTraders = true });
        // The jump comes before the sign-in, so Ada first sees the town after 400 days, in
        // SEASON_05.
        town.Clock.Skip(TimeSpan.FromDays(400));
        var ada = town.SignIn("ada");
        var mira = Assert.Single(ada.Friends.SearchPlayers("Mira", 0, 20, default)).Player;
        Assert.Equal("SEASON_05", ada.Call<IPlayerStatsRemoteService>().GetPlayerStats(mira.Id, default).SeasonId);
        var clan = mira.Attributes.Map["CLAN_ID"].String;
        var stats = ada.Call<IClanStatsRemoteService>().GetClanStats(new() { ClanId = clan }, default).ClanStats.Stats;
        // Single throws if the statistic is missing or listed twice, so this checks more than the
        // value.
        Assert.True(stats.Single(stat => stat.StatId == "clan_ranked_played_matches").IntValue > 0);
        var matches = ada.Call<IMatchesRemoteService>()
            .GetPlayerMatches(
                new()
                {
                    PlayerId = mira.Id,
                    Offset = new Offset { Length = 50 },
                },
                default
            )
            .Matches;
        // Needed before Assert.All, which passes on an empty list.
        Assert.NotEmpty(matches);
        // Every listed match must have finished within the last 22 days of the town's clock, so
        // matches from the start of the 400 days would fail.
        var earliest = town.Clock.GetUtcNow().AddDays(-22).ToUnixTimeMilliseconds();
        Assert.All(matches, match => Assert.True(match.FinishDate > earliest));
    }

    [Fact]
    public void A_search_without_a_text_finds_strangers_who_are_online()
    {
        var players = new CalledPlayers();
        using var town = new Town(options => options with { HasPracticeTraders = true, PracticePlayers = players });
        // The id exists only after the sign-in, so Ranked is set when the town already runs with
        // this object. From then on IsPractice is true for Anselm.
        players.Ranked = town.SignIn("Anselm").Id;
        var (ada, bo, cy, di) = (town.SignIn("ada"), town.SignIn("bo"), town.SignIn("cy"), town.SignIn("di"));
        // Eve signs in and disconnects at once, to show that the search leaves out people who are
        // offline.
        town.SignIn("eve").Dispose();
        // The text is a single blank, which must count as no text. Each call searches anew, so
        // later checks see changed relationships.
        string[] Find(int page) => [.. ada.Friends.SearchPlayers(" ", page, 10, default).Select(friend => friend.Player.Id)];

        // Anselm signed in first, yet the list must start with Bo. Ada must not find herself among
        // the first three either.
        Assert.Equal([bo.Id, cy.Id, di.Id], Find(0)[..3]);
        // Ten ids remain only if the second page is full, has no duplicates and shares nothing
        // with the first.
        Assert.Equal(10, Find(1).Except(Find(0)).Count());
        // Bo becomes a friend and Cy blocks Ada. Neither is a stranger to offer any more, so Di
        // moves from third place to first.
        ada.Friends.SendFriendRequest(bo.Id, default);
        bo.Friends.AcceptFriendRequest(ada.Id, default);
        cy.Friends.BlockFriend(ada.Id, default);
        Assert.Equal(di.Id, Find(0)[0]);
    }

    [Fact]
    public void Bots_who_are_friends_open_matches_to_join_even_if_they_failed_to_start_before()
    {
        // Starts in the failing state, so a match that a bot wants during the first skip ends in
        // an IOException.
        var players = new CalledPlayers { IsFailing = true };
        using var town = new Town(options => options with { HasPracticeTraders = true, PracticePlayers = players });
        var ada = town.SignIn("ada");
        var mira = Assert.Single(ada.Friends.SearchPlayers("Mira", 0, 20, default)).Player.Id;
        ada.Friends.SendFriendRequest(mira, default);
        town.Clock.Skip(_aMoment);
        ada.Hears<PlayerFriend>("onFriendAdded");
        // From here MatchWanted records hosts again. The log is emptied before the next skip, so
        // entries from the failing phase do not remain in it.
        players.IsFailing = false;
        town.Log.Clear();
        town.Clock.Skip(TimeSpan.FromMinutes(2));
        // Mira is online and opens a match that Ada can join.
        Assert.Equal(mira, players.Hosts.Take());
        Assert.Equal(OnlineStatus.StateOnline, ada.Friends.GetPlayerFriend(mira, default).Player.PlayerStatus.OnlineStatus);
    }

    [Fact]
    public void Bots_go_on_after_requests_that_they_cannot_accept()
    {
        using var town = new Town(options => options with { HasPracticeTraders = true });
        var ada = town.SignIn("ada");
        string IdOf(string name) => Assert.Single(ada.Friends.SearchPlayers(name, 0, 20, default)).Player.Id;
        var (mira, corvin) = (IdOf("Mira"), IdOf("Corvin"));
        ada.Lobby.CreateLobby("FriendLobby", LobbyType.Private, 5, 0, default);
        ada.Lobby.InvitePlayerToLobby(mira, LobbyPlayerType.Member, default);
        // The block falls between the invitation and the clock skip, so the bot meets an
        // invitation that can no longer lead to a shared lobby. A refusal must come instead.
        ada.Friends.BlockFriend(mira, default);
        town.Clock.Skip(_aMoment);
        ada.Hears("onRefuseInviteToLobby");

        // Each would have been accepted alone.
        foreach (var tag in (string[])["SALT", "LAMP"])
            ada.Clan.RequestToJoinClan(Assert.Single(ada.Clan.FindClan(tag, 0, 10, default)).Id, default);
        // Both clan requests are open when the clock moves, so the second is handled for someone
        // who may already have a clan. The test waits for one join.
        town.Clock.Skip(_aMoment);
        ada.Hears("OnJoinedToClan");

        // Corvin took no part in the failed requests. His answer shows that the bots still act
        // after them.
        ada.Friends.SendFriendRequest(corvin, default);
        town.Clock.Skip(_aMoment);
        Assert.Equal(corvin, ada.Hears<PlayerFriend>("onFriendAdded").Player.Id);
    }

    private sealed class CalledPlayers : IPracticePlayers
    {
        /// <summary>
        /// Take waits until an id arrives, so a test can wait for a call that is made on another
        /// thread.
        /// </summary>
        public BlockingCollection<string> Hosts { get; } = [];

        public bool IsFailing { get; set; }

        /// <summary>The bot of a ranked match.</summary>
        public string Ranked { get; set; } = "";

        public void PlayersWanted(string profile, string[] conditions, int count) { }

        public bool IsPractice(string playerId) => playerId == Ranked;

        public void PersonWanted(string room, PracticeAccount person) { }

        /// <summary>
        /// Throws before anything is recorded, so Hosts only holds bots whose call succeeded.
        /// </summary>
        public void MatchWanted(PracticeAccount person)
        {
            if (IsFailing)
                throw new IOException("The disk is full.");
            Hosts.Add(person.Id);
        }
    }
}
