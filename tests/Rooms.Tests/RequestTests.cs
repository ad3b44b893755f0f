/*
 * Checks how requests of a client end: with false at once, with a failure callback from the
 * server, or with the callbacks of a lost connection. Tests sign guests in through a Party, issue
 * requests, let the server answer with Settle or Bed.Advance, and compare the recorded notices
 * with the expected codes and causes. A true return value means only that a request was started;
 * its outcome shows up later in the notices. Further tests cover room search, reserved places,
 * flooding and property changes that the server rejects.
 */
using Korvanth.Rooms;
using Korvanth.Rooms.Match;
using Korvanth.Rooms.Server;
using static Korvanth.Rooms.PhotonNetworkingMessage;

namespace Rooms.Tests;

/// <summary>Every request ends with a callback, also if it fails.</summary>
public sealed class RequestTests
{
    private static readonly TypedLobby _search = new("search", TypedLobbyKind.Sql);

    [Fact]
    public void Impossible_requests_are_refused_at_once()
    {
        using var party = new Party(Net.Clean, 0);
        var guest = new Guest(party.Bed, "P");
        // The chain goes on only while the calls return false, so a passing assertion proves that
        // all four were tried and refused.
        Assert.False(
            guest.Client.JoinRoom("x", null) || guest.Client.LeaveRoom() || guest.Client.Disconnect() || guest.Client.ReconnectAndRejoin()
        );

        Assert.True(party.Bed.Connect(guest.Client));
        // The first attempt is still running because no time has passed, so a second one is
        // refused.
        Assert.False(party.Bed.Connect(guest.Client));
        party.Settle();
        Assert.True(guest.Client.JoinLobby(null));
        // The lobby request is still unanswered here. The same call succeeds after Settle, which
        // shows that the pending request was the obstacle.
        Assert.False(guest.Client.CreateRoom("x", null, null, null));
        party.Settle();
        Assert.True(guest.Client.CreateRoom("x", null, null, null));
        party.Settle();
        Assert.False(guest.Client.JoinRoom("y", null));
        // Exactly four notices: the calls that returned false left no callback behind.
        Assert.Equal([OnConnectedToMaster, OnJoinedLobby, OnCreatedRoom, OnJoinedRoom], guest.Codes);
    }

    [Fact]
    public void A_refusal_contains_its_reason_and_the_client_is_ready_again()
    {
        using var party = new Party(Net.Clean, 2, new RoomOptions { MaxPlayers = 3 });
        var guest = party.SignIn("G");
        // The request is evaluated as the first argument, so it has already been sent when Settle
        // runs here. The newest notice must then be the expected one, with the refusal code as its
        // first parameter.
        void Refuses(bool isAccepted, PhotonNetworkingMessage notice, RefusalCode code)
        {
            Assert.True(isAccepted);
            party.Settle();
            Assert.Equal((notice, (short)code), (guest.Notices[^1].Code, (short)guest.Notices[^1].Parameters[0]!));
            Assert.True(guest.Client.connectedAndReady);
        }
        Refuses(guest.Client.CreateRoom(Party.RoomName, null, null, null), OnCreateRoomFailed, RefusalCode.RoomExists);
        Refuses(guest.Client.JoinRoom("nowhere", null), OnJoinRoomFailed, RefusalCode.RoomNotFound);
        Refuses(guest.Client.ReJoinRoom(Party.RoomName), OnJoinRoomFailed, RefusalCode.UnknownRejoiner);
        // Two players are inside, and the guest with one friend needs two more places: 4 exceeds
        // MaxPlayers of 3.
        Refuses(guest.Client.JoinRoom(Party.RoomName, ["friend"]), OnJoinRoomFailed, RefusalCode.SlotError);
        // Text that is no filter counts as an invalid request, not as a search without result.
        Refuses(guest.Client.JoinRandomRoom(null, 0, default, null, "1; DROP TABLE", null), OnRandomJoinFailed, RefusalCode.InvalidRequest);
        // Asks for rooms with 9 places, while the existing room has 3.
        Refuses(guest.Client.JoinRandomRoom(null, 9, default, null, null, null), OnRandomJoinFailed, RefusalCode.NoMatchFound);
        party[0].Client.room!.IsOpen = false;
        party.Settle();
        Refuses(guest.Client.JoinRoom(Party.RoomName, null), OnJoinRoomFailed, RefusalCode.RoomClosed);
        Assert.IsType<Dictionary<byte, object>>(guest.Notices[^1].Parameters[2]);
        // The room must be open again before Third joins. Third takes the last of the 3 places,
        // which turns the next refusal from closed into full.
        party[0].Client.room!.IsOpen = true;
        party.Join("Third");
        Refuses(guest.Client.JoinRoom(Party.RoomName, null), OnJoinRoomFailed, RefusalCode.RoomFull);
    }

