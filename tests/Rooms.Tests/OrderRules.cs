/*
 * Checks that a room gives its players the same calls, events and objects in the same order, and
 * what it stores for those who join later. A test builds a Party, acts through the clients of its
 * guests, lets time pass with Settle or Bed.Advance, and then compares what the guests recorded in
 * Order, Calls and Things. Assertions before a Settle are about the immediate effect at the acting
 * client, and those after it are about what the server made of it. Where a rule must also hold
 * against a client that breaks it, a Stranger writes raw items instead.
 */
using Korvanth.Rooms;
using Korvanth.Rooms.Wire;
using static Korvanth.Rooms.PhotonNetworkingMessage;

namespace Rooms.Tests;

public sealed class OrderRules
{
    /// <summary>
    /// Both targets go through the server, so even the sender runs the call only when it comes
    /// back. A call to Now is gone once it has run, while one to Kept is stored and replayed to
    /// players who join later.
    /// </summary>
    private const PhotonTargets Now = PhotonTargets.AllViaServer;
    private const PhotonTargets Kept = PhotonTargets.AllBufferedViaServer;

    [Theory, EveryNet]
    public void Everybody_sees_the_same_order_and_complete_frames(Net net)
    {
        using var party = new Party(net, 3);
        var views = party
            .Guests.Select(guest => guest.Client.Instantiate("Player", default, Quaternion.Identity, 0, null, false))
            .ToArray();
        party.Settle();

        // Ten frames of three guests with three messages each make the 90 entries expected below.
        // Nothing settles between the frames, so messages of several guests and frames are under
        // way together.
        for (var frame = 0; frame < 10; frame++)
        {
            for (var i = 0; i < 3; i++)
            {
                party[i].Client.Call(views[i], "First", Now, frame);
                // The receivers must include the sender, or each guest's order would lack its own
                // events and the lists could not be equal.
                party[i].Client.RaiseEvent(7, frame, true, new RaiseEventOptions { Receivers = ReceiverGroup.All });
                party[i].Client.Call(views[i], "Last", Now, frame);
            }
            party.Bed.Advance(10);
        }
        party.Settle();

        Assert.Equal(90, party[0].Order.Count);
        Assert.All(party.Guests, guest => Assert.Equal(party[0].Order, guest.Order));
        // Each step of three covers one frame of one guest: First, the event, Last. A message of
        // another guest in between would move Last away from i + 2.
        for (var i = 0; i < 90; i += 3)
            Assert.True(party[0].Order[i].StartsWith("First") && party[0].Order[i + 2].StartsWith("Last"), "a frame was torn");
        // Sorting must change nothing, so timestamps never go backwards along the order, though
        // neighbours may be equal.
        var times = party[0].Calls.Select(call => call.Info.timestamp).ToArray();
        Assert.Equal(times.Order(), times);
    }

    [Theory, EveryNet]
    public void A_call_runs_in_the_rooms_order_even_at_its_sender(Net net)
    {
        using var party = new Party(net, 3);
        var bomb = party[0].Client.Instantiate("BombManager", default, Quaternion.Identity, 0, null, ofScene: true);
        party.Settle();
        var carriers = new Dictionary<Guest, int>();
        // TryAdd keeps the first claim that a guest sees and ignores the two later ones, so each
        // entry names the winner from that guest's view.
        foreach (var guest in party.Guests)
            guest.OnCall = call => carriers.TryAdd(guest, (int)call.Arguments[0]!);

        foreach (var guest in party.Guests)
            guest.Client.Call(bomb, "Claim", Now, guest.Number);
        // No time has passed since the calls, so not even a sender may have run its own.
        Assert.Empty(carriers);
        party.Settle();

        Assert.Equal(3, carriers.Count);
        // Which claim wins is left open. Only the agreement of all three guests counts.
        Assert.Single(carriers.Values.Distinct());
        Assert.Throws<NotSupportedException>(() => party[0].Client.Call(bomb, "Claim", PhotonTargets.All));
    }

