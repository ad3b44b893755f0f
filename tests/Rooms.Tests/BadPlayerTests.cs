/*
 * Tests the limits that a room server sets for players who send too much, too large or forbidden
 * things. Most tests open a Party with some proper players and let a Stranger write raw items, or
 * a Guest use the normal client in excess. Time is simulated: Settle lets messages arrive and
 * Advance moves the clock by milliseconds. The checks then look at what the proper players have
 * received and whether the offender is still connected. The first two tests need no server and
 * feed bytes straight to ValueCodec.
 */
using System.Buffers.Binary;
using Korvanth.Rooms;
using Korvanth.Rooms.Match;
using Korvanth.Rooms.Server;
using Korvanth.Rooms.Wire;

namespace Rooms.Tests;

/// <summary>A player who breaks the rules must not harm the others.</summary>
public sealed class BadPlayerTests : IPlayerDirectory
{
    private const byte Table = 17;
    private const byte List = 15;

    /// <summary>
    /// The codec asks a directory for players while it reads. No player occurs in these values, so
    /// null will do.
    /// </summary>
    PhotonPlayer? IPlayerDirectory.PlayerOf(int number) => null;

    /// <summary>
    /// A row is one level of nesting, whose count of 1 announces a single entry. In the second row,
    /// the two bytes after the count are a complete key, so the next level becomes the value.
    /// </summary>
    [Theory]
    [InlineData(new byte[] { Table, 1 })] // as the key of a table
    [InlineData(new byte[] { Table, 1, 3, 0 })] // as its value
    [InlineData(new byte[] { List, 1 })]
    public void Deeply_nested_values_are_refused(byte[] level)
    {
        // With 200,000 levels, a reader that calls itself without a limit would overflow the
        // stack, which ends the whole .NET process and cannot be caught. Read and Skip must both
        // stop early and report it through Failed.
        var bytes = Enumerable.Repeat(level, 200_000).SelectMany(part => part).ToArray();
        var value = new ByteReader(bytes);
        var check = new ByteReader(bytes);

        ValueCodec.Read(ref value, this);
        ValueCodec.Skip(ref check);

        Assert.True(value.Failed && check.Failed);
    }

    [Fact]
    public void Numbers_that_are_not_finite_are_neither_sent_nor_received()
    {
        // The sender gets an exception, also when just one component of a vector or rotation is
        // not finite. The receiver only marks its reader as failed, because bad input from others
        // is no error of its own.
        foreach (
            var value in (object[])
                [float.NaN, double.PositiveInfinity, new Vector3(0, float.NegativeInfinity, 0), new Quaternion(0, 0, 0, float.NaN)]
        )
            Assert.Throws<ArgumentException>(() => ValueCodec.Write(new ByteWriter(), value, "value"));

        var bytes = new byte[] { 6, 0, 0, 0, 0 };
        // Replaces the four bytes after the leading type byte, since Write refuses to produce such
        // a value.
        BinaryPrimitives.WriteSingleLittleEndian(bytes.AsSpan(1), float.NaN);
        var read = new ByteReader(bytes);
        var check = new ByteReader(bytes);
        ValueCodec.Read(ref read, this);
        ValueCodec.Skip(ref check);
        Assert.True(read.Failed && check.Failed);
    }

    [Fact]
    public void Players_cannot_take_over_the_services_of_a_room()
    {
        using var party = new Party(Net.Clean, 2);
        var service = party[0].Client.Instantiate("Chat", default, Quaternion.Identity, 0, null, ofScene: true);
        // The first object has to be in the room before the second player asks for one of the same
        // name.
        party.Settle();
        party[1].Client.Instantiate("Chat", default, Quaternion.Identity, 0, null, ofScene: false);
        party.Settle();

        party.AllAgree();
        Assert.Equal([service], party[0].Things.Keys);
    }

    [Fact]
    public void Players_can_neither_remove_the_objects_of_others_nor_take_the_lead()
    {
        using var party = new Party(Net.Clean, 2);
        var view = party[0].Client.Instantiate("Thing", default, Quaternion.Identity, 0, null, ofScene: false);
        party.Settle();
        var stranger = new Stranger(party, "Greedy").In(Party.RoomName);
        // Written as raw items, so the rules of the normal client do not apply and the server
        // alone has to refuse them.
        stranger.Write(ItemKind.Destroy, to => to.Packed(view));
        stranger.Write(ItemKind.Master, to => to.Packed(3));
        party.Settle();
        Assert.Equal([view], party[1].Things.Keys);
        Assert.True(party[0].Client.isMasterClient);
    }