    [Fact]
    public void Only_one_of_ten_clients_creates_the_same_room()
    {
        using var party = new Party(Net.Clean, 0);
        var guests = Enumerable.Range(0, 10).Select(i => party.SignIn($"P{i}")).ToArray();
        // No Settle between the requests, so all ten are under way before the first answer is
        // handled.
        foreach (var guest in guests)
            guest.Client.CreateRoom("one", null, null, null);
        party.Settle();
        Assert.Single(guests, guest => guest.Saw(OnJoinedRoom));
        // One success and nine failures add up to ten, so no request stays without an answer.
        Assert.Equal(9, guests.Count(guest => guest.Saw(OnCreateRoomFailed)));
    }

    [Fact]
    public void A_search_finds_the_fullest_suitable_room_and_reserves_places_for_friends()
    {
        using var party = new Party(Net.Clean, 0);
        // The room shows three of its four properties to the lobby. In the filters below, C0 is
        // compared with the mode, C1 with the level and C2 with the state, which is 0.
        RoomOptions Options(string mode, string level) =>
            new()
            {
                MaxPlayers = 4,
                Properties = new()
                {
                    [MatchKeys.GameMode] = mode,
                    [MatchKeys.LevelName] = level,
                    [MatchKeys.State] = (byte)0,
                    ["secret"] = 1,
                },
                LobbyKeys = [MatchKeys.GameMode, MatchKeys.LevelName, MatchKeys.State],
            };
        var first = party.SignIn("A");
        first.Client.CreateRoom("first", Options("DeathMatch", "Yard"), _search, null);
        party.Settle();
        var second = party.SignIn("B");
        second.Client.CreateRoom("second", Options("DeathMatch", "Hall"), _search, ["friend"]);
        party.Settle();
        var third = party.SignIn("C");
        third.Client.JoinRoom("second", null);
        party.Settle();

        // Returns the name of the room that a random join led to, or null if none matched. The
        // name is read before Disconnect, and the seeker leaves again so that its place does not
        // distort the next search.
        string? Found(string? filter, params string[] friends)
        {
            var guest = party.SignIn("seeker");
            Assert.True(guest.Client.JoinRandomRoom(null, 4, MatchingType.FillRoom, _search, filter, friends));
            party.Settle();
            var name = guest.Client.room?.Name;
            guest.Client.Disconnect();
            party.Settle();
            return name;
        }
        // Both rooms match. The second holds B, C and the place for the friend, 3 of 4, and the
        // first only A, so the second is fuller and still has room for the seeker.
        Assert.Equal("second", Found("C0 = \"DeathMatch\""));
        // The level Yard rules out the second room, although it is fuller. Single and double
        // quotes both work.
        Assert.Equal("first", Found("C0 = 'DeathMatch' AND C1 IN ('Yard', \"Cellar\") AND C2 <= 30"));
        // The seeker and two friends need 3 places. The second room has 1 left and the first has
        // exactly 3.
        Assert.Equal("first", Found(null, "x", "y"));
        // The first room does hold this value, but the key is not among LobbyKeys, so a search
        // cannot use it.
        Assert.Null(Found("secret = 1"));
        Assert.Null(Found("C2 <= -1"));
        Assert.Equal(["friend"], second.Client.room!.ExpectedUsers);

        var friend = party.SignIn("friend");
        friend.Client.JoinRoom("second", null);
        party.Settle();
        // The friend's arrival uses up the reservation.
        Assert.Empty(second.Client.room!.ExpectedUsers);
    }

