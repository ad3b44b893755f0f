/*
 * Lets six players do random things in a room over a slow, lossy link and checks that they still
 * agree about its state. Act does one random deed for one player, and the test moves time on
 * through party.Bed. After each five rounds ComeBack returns every player to the room, and a
 * newcomer's state is the measure for all of them. The seed feeds both the dice and the link
 * conditions.
 */
using Korvanth.Rooms;
using Korvanth.Rooms.Links;

namespace Rooms.Tests;

public sealed class UnrestTests
{
    private const int Players = 6;

    /// <summary>All clients must have the same state at the end, whatever the players do.</summary>
    [Theory, InlineData(1), InlineData(2), InlineData(3), InlineData(4)]
    public void All_clients_agree_while_players_join_and_leave_250_times(int seed)
    {
        using var scope = new AppScope().Enter();
        EngineLog.Enabled = false;
        var dice = new Random(seed);
        using var party = new Party(Net.Clean, 0);
        party.Bed.Local.Conditions = new LinkConditions
        {
            DelayMs = 20,
            JitterMs = 10,
            Loss = 0.1,
            Seed = seed,
        };
        var options = new RoomOptions { PlayerTtl = 1500, EmptyRoomTtl = 60000 };
        for (var i = 0; i < Players; i++)
            party.Guests.Add(party.Join($"P{i}", options));

        for (var round = 0; round < 250; round++)
        {
            // A round has 2 to 11 deeds, and time moves on by 0, 10 or 20 after each, so some
            // deeds overlap on the line.
            for (var deeds = dice.Next(2, 12); deeds > 0; deeds--)
            {
                Act(party[dice.Next(Players)], dice, round);
                party.Bed.Advance(dice.Next(3) * 10);
            }
            // Rounds 4, 9 and so on up to 249 go on to the comparison, which makes 50 comparisons
            // per seed.
            if (round % 5 != 4)
                continue;
            foreach (var guest in party.Guests)
                ComeBack(party, guest);
            // The newcomer has seen none of the earlier events and knows only what it is given on
            // joining. It is not added to Guests, so it never acts.
            var late = party.Join($"Late{round}");
            // Messages still under way must arrive before the states are compared.
            party.Bed.Advance(200);
            var truth = late.State();
            Assert.All(party.Guests, guest => Assert.Equal(truth, guest.State()));
            late.Client.LeaveRoom(false);
            party.Bed.Advance(100);
            late.Client.Disconnect();
        }
    }

    private static void Act(Guest guest, Random dice, int round)
    {
        var client = guest.Client;
        // A player outside the room can do no deed. If disconnected, it tries to rejoin about
        // every second time, so others go on without it for a while.
        if (!client.inRoom || !client.connectedAndReady)
        {
            if (client.connectionState == ConnectionState.Disconnected && dice.Next(2) == 0)
                client.ReconnectAndRejoin();
            return;
        }
        var own = guest.Things.Keys.Where(client.IsMine).ToArray();
        // Numbers 10 and 11 reach the default case, and so do 4 to 7 when their condition fails. A
        // 5 without own objects, for example, sets a room property.
        switch (dice.Next(12))
        {
            case 0:
                client.Disconnect();
                break;
            case 1:
                client.LeaveRoom(dice.Next(2) == 0);
                break;
            case 2:
                client.SetMasterClient(client.playerList[dice.Next(client.playerList.Length)]);
                break;
            case 3:
                client.Instantiate("Player", default, Quaternion.Identity, 0, null, ofScene: false);
                break;
            case 4 when client.isMasterClient:
                client.Instantiate($"Manager{dice.Next(4)}", default, Quaternion.Identity, 0, null, ofScene: true);
                break;
            case 5 when own.Length > 0:
                client.Destroy(own[dice.Next(own.Length)]);
                break;
            case 6 or 7 when guest.Things.Count > 0:
                client.Call(guest.Things.Keys.ElementAt(dice.Next(guest.Things.Count)), "Mark", PhotonTargets.AllBufferedViaServer, round);
                break;
            case 8:
                client.playerList[dice.Next(client.playerList.Length)].SetCustomProperties(new() { [$"p{dice.Next(4)}"] = dice.Next(100) });
                break;
            case 9:
                // A paused player stays paused until this is drawn again or ComeBack runs.
                client.isMessageQueueRunning = !client.isMessageQueueRunning;
                break;
            default:
                // Only six keys exist, so players often overwrite each other. About one value in
                // four is null.
                client.room!.SetCustomProperties(new() { [$"k{dice.Next(6)}"] = dice.Next(4) == 0 ? null : dice.Next(100) });
                break;
        }
    }

    private static void ComeBack(Party party, Guest guest)
    {
        var client = guest.Client;
        // This comes first because a deed may have left the queue paused, and the waits below
        // depend on the client's progress.
        client.isMessageQueueRunning = true;
        // A connection or rejoin may be half done. Connecting or joining again is only right once
        // its result is known.
        party.Bed.Until(() => client.connectionState == ConnectionState.Disconnected || client.connectedAndReady, "it is decided");
        if (!client.connected)
            Assert.True(party.Bed.Connect(client));
        party.Bed.Until(() => client.connectedAndReady, "signed in");
        if (!client.inRoom)
            Assert.True(client.JoinRoom(Party.RoomName, null));
        party.Bed.Until(() => client.inRoom, "in the room again");
    }
}
