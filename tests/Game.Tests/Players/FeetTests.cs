/*
 * Moves one player through a yard of boxes and measures position, speed and state. Put takes the
 * centre and the size of a box, Keys holds the input until it is changed, and Go and Until let
 * time pass; Until also returns how long it took.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Tests.Players;

public sealed class FeetTests
{
    [Fact]
    public void A_crouching_player_under_a_low_ceiling_can_neither_stand_up_nor_jump()
    {
        using var yard = new Yard();
        // The underside is at 1.7 - 0.2 = 1.5, and the box covers z from 2 to 4.
        yard.Put(new(0, 1.7f, 3), new(4, 0.4f, 2));
        (yard.Keys.MoveY, yard.Keys.Crouch) = (1, true);
        yard.Until(() => yard.Position.Z > 3);
        yard.Keys.MoveY = 0;
        yard.Go(0.3f);

        (yard.Keys.Crouch, yard.Keys.Jump) = (false, true);
        yard.Go(0.3f);
        Assert.Equal(MovementStateId.Crouch, yard.State);
        Assert.Equal(0, yard.Position.Y, 0.02);

        yard.Keys.MoveY = 1;
        yard.Until(() => yard.State == MovementStateId.Walk);
        // Crouch is no longer pressed, so the player stands up as soon as there is room, just past
        // the edge at 4.
        Assert.InRange(yard.Position.Z, 4, 4.6f);
    }

    [Fact]
    public void Stairs_kerbs_and_walls_do_not_stop_a_running_player()
    {
        using var yard = new Yard();
        // The boxes all end at z = 5.95, but each one starts 0.3 further in and is 0.1 higher. The
        // last top is at 1.2, and the platform behind it at 1.1 adds a small step down.
        for (var step = 0; step < 12; step++)
            yard.Put(new(0, step * 0.1f, 4 + step * 0.15f), new(3, 0.2f, 0.3f + (12 - step) * 0.3f));
        yard.Put(new(0, 0.55f, 12), new(3, 1.1f, 12));
        yard.Keys.MoveY = 1;
        var up = yard.Until(() => yard.Position.Z > 9);
        // Nine units at the full speed of 5 take 1.8 seconds, so the stairs may cost at most half
        // a second.
        Assert.InRange(up, 1.8f, 2.3f);
        Assert.Equal(1.1, yard.Position.Y, 0.03);
    }

    [Fact]
    public void On_a_kerb_the_view_rises_smoothly()
    {
        using var yard = new Yard();
        yard.Put(new(0, 0.1f, 12), new(6, 0.2f, 20));
        yard.Player.SwitchToFps();
        yard.Player.Occlusion.SetVisible(true);
        yard.Go(0.1f);
        yard.Keys.MoveY = 1;
        var (before, jolt) = (yard.EyeHeight, 0f);
        yard.Until(() =>
        {
            // Keeps the largest change between two checks. The kerb is 0.2 high, so a view that
            // jumped with the feet would exceed 0.06; the lower limit proves that the view moved
            // at all.
            jolt = Math.Max(jolt, Math.Abs(yard.EyeHeight - before));
            before = yard.EyeHeight;
            return yard.Position.Z > 5;
        });
        Assert.Equal(0.2, yard.Position.Y, 0.01);
        Assert.InRange(jolt, 0.01f, 0.06f);
    }

    [Fact]
    public void A_player_keeps_the_speed_along_a_wall()
    {
        using var yard = new Yard();
        yard.Put(new(1, 1, 0), new(0.5f, 2, 100));
        // These boxes stand 0.1 in front of the long wall and touch end to end. The player must
        // not get caught on the seams.
        for (var stone = 0; stone < 20; stone++)
            yard.Put(new(0.9f, 1, stone * 2), new(0.5f, 2, 2));
        (yard.Keys.MoveX, yard.Keys.MoveY) = (1, 1);
        yard.Go(1);
        var from = yard.Position.Z;
        yard.Go(3);
        // Of the diagonal speed of 5, only the part along the wall remains: 5 / √2 is about 3.54,
        // or 10.6 in 3 seconds.
        Assert.Equal(3 * 5 / MathF.Sqrt(2), yard.Position.Z - from, 0.3);
    }

    [Fact]
    public void A_deep_fall_slows_the_player_for_a_moment()
    {
        using var yard = new Yard();
        yard.Put(new(0, 1.5f, 0), new(6, 3, 6));
        yard.Player.Transform.Position = new(0, 3, 0);
        yard.Go(0.3f);
        yard.Keys.MoveY = 1;
        yard.Until(() => yard.State == MovementStateId.Jump);
        Assert.InRange(yard.Position.Z, 2.9f, 3.5f);
        var fall = yard.Until(() => yard.State == MovementStateId.Walk);
        // The time of a free fall from height 3 with a gravity of 16, about 0.61 seconds.
        Assert.Equal(MathF.Sqrt(2 * 3 / 16f), fall, 0.05);

        yard.Go(0.1f);
        Assert.InRange(yard.Player.Movement.Velocity().Length(), 1, 4);
        yard.Go(0.6f);
        Assert.Equal(5, yard.Player.Movement.Velocity().Length(), 0.05);
    }

    [Fact]
    public void The_body_follows_the_view_only_after_a_large_turn()
    {
        using var yard = new Yard();
        var body = yard.Player.CharacterBiped.Transform;
        yard.Look(yaw: 50);
        yard.Go(0.5f);
        Assert.Equal(0, Maths.DeltaAngle(0, body.EulerAngles.Y), 0.1);

        yard.Look(yaw: 30);
        yard.Go(1);
        // Look adds to the view, so 50 and 30 make 80. The first turn alone was too small to move
        // the body.
        Assert.Equal(80, Maths.DeltaAngle(0, body.EulerAngles.Y), 0.1);
    }
}