    [Theory, EveryNet]
    public void Objects_are_created_at_once_and_ids_are_never_reused(Net net)
    {
        using var party = new Party(net, 2);
        var creator = party[1];

        var first = creator.Client.Instantiate("Player", new(1, 2, 3), Quaternion.Identity, 5, [7], ofScene: false);
        // The object is there before any time passes, so a creator can use it without waiting for
        // the server.
        Assert.Equal("Player", creator.Things[first].Creation.Name);
        creator.Client.Destroy(first);
        var second = creator.Client.Instantiate("Player", new(1, 2, 3), Quaternion.Identity, 5, [7], ofScene: false);
        // The view id holds the creator's number in its thousands: player 2 gets ids from 2000 to
        // 2999, and 2xxx / 1000 gives 2.
        Assert.Equal(creator.Number, first / 1000);
        Assert.NotEqual(first, second);
        Assert.True(creator.Client.IsMine(second));
        party.Settle();

        // The first object was created and destroyed before the other guest settled, so only the
        // second may remain there.
        var seen = Assert.Single(party[0].Things).Value.Creation;
        Assert.Equal((second, new Vector3(1, 2, 3), (byte)5, 7), (seen.ViewId, seen.Position, seen.Group, (int)seen.Data![0]!));
        Assert.Equal(creator.Client.player, seen.Owner);
        Assert.False(party[0].Client.IsMine(second));
        // Ownership is checked at the caller, which throws before anything is sent.
        Assert.Throws<InvalidOperationException>(() => party[0].Client.Destroy(second));

        var scene = party[0].Client.Instantiate("Radar", default, Quaternion.Identity, 0, null, ofScene: true);
        // Objects of the scene use the ids below 1000, which no player's block contains.
        Assert.InRange(scene, 1, 999);
        // Only the master client may create objects of the scene, and the creator here is player
        // 2.
        Assert.Throws<InvalidOperationException>(() =>
            creator.Client.Instantiate("Chat", default, Quaternion.Identity, 0, null, ofScene: true)
        );
        // An object that can't be made gives 0 instead of an exception, so callers must not take 0
        // for a view id.
        Assert.Equal(0, creator.Client.Instantiate("Unknown", default, Quaternion.Identity, 0, null, ofScene: false));
        party.Settle();
        Assert.Null(party[1].Things[scene].Creation.Owner);
        party.AllAgree();
    }

