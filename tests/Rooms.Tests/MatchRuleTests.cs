/*
 * Checks what the room server decides during matches, by playing them on the test bed's clock.
 * Open starts a party whose server uses the scripted backend and lets P1, P2 and so on join;
 * OpenRanked first plants a found match, which makes the room a ranked one. P1 begins as master
 * client: Enter publishes a state for it, Play runs rounds, and Asked reads which state the server
 * wants next. Tests then look at room properties, events, stored stats and reports. Open must come
 * first, because the other helpers work on the party that it creates.
 */
using System.Text.Json;
using Korvanth.Rooms;
using Korvanth.Rooms.Match;
using Korvanth.Rooms.Server;
using static Korvanth.Rooms.Match.MatchStates;
using static Korvanth.Rooms.PhotonNetworkingMessage;

namespace Rooms.Tests;

/// <summary>What the server decides during matches. The test is the master client and does what the server asks for.</summary>
public sealed class MatchRuleTests : IDisposable
{
    private const byte Tr = 1;
    private const byte Ct = 2;

    /// <summary>
    /// Outlives the party: a test that disposes its party and opens another one keeps the stats of
    /// the first match. xUnit creates a new instance of the class for each test, so nothing passes
    /// from test to test.
    /// </summary>
    private readonly ScriptedBackend _backend = new();
    /// <summary>
    /// Filled by PracticeHost with the room name and the number of bots whenever the server wants
    /// some.
    /// </summary>
    private readonly List<(string Name, int Count)> _practiceWanted = [];
    private Party _party = null!;

    /// <summary>
    /// xUnit calls this after each test. Open overwrites _party, so a test that opens a second
    /// party has to dispose the first one itself.
    /// </summary>
    public void Dispose() => _party.Dispose();

    [Fact]
    public void Players_get_the_team_that_they_request_until_it_is_full_or_the_match_is_over()
    {
        Open(4, Public("Defuse"));
        // The answer holds whether the request was granted, a number that is 0 here and 1 when the
        // player changes teams, the requested team, and a reason: 0 when granted, 1 when the team
        // is full, 2 for the other refusals in this test.
        Assert.Equal([true, (byte)0, Tr, 0], Ask(0, Tr));
        Assert.Equal(Tr, _party[1].Client.playerList[0].CustomProperties[MatchKeys.Team]);
        Ask(1, Tr);
        // Public gives a room of ten places two places per team. P1 and P2 have taken both of this
        // one.
        Assert.Equal([false, (byte)0, Tr, 1], Ask(2, Tr));
        Assert.Equal([true, (byte)0, Ct, 0], Ask(2, Ct));
        Assert.Equal([true, (byte)1, Ct, 0], Ask(1, Ct));
        // P2 is in this team already. The team is also full now, with P2 and P3, but the expected
        // reason is 2 and not 1.
        Assert.Equal([false, (byte)0, Ct, 2], Ask(1, Ct));
        Assert.Equal([false, (byte)0, (byte)3, 2], Ask(3, 3));
        Enter(Winners);
        Assert.Equal([false, (byte)0, Tr, 2], Ask(1, Tr));
        _party.AllAgree();
    }

    [Fact]
    public void A_ranked_match_only_admits_its_players_and_knows_their_teams()
    {
        OpenRanked(2);
        // The teams come from the found match and not from requests: P1 of the first clan gets Ct
        // and match team 0, P2 of the second gets Tr and match team 1.
        Assert.Equal(
            [(Ct, (byte)0), (Tr, (byte)1)],
            _party.Guests.Select(g => (Team(g), (byte)g.Client.player.CustomProperties[MatchKeys.MatchTeam]!))
        );
        Assert.Equal(1, _backend.Stats["P1"]["ranked_last_match_status"]);
        Assert.Equal("RankedDefuse_Public1", _backend.Rooms["P1"]!.Name);
        Assert.Equal([false, (byte)0, Tr, 2], Ask(0, Tr));

        var stranger = SignIn("Stranger");
        stranger.Client.JoinRoom("RankedDefuse_Public1", null);
        _party.Settle();
        // The found match does not list this user, so joining is refused, and the reason arrives
        // as JSON in the second parameter.
        Assert.Equal((short)RefusalCode.RefusedByRules, stranger.Notices[^1].Parameters[0]);
        Assert.Contains("\"Code\":2", (string)stranger.Notices[^1].Parameters[1]!);

        // In a real match, tickets prove who the users are.
        var thief = new Guest(_party.Bed, "P1");
        // The name says P1 and the ticket says Stranger. Logging in fails because the two differ.
        thief.Client.Ticket = () => "Stranger";
        _party.Bed.Connect(thief.Client);
        _party.Settle();
        Assert.Equal(DisconnectCause.InvalidAuthentication, thief.Notices[0].Parameters[0]);
    }

    [Fact]
    public void A_ranked_match_starts_when_all_are_there_and_fails_when_too_few_come()
    {
        OpenRanked(2);
        Enter(StartHold);
        Assert.Equal(RoundStarting, Asked());

        // The second half needs a new party, but the backend stays the same.
        _party.Dispose();
        // The found match still has two players, though P1 alone enters. The server first waits,
        // so nothing is asked for at once.
        OpenRanked(2, entering: 1);
        Enter(StartHold);
        Assert.Null(Asked());
        // Just over 30 seconds, after which the server gives up waiting for P2.
        _party.Bed.Advance(30100);
        Assert.Equal(Failed, Asked());
        Assert.Equal("{\"Code\":1,\"Message\":null,\"RpcExceptionCode\":0}", Room[MatchKeys.GameFailedErrorMsg]);
        // The status was 1 while P1 belonged to the match. It must go back to 0 when the match
        // fails, or P1 would still count as being in it.
        Assert.Equal(0, _backend.Stats["P1"]["ranked_last_match_status"]);
    }

    [Fact]
    public void Teams_change_sides_at_half_time()
    {
        OpenRanked(2);
        Enter(SwapHold);
        // OpenRanked put P1 in Ct and P2 in Tr. The teams are already exchanged when the server
        // asks for TeamSwap, before the master client has entered that state.
        Assert.Equal([Tr, Ct], _party.Guests.Select(Team));
        Assert.Equal(TeamSwap, Asked());
    }

