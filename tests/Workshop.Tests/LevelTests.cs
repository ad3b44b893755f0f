/*
 * Checks the levels as plans, as scenes and as files. Walker gives the walkable nodes of a plan
 * and the distances between them, and several tests measure ways with it. Two tests also send a
 * real capsule through the loaded scene, with Place to create it and Walk to move it by one frame,
 * because the plan alone does not show how the colliders behave. Run follows a whole path in this
 * manner and returns the place where the capsule got stuck, or null.
 */
using Korvanth.Workshop.Levels;
using Korvanth.Workshop.Levels.Checking;
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Tests.Workshop;

public class LevelTests
{
    /// <summary>Moves a player along the shortest paths between random places, in the same scene as in the game.</summary>
    [Theory, EveryMap]
    public void Nobody_gets_stuck_between_any_two_places(string name)
    {
        using var client = new Client();
        Scenes.Load(name, additive: false);
        client.Step(3);
        var level = Assets.Load<Level>("Levels/" + name)!;
        var ground = new Walker(level, 0.25f);
        var reached = ground.From(level.All<Spawn>().SelectMany(s => ground.Inside(s.Area)));
        // Leaves out nodes that cannot be reached from any spawn, such as closed places, where a
        // trip would fail without meaning anything.
        int[] places = [.. Enumerable.Range(0, ground.Nodes.Count).Where(i => reached[i] < 1e9f)];
        // A fixed seed, so that a failure comes back with the same trips in the next run.
        var lot = new Random(7);
        var stuck = new List<string>();
        for (int trip = 0; trip < 150; trip++)
        {
            var (from, to) = (places[lot.Next(places.Length)], places[lot.Next(places.Length)]);
            // A trip to the same place is skipped, since Run takes a path of one node as a missing
            // way.
            if (from != to && Run(ground, from, to) is { } place)
                stuck.Add($"{place:0.0}");
        }
        Assert.True(stuck.Count == 0, $"{name}: stuck at {string.Join(", ", stuck)}");
    }

    [Theory, EveryMap]
    public void No_surfaces_flicker_because_they_lie_in_the_same_place(string name)
    {
        using var client = new Client();
        var guide = Assets.Load<Guide>($"Levels/{name}_Guide")!;
        Assert.Equal([], SameSurfaces.Find(Assets.Load<Level>("Levels/" + name)!, guide.Points));
    }

    [Fact]
    public void A_changed_colour_renews_the_kept_picture()
    {
        using var client = new Client();
        var level = Assets.Load<Level>("Levels/VesperHill")!;
        var (key, fog) = (level.PictureKey, level.Surroundings.FogColor);
        level.Surroundings.FogColor = Color.Black;
        Assert.NotEqual(key, level.PictureKey);
        // The old colour must bring back the old key: it depends on the content, not on the number
        // of changes.
        level.Surroundings.FogColor = fog;
        Assert.Equal(key, level.PictureKey);
    }

    /// <summary>The ground of the plan has no holes. Only a moving player can find a gap between the scene's colliders.</summary>
    [Fact]
    public void Players_cannot_leave_a_level_under_its_stairs()
    {
        const float beside = 0.7f,
            seconds = 1.5f;
        using var client = new Client();
        foreach (var level in Assets.LoadAll<Level>("Levels"))
        {
            Scenes.Load(level.Name, additive: false);
            client.Step(3);
            var ground = new Walker(level, 0.5f);
            // Half a metre below the lowest floor. If that lies at -2, whoever sinks to -2.5 has
            // fallen out. The sea does not count as a floor.
            var lowest = level.All<Space>().Where(s => s is not Sea).Min(s => s.Floor) - 0.5f;
            // The places are points on the plan, so their Y is the Z of the level. A place with
            // several floors above each other gives one start for each.
            foreach (var stairs in level.All<Stairs>())
            foreach (var start in Around(stairs.Box, beside).SelectMany(p => ground.Floors(p.X, p.Y).Select(y => new Vector3(p.X, y, p.Y))))
            {
                if (!ground.Fits(start, Walker.Radius))
                    continue;
                var body = Place(start);
                // Start and target have the same height, so the direction is level, and gravity
                // alone moves the body down.
                var inward = Maths.Normalize(new Vector3(stairs.Box.Centre.X, start.Y, stairs.Box.Centre.Y) - start);
                for (var time = 0f; time < seconds; time += Time.Delta)
                    Walk(body, inward * Walker.Speed * Time.Delta);
                Assert.True(
                    body.Transform.Position.Y > lowest,
                    $"{level.Name}: who walks from {start:0.0} to the stairs falls out of the level."
                );
                EngineObject.DestroyNow(body.SceneObject);
            }
        }
    }