    [Fact]
    public void Large_streams_count_against_the_limit_of_their_sender()
    {
        using var party = new Party(Net.Clean, 2);
        var stranger = new Stranger(party, "Loud").In(Party.RoomName);
        // Joining has already cost some bytes, so only the growth from here on is measured.
        var before = party[0].Client.linkStatistics.BytesIn;
        var order = 0;

        for (var code = 1; code < 150; code++)
            stranger.Stream(++order, (byte)code, 1000);
        party.Settle();
        // Of the 149 codes sent in one burst, at least one and at most eight may get through.
        Assert.InRange(party[0].Events.Select(one => one.Code).Distinct().Count(), 1, 8);

        // Sends 1000 bytes every 10 milliseconds for at most 6000 rounds, a simulated minute.
        // Passing everything on would come to about 6 million bytes, but the other player may
        // receive no more than 3 << 20, about 3.1 million.
        for (var i = 0; i < 6000 && !stranger.IsCut; i++)
        {
            stranger.Stream(++order, 1, 1000);
            party.Bed.Advance(10);
        }
        party.Settle();
        Assert.True(stranger.IsCut);
        Assert.InRange(party[0].Client.linkStatistics.BytesIn - before, 0, 3 << 20);
        Assert.True(party[0].Client.inRoom);
    }

    [Fact]
    public void The_properties_of_a_joining_player_are_limited()
    {
        using var party = new Party(Net.Clean, 1);
        // The array alone is as large as the whole table may be, so together with its key it is
        // over the limit and the player is not let in.
        var large = new Hashtable { ["x"] = new byte[Protocol.MaxPlayerTable] };
        new Stranger(party, "Large").Say(ToServer.Enter, new EnterRequest(EnterKind.Join, Party.RoomName, TypedLobby.Default, large).Write);
        party.Settle();
        Assert.Single(party[0].Client.playerList);

        var guest = party.SignIn("Two");
        guest.Client.playerName = "Two\nlines\u202E\u674E" + new string('x', 10_000);
        party.Enter(guest);
        party.Settle();
        // The line break and the two escaped characters are removed, then the name is cut to 32
        // characters: 8 of "Twolines" and 24 of x.
        Assert.Equal("Twolines" + new string('x', 24), party[0].Client.playerList[^1].NickName);
    }

    [Fact]
    public void A_guest_cannot_use_the_id_of_an_account()
    {
        var options = new RoomServerOptions { AllowGuests = true, Backend = new ScriptedBackend() };
        using var party = new Party(Net.Clean, 0, server: options);
        var player = new Guest(party.Bed, "Ada") { Client = { Ticket = () => "Ada" } };
        party.Bed.Connect(player.Client);
        party.Settle();
        // The ids have to be published, or the list of players below could not show them.
        party.Enter(player, new RoomOptions { PublishUserId = true });
        party.Join("Ada");

        Assert.Equal(["Ada", "guest-Ada"], player.Client.playerList.Select(one => one.UserId));
    }

    /// <summary>The address says nothing: strangers can come through a relay on this computer.</summary>
    [Theory]
    [InlineData(Net.Clean, true)]
    [InlineData(Net.Udp, false)]
    public void Only_bots_in_the_process_of_the_server_need_no_account(Net net, bool isInside)
    {
        using var party = new Party(net, 0, server: new RoomServerOptions { Backend = new ScriptedBackend() });
        // Both runs claim to be a practice player. The claim counts only over the connection
        // inside the process, not over UDP.
        var bot = new Guest(party.Bed, "Bot") { Client = { IsPracticePlayer = true } };
        party.Bed.Connect(bot.Client);
        // Waits for either answer, because a refused bot gets a notice and does not become ready.
        party.Bed.Until(() => bot.Client.connectedAndReady || bot.Notices.Count > 0, "The server has answered");
        Assert.Equal(isInside, bot.Client.connectedAndReady);
    }

    [Fact]
    public void Empty_rooms_are_limited_and_close_within_minutes()
    {
        using var party = new Party(Net.Clean, 1);
        var guest = party.SignIn("Founder");
        for (var i = 0; i < 20; i++)
        {
            guest.Client.CreateRoom($"room{i}", new RoomOptions { EmptyRoomTtl = int.MaxValue, PlayerTtl = int.MaxValue }, null, null);
            party.Settle();
            guest.Client.LeaveRoom(becomeInactive: true);
            party.Settle();
        }
        // The party's own room is included, so the founder has got between one and five of his
        // twenty rooms.
        Assert.InRange(party.Bed.Server.RoomCount, 2, 6);

        party.Bed.Advance(21 * 60 * 1000);
        // The rooms asked to stay for int.MaxValue, so the server must have shortened that time.
        // Only the room that is still occupied remains.
        Assert.Equal(1, party.Bed.Server.RoomCount);
    }

