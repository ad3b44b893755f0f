/*
 * Checks that a property change acts on the writing client at once, reaches the others through the
 * server, and is taken back if it is refused. Each test builds a Party of connected clients on one
 * kind of network, changes properties through one or more of them, and lets messages travel with
 * Settle or Bed.Until. Assertions before that point see the local effect, and those after it see
 * the agreed result. The order of change, wait and assertion therefore carries the meaning of each
 * test.
 */
using Korvanth.Rooms;
using Korvanth.Rooms.Match;
using static Korvanth.Rooms.PhotonNetworkingMessage;

namespace Rooms.Tests;

public sealed class PropertyRules
{
    [Theory, EveryNet]
    public void A_changed_property_takes_effect_and_is_reported_at_once(Net net)
    {
        using var party = new Party(net, 2);
        var master = party[0];
        // Reads the current score and writes it plus one, so two calls in a row reach 2 only if
        // the first is already visible locally.
        void AddScore() =>
            master.Client.room!.SetCustomProperties(
                new() { ["CtScore"] = (master.Client.room.CustomProperties["CtScore"] as int? ?? 0) + 1 }
            );

        AddScore();
        Assert.Equal(1, master.Count(OnCustomRoomPropertiesChanged));
        AddScore();
        master.Client.player.SetCustomProperties(new() { ["money"] = 800, ["gone"] = 1 });
        // A null value removes the key instead of storing null, and the removal counts as a change
        // with its own notice.
        master.Client.player.SetCustomProperties(new() { ["gone"] = null });
        Assert.Equal(2, master.Count(OnPhotonPlayerPropertiesChanged));
        Assert.False(master.Client.player.CustomProperties.ContainsKey("gone"));

        party.Settle();
        Assert.Equal(2, party[1].Client.room!.CustomProperties["CtScore"]);
        // Still 2 after the server has answered: the confirmation of a change that was already
        // applied raises no second notice.
        Assert.Equal(2, master.Count(OnCustomRoomPropertiesChanged));
        party.AllAgree();
    }

    [Theory, EveryNet]
    public void Properties_set_together_arrive_together_and_local_ones_stay_local(Net net)
    {
        using var party = new Party(net, 2);
        // Writes into the local table directly, without SetCustomProperties, so nothing is sent.
        party[1].Client.room!.CustomProperties["mine"] = "only here";

        party[0].Client.room!.SetCustomProperties(new() { ["Time"] = 1.0, [MatchKeys.State] = MatchStates.Warmup });
        party.Settle();

        var notice = Assert.Single(party[1].Notices, n => n.Code == OnCustomRoomPropertiesChanged);
        // The single notice carries both keys in the order in which they were set.
        Assert.Equal(["Time", MatchKeys.State], ((Hashtable)notice.Parameters[0]!).Keys);
        Assert.Equal("only here", party[1].Client.room!.CustomProperties["mine"]);
        Assert.False(party[0].Client.room!.CustomProperties.ContainsKey("mine"));
    }

    [Theory, EveryNet]
    public void Simultaneous_changes_end_equal_and_refused_ones_are_reverted(Net net)
    {
        using var party = new Party(net, 3);
        var target = party[1].Client.player;

        // Two clients write the same key at the same time.
        target.SetCustomProperties(new() { ["money"] = 100 });
        // No Settle lies between the two writes, so they compete. The test leaves open whether 100
        // or 200 wins and demands only agreement.
        party[0].Client.FindPlayer(target.actorID)!.SetCustomProperties(new() { ["money"] = 200 });
        party.Settle();
        party.AllAgree();

        party[0].Client.room!.SetCustomProperties(new() { ["Round"] = 3 });
        party.Settle();
        party[2].Notices.Clear();
        party[2].Client.room!.SetCustomProperties(new() { ["Round"] = 99, ["new"] = 1 });
        // The refused value is visible until the server's answer arrives.
        Assert.Equal(99, party[2].Client.room!.CustomProperties["Round"]);
        party.Settle();

        // One notice comes from the local change to 99, the other from the return to 3.
        Assert.Equal(2, party[2].Count(OnCustomRoomPropertiesChanged));
        Assert.Equal(3, party[2].Client.room!.CustomProperties["Round"]);
        party.AllAgree();
    }

    [Theory, EveryNet]
    public void Enumerations_are_sent_as_numbers(Net net)
    {
        using var party = new Party(net, 2);

        party[0].Client.player.SetCustomProperties(new() { ["side"] = ReceiverGroup.All });
        party[0].Client.RaiseEvent(1, new object[] { ReceiverGroup.All }, true, null);
        party.Settle();

        Assert.Equal(1, (byte)party[0].Client.player.CustomProperties["side"]!);
        party.AllAgree();
        // Compared as objects, so the element has to be a byte with the value 1; a boxed
        // ReceiverGroup would not be equal.
        Assert.Equal((byte)1, ((object[])party[1].Events.Single().Content!)[0]);
    }

    [Theory, EveryNet]
    public void Values_that_are_too_large_fail_at_the_sender(Net net)
    {
        using var party = new Party(net, 2);
        var client = party[0].Client;
        var view = client.Instantiate("Player", default, Quaternion.Identity, 0, null, ofScene: false);

        Assert.Throws<ArgumentException>(() => client.Call(view, "Big", PhotonTargets.AllViaServer, new byte[33 << 10]));
        Assert.Throws<ArgumentException>(() => client.player.SetCustomProperties(new() { ["avatar"] = new byte[25 << 10] }));
        Assert.Throws<ArgumentException>(() => client.room!.SetCustomProperties(new() { ["x"] = new byte[600 << 10] }));
        // The failed call must leave no trace in the local properties either.
        Assert.False(client.player.CustomProperties.ContainsKey("avatar"));

        // The largest properties of the game: the avatars of all players.
        var final = new Hashtable();
        // 18 avatars of 16 KiB make 288 KiB in one change, which must pass although 600 KiB is
        // refused above.
        for (var i = 1; i <= 18; i++)
            final[i] = new Hashtable { ["avatar"] = new byte[16 << 10] };
        client.room!.SetCustomProperties(new() { ["FinalPlayers"] = final });
        party.Bed.Until(() => party[1].Client.room!.CustomProperties.ContainsKey("FinalPlayers"), "the final players have arrived");
        party.AllAgree();
    }
}