    /// <summary>Places around a rectangle, half a metre apart.</summary>
    private static IEnumerable<Vector2> Around(Box2 box, float away)
    {
        // A box of 1 by 2 metres gives 3 places on each short side and 5 on each long one, 16 in
        // all. The corners outside are left out.
        const float step = 0.5f;
        for (var x = box.X0; x <= box.X1; x += step)
        {
            yield return new(x, box.Z0 - away);
            yield return new(x, box.Z1 + away);
        }
        for (var z = box.Z0; z <= box.Z1; z += step)
        {
            yield return new(box.X0 - away, z);
            yield return new(box.X1 + away, z);
        }
    }

    private static CharacterCapsule Place(Vector3 place)
    {
        var runner = new SceneObject("Runner") { Layer = Physics.Layer("Player") };
        // Starts a centimetre above the floor, so that the capsule does not begin inside the
        // collider.
        runner.Transform.Position = place + new Vector3(0, 0.01f, 0);
        var body = runner.AddComponent<CharacterCapsule>();
        // A little narrower than the walker of the plan, so that a way that just fits there leaves
        // some room here.
        body.Radius = Walker.Radius - 0.05f;
        return body;
    }

    private static void Walk(CharacterCapsule body, Vector3 step)
    {
        const float gravity = 16;
        // The height of the given step is ignored. A falling body keeps its speed and gets faster,
        // while a rise is dropped. The frame time comes in twice, once for speed and once for
        // distance: with 0.02 s, a body at rest gets 0.32 m/s and falls 0.0064 m.
        body.Move(step with { Y = (MathF.Min(0, body.Velocity.Y) - gravity * Time.Delta) * Time.Delta });
    }

    private static Vector3? Run(Walker ground, int from, int to)
    {
        var before = new int[ground.Nodes.Count];
        // Node 0 is a real node, so -1 has to mark those without a predecessor, and it ends the
        // loop below.
        Array.Fill(before, -1);
        ground.From([from], back: before);
        var way = new Stack<Vector3>();
        // Goes from the end back to the start, so that the start lies on top of the stack. If the
        // way from 4 to 2 leads over 9, it pushes 2, 9, 4 and the body is placed at 4.
        for (int at = to; at >= 0; at = before[at])
            way.Push(ground.Nodes[at]);
        if (way.Count == 1)
            return ground.Nodes[to]; // there is no way back to the start

        var body = Place(way.Pop());
        var runner = body.SceneObject;
        var frame = Time.Delta;
        for (var idle = 0f; way.TryPeek(out var next); )
        {
            var place = runner.Transform.Position;
            // Only the level distance counts, since the body and the node can differ in height,
            // for example on stairs.
            var ahead = (next - place) with { Y = 0 };
            if (ahead.Length() < 0.2f)
            {
                way.Pop();
                continue;
            }
            // Never longer than the rest of the way, so that the body does not run past a node and
            // back. The check above keeps the length from being 0, which could not be normalized.
            var step = Maths.Normalize(ahead) * MathF.Min(Walker.Speed * frame, ahead.Length());
            Walk(body, step);
            // A frame counts as idle if the body covers less than 30 % of the step. One better
            // frame sets the time back to 0, so brief contact with a corner is allowed, but more
            // than 0.4 s without a break is not.
            idle = Vector3.Distance(place, runner.Transform.Position) < step.Length() * 0.3f ? idle + frame : 0;
            if (idle > 0.4f)
                return runner.Transform.Position;
        }
        EngineObject.DestroyNow(runner);
        return null;
    }

