/*
 * Checks what players see and keep when they pause, leave, lose the connection or come back, and
 * who is the master client meanwhile. The tests end a connection openly with Disconnect or
 * LeaveRoom, or silently with CutLink, Kill or a WeakLine. A silent loss is noticed only after
 * some seconds, so they first advance the clock of the bed far enough, then call
 * ReconnectAndRejoin, and finally let AllAgree compare the guests. Whether a place outlives the
 * absence depends on the PlayerTtl that each test sets.
 */
using Korvanth.Rooms;
using Korvanth.Rooms.Wire;
using static Korvanth.Rooms.PhotonNetworkingMessage;

namespace Rooms.Tests;

public sealed class PlayerRules
{
    [Theory, EveryNet]
    public void A_paused_message_queue_loses_nothing(Net net)
    {
        using var party = new Party(net, 2);
        var view = party[0].Client.Instantiate("Radar", default, Quaternion.Identity, 0, null, ofScene: true);
        party.Settle();

        var late = party.SignIn("Late");
        // Pauses the queue from within the notice, before anything that follows it can be handled.
        // For OnJoinedRoom the right side is false and so is the result, while other codes leave
        // the value as it was.
        late.OnNotice = code => late.Client.isMessageQueueRunning &= code != OnJoinedRoom;
        party.Enter(late);
        party[0].Client.Call(view, "Meanwhile", PhotonTargets.AllViaServer);
        party.Join("Later");
        party.Settle();
        Assert.Empty(late.Things);
        Assert.Empty(late.Calls);
        // The list of players waits with the queue and still lacks the fourth player, but the
        // count of the room is already up to date.
        Assert.Equal(3, late.Client.playerList.Length);
        Assert.Equal(4, late.Client.room!.PlayerCount);
        // The clock of the room must go on during the pause.
        Assert.True(late.Client.time > 1000);

        late.Client.isMessageQueueRunning = true;
        // Switching the queue on delivers nothing by itself. The waiting messages are handled as
        // time passes.
        Assert.Empty(late.Things);
        party.Bed.Advance(10);
        Assert.Equal([view], late.Things.Keys);
        Assert.Single(late.Calls);
        Assert.Equal(4, late.Client.playerList.Length);
    }

    [Theory, EveryNet]
    public void Leaving_a_room_clears_a_paused_message_queue(Net net)
    {
        using var party = new Party(net, 2);
        party[1].Client.isMessageQueueRunning = false;
        party[0].Client.RaiseEvent(3, "old", true, null);
        party.Settle();

        // No time passes between this line and LeaveRoom, so the waiting event has no chance to be
        // handled before the room is left.
        party[1].Client.isMessageQueueRunning = true;
        Assert.True(party[1].Client.LeaveRoom());
        party.Settle();

        Assert.Empty(party[1].Events);
        Assert.Equal([OnLeftRoom, OnConnectedToMaster], party[1].Codes);
    }

    [Theory, EveryNet]
    public void Players_are_sorted_and_bring_their_properties(Net net)
    {
        using var party = new Party(net, 2);
        var late = party.SignIn("Late");
        // Set before the player enters a room, so the properties must travel with the joining.
        late.Client.player.SetCustomProperties(new() { ["uid"] = "77" });
        party.Enter(late);
        party.Settle();
        // With true the player only becomes inactive and keeps their place, so they stay in the
        // list below.
        party[0].Client.LeaveRoom(true);
        party.Settle();

        Assert.All(
            [party[1], late],
            guest => Assert.Equal([(1, true), (2, false), (3, false)], guest.Client.playerList.Select(p => (p.actorID, p.IsInactive)))
        );
        Assert.Equal("77", party[1].Client.FindPlayer(3)!.CustomProperties["uid"]);
        // Players are equal if their numbers are, so a new one without a name matches.
        Assert.Equal(new PhotonPlayer(false, 3, null), late.Client.player);
        // The next player after the last is the first again: 1, 2, 3 gives 2, 3, 1. Inactive
        // players are not skipped.
        Assert.Equal([2, 3, 1], ((PhotonPlayer[])[.. late.Client.playerList]).Select(p => p.GetNext()!.actorID));

        late.Client.LeaveRoom(false);
        party.Settle();
        // A client keeps its own properties after it has left the room.
        Assert.Equal("77", late.Client.player.CustomProperties["uid"]);
    }