    [Fact]
    public void A_kick_needs_the_majority_of_the_team_and_prevents_a_return()
    {
        OpenRanked(10);
        Play();
        // Ten players make two teams of five: P1 to P5 are in Ct, and index 5 is P6 of the other
        // team.
        var (starter, target, third, fourth, enemy) = (_party[0], _party[1], _party[2], _party[3], _party[5]);
        // Key 0 is the kind of vote: 1 names a player to kick, 2 is a surrender without a target.
        // Whoever starts the vote is counted as its first supporter, as the next lines check.
        ToServer(starter, MatchEvents.Vote, new() { [(byte)0] = (byte)1, [(byte)1] = "P2" });
        var vote = (Hashtable)Room["Ct" + MatchKeys.VotingStateSuffix]!;
        Assert.Equal(["P1"], (string[])vote[(byte)4]!);
        Assert.Equal((byte)0, vote[(byte)8]);

        var id = vote[(byte)0];
        // Three of these four ballots must not count: the target's own, the enemy's and the second
        // one of P3. What remains is P1 and P3.
        foreach (var voter in (Guest[])[target, enemy, third, third])
            ToServer(voter, MatchEvents.Ballot, new() { [(byte)0] = true, [(byte)1] = id });
        Assert.Equal(["P1", "P3"], (string[])((Hashtable)Room["Ct" + MatchKeys.VotingStateSuffix]!)[(byte)4]!);
        // The third supporter in a team of five decides the vote: the value at key 8 goes from 0
        // to 1 without waiting for the time to run out.
        ToServer(fourth, MatchEvents.Ballot, new() { [(byte)0] = true, [(byte)1] = id });
        Assert.Equal((byte)1, ((Hashtable)Room["Ct" + MatchKeys.VotingStateSuffix]!)[(byte)8]);

        Assert.Contains(target.Events, e => e.Code == 199);
        Assert.Contains(starter.Events, e => e.Code == 50 && (int)((Hashtable)e.Content!)[(byte)2]! == 1800);
        Assert.Equal(2, _backend.Stats["P2"]["ranked_ban_reason"]);
        // The target is told at once, but the connection is checked after a little more than two
        // seconds, when the server has closed it.
        _party.Bed.Advance(2100);
        Assert.True(target.Saw(OnConnectionFail));
        Assert.Equal(9, starter.Client.playerList.Length);
        // A new client with the same user name is refused too, so the ban belongs to the user and
        // not to the connection.
        var back = SignIn("P2");
        back.Client.JoinRoom("RankedDefuse_Public1", null);
        _party.Settle();
        Assert.Contains("\"Code\":5", (string)back.Notices[^1].Parameters[1]!);
    }

    [Fact]
    public void Votes_end_after_their_time_or_with_the_round()
    {
        OpenRanked(10);
        Play();
        ToServer(_party[0], MatchEvents.Vote, new() { [(byte)0] = (byte)2 });
        // A vote lasts 30 seconds. P1 is its one supporter, so it ends with 2 at key 8, the value
        // for a vote that did not pass.
        _party.Bed.Advance(30100);
        Assert.Equal((byte)2, ((Hashtable)Room["Ct" + MatchKeys.VotingStateSuffix]!)[(byte)8]);
        // P1 has had a vote already, so this one does not start and the room still shows the old
        // result. The same request from P2 starts a new vote.
        ToServer(_party[0], MatchEvents.Vote, new() { [(byte)0] = (byte)2 });
        Assert.Equal((byte)2, ((Hashtable)Room["Ct" + MatchKeys.VotingStateSuffix]!)[(byte)8]);

        ToServer(_party[1], MatchEvents.Vote, new() { [(byte)0] = (byte)2 });
        Assert.Equal((byte)0, ((Hashtable)Room["Ct" + MatchKeys.VotingStateSuffix]!)[(byte)8]);
        // Leaving the round ends the running vote with 3, which differs from the 2 of a vote that
        // has run out of time.
        Enter(SwapCountdown);
        Assert.Equal((byte)3, ((Hashtable)Room["Ct" + MatchKeys.VotingStateSuffix]!)[(byte)8]);
    }

    [Fact]
    public void A_single_player_decides_about_bots_but_not_about_other_players()
    {
        OpenRanked(6, bots: ["P2"]);
        Play();
        // The team is P1, the bot P2 and P3. P1 is the one person who could vote besides the
        // target, and that is not enough against another person: the vote fails at once.
        ToServer(_party[0], MatchEvents.Vote, new() { [(byte)0] = (byte)1, [(byte)1] = "P3" });
        Assert.Equal((byte)2, VoteOfGuards![(byte)8]);
        _party[2].Client.Disconnect();
        // Rooms keep a lost player's place for 60 seconds, so after this step P3 is gone and P1 is
        // the last person in the team.
        _party.Bed.Advance(60_100);
        ToServer(_party[0], MatchEvents.Vote, new() { [(byte)0] = (byte)1, [(byte)1] = "P2" });
        Assert.Equal((byte)1, VoteOfGuards![(byte)8]);
        Assert.Contains(_party[1].Events, e => e.Code == 199);
        // A bot that is voted out gets event 199 as a person does, but no ban is stored for it.
        Assert.False(_backend.Stats["P2"].ContainsKey("ranked_banned_until"));
    }

    [Fact]
    public void Votes_do_not_wait_for_players_who_have_left()
    {
        OpenRanked(8);
        Play();
        ToServer(_party[0], MatchEvents.Vote, new() { [(byte)0] = (byte)1, [(byte)1] = "P4" });
        // With becomeInactive false, P4 leaves for good. A vote about a player who is no longer
        // there ends with 3.
        _party[3].Client.LeaveRoom(becomeInactive: false);
        _party.Settle();
        Assert.Equal((byte)3, VoteOfGuards![(byte)8]);

        ToServer(_party[1], MatchEvents.Vote, new() { [(byte)0] = (byte)2 });
        ToServer(_party[0], MatchEvents.Ballot, new() { [(byte)0] = true, [(byte)1] = VoteOfGuards![(byte)0] });
        // Players who lose the connection can return until the end of the vote.
        _party[2].Client.Disconnect();
        // P1 and P2 are in favour, and P3 is away but may return. Two of three do not decide the
        // vote early, so it is still open after 25 seconds.
        _party.Bed.Advance(25_000);
        Assert.Equal((byte)0, VoteOfGuards![(byte)8]);
        // Now 31 seconds have passed. The vote has reached its end, P3 no longer holds it up, and
        // the two supporters are enough.
        _party.Bed.Advance(6000);
        Assert.Equal((byte)1, VoteOfGuards![(byte)8]);
    }

    /// <summary>
    /// The vote of the team that P1 is in, read anew on each use. It is null until that team has
    /// had a vote.
    /// </summary>
    private Hashtable? VoteOfGuards => Room["Ct" + MatchKeys.VotingStateSuffix] as Hashtable;