    [Theory, EveryNet]
    public void Late_joiners_get_all_stored_calls_in_order(Net net)
    {
        // With a PlayerTtl of 0 the place of a leaver is given up at once, so the late joiner
        // can't find them in the player list.
        using var party = new Party(net, 2, new RoomOptions { PlayerTtl = 0 });
        var drops = party[0].Client.Instantiate("WeaponDropManager", default, Quaternion.Identity, 0, null, ofScene: true);
        var dead = party[0].Client.Instantiate("Player", default, Quaternion.Identity, 0, null, ofScene: false);
        party.Settle();
        // This call is stored, but destroying its object below removes it too. Otherwise the late
        // joiner would get a fourth call.
        party[0].Client.Call(dead, "Hit", Kept, 1);
        party[1].Client.Call(drops, "Drop", Kept, 1, party[1].Client.player);
        // Sent without storing, so the 2 must be missing from the late joiner's 1, 3, 4.
        party[1].Client.Call(drops, "Chat", Now, 2);
        party.Settle();
        party[0].Client.Destroy(dead);
        party[0].Client.Call(drops, "Drop", PhotonTargets.AllGlobalBuffered, 3);
        party.Settle();
        var leaver = party[1].Number;
        // These are set after the leaver's call, yet the late joiner must see the team with that
        // call's sender. The money is not passed on.
        party[1].Client.player.SetCustomProperties(new() { ["team"] = (byte)2, ["money"] = 5 });
        party[1].Client.LeaveRoom(false);
        party.Settle();

        var late = party.SignIn("Late");
        var atJoining = -1;
        // Counts objects and calls at the moment of OnJoinedRoom and keeps the count on other
        // notices. It stays -1 if that notice never comes, so the 0 below also proves that it
        // came.
        late.OnNotice = code => atJoining = code == OnJoinedRoom ? late.Things.Count + late.Calls.Count : atJoining;
        party.Enter(late);
        party.Settle();
        party[0].Client.Call(drops, "Drop", Kept, 4);
        party.Settle();

        Assert.Equal(0, atJoining);
        Assert.Equal([drops], late.Things.Keys);
        Assert.Equal([1, 3, 4], late.Calls.Select(call => (int)call.Arguments[0]!));
        // Calls 1 and 3 came from storage, while 4 was sent after the player had joined.
        Assert.Equal([true, true, false], late.Calls.Select(call => call.Info.replayed));
        // A replayed call keeps the time at which it first ran, not the time of the joining.
        Assert.Equal(
            party[0].Calls.Where(call => call.Method == "Drop").Select(call => call.Info.timestamp),
            late.Calls.Select(call => call.Info.timestamp)
        );

        // The sender of the first call has left, but their name is still known.
        var sender = late.Calls[0].Info.sender!;
        Assert.Equal(
            (leaver, "P2", "P2", (byte)2),
            (sender.actorID, sender.NickName, sender.UserId!, (byte)sender.CustomProperties["team"]!)
        );
        // A player passed as an argument is resolved in the same way as a sender, even after they
        // have left.
        Assert.Equal(sender, late.Calls[0].Arguments[1]);
        Assert.Null(late.Client.FindPlayer(leaver));
        Assert.False(sender.CustomProperties.ContainsKey("money"));
    }

    [Theory, EveryNet]
    public void Late_joiners_only_get_calls_that_have_counted_and_know_as_much_about_their_senders(Net net)
    {
        using var party = new Party(net, 2);
        var flags = party[0].Client.Instantiate("FlagManager", default, Quaternion.Identity, 0, null, ofScene: true);
        // The position of this object is expected below as the place of its owner's calls. The
        // master client has no such object, so its place is null.
        party[1].Client.Instantiate("Player", new(3, -1, 400.5f), Quaternion.Identity, 0, null, ofScene: false);
        party.Settle();
        foreach (var guest in party.Guests)
        {
            guest.Client.Call(flags, Guest.Refused, Kept);
            guest.Client.Call(flags, "Drop", Kept);
            party.Settle();
        }
        party.Settle();
        // With a poor connection, the last refused call is still kept when the player joins.
        var late = party.SignIn("Late");
        // With the queue paused, whatever arrives during the joining waits until it is switched on
        // again, after the server has decided on the refused call.
        late.Client.isMessageQueueRunning = false;
        party[1].Client.Call(flags, Guest.Refused, Kept);
        party.Bed.Advance(120);
        party.Enter(late);
        party.Settle();
        late.Client.isMessageQueueRunning = true;
        party.Settle();

        foreach (var guest in (Guest[])[party[0], party[1], late])
            Assert.Equal(
                [(true, null), (false, new Vector3(3, -1, 400.5f))],
                guest.Calls.Where(call => call.Method == "Drop").Select(call => (call.Info.isFromMaster, call.Info.place))
            );
        Assert.All(late.Calls, call => Assert.Equal("Drop", call.Method));
    }