    [Theory, EveryNet]
    public void A_disconnected_player_can_return_to_their_place(Net net)
    {
        using var party = new Party(net, 2, new RoomOptions { PlayerTtl = 60000 });
        var (stayer, goer) = (party[0], party[1]);
        var service = stayer.Client.Instantiate("Service", default, Quaternion.Identity, 0, null, ofScene: true);
        var body = goer.Client.Instantiate("Player", default, Quaternion.Identity, 0, null, ofScene: false);
        goer.Client.player.SetCustomProperties(new() { ["money"] = 300, ["score"] = 1 });
        // Written directly into the dictionary, this stays at this client. The other one must not
        // see it after the return.
        goer.Client.player.CustomProperties["health"] = 50;
        party.Settle();
        // Stored with the body, so it must be replayed when the player returns.
        goer.Client.Call(body, "Die", PhotonTargets.AllBufferedViaServer);
        party.Settle();
        var number = goer.Number;
        var thingsAtNotice = -1;
        // Remembers how many objects are left when the notice of the disconnection comes. The 0
        // below means that they were all destroyed before it.
        goer.OnNotice = code => thingsAtNotice = code == OnDisconnectedFromService ? goer.Things.Count : thingsAtNotice;
        var gone = new List<int>();
        goer.OnDestroyed = gone.Add;
        goer.Notices.Clear();
        stayer.Notices.Clear();

        Assert.True(goer.Client.Disconnect());
        party.Settle();
        Assert.Equal(0, thingsAtNotice);
        // Services forget players who leave, so they must be the last.
        Assert.Equal([body, service], gone);
        Assert.Equal([OnDisconnectedFromService], goer.Codes);
        // The place is kept for 60 seconds, so the others hear of a change of activity and not of
        // a player who has gone.
        Assert.Equal([OnPlayerActivityChanged], stayer.Codes);
        Assert.True(stayer.Client.FindPlayer(number)!.IsInactive);
        Assert.Contains(body, stayer.Things.Keys);

        // While the player is away, another one changes their properties. The player's own new values replace them.
        stayer.Client.FindPlayer(number)!.SetCustomProperties(new() { ["money"] = 999, ["mvp"] = 4 });
        // Both sides change money during the absence. The player's own 500 wins over 999, while
        // mvp, which only the other one set, is kept.
        goer.Client.player.SetCustomProperties(new() { ["money"] = 500 });
        // Emptied so that the single call found below can only be the replayed one.
        goer.Calls.Clear();
        Assert.True(goer.Client.ReconnectAndRejoin());
        party.Bed.Until(() => goer.Client.inRoom, "he is back");
        party.Settle();

        Assert.Equal(number, goer.Number);
        Assert.True(goer.Client.IsMine(body));
        Assert.True(Assert.Single(goer.Calls).Info.replayed);
        Assert.Equal((500, 4), ((int)goer.Client.player.CustomProperties["money"]!, (int)goer.Client.player.CustomProperties["mvp"]!));
        Assert.False(stayer.Client.FindPlayer(number)!.CustomProperties.ContainsKey("health"));
        // Takes out the value that exists only at this client before the states are compared.
        goer.Client.player.CustomProperties.Remove("health");
        party.AllAgree();
    }

