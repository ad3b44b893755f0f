/*
 * Drives one simulated player in a Yard with key presses and reads back its position, state and
 * velocity. The frame rate is fixed when the Yard is built, and time advances only through Frame,
 * Go and Until, so results can be compared between 30, 60 and 144 frames a second. The limits
 * belong together: the jump height of 1.2 m returns in the crate test, and the running speed of 5
 * m/s bounds the speed while jumping.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Tests.Players;

public class MovementTests
{
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void A_jump_is_equally_high_and_long_at_every_frame_rate(int fps)
    {
        using var yard = new Yard(fps);
        yard.Keys.Jump = true;
        var highest = 0f;
        var start = yard.Time;
        // The state is not yet Jump on the first frames, so the height condition keeps the wait
        // from ending before take-off.
        yard.Until(() =>
        {
            highest = Math.Max(highest, yard.Position.Y);
            return highest > 1 && yard.State != MovementStateId.Jump;
        });

        Assert.Equal(1.2, highest, 0.01);
        Assert.Equal(0.79, yard.StateSince - start, 0.012);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void Jumping_is_not_faster_than_running(int fps)
    {
        using var yard = new Yard(fps);
        yard.Keys.MoveY = 1;
        yard.Go(0.5f);
        var (start, from) = (yard.Time, yard.Position.Z);
        while (yard.Time < start + 6)
        {
            // The key is set again before each frame, so the next jump can follow a landing at
            // once.
            yard.Keys.Jump = true;
            yard.Frame();
        }
        Assert.InRange((yard.Position.Z - from) / (yard.Time - start), 3, 4.9f);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void Players_start_and_stop_quickly_at_every_frame_rate(int fps)
    {
        using var yard = new Yard(fps);
        yard.Keys.MoveY = 1;
        yard.Go(1);
        Assert.Equal(5, yard.Player.Movement.Velocity().Z, 0.01);
        // Five metres would need full speed from the first frame; speeding up costs about 0.28 m,
        // and slowing down later adds about as much.
        Assert.Equal(4.72, yard.Position.Z, 0.06);

        yard.Keys.MoveY = 0;
        var stopped = yard.Until(() => yard.Player.Movement.Velocity().Length() < 0.01f);
        Assert.InRange(stopped, 0.05f, 0.16f);
        Assert.Equal(5, yard.Position.Z, 0.06);
    }

    [Theory]
    [InlineData(1.2f, true)]
    [InlineData(1.25f, false)]
    [InlineData(1.45f, false)]
    public void Players_cannot_jump_onto_anything_higher_than_their_jump(float height, bool isClimbed)
    {
        foreach (var fps in (int[])[30, 60, 144])
        foreach (var start in (float[])[0.6f, 1.2f, 1.8f])
        {
            using var yard = new Yard(fps);
            yard.Put(new(0, height / 2, 5), new(3, height, 3));
            // The near side of the box is at z = 5 - 1.5 = 3.5, so start is the distance to it at
            // take-off, after a run-up of 2 m.
            yard.Place(new(0, 0, 3.5f - start - 2), 0);
            yard.Keys.MoveY = 1;
            yard.Until(() => yard.Position.Z > 3.5f - start);
            yard.Keys.Jump = true;
            var isOnTop = false;
            // Frames in the Jump state do not count, or flying over the edge would pass for
            // standing on the box.
            for (
                var end = yard.Time + 1.2f;
                yard.Time < end;
                isOnTop |= yard.State != MovementStateId.Jump && yard.Position.Y > height - 0.05f
            )
                yard.Frame();
            Assert.True(isClimbed || !isOnTop, $"on top of {height} m at {fps} pictures a second, {start} m before it");
            // Only the take-off from 1.2 m has to succeed; nearer and farther ones may fail even
            // on the low box.
            if (isClimbed && start == 1.2f)
                Assert.True(isOnTop, $"not on top of {height} m at {fps} pictures a second: {yard.Position}");
        }
    }

    [Fact]
    public void A_player_between_two_crates_can_jump_out_again()
    {
        using var yard = new Yard();
        // The crates reach from 0.25 to 2.25 m on either side, which leaves a gap of 0.5 m below
        // tops at 1 m.
        yard.Put(new(-1.25f, 0.5f, 3), new(2, 1, 2));
        yard.Put(new(1.25f, 0.5f, 3), new(2, 1, 2));
        yard.Place(new(0, 2, 3), 0);
        yard.Go(1.5f);
        Assert.NotEqual(MovementStateId.Jump, yard.State);
        yard.Keys.Jump = true;
        yard.Go(0.3f);
        Assert.True(yard.Position.Y > 1.5f, $"{yard.Position}");
    }

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void Pressing_crouch_and_jump_together_jumps(int fps)
    {
        using var yard = new Yard(fps);
        yard.Keys.MoveY = 1;
        yard.Go(0.5f);
        (yard.Keys.Crouch, yard.Keys.Jump) = (true, true);
        yard.Frame();
        yard.Keys.Crouch = false;
        yard.Go(0.3f);
        Assert.True(yard.Position.Y > 0.8f, $"{yard.Position}");
    }
}
