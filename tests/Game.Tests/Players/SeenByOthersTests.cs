/*
 * Moves player 0 with the keys of client 0 and examines the copy of that player on client 1. Step
 * advances one frame and Run a span of time, during which snapshots travel and are played back.
 * Seen and Animator refer to the copy on client 1, and expected values come from the owner or from
 * the keys. One test instead copies the movement between two players on client 0, with a
 * TestPlayerSync in place of the network.
 */
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Tests.Players;

/// <summary>How the body of a player moves on another client.</summary>
public sealed class SeenByOthersTests : IDisposable
{
    private const float Frame = 1 / 60f;

    private readonly Crowd _crowd = new(2);

    public void Dispose() => _crowd.Dispose();

    private PlayerController Seen => _crowd.See(1, 0)!;

    private Animator Animator => Seen.Mecanim.Animator;

    [Fact]
    public void The_standing_foot_of_a_remote_player_does_not_slide()
    {
        _crowd.Keys(0).MoveY = 1;
        // The first second is left out, so that only steady walking is measured.
        _crowd.Run(1);
        Transform left = Seen.BipedMap().LeftFoot!,
            right = Seen.BipedMap().RightFoot!;
        var (lastLeft, lastRight) = (left.Position, right.Position);
        var slips = new List<float>();
        for (var frame = 0; frame < 240; frame++)
        {
            _crowd.Step();
            // One foot is on the ground, or both are in the air.
            var (l, r) = (left.Position, right.Position);
            // The lower foot counts as the standing one. Its own last position goes with it, so a
            // change of feet is not mistaken for a slide.
            var lower = l.Y < r.Y ? (Now: l, Last: lastLeft) : (Now: r, Last: lastRight);
            // Both positions must be near the ground, which leaves out feet in the air or just
            // landing. The height is removed and the rest divided by the frame time: 1 cm in a
            // frame is 0.6 m/s.
            if (lower.Now.Y < 0.13f && lower.Last.Y < 0.13f)
                slips.Add(((lower.Now - lower.Last) with { Y = 0 }).Length() / Frame);
            (lastLeft, lastRight) = (l, r);
        }
        // Sorting gives the median, so a few frames with a larger slip do not decide the result.
        slips.Sort();
        Assert.True(slips.Count > 60, $"Only {slips.Count} frames on the ground.");
        // The ankle moves slightly while the foot rolls off.
        Assert.InRange(slips[slips.Count / 2], 0, 0.6f);
    }

    [Fact]
    public void A_truncated_snapshot_does_not_stop_a_remote_player()
    {
        _crowd.Keys(0).MoveY = 1;
        _crowd.Run(1);
        // At first, the other client expects longer messages than it receives.
        _crowd[1].Expect("too early");
        // The flag changes on client 1 only, so it reads a different format from the one client 0
        // writes. It is set back once the log shows that a message was refused.
        _crowd[1].Do(() => NetSyncFlags.CompactSync = false);
        _crowd.Until(() => _crowd[1].Log.Contains("too early"));
        _crowd[1].Do(() => NetSyncFlags.CompactSync = true);

        // Longer than the playback stores states.
        for (var second = 0; second < 8; second++)
        {
            _crowd.Run(1);
            // Distance divided by speed gives the delay in seconds: 0.5 m at 5 m/s is 0.1 s.
            var behind = (_crowd.See(0, 0)!.Transform.Position - Seen.Transform.Position).Length();
            Assert.InRange(behind / Seen.Movement.Velocity().Length(), 0.05f, 0.25f);
        }
    }

    [Fact]
    public void A_player_can_be_played_back_without_a_network()
    {
        var (himself, other) = (_crowd.See(0, 0)!, _crowd.See(0, 1)!);
        // The owner of player 1 stops sending, so no snapshot competes with the TestPlayerSync for
        // the copy on client 0.
        _crowd[1].Do(() => _crowd.See(1, 1)!.View.synchronization = ViewSynchronization.Off);
        _crowd[0]
            .Do(() =>
            {
                var sync = new SceneObject("Sync").AddComponent<TestPlayerSync>();
                sync.sourcePlayer = himself;
                // All five targets point to the same player, since there is only one other in the
                // room.
                sync.targetPlayer1 = sync.targetPlayer2 = sync.targetPlayer3 = other.GetComponent<CharacterPlayer>()!;
                sync.targetPlayer4 = sync.targetPlayer5 = sync.targetPlayer1;
            });
        _crowd.Keys(0).MoveY = 1;
        _crowd.Run(2);
        var behind = (himself.Transform.Position - other.Transform.Position).Length();
        Assert.InRange(behind / himself.Movement.Velocity().Length(), 0.05f, 0.25f);
    }

    [Fact]
    public void Remote_players_jump_crouch_and_look_like_their_owner()
    {
        _crowd.Keys(0).Jump = true;
        _crowd.Run(0.4);
        // The animator may still be blending into the jump, so the next state counts too.
        Assert.True(Animator.GetState(0).IsName("Jump") || Animator.GetNextState(0).IsName("Jump"));
        _crowd.Run(1);
        Assert.True(Animator.GetState(0).IsName("Ground"));
        Assert.True(Animator.GetState(1).IsName("Idle_Knife"), "He holds his knife.");

        var standing = Head().Y;
        _crowd.Keys(0).Crouch = true;
        _crowd.Run(0.7);
        Assert.InRange(standing - Head().Y, 0.3f, 0.5f);

        _crowd.Keys(0).Crouch = false;
        _crowd.Keys(0).Look = new(40, 90);
        _crowd.Run(1);
        var looks = _crowd[1].Do(() => Seen.BipedMap().Head!.Forward);
        // Looking up is a negative turn about X, hence -40 for a Look of 40.
        var wanted = Vector3.Transform(Vector3.UnitZ, Maths.Euler(-40, 90, 0));
        Assert.InRange(Maths.Angle(looks, wanted), 0, 8);

        Vector3 Head() => _crowd[1].Do(() => Seen.BipedMap().Head!.Position);
    }
}

internal static class PlayerBones
{
    /// <summary>
    /// Callers expect an active biped; without one, the first use of the result fails.
    /// </summary>
    public static BipedMap BipedMap(this PlayerController player) => player.ActiveBiped!;
}