    [Fact]
    public void Surrender_makes_the_other_team_win()
    {
        OpenRanked(2);
        Play();
        // P2 is alone in Tr, so starting the vote also decides it.
        ToServer(_party[1], MatchEvents.Vote, new() { [(byte)0] = (byte)2 });
        Assert.Equal(EndRequest, Asked());
        var final = (Hashtable)Room[MatchKeys.FinalWinTeam]!;
        Assert.Equal((true, Ct), ((bool)final[MatchKeys.IsGiveUp]!, (byte)final[MatchKeys.Team]!));
    }

    /// <summary>Two accounts of one person could otherwise gain a rank in minutes.</summary>
    [Theory]
    [InlineData(2, 1000, 0)]
    [InlineData(3, 1025, 1)]
    public void A_surrender_changes_ratings_only_after_the_third_round(int rounds, int rating, int played)
    {
        OpenRanked(2);
        _backend.Stats["P1"]["ranked_current_mmr"] = 1000;
        // Two rounds give one win each; the third goes to Ct, the team of P1. The surrender then
        // comes in the round after these, so it finds two or three finished rounds.
        Play([.. new[] { Ct, Tr, Ct }.Take(rounds)]);
        Enter(RoundPlaying);
        ToServer(_party[1], MatchEvents.Vote, new() { [(byte)0] = (byte)2 });
        Enter(EndRequest);

        var stored = _backend.Stats["P1"];
        // The number of played matches may be missing when no rating was changed, so a missing
        // entry counts as 0.
        Assert.Equal((rating, played), (stored["ranked_current_mmr"], stored.GetValueOrDefault("ranked_played_matches")));
        var result = JsonDocument.Parse((string)_party[0].Client.player.CustomProperties[MatchKeys.RankResult]!).RootElement;
        Assert.Equal(played == 1, result.GetProperty("IsSuccessful").GetBoolean());
        // A report is stored in both cases, even when the ratings stay as they were.
        Assert.Single(_backend.Reports);
    }

    [Fact]
    public void A_player_who_does_not_return_is_banned_and_their_team_loses()
    {
        OpenRanked(2);
        Play();
        _party[1].Client.Disconnect();
        // One second more than the 60 seconds for which a place is kept. Until then P2 could
        // return without a ban.
        _party.Bed.Advance(61000);
        Assert.Equal(900, ((Hashtable)_party[0].Events.Single(e => e.Code == 50).Content!)[(byte)2]);
        Assert.Equal((0, 0), (_backend.Stats["P2"]["ranked_ban_reason"], _backend.Stats["P2"]["ranked_last_match_status"]));
        Assert.Equal(EndRequest, Asked());

        _party.Dispose();
        // Replaces the ban from the first half with an older one, so that P2 can play again. The
        // server still takes it into account: the next ban is 3600 instead of 900.
        _backend.Stats["P2"]["ranked_banned_until"] = (int)DateTimeOffset.Parse("2000-01-01T00:00:00Z").ToUnixTimeSeconds() - 3600;
        OpenRanked(2);
        Play();
        _party[1].Client.Disconnect();
        _party.Settle();
        // The property is set while the client is offline. When it then tries to rejoin, it is
        // refused with code 4, and the ban follows without the wait of 60 seconds.
        _party[1].Client.player.SetCustomProperties(new() { [MatchKeys.RankedAbandon] = true });
        _party[1].Client.ReconnectAndRejoin();
        _party.Settle();
        Assert.Contains("\"Code\":4", (string)_party[1].Notices[^1].Parameters[1]!);
        Assert.Equal(3600, ((Hashtable)_party[0].Events.Single(e => e.Code == 50).Content!)[(byte)2]);
    }

    [Fact]
    public void The_result_of_a_ranked_match_is_stored_and_sent_in_one_message()
    {
        OpenRanked(2);
        _backend.Stats["P1"]["ranked_current_mmr"] = 1000;
        _backend.Stats["P1"]["ranked_best_rank"] = 7;
        Play(Tr, Ct, Ct);
        Enter(RoundEnd, new() { [MatchKeys.CtScore] = 2, [MatchKeys.TrScore] = 1 });
        object? routeAtResult = null;
        // Keeps the wanted state from the first notice at which P2's client has the result. A
        // stored 0 is not null, so later notices do not replace it.
        _party[1].OnNotice = _ =>
            routeAtResult ??= _party[1].Client.player.CustomProperties.ContainsKey(MatchKeys.RankResult)
                ? _party[1].Client.room!.CustomProperties[MatchKeys.WantedState]
                : null;
        Enter(EndRequest);

        // Enter sets the wanted state to 0, so this means that clients have the result before they
        // are asked to go on to Statistics. In the other order, they could show the statistics
        // without it.
        Assert.Equal((byte)0, routeAtResult);
        Assert.Equal(Statistics, Asked());
        Assert.Equal(Ct, ((Hashtable)Room[MatchKeys.FinalWinTeam]!)[MatchKeys.Team]);
        var result = JsonDocument.Parse((string)_party[0].Client.player.CustomProperties[MatchKeys.RankResult]!).RootElement;
        Assert.Equal(
            (25, 1025, -1),
            (result.GetProperty("DeltaMmr").GetInt32(), result.GetProperty("Mmr").GetInt32(), result.GetProperty("RankNew").GetInt32())
        );
        // The changes per round must add up to the whole change of 25, compared to three decimal
        // places.
        Assert.Equal(25, result.GetProperty("MmrPerRound").EnumerateArray().Sum(round => round.GetDouble()), 3);
        Assert.Equal(3, result.GetProperty("MmrPerRound").GetArrayLength());
        Assert.False(result.TryGetProperty("PlayerClanMmr", out _));
        // P2 had no stored rating and is counted from 1000, so equal ratings move by the same 25
        // in opposite directions.
        Assert.Equal((1025, 975), (_backend.Stats["P1"]["ranked_current_mmr"], _backend.Stats["P2"]["ranked_current_mmr"]));
        // The new rank is -1 here, and it must not overwrite the best rank from earlier.
        Assert.Equal(7, _backend.Stats["P1"]["ranked_best_rank"]);
        var report = Assert.Single(_backend.Reports);
        Assert.Equal((2, 1), ((int)report.Properties["ScoreCt"], (int)report.Properties["ScoreTr"]));
        Assert.Equal(["P1", "P2"], report.Players.Select(player => player.UserId));
    }

