/*
 * Checks how a character capsule moves over ground, steps, slopes and walls. The capsule moves
 * only when Move is called, which tests do directly or through Walk, and Move updates the
 * position, IsGrounded and Velocity at once. Walk feeds the measured velocity back into the next
 * frame's fall, so the tests also cover that loop. The expected places follow from the capsule's
 * radius of 0.35.
 */
namespace Korvanth.Tests.Engine;

public class CharacterTests
{
    /// <summary>Walks with the gravity of the game, in frames of equal length.</summary>
    private static void Walk(Client client, CharacterCapsule walker, Vector3 velocity, float seconds, int framesPerSecond)
    {
        for (int i = 0; i < seconds * framesPerSecond; i++)
        {
            // The step comes first because it sets Time.Delta, which the fall and the movement
            // below depend on.
            client.Step(seconds: 1.0 / framesPerSecond);
            // Falling speed carries over from the last real movement, while upward speed from
            // climbing a step is dropped. On flat ground the measured speed is about 0, so the
            // fall starts again at 16 * Time.Delta, which presses the walker down just enough to
            // stay grounded.
            var fall = MathF.Min(0, walker.Velocity.Y) - 16 * Time.Delta;
            walker.Move((velocity + new Vector3(0, fall, 0)) * Time.Delta);
        }
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(150)]
    public void Walking_over_steps_and_slopes_does_not_depend_on_the_frame_rate(int frames)
    {
        using var client = new Client();
        // A floor of slightly uneven boxes, stairs, a platform, and a ramp down.
        for (int i = -2; i < 8; i++)
            Yard.Box(new(0, -1 + i % 2 * 0.0005f, i), new(4, 1, 1));
        // The steps rise by 0.17 to 1.02 and overlap by 1 mm, so there are no gaps between them.
        for (int i = 0; i < 6; i++)
            Yard.Box(new(0, 0, 3.2f + i * 0.3f), new(4, 0.17f * (i + 1), 0.301f));
        Yard.Box(new(0, 0, 6.05f), new(4, 1.02f, 2.6f));
        var ramp = Yard.Box(new(0, 0, 0), new(4, 0.5f, 6), turn: new(25, 0, 0));
        // A box has its origin in the middle of its base. Going from the platform's edge by the
        // turned offset puts the upper near edge of the ramp exactly there.
        ramp.Transform.Position = new Vector3(0, 1.02f, 7.35f) + Vector3.Transform(new(0, -0.5f, 3), ramp.Transform.Rotation);
        var walker = Yard.Walker(new(0, 0.001f, -1));
        var highest = 0f;
        // Twenty parts of 0.1 seconds at a speed of 5 lead from -1 to 9. Ground contact is checked
        // after each part, to catch hops at edges and at the start of the ramp.
        for (int i = 0; i < 20; i++)
        {
            Walk(client, walker, new(0, 0, 5), 0.1f, frames);
            Assert.True(walker.IsGrounded, $"in the air at {walker.Transform.Position}");
            highest = MathF.Max(highest, walker.Transform.Position.Y);
        }
        Assert.InRange(walker.Transform.Position.Z, 8.9f, 9.01f);
        // The platform is 1.02 high; more than 1 cm above that would be a jump at the last step.
        Assert.InRange(highest, 1.02f, 1.03f);
        var slope = 1.02f - (walker.Transform.Position.Z - 7.35f) * MathF.Tan(25 * Maths.DegToRad);
        // The round bottom touches the slope beside its lowest point, so the walker's position is
        // a few centimetres above the surface.
        Assert.InRange(walker.Transform.Position.Y - slope, 0, 0.06f);
    }

