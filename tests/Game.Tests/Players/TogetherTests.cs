/*
 * Runs whole rooms over a simulated bad network and compares what clients see with what the owners
 * did. The first test follows one moving player frame by frame for jumps, deviation and delay. The
 * second lets ten clients move at random, cuts one off and brings it back, and then expects the
 * same final state everywhere. Random numbers and link conditions have fixed seeds, so the input
 * repeats from run to run.
 */
using Korvanth.Rooms.Links;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Tests.Players;

/// <summary>Several players in one room, each seen by all others.</summary>
public sealed class TogetherTests
{
    private const float Frame = 1 / 60f;

    [Fact]
    public void Remote_players_are_shown_smoothly_with_a_delay_of_a_tenth_of_a_second()
    {
        using var crowd = new Crowd(
            2,
            new LinkConditions
            {
                DelayMs = 40,
                JitterMs = 10,
                Loss = 0.03,
                Reorder = 0.02,
                Seed = 3,
            }
        );
        var (keys, own) = (crowd.Keys(0), crowd.See(0, 0)!);
        var path = new List<Vector3>();
        var (before, largestJump, farthestOff) = (crowd.See(1, 0)!.Transform.Position, 0f, 0f);
        for (var frame = 0; frame < 600; frame++)
        {
            // Integer division makes phases: forward for 180 frames, then 90 without. The sideways
            // input below changes every 60 frames, from -1.5 to 1.5 in steps of 1.
            keys.MoveY = frame / 90 % 3 < 2 ? 1 : 0;
            keys.MoveX = frame / 60 % 4 - 1.5f;
            keys.Look = new(0, MathF.Sin(frame / 40f) * 3);
            keys.Jump = frame % 150 == 0;
            crowd.Step();
            path.Add(own.Transform.Position);
            var seen = crowd.See(1, 0)!.Transform.Position;
            // The limit below is 9 / 60 * 1.6 = 0.24 m a frame, and its lower end makes sure that
            // the copy moved at all.
            largestJump = Math.Max(largestJump, Vector3.Distance(seen, before));
            before = seen;
            // The copy is late, so it is compared with the nearest point of the path so far, not
            // with the owner's present place. The start is left out.
            if (frame > 60)
                farthestOff = Math.Max(farthestOff, path.Min(place => Vector3.Distance(place, seen)));
        }

        // Nobody moves farther in a frame than they can run or fall.
        Assert.InRange(largestJump, 0.05f, 9 * Frame * 1.6f);
        // The others see the real path, except for corners that were lost with a packet.
        Assert.InRange(farthestOff, 0, 0.15f);

        (keys.MoveX, keys.MoveY) = (0, 1);
        // On a steady straight run, distance divided by speed is the delay. It cannot be less than
        // the playback delay of 0.1 s plus the 0.04 s of the link.
        crowd.Run(1);
        var behind = Vector3.Distance(own.Transform.Position, crowd.See(1, 0)!.Transform.Position) / own.Movement.Velocity().Length();
        Assert.InRange(behind, 0.1f + 0.04f, 0.3f);
    }

    [Fact]
    public void Ten_clients_on_a_bad_network_agree_on_the_result()
    {
        using var crowd = new Crowd(
            10,
            new LinkConditions
            {
                DelayMs = 50,
                JitterMs = 20,
                Loss = 0.05,
                Reorder = 0.03,
                Duplicate = 0.02,
                Seed = 5,
            }
        );
        var dice = new Random(7);
        Wander(5);
        crowd.PullCable(3);
        Wander(5);
        // Client 3 must have noticed the loss before it tries to rejoin; meanwhile the others have
        // moved on without it.
        crowd.Until(() => crowd[3].Do(() => !PhotonNetwork.connected));
        Assert.True(crowd[3].Do(PhotonNetwork.ReconnectAndRejoin));
        crowd.Until(() => crowd[3].Do(() => PhotonNetwork.inRoom));
        Wander(4);
        // Everyone stops, since moving players are seen late and would never match. Player 4
        // crouches, so the comparison includes a state other than standing.
        for (var i = 0; i < crowd.Count; i++)
            (crowd.Keys(i).MoveX, crowd.Keys(i).MoveY, crowd.Keys(i).Crouch) = (0, 0, i == 4);
        crowd.Run(2);

        // Exactly ten on each client: the one that came back is neither missing nor counted twice.
        foreach (var viewer in Enumerable.Range(0, crowd.Count))
            Assert.Equal(crowd.Count, crowd[viewer].Do(() => PlayerManager.Instance.Players.Count));
        for (var who = 0; who < crowd.Count; who++)
        {
            // The owner's view is the truth. The viewer's number stands on both sides of the
            // comparison so that a failure names the client.
            var truth = Numbers(crowd, who, who);
            for (var viewer = 0; viewer < crowd.Count; viewer++)
                Assert.Equal((viewer, truth), (viewer, Numbers(crowd, viewer, who)));
        }

        void Wander(double seconds)
        {
            for (var frame = 0; frame < seconds / Frame; frame++)
            {
                // One random client gets new keys in each frame, while the others keep theirs. The
                // upper bound of Next is exclusive, so the movement is -1, 0 or 1.
                var keys = crowd.Keys(dice.Next(crowd.Count));
                (keys.MoveX, keys.MoveY) = (dice.Next(-1, 2), dice.Next(-1, 2));
                keys.Crouch = dice.Next(4) == 0;
                keys.Jump = dice.Next(4) == 0;
                keys.Look = new(dice.Next(-20, 20), dice.Next(-90, 90));
                crowd.Step();
            }
        }
    }

    private static string Numbers(Crowd crowd, int viewer, int who)
    {
        var player = crowd.See(viewer, who);
        if (player == null)
            return "nobody";
        var (place, yaw) = (player.Transform.Position, player.Transform.EulerAngles.Y);
        // Rounding to centimetres and whole degrees hides tiny differences. The remainder makes
        // 359.7, rounded to 360, equal to 0.
        return $"{place.X:0.00} {place.Y:0.00} {place.Z:0.00} turned {Math.Round(yaw) % 360} {player.Movement.CurrentStateId()} "
            + $"health {player.Health} armour {player.Armor} helmet {player.Owner!.HasHelmet()} {player.Weaponry.CurrentWeapon!.WeaponId}";
    }
}
