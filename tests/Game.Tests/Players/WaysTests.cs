/*
 * Checks that the towns suit the players who really move in them. One test ties the measures of
 * Walker to the character in the game. Others load Saltgate into a Yard and drive its player along
 * waypoint links, against a box and below awnings, and the last compares spawn points with the
 * planned floor. The tests set yard.Keys, and Yard.Frame applies them, then clears Jump and Look
 * but keeps MoveX and MoveY.
 */
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Practice;
using Korvanth.Workshop.Levels;
using Korvanth.Workshop.Levels.Checking;

namespace Korvanth.Vashmere.Tests.Players;

public sealed class WaysTests
{
    [Fact]
    public void Maps_are_checked_for_players_who_move_like_those_in_the_game()
    {
        using var yard = new Yard();
        var movement = yard.Player.Movement;
        var body = movement.CharacterBody;
        Assert.Equal(
            (Walker.Radius, Walker.Tall, Walker.Step, Walker.Speed),
            (body.Radius, body.Height, body.StepHeight, movement.SpeedDefault())
        );
        // The top of a jump is v² / 2g, so 6 m/s against 18 m/s² would give 1 m. Leap may lie up
        // to 0.2 m below that top but not above it, or a ledge out of reach would count as
        // reachable.
        var highestJump = PlayerPhysicsSettings.JumpSpeed * PlayerPhysicsSettings.JumpSpeed / (2 * PlayerPhysicsSettings.Gravity);
        Assert.InRange(Walker.Leap, highestJump - 0.2f, highestJump);
    }

    [Fact]
    public void Nothing_in_a_town_stops_a_player_on_the_way_to_the_next_waypoint()
    {
        using var yard = new Yard(60, "Saltgate");
        var guide = Scenes.FindFirst<WayPoints>()!.Guide;
        var held = new List<string>();
        foreach (var (from, to) in guide.Links)
        {
            var (start, goal) = (guide.Points[from], guide.Points[to]);
            var way = (goal - start) with { Y = 0 };
            // The yaw points the player at the goal, so MoveY alone leads there. A way along +X
            // gives Atan2(1, 0), which is 90 degrees.
            yard.Place(start + new Vector3(0, 0.05f, 0), MathF.Atan2(way.X, way.Z) * Maths.RadToDeg);
            yard.Keys.MoveY = 1;
            // The time needed at 5 m/s with a quarter added, plus 0.4 s: a link of 10 m gets 2.9
            // s.
            var limit = yard.Time + way.Length() / 5 * 1.25f + 0.4f;
            // Keeps the closest approach, so a player who runs past the goal between two frames
            // still counts by the nearest frame.
            var least = way.Length();
            while (yard.Time < limit && least > 0.5f)
            {
                yard.Frame();
                least = Math.Min(least, ((goal - yard.Position) with { Y = 0 }).Length());
            }
            // Failures are collected, so that one run shows the blocked links of the whole town.
            if (least > 0.5f)
                held.Add($"{start} to {goal}: {least:0.0} m left at {yard.Position}, {yard.State}");
            yard.Keys.MoveY = 0;
        }
        Assert.True(held.Count == 0, $"{held.Count} of {guide.Links.Length}\n" + string.Join('\n', held.Take(40)));
    }

    [Fact]
    public void A_bot_does_not_jump_against_an_obstacle_forever()
    {
        using var yard = new Yard(30, "Saltgate");
        var guide = Scenes.FindFirst<WayPoints>()!.Guide;
        // The box reaches at most 1.41 m sideways from the goal, so a link longer than 3 m keeps
        // the start outside it.
        var (from, to) = guide.Links.First(link => Vector3.Distance(guide.Points[link.From], guide.Points[link.To]) > 3);
        var goal = guide.Points[to];
        yard.Put(goal + new Vector3(0, 1, 0), new(2, 2, 2));
        yard.Place(guide.Points[from] + new Vector3(0, 0.05f, 0), 0);
        var (body, ways) = (new PracticeBody(), new LevelWays(guide));
        for (var end = yard.Time + 30; !body.IsGoalOutOfReach; yard.Frame())
        {
            Assert.True(yard.Time < end, $"Still at {yard.Position} before {goal}");
            body.Rest();
            // The input is copied again for each frame because Yard.Frame clears Jump after use.
            body.GoTo(yard.Player, goal, ways);
            (yard.Keys.MoveX, yard.Keys.MoveY, yard.Keys.Jump) = (body.Input.MoveX, body.Input.MoveY, body.Input.Jump);
        }
    }

    [Fact]
    public void Players_who_jump_below_an_awning_cannot_look_through_it()
    {
        using var yard = new Yard(60, "Saltgate");
        var level = Assets.Load<Workshop.Levels.Level>("Levels/Saltgate")!;
        var ground = new Walker(level, 0.5f);
        var tried = 0;
        foreach (var cloth in level.Shapes.Where(s => s.Stops == Stops.People))
        {
            var (x, z) = (cloth.At.M41, cloth.At.M43);
            var floor = new Vector3(x, level.Plan.FloorAt(x, z), z);
            // Skips cloths whose lower edge is not 2 to 2.8 m above the floor, and places where a
            // walker does not fit.
            if (cloth.Bottom - floor.Y is < 2 or > 2.8f || !ground.Fits(floor, Walker.Radius))
                continue;
            tried++;
            yard.Place(floor + new Vector3(0, 0.02f, 0), 0);
            yard.Go(0.3f);
            yard.Keys.Jump = true;
            var highest = float.MinValue;
            for (var end = yard.Time + 1; yard.Time < end; highest = Math.Max(highest, yard.EyeHeight))
                yard.Frame();
            // The lower bound proves that the jump took place, the upper one that the camera
            // stayed below the cloth.
            Assert.InRange(highest, floor.Y + 1.7f, cloth.Bottom);
        }
        // Without this count the test would pass if the filter left no awning to try.
        Assert.True(tried > 2, $"{tried} awnings");
    }

    [Theory, EveryMap]
    public void Nobody_spawns_on_an_awning(string name)
    {
        using var yard = new Yard(60, name);
        var plan = Assets.Load<Workshop.Levels.Level>("Levels/" + name)!.Plan;
        foreach (var zone in Scenes.FindAll<TeamSpawnZone>())
        {
            zone.GeneratePoints();
            Assert.All(zone.Points, p => Assert.InRange(p.Y - plan.FloorAt(p.X, p.Z), -0.1f, 1.9f));
        }
    }
}