    [Fact]
    public void Nobody_can_take_back_a_call_that_has_counted()
    {
        using var party = new Party(Net.Clean, 2);
        var flags = party[0].Client.Instantiate("FlagManager", default, Quaternion.Identity, 0, null, ofScene: true);
        // A Stranger writes items by hand, so it can send what a RoomClient would not.
        var liar = new Stranger(party, "liar").In(Party.RoomName);
        liar.Write(
            ItemKind.Call,
            to =>
            {
                to.Packed(flags);
                to.Bool(true);
                to.Double(0);
                to.Text("Drop");
                ValueCodec.WriteList(to, [], "");
            }
        );
        party.Settle();
        // Names all numbers from 1 to 100 rather than a single call, and does so twice in case the
        // first attempt changes anything.
        for (var tries = 0; tries < 2; tries++)
            liar.Write(ItemKind.TakeBack, to => to.Array<int>([.. Enumerable.Range(1, 100)]));
        party.Settle();
        // The call still reaches someone who joins now, so it has stayed in storage.
        Assert.Single(party.Join("Late").Calls);
    }

    [Theory, EveryNet]
    public void A_message_names_its_sender_even_if_they_have_left(Net net)
    {
        using var party = new Party(net, 3, new RoomOptions { PlayerTtl = 0 });
        var view = party[0].Client.Instantiate("Chat", default, Quaternion.Identity, 0, null, ofScene: true);
        party.Settle();
        var leaver = party[2].Client.player.actorID;
        party[2].Client.Call(view, "Say", Now, "bye");
        party[2].Client.LeaveRoom(false);
        party.Settle();

        Assert.Equal(leaver, party[1].Calls.Single().Info.sender!.actorID);
        // Passes on a player who is no longer in the room. The receiver must still get their name
        // with the argument.
        party[0].Client.Call(view, "Kill", Now, party[1].Calls.Single().Info.sender);
        party.Settle();
        Assert.Equal("P3", ((PhotonPlayer)party[1].Calls[^1].Arguments[0]!).NickName);
    }

    [Theory, EveryNet]
    public void An_object_that_the_server_refuses_is_destroyed(Net net)
    {
        using var party = new Party(net, 2);
        party[0].Client.SetMasterClient(party[1].Client.player);
        // Long enough for the request to reach the server but, on a slow connection, not for the
        // answer to return. Where the answer is already here, the block below is skipped.
        party.Bed.Advance(10);
        // The server has already changed the master client, but this client does not know it yet.
        if (party[0].Client.isMasterClient)
        {
            var refused = party[0].Client.Instantiate("BombManager", default, Quaternion.Identity, 0, null, ofScene: true);
            Assert.Contains(refused, party[0].Things.Keys);
        }
        party.Settle();
        // Also holds if the block was skipped, since nothing was created then.
        Assert.Empty(party[0].Things);

        // A second object with this name can't exist.
        var radar = party[1].Client.Instantiate("Radar", default, Quaternion.Identity, 0, null, ofScene: true);
        party[1].Client.Instantiate("Radar", default, Quaternion.Identity, 0, null, ofScene: true);
        party.Settle();
        Assert.All(party.Guests, guest => Assert.Equal([radar], guest.Things.Keys));
    }

    [Theory, EveryNet]
    public void An_exception_in_a_handler_only_affects_that_handler(Net net)
    {
        using var scope = new AppScope().Enter();
        EngineLog.Enabled = false;
        // Collects lines through the Written event, which is raised even while Enabled is false.
        var lines = new List<LogLine>();
        EngineLog.Written += lines.Add;
        using var party = new Party(net, 2);
        var view = party[0].Client.Instantiate("Radar", default, Quaternion.Identity, 0, null, ofScene: true);
        party.Settle();
        party[1].OnCall = call => throw new InvalidOperationException(call.Method);

        party[0].Client.Call(view, "One", Now);
        party[0].Client.Call(view, "Two", Now);
        party.Settle();

        // The second call runs although the handler threw in the first.
        Assert.Equal(["One", "Two"], party[1].Calls.Select(call => call.Method));
        // Each failure is logged once, with the method and the view as its context. Lines without
        // a failure are left out.
        Assert.Equal([$"One, view {view}", $"Two, view {view}"], lines.Where(line => line.Failure != null).Select(line => line.Context));
    }
}