    /// <summary>The first player in the room is its master client. They must not be able to win without playing.</summary>
    [Fact]
    public void The_master_client_cannot_decide_a_ranked_match()
    {
        OpenRanked(2);
        // Publishes the given state with false claims and then tries to end the match. The server
        // must reject the EndRequest, so the room still has the state from before it.
        void Claims(byte state, Hashtable more)
        {
            Enter(state, more);
            Enter(EndRequest);
            Assert.Equal(state, Room[MatchKeys.State]);
        }
        // Builds a new table on each call, so no two claims share one.
        Hashtable Won() => new() { [MatchKeys.WinTeam] = new Hashtable { [MatchKeys.Team] = Ct } };

        Claims(RoundPlaying, new() { [MatchKeys.CtScore] = 10, [MatchKeys.FinalWinTeam] = Won()[MatchKeys.WinTeam] });
        // The winner of the match is the server's to set: the master client's value does not stay
        // in the room.
        Assert.False(Room.ContainsKey(MatchKeys.FinalWinTeam));
        Enter(RoundStarting);
        _party.Bed.Advance(10_000);
        Claims(RoundEnd, Won()); // before the server has started the match
        Play(Ct);
        for (var round = 0; round < 5; round++)
        {
            // Unlike Play, this lets no time pass between the start and the end of the round, so
            // the claimed wins do not count.
            Enter(RoundStarting);
            Claims(RoundEnd, Won()); // without playing
        }
        Assert.Empty(_backend.Reports);

        // After about ten minutes without a valid end, the server stops waiting and wants the
        // match to fail. No report is stored and the opponent is not banned.
        _party.Bed.Advance(601_000);
        Assert.Equal(Failed, Asked());
        Enter(Failed);
        Assert.Empty(_backend.Reports);
        Assert.False(_backend.Stats["P2"].ContainsKey("ranked_banned_until"));
    }

    [Fact]
    public void The_scores_of_a_ranked_match_are_the_rounds_that_the_server_has_counted()
    {
        OpenRanked(2);
        // Takes objects and not numbers, so that the test can also send scores of a wrong type.
        Hashtable Scores(object ct, object tr) => new() { [MatchKeys.CtScore] = ct, [MatchKeys.TrScore] = tr };
        // Compares boxed values, so a score must be equal in type as well as in number: a byte 1
        // would not pass for the int 1.
        void AllSee(int ct, int tr) =>
            Assert.All(
                _party.Guests,
                guest =>
                    Assert.Equal(
                        ((object)ct, (object)tr),
                        (guest.Client.room!.CustomProperties[MatchKeys.CtScore], guest.Client.room!.CustomProperties[MatchKeys.TrScore])
                    )
            );

        Enter(StartHold);
        Enter(RoundStarting);
        _party.Bed.Advance(10_000);
        var updates = 0;
        _party[1].OnNotice = notice => updates += notice == OnCustomRoomPropertiesChanged ? 1 : 0;
        var honest = Scores(1, 0);
        honest[MatchKeys.WinTeam] = new Hashtable { [MatchKeys.Team] = Ct };
        Enter(RoundEnd, honest);
        // The claimed score matches the server's own count, so the clients get one update and no
        // second one that corrects it.
        Assert.Equal(1, updates);
        AllSee(1, 0);

        // With these scores, the clients would end the match after the next round, and the server would not.
        Enter(RoundPlaying, Scores(9, 9));
        AllSee(1, 0);
        // A byte and a text where the room holds ints. They are replaced by the counted scores
        // like wrong numbers are.
        Enter(RoundPlaying, Scores((byte)1, "none"));
        AllSee(1, 0);

        Enter(SwapHold);
        AllSee(1, 0);
        updates = 0;
        // The scores follow the teams to their new sides, so 1 to 0 becomes 0 to 1, again in a
        // single update.
        Enter(TeamSwap, Scores(0, 1));
        Assert.Equal(1, updates);
        AllSee(0, 1);
        // The score from before the change of sides is now wrong and must not come back.
        Enter(RoundStarting, Scores(1, 0));
        AllSee(0, 1);
        _party.AllAgree();
    }

    [Fact]
    public void The_name_of_a_drawn_match_is_reserved_for_it()
    {
        // Without guests, this starts the server and no room. The room name must be free, since
        // the test is about who may create it.
        Open(0, Public("Defuse"));
        _backend.Found = new FoundMatch("Public1", [new(null, ["P1"]), new(null, ["P2"])]);
        bool MayOpen(string mode, byte places)
        {
            var guest = SignIn("P1");
            guest.Client.CreateRoom(
                "RankedDefuse_Public1",
                new RoomOptions
                {
                    MaxPlayers = places,
                    PlayerTtl = 60000,
                    Properties = Public(mode),
                },
                null,
                null
            );
            _party.Settle();
            return guest.Client.inRoom;
        }
        // The calls run from left to right, and the one that succeeds has to be last: once the
        // room exists, its name is taken. The first fails for its mode, the second because one
        // place is too few for two players.
        Assert.Equal([false, false, true], [MayOpen("DeathMatch", 10), MayOpen("RankedDefuse", 1), MayOpen("RankedDefuse", 10)]);
    }