    [Fact]
    public void Very_small_movements_count_and_a_standing_character_does_not_drift()
    {
        using var client = new Client();
        Yard.Box(new(0, -3, 0), new(10, 3, 10), turn: new(0, 0, 35));
        var walker = Yard.Walker(new(0.5f, 4, 0));
        for (int i = 0; i < 100; i++)
            walker.Move(new(0, -0.1f, 0));
        Assert.True(walker.IsGrounded);
        var place = walker.Transform.Position;
        // The pushes add up to 0.09, yet the walker may slide by no more than 0.1 mm in total and
        // must stay grounded after each one.
        for (int i = 0; i < 300; i++)
        {
            walker.Move(new(0, -0.0003f, 0));
            Assert.True(walker.IsGrounded);
        }
        Assert.InRange(Vector3.Distance(place, walker.Transform.Position), 0, 1e-4f);
        walker.Move(new(0, 0.2f, 0));
        Assert.False(walker.IsGrounded);
    }

    [Fact]
    public void A_character_slides_along_walls_but_not_up()
    {
        using var client = new Client();
        Yard.Ground();
        for (int i = 0; i < 10; i++)
            Yard.Box(new(2, 0, i), new(1, 3, 1)); // a wall made of boxes
        Yard.Box(new(0, 0, 8), new(8, 3, 1));
        Yard.Box(new(-3, 0, 2), new(2, 0.5f, 2)); // too high to step on
        var walker = Yard.Walker(new(0, 0.001f, 0));
        Walk(client, walker, new(3, 0, 3), 1, 60);
        // The wall's face is at 1.5, less the radius of 0.35 gives 1.15.
        Assert.InRange(walker.Transform.Position.X, 1.13f, 1.151f);
        // The speed along the wall must be kept in full, so the seams between the boxes must not
        // hold the walker up.
        Assert.InRange(walker.Transform.Position.Z, 2.95f, 3.05f);
        Walk(client, walker, new(3, 0, 3), 3, 60);
        Assert.InRange(walker.Transform.Position.Z, 7.13f, 7.151f);
        var corner = walker.Transform.Position;
        Walk(client, walker, new(3, 0, 3), 1, 60);
        // Pushing into the corner must not make the walker tremble or creep.
        Assert.InRange(Vector3.Distance(corner, walker.Transform.Position), 0, 1e-3f);
        walker.Transform.Position = new(0, 0.001f, 2);
        Walk(client, walker, new(-3, 0, 0), 1, 60);
        Assert.InRange(walker.Transform.Position.X, -1.651f, -1.6f);
        Assert.InRange(walker.Transform.Position.Y, 0, 0.005f);
    }

    [Fact]
    public void The_velocity_is_that_of_the_real_movement()
    {
        using var client = new Client();
        Yard.Ground();
        Yard.Box(new(0, 0, 2), new(4, 3, 1));
        var walker = Yard.Walker(new(0, 0.001f, 0));
        client.Step();
        // The step before lasted a sixtieth of a second, so 0.05 gives a speed of 3. The downward
        // part is blocked by the ground and does not count.
        walker.Move(new(0, -0.01f, 0.05f));
        Assert.Equal(3, walker.Velocity.Z, 2);
        Assert.Equal(0, walker.Velocity.Y, 2);
        walker.Move(new(0, -0.01f, 5));
        // The first long move ends at the wall and the second gets nowhere. Velocity describes the
        // last move only, so it is 0.
        walker.Move(new(0, -0.01f, 5));
        Assert.Equal(0, walker.Velocity.Z, 2);
    }

    [Fact]
    public void Players_and_free_bodies_do_not_block_players()
    {
        using var client = new Client();
        Yard.Ground();
        Yard.Walker(new(0, 0.001f, 1));
        Yard.Box(new(0, 0, 2), Vector3.One).AddComponent<Body>().Mass = 50;
        var walker = Yard.Walker(new(0, 0.001f, 0));
        client.Step(3);
        Walk(client, walker, new(0, 0, 4), 1, 60);
        // Both obstacles stand in the path, and the full 4 units are covered only if neither slows
        // the walker down.
        Assert.InRange(walker.Transform.Position.Z, 3.9f, 4.1f);
    }
}