    [Theory]
    [InlineData("Saltgate")]
    [InlineData("VesperHill")]
    [InlineData("Candlemere")]
    public void Guards_reach_each_bomb_site_a_few_seconds_before_the_raiders(string name)
    {
        using var client = new Client();
        var level = Assets.Load<Level>("Levels/" + name)!;
        var ground = new Walker(level, 0.25f);
        foreach (var site in level.All<Site>())
        {
            // Positive if the guards are first. With 12 s for the raiders and 8 s for the guards,
            // the lead is 4 s and passes.
            var lead = Seconds(Side.Raiders, site) - Seconds(Side.Guards, site);
            Assert.InRange(lead, 3, 5);
        }

        float Seconds(Side side, Site site)
        {
            var spawn = level.All<Spawn>().First(s => s.Side == side).Area.Centre;
            var ways = ground.From([ground.Nearest(new(spawn.X, level.Plan.FloorAt(spawn.X, spawn.Y), spawn.Y))]);
            // The distance to the nearest node of the site, not to its centre, as a player has
            // arrived once he is inside.
            return ground.Inside(site.Area).Min(i => ways[i]) / Walker.Speed;
        }
    }

    [Fact]
    public void The_guide_of_each_level_is_up_to_date()
    {
        using var client = new Client();
        foreach (var level in Assets.LoadAll<Level>("Levels"))
        {
            if (Assets.Load<Guide>($"Levels/{level.Name}_Guide") is not { } guide)
                continue;
            var ground = new Walker(level, 0.25f);
            // A point is astray if the nearest walkable node is more than 0.3 m away, which
            // happens when the level was changed but its guide was not made again.
            var astray = guide.Points.Concat(guide.FreeSpawns).Where(p => Vector3.Distance(ground.Nodes[ground.Nearest(p)], p) > 0.3f);
            Assert.True(
                !astray.Any(),
                $"{level.Name} has changed: run dotnet run --project tools -- plan {level.Name}. No floor at {string.Join(' ', astray)}"
            );
            // Links hold indices of points, so the larger one must stay below their number.
            Assert.All(guide.Links, l => Assert.InRange(Math.Max(l.From, l.To), 0, guide.Points.Length - 1));
            Assert.All(level.All<Site>(), site => Assert.Equal(site.Defenders, guide.Watches.Count(watch => watch == site.Kind)));
        }
    }

    [Fact]
    public void Mistakes_in_a_level_file_are_reported_with_their_line()
    {
        var folder = TemporaryFolder.Create();
        File.WriteAllText(
            Path.Combine(folder, "Bad.xml"),
            """
            <Level>
              <Part Name="Stack" Size="1"><Crate Size="{Siez}"/></Part>
              <Street Box="0 0 5 20"/>
              <Crat At="1 1"/>
              <Stack At="2"/>
              <Door Box="1 2 3 x"/>
              <Street Box="0 0 5 20" Paving="Gras"/>
              <Barrel At="1 1" Paint="Whyte"/>
            </Level>
            """
        );
        using var client = new Client(new AppOptions { ContentFolder = folder });
        var failure = Assert.Throws<ContentException>(() => Assets.Load<Level>("Bad"));
        var lines = failure.Message.Split('\n');
        Assert.Contains(lines, l => l.StartsWith("Bad.xml:2:") && l.Contains("did you mean \"Size\""));
        Assert.Contains(lines, l => l.StartsWith("Bad.xml:4:") && l.Contains("did you mean \"Crate\""));
        Assert.Contains(lines, l => l.StartsWith("Bad.xml:5:") && l.Contains("x z"));
        Assert.Contains(lines, l => l.StartsWith("Bad.xml:6:") && l.Contains("Door.Box"));
        Assert.Contains(lines, l => l.StartsWith("Bad.xml:7:") && l.Contains("did you mean \"Grass\""));
        Assert.Contains(lines, l => l.StartsWith("Bad.xml:8:") && l.Contains("Barrel.Paint cannot be \"Whyte\""));
    }
}