    /// <summary>
    /// Runs both ways of leaving: the first round keeps the blocker as an inactive player, which
    /// PlayerTtl allows for 60 seconds, and the second removes it. The reservations have to vanish
    /// in both.
    /// </summary>
    [Fact]
    public void Places_for_friends_are_free_again_when_the_player_has_left()
    {
        using var party = new Party(Net.Clean, 1, new RoomOptions { PlayerTtl = 60000, MaxPlayers = 4 });
        foreach (var isGone in (bool[])[false, true])
        {
            var blocker = party.SignIn("blocker");
            // The player already inside, the blocker and the two friends fill all 4 places.
            blocker.Client.JoinRoom(Party.RoomName, ["friend", "x"]);
            party.Settle();
            Assert.Equal(["friend", "x"], party[0].Client.room!.ExpectedUsers);
            blocker.Client.LeaveRoom(becomeInactive: !isGone);
            party.Settle();
            Assert.Empty(party[0].Client.room!.ExpectedUsers);
        }
    }

    /// <summary>
    /// Parse returns null for text it does not accept, while an empty text is a valid filter.
    /// Keywords may be lower case and may follow a quote without a space. The number 99999999999 is
    /// refused because it is beyond the 32-bit maximum of 2147483647.
    /// </summary>
    [Theory]
    [InlineData("C0 = ''", true)]
    [InlineData("C0='a'AND C1='b'", true)]
    [InlineData("C2 <= 100 and C3 = 0", true)]
    [InlineData("", true)]
    [InlineData("C0 = 'a' OR C1 = 'b'", false)]
    [InlineData("C0 = 'a' AND", false)]
    [InlineData("C0 = 'it''s'", false)]
    [InlineData("C0 IN ()", false)]
    [InlineData("C0 = 99999999999", false)]
    [InlineData("(C0 = 'a')", false)]
    public void Only_simple_filters_are_accepted(string text, bool isFilter) => Assert.Equal(isFilter, LobbyFilter.Parse(text) != null);

    [Fact]
    public void A_connection_attempt_without_an_answer_ends()
    {
        using var party = new Party(Net.Clean, 0);
        var guest = new Guest(party.Bed, "P");
        party.Bed.Connect(guest.Client);
        // Cut before any time has passed, so the attempt cannot receive an answer and has to end
        // by its timeout.
        guest.Client.CutLink();
        party.Bed.Advance(10100);
        Assert.Equal([OnFailedToConnectToService, OnDisconnectedFromService], guest.Codes);
        Assert.False(guest.Client.connected);

        // Over UDP to a port where no server is running.
        var alone = new Guest(party.Bed, "Q");
        // Here the guest only records the callbacks of a separate client, which runs on the system
        // clock with a timeout of one second.
        var client = new RoomClient(alone, TimeProvider.System) { disconnectTimeout = 1000 };
        // True although nobody listens: UDP has no handshake of its own, so the failure becomes
        // known only later.
        Assert.True(client.Connect("127.0.0.1", 9, "1.0"));
        // The loop has to drive this client itself: without Service and Flush it would neither
        // send nor notice its timeout.
        Patience.Until(
            () => client.connectionState == ConnectionState.Disconnected,
            () =>
            {
                client.Service();
                client.Flush();
            }
        );
        Assert.Equal([OnFailedToConnectToService, OnDisconnectedFromService], alone.Codes);
        Assert.Equal(DisconnectCause.ConnectFailure, alone.Notices[0].Parameters[0]);
    }

    [Fact]
    public void A_lost_connection_ends_all_requests_and_releases_all_objects()
    {
        using var party = new Party(Net.Clean, 1);
        var guest = party[0];
        guest.Client.Instantiate("Player", default, Quaternion.Identity, 0, null, false);
        guest.Client.LeaveRoom();
        guest.Client.CutLink();
        party.Bed.Advance(10100);
        // The pending LeaveRoom gets no callback of its own; the two notices of the lost
        // connection end it. The list holds nothing from the setup, so a Party hands over its
        // guests with empty notices.
        Assert.Equal([OnConnectionFail, OnDisconnectedFromService], guest.Codes);
        Assert.Equal(DisconnectCause.ClientTimeout, guest.Notices[0].Parameters[0]);
        Assert.Empty(guest.Things);
        Assert.Equal(ServerConnection.GameServer, guest.Client.ServerConnection);

        party.Bed.Connect(guest.Client);
        guest.Notices.Clear();
        // Disconnect during a connection attempt is reported as a failed attempt, unlike the loss
        // of an established connection above.
        guest.Client.Disconnect();
        party.Settle();
        Assert.Equal([OnFailedToConnectToService, OnDisconnectedFromService], guest.Codes);
    }