    [Fact]
    public void The_number_of_calls_stored_for_late_joiners_is_limited()
    {
        using var party = new Party(Net.Clean, 2);
        var view = party[0].Client.Instantiate("Thing", default, Quaternion.Identity, 0, null, ofScene: false);
        party.Settle();
        // Tries up to 600 calls of 30,000 bytes, two a second, and ends as soon as the server has
        // thrown the caller out.
        for (var i = 0; i < 600 && party[1].Client.inRoom; i++)
        {
            party[1].Client.Call(view, "Anything", PhotonTargets.AllBufferedViaServer, new byte[30_000]);
            party.Bed.Advance(500);
        }
        Assert.False(party[1].Client.inRoom);
        // Otherwise, they would wait forever for the call that has cost them the connection.
        Assert.True(party[1].Client.ReconnectAndRejoin());
        party.Settle();
        // A player who returns gets the stored calls again, marked as replayed.
        Assert.True(party[1].Calls[^1].Info.replayed);
        party[0].Client.Call(view, "Mark", PhotonTargets.AllBufferedViaServer, 5);
        party.Settle();

        var late = party.Join("Late");
        party.Settle();
        // The room still stores calls of the other player after the limit has hit the first one.
        Assert.Equal([5], late.Things[view].Marks);
        // Somebody who joins late must see the same calls as those present, so a call over the
        // limit may not be delivered without being stored.
        Assert.Equal(party[0].Calls.Count(call => call.Method == "Anything"), late.Calls.Count(call => call.Method == "Anything"));
        Assert.InRange(late.Client.linkStatistics.BytesIn, 0, 3 << 20);
    }

    /// <summary>A long match would otherwise end for everybody who plays in it from the beginning.</summary>
    [Fact]
    public void Calls_to_objects_that_are_gone_no_longer_count_against_a_player()
    {
        using var party = new Party(Net.Clean, 1);
        // Over 40 lives the calls add up to 1.2 million bytes, but each object is destroyed before
        // the next is made, so only one call at a time belongs to a living object.
        for (var life = 0; life < 40; life++)
        {
            var view = party[0].Client.Instantiate("Thing", default, Quaternion.Identity, 0, null, ofScene: false);
            party[0].Client.Call(view, "Anything", PhotonTargets.AllBufferedViaServer, new byte[30_000]);
            party.Bed.Advance(500);
            party[0].Client.Destroy(view);
        }
        Assert.True(party[0].Client.inRoom);
    }

    /// <summary>The room remembers both for a minute, for players who return.</summary>
    [Fact]
    public void Neither_many_events_nor_their_receivers_fill_the_memory_of_a_room()
    {
        using var party = new Party(Net.Clean, 1);
        var order = party.Bed.Server.Rooms.Single().Order;
        for (var visit = 0; visit < 12; visit++)
        {
            var stranger = new Stranger(party, "Talker").In(Party.RoomName);
            // Twelve visits of 900 events make 10,800, more than the 10,000 that the room may
            // keep. The first event of a visit names 8000 receivers, the others one.
            for (var i = 0; i < 900; i++)
                stranger.Write(ItemKind.Event, to => WriteEvent(to, new int[i == 0 ? 8000 : 1]));
            party.Settle();
        }
        // Null means that the gap is too old to be filled. Going back 5,000 must still work, and
        // that stretch includes events with 8000 receivers, of which at most two may have been
        // kept.
        Assert.Null(order.FindMissed(order.Last - 10_001));
        Assert.All(order.FindMissed(order.Last - 5_000)!, item => Assert.InRange(item.Audience.Targets?.Length ?? 0, 0, 2));

        // The fields have to be written in the order in which the server reads an event, or it
        // would be refused as damaged and not test the memory.
        static void WriteEvent(ByteWriter to, int[] receivers)
        {
            to.Byte((byte)ReceiverGroup.Others);
            to.Bool(true);
            to.Array(receivers);
            to.Byte(1);
            ValueCodec.Write(to, null, "event");
        }
    }

    [Fact]
    public void In_a_match_a_players_new_object_replaces_the_old_one()
    {
        using var party = new Party(
            Net.Clean,
            1,
            new RoomOptions
            {
                Properties = new() { [MatchKeys.GameMode] = "Defuse" },
                MaxPlayers = 10,
            }
        );
        var stranger = new Stranger(party, "Many").In(Party.RoomName);
        // The numbers run from 2001 to 2050. Each new object pushes out the one before, so only
        // the last is left.
        for (var i = 1; i <= 50; i++)
            stranger.Create(2000 + i, "Player");
        party.Settle();

        Assert.Equal([2050], party[0].Things.Keys);
    }
}