    [Theory, EveryNet]
    public void Players_who_lose_the_connection_miss_nothing_and_get_nothing_twice(Net net)
    {
        using var party = new Party(net, 3);
        var (stayer, goer) = (party[0].Client, party[1].Client);
        var service = stayer.Instantiate("Service", default, Quaternion.Identity, 0, null, ofScene: true);
        var body = goer.Instantiate("Player", default, Quaternion.Identity, 0, null, ofScene: false);
        party.Settle();

        // The second round checks that a client can also return after it has already returned
        // once.
        for (var time = 1; time <= 2; time++)
        {
            // The link is cut right after this call, so the call may still be on its way and must
            // not be lost.
            stayer.Call(service, "Mark", PhotonTargets.AllBufferedViaServer, time);
            goer.CutLink();
            // The client does not know yet that its link is cut. What it sends now must still
            // count after the return.
            goer.Call(body, "Mark", PhotonTargets.AllBufferedViaServer, time);
            goer.player.SetCustomProperties(new() { ["money"] = time });
            party.Bed.Until(() => !goer.inRoom, "the silence is noticed", 16000);
            stayer.Call(service, "Once", PhotonTargets.AllViaServer, time);
            stayer.room!.SetCustomProperties(new() { ["round"] = time });
            // This object comes and goes during the absence. The returning player must still get
            // the call on it, in its place in the order.
            var passing = stayer.Instantiate("Passing", default, Quaternion.Identity, 0, null, ofScene: true);
            stayer.Call(passing, "Seen", PhotonTargets.AllViaServer, time);
            party.Settle();
            stayer.Destroy(passing);
            // Sent while the client knows that it is out of the room. The negative number tells it
            // apart from the first mark: 1 and then -1.
            goer.Call(body, "Mark", PhotonTargets.AllBufferedViaServer, -time);
            party.Settle();
            // Unlike after Disconnect, the service and the body stay when the connection is lost,
            // so the game can go on from there.
            Assert.Equal(2, party[1].Things.Count);

            Assert.True(goer.ReconnectAndRejoin());
            party.Bed.Until(() => goer.inRoom, "they are back");
            party.Settle();
            // The third guest was never away, so its order is the complete one.
            Assert.Equal(party[2].Order, party[1].Order);
            party.AllAgree();
        }
        // The player catches up on what they missed and does not start again from the stored
        // calls.
        Assert.DoesNotContain(party[1].Calls, call => call.Info.replayed);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_connection_can_be_lost_between_any_two_messages(bool isJoining)
    {
        using var party = new Party(Net.Clean, 2);
        var service = party[0].Client.Instantiate("Service", default, Quaternion.Identity, 0, null, ofScene: true);
        party[0].Client.Call(service, "Mark", PhotonTargets.AllBufferedViaServer, 1);
        party.Settle();

        var line = new WeakLine(party.Bed.Local);
        // This client gets its own line and does not come from the bed, so the handler below has
        // to run it in each frame.
        var goer = new Guest(host => new RoomClient(host, party.Bed.Clock, line), "Goer");
        party.Bed.Frame += () =>
        {
            goer.Client.Service();
            goer.Client.Flush();
        };
        Assert.True(party.Bed.Connect(goer.Client));
        party.Bed.Until(() => goer.Client.connectedAndReady, "they have signed in");
        // When joining is tested, the line breaks around the answer to the joining. Otherwise it
        // holds until the next Items message after the joining.
        line.Last = isJoining ? ToClient.Entered : null;
        Assert.True(goer.Client.JoinRoom(Party.RoomName, null));
        party.Settle();

        // What happens while the game does not follow the match would be lost for it.
        var callsWhileAway = 0;
        // Counts calls that run while the client is not in the room. There must be none, as the
        // game would miss their effect.
        goer.OnCall = _ => callsWhileAway += goer.Client.inRoom ? 0 : 1;
        if (!isJoining)
            line.Last = ToClient.Items;
        party[0].Client.Call(service, "Mark", PhotonTargets.AllBufferedViaServer, 2);
        party.Bed.Until(() => !goer.Client.inRoom, "the connection is lost");
        Assert.True(goer.Client.ReconnectAndRejoin());
        party.Settle();
        // Added only now, because AllAgree compares just the guests in this list.
        party.Guests.Add(goer);
        party.AllAgree();
        Assert.Equal(0, callsWhileAway);
    }

    [Fact]
    public void A_room_waits_for_its_only_player()
    {
        using var party = new Party(Net.Clean, 1, new RoomOptions { PlayerTtl = 25000 });
        var client = party[0].Client;
        client.CutLink();
        party.Bed.Until(() => !client.inRoom, "the silence is noticed", 16000);
        // The 10 seconds are less than the PlayerTtl of 25, so the empty room must still exist.
        party.Bed.Advance(10000);
        Assert.True(client.ReconnectAndRejoin());
        party.Bed.Until(() => client.inRoom, "they are back");
        party.Bed.Kill(client);
        // 15 seconds until the silence counts as a disconnection, 25 seconds of PlayerTtl and a
        // little to spare make 40100 ms. Then the last place is given up and the room with it.
        party.Bed.Advance(15000 + 25000 + 100);
        Assert.Equal(0, party.Bed.Server.RoomCount);
    }

    [Fact]
    public void Everybody_can_lose_the_connection_at_once()
    {
        using var party = new Party(Net.Clean, 3, new RoomOptions { PlayerTtl = 25000 });
        foreach (var guest in party.Guests)
            guest.Client.CutLink();
        // Long enough for all connections to be given up, but too short for the places, which are
        // kept for another 25 seconds.
        party.Bed.Advance(16000);
        // Player 2 returns first and must become the master client, although player 1 has the
        // lower number.
        foreach (var guest in (Guest[])[party[1], party[0], party[2]])
        {
            Assert.True(guest.Client.ReconnectAndRejoin());
            party.Settle();
        }
        party.AllAgree();
        Assert.True(party[1].Client.isMasterClient);
    }

    [Fact]
    public void Players_who_were_away_for_too_long_join_anew()
    {
        using var party = new Party(Net.Clean, 2, new RoomOptions { PlayerTtl = 300000 });
        var (stayer, goer) = (party[0].Client, party[1].Client);
        var service = stayer.Instantiate("Service", default, Quaternion.Identity, 0, null, ofScene: true);
        goer.Instantiate("Player", default, Quaternion.Identity, 0, null, ofScene: false);
        goer.player.SetCustomProperties(new() { ["money"] = 300 });
        stayer.Call(service, "Mark", PhotonTargets.AllBufferedViaServer, 1);
        party.Settle();
        goer.CutLink();
        // Far longer than the silence takes to be noticed but well within the PlayerTtl of 300
        // seconds, so the place still exists.
        party.Bed.Advance(70000);
        // The player changes nothing while away, so this 500 must replace the 300 that their
        // client still holds.
        stayer.FindPlayer(party[1].Number)!.SetCustomProperties(new() { ["money"] = 500 });
        stayer.Call(service, "Mark", PhotonTargets.AllBufferedViaServer, 2);

        Assert.True(goer.ReconnectAndRejoin());
        party.Bed.Until(() => goer.inRoom, "they are back");
        party.Settle();
        Assert.Equal(500, goer.player.CustomProperties["money"]);
        party.AllAgree();
    }

    [Fact]
    public void The_place_of_a_disconnected_player_is_kept_for_a_limited_time()
    {
        using var party = new Party(Net.Clean, 2, new RoomOptions { PlayerTtl = 3000 });
        party[1].Client.Instantiate("Player", default, Quaternion.Identity, 0, null, ofScene: false);
        party.Settle();
        party.Bed.Kill(party[1].Client);

        // A killed client does not say goodbye, so the server has to notice its silence first.
        // Only then does the PlayerTtl begin.
        party.Bed.Until(() => party[0].Saw(OnPlayerActivityChanged), "his silence is noticed", 16000);
        // The objects of an inactive player stay until their place is given up.
        Assert.Single(party[0].Things);
        // The 3000 ms of PlayerTtl and 200 ms for the notice to arrive.
        party.Bed.Until(() => party[0].Saw(OnPlayerDisconnected), "his place is given up", 3200);
        Assert.Empty(party[0].Things);
        Assert.Equal([OnPlayerActivityChanged, OnPlayerDisconnected], party[0].Codes);
        Assert.Single(party[0].Client.playerList);
    }

    [Theory, EveryNet]
    public void There_is_always_one_active_master(Net net)
    {
        using var party = new Party(net, 3);
        Assert.All(party.Guests, guest => Assert.Equal(1, guest.Client.masterClient!.actorID));
        // Only the master client can pass on its role. Others get false at once.
        Assert.False(party[1].Client.SetMasterClient(party[1].Client.player));

        party[0].Client.LeaveRoom(true);
        party.Settle();
        Assert.Equal([OnPlayerActivityChanged, OnMasterClientSwitched], party[2].Codes);
        Assert.True(party[1].Client.isMasterClient);

        // An inactive player can't become the master client. The next active one does.
        Assert.True(party[1].Client.SetMasterClient(party[1].Client.FindPlayer(1)!));
        party.Settle();
        Assert.Equal(2, party[2].Client.masterClient!.actorID);
        party[1].Client.SetMasterClient(party[2].Client.player);
        party.Settle();
        Assert.True(party[2].Client.isMasterClient);
        Assert.Equal(3, party[1].Client.masterClient!.actorID);
    }

    /// <summary>A client that is busy loading hears of the change only later.</summary>
    [Theory, EveryNet]
    public void A_former_master_client_keeps_the_objects_of_the_scene(Net net)
    {
        using var party = new Party(net, 2);
        var (former, next) = (party[0].Client, party[1].Client);
        var old = former.Instantiate("Old", default, Quaternion.Identity, 0, null, ofScene: true);
        former.Call(old, "Mark", PhotonTargets.AllBufferedViaServer, 1);
        party.Settle();
        former.SetMasterClient(next.player);
        // Paused before the change can arrive, so this client goes on believing that it is the
        // master client.
        former.isMessageQueueRunning = false;
        party.Settle();
        Assert.True(next.isMasterClient);
        next.Instantiate("New", default, Quaternion.Identity, 0, null, ofScene: true);
        party.Settle();

        // The server refuses this and the next request, since the role has passed on. Afterwards
        // the old object must exist here again and the second New must be gone.
        former.Destroy(old);
        former.Instantiate("New", default, Quaternion.Identity, 0, null, ofScene: true);
        party.Settle();
        former.isMessageQueueRunning = true;
        party.Settle();
        Assert.Equal(2, party[0].Things.Count);
        party.AllAgree();
    }

    [Fact]
    public void A_silent_master_client_is_soon_replaced_and_two_never_decide_at_once()
    {
        using var party = new Party(Net.Clean, 3, new RoomOptions { PlayerTtl = 60000 });
        party[0].Client.CutLink();
        // Moves in steps of 100 ms to look at both clients in between. The last step allowed
        // starts at 4200, so the change must be visible after 4300 ms at the latest.
        for (var passed = 0; !party[1].Client.isMasterClient; passed += 100)
        {
            Assert.InRange(passed, 0, 4200);
            party.Bed.Advance(100);
            // The cut client can't be told of its replacement, so it has to give up the role by
            // itself, and no later than the other one takes it.
            Assert.False(party[0].Client.isMasterClient && party[1].Client.isMasterClient);
        }
        Assert.False(party[0].Client.isMasterClient);
        // The player's place is kept as before.
        Assert.Equal([OnMasterClientSwitched], party[2].Codes);
        party.Bed.Until(() => party[2].Saw(OnPlayerActivityChanged), "the connection is given up", 16000);
        Assert.Equal(3, party[2].Client.playerList.Length);
    }
}
