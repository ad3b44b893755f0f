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
    public void Nobody_hops_faster_than_he_runs(int fps)
    {
        using var yard = new Yard(fps);
        yard.Keys.MoveY = 1;
        yard.Go(0.5f);
        var (start, from) = (yard.Time, yard.Position.Z);
        while (yard.Time < start + 6)
        {
            yard.Keys.Jump = true;
            yard.Frame();
        }
        Assert.InRange((yard.Position.Z - from) / (yard.Time - start), 3, 4.9f);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void Starts_and_stops_are_crisp_and_the_way_is_the_same(int fps)
    {
        using var yard = new Yard(fps);
        yard.Keys.MoveY = 1;
        yard.Go(1);
        Assert.Equal(5, yard.Player.Movement.Velocity().Z, 0.01);
        Assert.Equal(4.72, yard.Position.Z, 0.06);

        yard.Keys.MoveY = 0;
        var stopped = yard.Until(() => yard.Player.Movement.Velocity().Length() < 0.01f);
        Assert.InRange(stopped, 0.05f, 0.16f);
        Assert.Equal(5, yard.Position.Z, 0.06);
    }
}