    [Fact]
    public void A_new_connection_of_a_user_replaces_the_old_one()
    {
        using var party = new Party(Net.Clean, 2);
        // P2 is the user id of party[1], who is still connected and inside the room.
        var again = party.SignIn("P2");
        party.Settle();
        Assert.Equal([OnConnectionFail, OnDisconnectedFromService], party[1].Codes);
        Assert.Equal(DisconnectCause.ServerLogic, party[1].Notices[0].Parameters[0]);
        party.Enter(again);
        // The number belongs to the user within the room, so the new connection gets number 2 back
        // instead of 3.
        Assert.Equal(2, again.Number);
    }

    [Fact]
    public void Clients_that_flood_or_stop_reading_are_disconnected()
    {
        // Declared before the party and therefore disposed after it, so the party also shuts down
        // inside this scope.
        using var scope = new AppScope().Enter();
        EngineLog.Enabled = false;
        // With a PlayerTtl of 0 the flooding player is removed at once instead of staying
        // inactive.
        using var party = new Party(Net.Clean, 3, new RoomOptions { PlayerTtl = 0 });
        var view = party[0].Client.Instantiate("Chat", default, Quaternion.Identity, 0, null, true);
        party.Settle();
        // The loop lets no time pass, so all 1200 calls come as one burst.
        for (var i = 0; i < 1200; i++)
            party[1].Client.Call(view, "Flood", PhotonTargets.AllViaServer, i);
        party.Settle();
        Assert.Equal(DisconnectCause.ServerLogic, party[1].Notices[0].Parameters[0]);
        // The receivers of the flood must not be punished for what one sender did.
        Assert.True(party[0].Client.connected && party[2].Client.connected);
        Assert.Equal([OnPlayerDisconnected], party[2].Codes);
    }

    [Fact]
    public void Forbidden_changes_of_properties_are_reverted()
    {
        using var party = new Party(
            Net.Clean,
            2,
            new RoomOptions
            {
                MaxPlayers = 4,
                Properties = new()
                {
                    [MatchKeys.GameMode] = "DeathMatch",
                    [MatchKeys.State] = (byte)0,
                    [MatchKeys.GameType] = 0,
                },
            }
        );
        var (master, other) = (party[0].Client, party[1].Client);
        // The server judges each key by itself: of these five only Time survives. GameMode returns
        // to its old value and the three new keys disappear again.
        master.room!.SetCustomProperties(
            new()
            {
                [MatchKeys.GameMode] = "Other",
                [MatchKeys.WantedState] = MatchStates.Statistics,
                ["Tr_VotingState"] = 1,
                [MatchKeys.GameFailedErrorMsg] = "x",
                ["Time"] = 1.0,
            }
        );
        master.player.SetCustomProperties(
            new()
            {
                [MatchKeys.Team] = (byte)1,
                [MatchKeys.MatchTeam] = (byte)1,
                ["money"] = 1,
            }
        );
        party.Settle();
        // The other client tries to change the master's player and the room. Both are undone, so
        // money stays 1 and the room stays open.
        other.FindPlayer(1)!.SetCustomProperties(new() { ["money"] = 0 });
        other.room!.IsOpen = false;
        party.Settle();

        Assert.Equal([MatchKeys.GameMode, MatchKeys.State, MatchKeys.GameType, "Time"], master.room.CustomProperties.Keys);
        Assert.Equal("DeathMatch", master.room.CustomProperties[MatchKeys.GameMode]);
        Assert.Equal([new("money", 1)], master.player.CustomProperties);
        Assert.True(other.room.IsOpen);
        party.AllAgree();
    }
}