    [Fact]
    public void A_ranked_match_without_a_search_changes_no_rating_and_bans_nobody()
    {
        // The mode is the ranked one, but the backend has no found match. That is the difference
        // from OpenRanked, and it is why no stats are even created.
        Open(3, Public("RankedDefuse"));
        Play(Ct, Ct);
        _party[2].Client.Disconnect();
        _party.Bed.Advance(61000);
        Enter(EndRequest);
        Assert.Equal((byte)202, Asked());
        Assert.Empty(_backend.Stats);
        Assert.Empty(_backend.Reports);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_match_fails_if_the_backend_does_not_answer_or_cannot_store_it(bool isSilent)
    {
        OpenRanked(2);
        // The backend must work up to this point, because the match needs it to start. The failure
        // is switched on just before the result is stored.
        Play(Ct, Ct);
        (_backend.IsSilent, _backend.IsDiskFull) = (isSilent, !isSilent);
        Enter(EndRequest);
        // Gives the server more than ten seconds, so that the case without an answer has run into
        // its time limit as well.
        _party.Bed.Advance(10100);
        Assert.Equal(Failed, Asked());
        Assert.Contains("\"Code\":10", (string)Room[MatchKeys.GameFailedErrorMsg]!);
    }

    [Fact]
    public void A_match_does_not_take_back_what_a_player_who_has_left_it_has_won_since()
    {
        OpenRanked(4);
        Play(Tr, Ct, Tr);
        // P4 leaves while its team is ahead. The new values below stand for a match that P4 has
        // played elsewhere in the meantime.
        _party[3].Client.LeaveRoom(false);
        _party.Settle();
        _backend.Stats["P4"]["ranked_current_mmr"] = 1200;
        _backend.Stats["P4"]["ranked_played_matches"] = 4;
        // The backend was too busy to answer when P1 came.
        _backend.Stats["P1"]["ranked_current_mmr"] = 1800;
        Enter(EndRequest);
        // Close to 1800, so the result was added to what is stored now and not to the rating known
        // when P1 entered.
        Assert.InRange(_backend.Stats["P1"]["ranked_current_mmr"], 1750, 1850);
        // The change is applied to the newer values: 1200 becomes 1192 and 4 matches become 5.
        // Writing back values from the start of this match would have erased the other one.
        Assert.Equal((1192, 5), (_backend.Stats["P4"]["ranked_current_mmr"], _backend.Stats["P4"]["ranked_played_matches"]));
        // P4 plays another match, and can still return to it.
        Assert.Equal([0, 1], ((string[])["P3", "P4"]).Select(user => _backend.Stats[user]["ranked_last_match_status"]));
    }

    [Fact]
    public void Clans_have_a_common_rating()
    {
        // Has to be stored before the match is opened. The clan blue has no entry and starts from
        // 1000.
        _backend.Clans["red"] = new ClanStats("red", 1, new() { ["clan_ranked_current_mmr"] = 1400 }, []);
        OpenRanked(2, "ClanRankedDefuse");
        Play(Tr, Ct, Tr);
        Enter(EndRequest);
        // Tr wins two of three rounds, and that is blue. The favourite loses 45 points, 1400 to
        // 1355, and blue gains the same 45 from 1000 to 1045.
        Assert.Equal(1355, _backend.Clans["red"].Values["clan_ranked_current_mmr"]);
        Assert.Equal(1045, _backend.Clans["blue"].Values["clan_ranked_current_mmr"]);
        Assert.Equal(100, _backend.Stats["P2"]["clan_member_ranked_xp"]);
        var report = Assert.Single(_backend.Reports);
        Assert.Equal((MatchKind.ClanBattle, 2), (report.Kind, report.Clans.Length));
        Assert.Contains("EnemyClanMmr", (string)_party[0].Client.player.CustomProperties[MatchKeys.RankResult]!);
    }

    [Fact]
    public void A_clan_that_was_deleted_during_the_match_does_not_keep_the_other_from_its_result()
    {
        OpenRanked(2, "ClanRankedDefuse");
        Play(Tr, Ct, Tr);
        // Deleted after the rounds, so the match has begun with both clans and the storing of its
        // result meets a missing one.
        _backend.DeletedClan = "red";
        Enter(EndRequest);
        _party.Bed.Advance(60_000);
        Assert.Equal(Statistics, Asked());
        // Both clans started from 1000, so the winner gains 25 as if the other clan still existed.
        Assert.Equal(1025, _backend.Clans["blue"].Values["clan_ranked_current_mmr"]);
        Assert.Single(_backend.Reports);
    }

    [Fact]
    public void Other_public_matches_are_stored_before_their_rewards_and_end_without_opponents()
    {
        Open(2, Public("Defuse"));
        // P2 enters the room but takes no team, so P1 has no opponents.
        Ask(0, Tr);
        Enter(RoundStarting);
        // One second short of three minutes. The server asks for the end only after that time, and
        // two seconds later it has done so.
        _party.Bed.Advance(179_000);
        Assert.Null(Asked());
        _party.Bed.Advance(2000);
        Assert.Equal(Statistics, Asked());
        Enter(Statistics);
        // The report is already there when Statistics is entered. It has P1 alone, because P2 was
        // in no team.
        Assert.Equal("P1", Assert.Single(Assert.Single(_backend.Reports).Players).UserId);
    }

    [Fact]
    public void The_length_of_a_match_leaves_out_the_time_without_players()
    {
        // The room has to survive without players for 30 seconds, since it is left empty for 20
        // seconds below.
        Open(1, Public("Defuse"), emptyRoomTtl: 30000);
        _party.Bed.Advance(150_000);
        _party[0].Client.Disconnect();
        _party.Bed.Advance(20_000);
        _party[0].Client.ReconnectAndRejoin();
        _party.Bed.Until(() => _party[0].Client.inRoom, "back");
        Enter(Statistics);
        var report = Assert.Single(_backend.Reports);
        // About 170 seconds have passed, and 20 of them were without players. The report must show
        // around 150.
        Assert.InRange((report.FinishedAt - report.StartedAt).TotalSeconds, 149, 160);
    }

    [Fact]
    public void Players_who_move_impossibly_fast_are_moved_back()
    {
        Open(2, Public("DeathMatch"));
        var runner = _party[0];
        var view = runner.Client.Instantiate("Player", default, Quaternion.Identity, 0, null, false);
        var (epoch, sequence, time, x) = (0, 0, 0f, 0f);
        var (speed, haste) = (5f, 1f);
        // Reads the variables above on each update, so a change to speed, haste or epoch takes
        // effect with the next one. At 15 updates per second, speed 5 moves the player by 5 units
        // a second.
        runner.Stream = _ =>
        {
            time += haste / 15f;
            x += speed / 15f;
            var state = new byte[40];
            BitConverter.TryWriteBytes(state.AsSpan(0), time);
            BitConverter.TryWriteBytes(state.AsSpan(4), x);
            return [epoch, ++sequence, time, state];
        };
        _party.Bed.Advance(2000);
        Assert.DoesNotContain(runner.Events, e => e.Code == 10);

        var good = x;
        // Eight times the speed that was accepted before. One correction is expected, though many
        // updates are too fast.
        speed = 40;
        _party.Bed.Advance(1000);
        var order = (object?[])runner.Events.Single(e => e.Code == 10).Content!;
        // The correction carries the new epoch 1 and the view it is for. The state in it is the 40
        // bytes that the player had sent, with x close to the last good position.
        Assert.Equal((1, view, 5), ((int)order[0]!, (int)order[3]!, (int)order[4]!));
        Assert.True((int)order[1]! > 0 && (int)order[5]! > 15);
        Assert.Equal(40, ((byte[])order[2]!).Length);
        Assert.InRange(BitConverter.ToSingle((byte[])order[2]!, 4), good - 5, good + 1);

        // Positions from before the server's correction are ignored. Later ones count.
        var before = _party[1].Things[view].Streamed.Count;
        _party.Bed.Advance(500);
        // The player still sends epoch 0, so the others get none of these updates.
        Assert.Equal(before, _party[1].Things[view].Streamed.Count);
        (epoch, speed, x) = (1, 5, BitConverter.ToSingle((byte[])order[2]!, 4));
        // The player has taken over the new epoch and the returned position and moves at 5 again,
        // so the updates are passed on.
        _party.Bed.Advance(500);
        Assert.True(_party[1].Things[view].Streamed.Count > before);
        _party.Bed.Server.Rollback(view);
        _party.Settle();
        Assert.Equal(2, runner.Events.Count(e => e.Code == 10));

        // A player who does not go back stays where they were for the others, even if their clock runs too fast.
        before = _party[1].Things[view].Streamed.Count;
        (epoch, speed, haste) = (2, 100, 10);
        // The player's own clock runs ten times too fast, so by it a speed of 100 looks like 10.
        // The server must not be misled: at most ten updates of these five seconds reach the
        // others.
        _party.Bed.Advance(5000);
        Assert.InRange(_party[1].Things[view].Streamed.Count - before, 1, 10);
    }

    [Fact]
    public void Bots_fill_a_room_and_are_replaced_by_people()
    {
        Open(1, Public("DeathMatch", maxPlayers: 4));
        // The server waits for about a second before it wants bots: nothing at 0.9 seconds, one
        // wish at 1.1.
        _party.Bed.Advance(900);
        Assert.Empty(_practiceWanted);
        _party.Bed.Advance(200);
        Assert.Equal([("party", 1)], _practiceWanted);
        var practice = Enumerable.Range(0, 3).Select(i => Join($"BOT_{i}", isPractice: true)).ToArray();
        _party.Bed.Advance(10000);
        // The room is full with one person and three bots, and it stays that way for ten seconds.
        Assert.Equal(4, _party[0].Client.playerList.Length);
        Ask(0, Tr);
        foreach (var one in practice)
            ToServer(one, MatchEvents.TeamRequest, new() { [(byte)0] = Tr });
        // P1 is in Tr and all three bots ask for it too. The server fills the teams evenly
        // instead, which gives two players on each side.
        Assert.Equal([Ct, Ct, Tr], practice.Select(Team));

        var person = Join("Person");
        // The room was full, so one bot has to go to make a place. The next checks find that a
        // single bot was told to leave and that it was BOT_2.
        Assert.Equal(4, person.Client.playerList.Length);
        Assert.Single(practice, one => one.Events.Exists(e => e.Code == 199));
        Assert.False(practice[^1].Client.playerList.Length > 0 && person.Client.playerList.Any(p => p.NickName == "BOT_2"));

        _party[0].Client.LeaveRoom(false);
        _party.Settle();
        // The bots came before Person, but a person is preferred as the next master client.
        Assert.Equal("Person", practice[0].Client.masterClient!.NickName);
        person.Client.LeaveRoom(false);
        // Without people the bots are sent away and the room is closed, all within 26 seconds.
        _party.Bed.Advance(26000);
        Assert.All(practice, one => Assert.Contains(one.Events, e => e.Code == 199));
        Assert.Equal(0, _party.Bed.Server.RoomCount);
    }

    [Fact]
    public void Bots_do_not_go_on_playing_when_all_people_have_left_before_the_next_match()
    {
        Open(3, Public("DeathMatch", maxPlayers: 4), bots: ["P1", "P2", "P3"]);
        _party.Bed.Advance(26000);
        Assert.Equal(0, _party.Bed.Server.RoomCount);
    }

    [Fact]
    public void Bots_do_not_part_friends_who_search_at_the_same_moment()
    {
        Open(1, Public("DeathMatch", maxPlayers: 4));
        // Half of the second after which the server would ask for bots. The friend's room opens
        // before any bot is wanted.
        _party.Bed.Advance(500);
        var friend = SignIn("Friend");
        var own = new RoomOptions { MaxPlayers = 4, Properties = Public("DeathMatch", maxPlayers: 4) };
        friend.Client.CreateRoom("friend's", own, null, null);
        // Meanwhile, the friend's search looks at the rooms of others again.
        _party.Bed.Advance(9500);
        // For nearly ten seconds, bots are wanted for the older room alone, so the friend's next
        // search can still lead there.
        Assert.Equal(["party"], _practiceWanted.Select(wanted => wanted.Name).Distinct());
        // Whoever stays wants to play there.
        _party.Bed.Advance(1000);
        Assert.Contains(("friend's", 1), _practiceWanted);
    }

    [Fact]
    public void A_room_only_waits_for_all_its_players_after_the_match_has_begun()
    {
        Open(1, Public("DeathMatch"));
        // The match has not begun, so the room is not kept for this player, although a place
        // normally lasts 60 seconds. A search must not lead into it.
        _party[0].Client.Disconnect();
        _party.Settle();
        Assert.False(IsFound("Searcher"));

        _party.Dispose();
        Open(1, Public("DeathMatch"));
        Enter(Playing);
        // The same loss during the match: the room has no one connected and an empty time of 0,
        // yet it is still there after 20 seconds.
        _party[0].Client.CutLink();
        _party.Bed.Advance(20000);
        Assert.True(_party[0].Client.ReconnectAndRejoin());
        _party.Settle();
        Assert.True(_party[0].Client.inRoom);

        bool IsFound(string by)
        {
            var other = SignIn(by);
            other.Client.JoinRandomRoom(null, 10, MatchingType.FillRoom, null, null, null);
            _party.Settle();
            return other.Client.inRoom;
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_returning_master_client_does_not_undo_what_a_bot_has_decided_meanwhile(bool isLost)
    {
        Open(2, Public("KingOfTheHill"), bots: ["P2"], net: Net.Poor);
        Enter(Playing);
        var (person, bot) = (_party[0].Client, _party[1].Client);
        person.CutLink();
        // Sent while the link is cut, so it cannot arrive now. It may still be waiting when the
        // link is mended, and by then the bot has written a newer score.
        person.room!.SetCustomProperties(new() { [MatchKeys.CtScore] = 5 });
        _party.Bed.Until(() => bot.isMasterClient, "the bot replaces them", 6000);
        bot.room!.SetCustomProperties(new() { [MatchKeys.CtScore] = 9 });
        // Two ways back: a new connection after the client has noticed the loss, or the old one
        // that goes on before it has.
        if (isLost)
        {
            _party.Bed.Until(() => !person.inRoom, "the silence is noticed", 16000);
            Assert.True(person.ReconnectAndRejoin());
        }
        else
            person.MendLink();
        _party.Bed.Until(() => person.isMasterClient, "they are back");
        _party.Settle();
        // Room is the view of the returning player, so their own client must have given up its 5
        // as well.
        Assert.Equal(9, Room[MatchKeys.CtScore]);
        _party.AllAgree();
    }

    [Fact]
    public void A_superfluous_bot_leaves_the_larger_team()
    {
        Open(1, Public("DeathMatch", maxPlayers: 6));
        Ask(0, Ct);
        var practice = Enumerable.Range(0, 4).Select(i => Join($"BOT_{i}", isPractice: true)).ToArray();
        foreach (var one in practice)
            ToServer(one, MatchEvents.TeamRequest, new() { [(byte)0] = Tr });
        // P1 and the bots at indexes 1 and 3 make three in Ct, against two in Tr. With five
        // players where four are wanted, one bot is too many.
        Assert.Equal([Tr, Ct, Tr, Ct], practice.Select(Team));
        foreach (var one in practice)
        {
            // Creates and destroys the bot's player object, one bot after the other. BOT_0 is the
            // first to do so but belongs to the smaller team, so it stays and BOT_1 has to go.
            one.Client.Destroy(one.Client.Instantiate("Player", default, Quaternion.Identity, 0, null, ofScene: false));
            _party.Settle();
        }
        Assert.Equal("BOT_1", Assert.Single(practice, one => one.Events.Exists(e => e.Code == 199)).Client.playerName);
    }

    [Fact]
    public void Friends_in_the_same_team_get_as_many_bots_against_them()
    {
        Open(3, Public("DeathMatch", maxPlayers: 8));
        // Three people in one team need three opponents, although PracticeTarget is 4 and would be
        // reached with a single bot.
        for (var friend = 0; friend < 3; friend++)
            Ask(friend, Ct);
        var bots = new List<Guest>();
        for (var seconds = 0; seconds < 20; seconds++)
        {
            _party.Bed.Advance(1000);
            // Lets one bot join for each wish in the list. They ask for Ct, the team of the
            // friends, and must be put into Tr.
            while (bots.Count < _practiceWanted.Count)
            {
                bots.Add(Join($"BOT_{bots.Count}", isPractice: true));
                ToServer(bots[^1], MatchEvents.TeamRequest, new() { [(byte)0] = Ct });
            }
        }
        Assert.Equal([Tr, Tr, Tr], bots.Select(Team));
    }

    [Fact]
    public void A_bot_gives_the_masters_office_back_when_the_player_is_heard_again()
    {
        Open(1, Public("DeathMatch", maxPlayers: 4));
        var bot = Join("BOT_0", isPractice: true);
        _party[0].Client.CutLink();
        // After 4.5 seconds of silence the bot is master client. The silent player still has their
        // place in the room.
        _party.Bed.Advance(4500);
        Assert.Equal("BOT_0", bot.Client.masterClient!.NickName);
        _party[0].Client.MendLink();
        _party.Bed.Advance(200);
        Assert.Equal(_party[0].Client.playerName, bot.Client.masterClient!.NickName);
    }

    [Fact]
    public void A_bot_changes_its_team_when_a_person_joins_the_larger_one()
    {
        Open(1, Public("DeathMatch", maxPlayers: 4));
        Ask(0, Tr);
        var practice = Enumerable.Range(0, 3).Select(i => Join($"BOT_{i}", isPractice: true)).ToArray();
        foreach (var one in practice)
            ToServer(one, MatchEvents.TeamRequest, new() { [(byte)0] = Tr });
        // Both teams have two players now. When P1 moves to Ct it is three against one, and one of
        // the two bots there has to move to make the teams even again.
        Assert.Equal([Ct, Ct, Tr], practice.Select(Team));
        Ask(0, Ct);
        // The bot must hear of it, or it fights on in the clothes of its old team.
        var moved = Assert.Single(practice[..2], one => Team(one) == Tr);
        Assert.Equal([true, (byte)1, Tr, 0], (object?[])moved.Events.Last(e => e.Code == 20).Content!);
    }

    [Fact]
    public void A_master_client_that_does_not_start_the_match_is_replaced_by_a_player_who_has_loaded()
    {
        Open(3, Public("Defuse"));
        // Nobody has loaded yet, so there is no better candidate and P1 stays master client
        // however long it takes.
        _party.Bed.Advance(30000);
        Assert.Equal("P1", _party[1].Client.masterClient!.NickName);

        // Clients publish their ping while they load.
        _party[1].Client.player.SetCustomProperties(new() { [MatchKeys.Ping] = 20 });
        // P3 is the first who could take over. P1 gets a grace period from here on: still master
        // client after 15 seconds, replaced after 25.
        _party[2].Client.player.SetCustomProperties(new() { [MatchKeys.HasLoaded] = true });
        _party.Bed.Advance(15000);
        Assert.Equal("P1", _party[1].Client.masterClient!.NickName);
        _party.Bed.Advance(10000);
        Assert.Equal("P3", _party[1].Client.masterClient!.NickName);
        // Creating a scene object and publishing Warmup is the work that the others were waiting
        // for. It protects P3 from being replaced in the same way.
        _party[2].Client.Instantiate("Service", default, Quaternion.Identity, 0, null, ofScene: true);
        _party[2].Client.room!.SetCustomProperties(new() { [MatchKeys.State] = Warmup });

        // Whoever does what the others wait for stays.
        _party[0].Client.player.SetCustomProperties(new() { [MatchKeys.HasLoaded] = true });
        _party.Bed.Advance(30000);
        Assert.Equal("P3", _party[1].Client.masterClient!.NickName);
        _party.AllAgree();
    }

    [Fact]
    public void A_player_who_still_loads_does_not_follow_the_master_client_who_leaves()
    {
        Open(4, Public("Defuse"));
        foreach (var number in (int[])[0, 2, 3])
            _party[number].Client.player.SetCustomProperties(new() { [MatchKeys.HasLoaded] = true });
        _party.Settle();
        // P1 names P2, the one player who has not loaded. The office goes to P3 instead.
        _party[0].Client.SetMasterClient(_party[1].Client.player);
        _party.Settle();
        Assert.Equal("P3", _party[1].Client.masterClient!.NickName);
        _party[0].Client.Disconnect();
        _party[2].Client.Disconnect();
        _party.Settle();
        Assert.Equal("P4", _party[1].Client.masterClient!.NickName);
        // P2 is the last one connected, so the office goes to them although they have not loaded.
        _party[3].Client.Disconnect();
        _party.Settle();
        Assert.True(_party[1].Client.isMasterClient);
    }

    /// <summary>
    /// Builds a new table on each call. Ten places, the default, give teams of two so that tests
    /// can fill one quickly; smaller rooms get five places per team, so the bots' limits come from
    /// elsewhere.
    /// </summary>
    private static Hashtable Public(string mode, byte maxPlayers = 10) =>
        new()
        {
            [MatchKeys.GameMode] = mode,
            [MatchKeys.LevelName] = "Yard",
            [MatchKeys.State] = (byte)0,
            [MatchKeys.GameType] = 0,
            [MatchKeys.TrTeamCount] = (byte)(maxPlayers == 10 ? 2 : 5),
            [MatchKeys.CtTeamCount] = (byte)(maxPlayers == 10 ? 2 : 5),
            ["max"] = maxPlayers,
        };

    /// <summary>
    /// Writes each request into the list of the test. No bot joins by itself: the test decides when
    /// and whether one does.
    /// </summary>
    private sealed class PracticeHost(List<(string, int)> wanted) : IPracticeHost
    {
        public void RoomWanted(string name, string gameVersion, int count) => wanted.Add((name, count));
    }

    /// <summary>
    /// Starts a new server and lets the guests enter one after the other: P1 creates the room with
    /// the given properties and the rest join it. Guest number i ends up at index i - 1 of the
    /// party.
    /// </summary>
    private void Open(
        int guests,
        Hashtable properties,
        string name = Party.RoomName,
        int emptyRoomTtl = 0,
        string[]? bots = null,
        Net net = Net.Clean
    )
    {
        // Bots are wanted in rooms with fewer than ten places. The default rooms have ten, so
        // tests about other rules are not disturbed by them.
        var server = new RoomServerOptions
        {
            AllowGuests = true,
            Backend = _backend,
            PracticeHost = new PracticeHost(_practiceWanted),
            PracticeTarget = properties["max"] is byte and < 10 ? 4 : 0,
            RankedRounds = 3,
        };
        _party = new Party(net, 0, server: server);
        for (var i = 1; i <= guests; i++)
        {
            var guest = SignIn($"P{i}", bots?.Contains($"P{i}") == true);
            guest.Client.JoinOrCreateRoom(
                name,
                new RoomOptions
                {
                    MaxPlayers = properties["max"] as byte? ?? 10,
                    PlayerTtl = 60000,
                    EmptyRoomTtl = emptyRoomTtl,
                    Properties = properties,
                },
                null,
                null
            );
            _party.Settle();
            Assert.True(guest.Client.inRoom);
            // Added after the check that the guest is in the room, so helpers that go through the
            // party find guests who have joined.
            _party.Guests.Add(guest);
        }
    }

    /// <summary>With an odd number of players, the first team is larger.</summary>
    private void OpenRanked(int players, string mode = "RankedDefuse", int? entering = null, string[]? bots = null)
    {
        var users = Enumerable.Range(1, players).Select(i => $"P{i}").ToArray();
        // Splits the users in the middle: of ten, P1 to P5 are red and the rest blue; of three, P1
        // is red and the other two are blue. It has to be set before Open, because the server
        // looks at it when the players come.
        _backend.Found = new FoundMatch("Public1", [new("red", users[..(players / 2)]), new("blue", users[(players / 2)..])]);
        var properties = Public(mode);
        properties[MatchKeys.RoundCount] = 30;
        // The room name is the mode followed by the id of the found match. With another name the
        // room would not belong to that match.
        Open(entering ?? players, properties, mode + "_Public1", bots: bots);
    }

    /// <summary>
    /// Connects a client whose ticket matches its name, but joins no room and does not add it to
    /// the party's guests. Tests use it for strangers and for players who come back.
    /// </summary>
    private Guest SignIn(string name, bool isPractice = false)
    {
        var guest = new Guest(_party.Bed, name) { Client = { IsPracticePlayer = isPractice, Ticket = () => name } };
        _party.Bed.Connect(guest.Client);
        _party.Settle();
        return guest;
    }

    private Guest Join(string name, bool isPractice = false)
    {
        var guest = SignIn(name, isPractice);
        _party.Enter(guest);
        _party.Settle();
        return guest;
    }

    /// <summary>
    /// The properties as P1's client knows them, which tests take for the state of the room. P1
    /// must be in a room.
    /// </summary>
    private Hashtable Room => _party[0].Client.room!.CustomProperties;

    /// <summary>
    /// Reads the team from the guest's own client and throws if the guest has none.
    /// </summary>
    private static byte Team(Guest guest) => (byte)guest.Client.player.CustomProperties[MatchKeys.Team]!;

    /// <summary>The master client publishes the next state of the match.</summary>
    private void Enter(byte state, Hashtable? more = null)
    {
        // Copies the extra entries first, so the state given here wins. The wanted state is reset
        // in the same update; a value that Asked finds afterwards is therefore a new wish of the
        // server.
        var table = new Hashtable(more ?? []) { [MatchKeys.State] = state, [MatchKeys.WantedState] = (byte)0 };
        _party[0].Client.room!.SetCustomProperties(table);
        _party.Settle();
    }

    /// <summary>The server starts the match, and these teams win the first rounds.</summary>
    private void Play(params byte[] winners)
    {
        Enter(StartHold);
        foreach (var winner in winners)
        {
            Enter(RoundStarting);
            // A round has to last a while before its winner counts, and ten seconds are enough.
            // Without this step the server would ignore the win.
            _party.Bed.Advance(10_000);
            Enter(RoundEnd, new() { [MatchKeys.WinTeam] = new Hashtable { [MatchKeys.Team] = winner } });
        }
        // Without winners, the match stops in the middle of its first round, where teams can vote.
        if (winners.Length == 0)
            Enter(RoundPlaying);
    }

    /// <summary>The state that the server wants from the master client, or null.</summary>
    private byte? Asked() => Room[MatchKeys.WantedState] is byte and not 0 and var state ? state : null;

    private void ToServer(Guest from, byte code, Hashtable content)
    {
        // The empty list of targets means that no player gets the event. The server alone acts on
        // it.
        from.Client.RaiseEvent(code, content, true, new RaiseEventOptions { TargetPlayers = [] });
        _party.Settle();
    }

    private object?[] Ask(int guest, byte team)
    {
        ToServer(_party[guest], MatchEvents.TeamRequest, new() { [(byte)0] = team });
        // Event 20 is the answer to a team request. Earlier answers stay in the list, so the last
        // one belongs to this request.
        return (object?[])_party[guest].Events.Last(e => e.Code == 20).Content!;
    }
}
