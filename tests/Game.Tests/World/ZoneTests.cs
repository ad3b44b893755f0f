/*
 * Tests the zones in which players spawn and bombs are placed, and the camera that follows a
 * character. Each test starts with a client and a large floor whose top is at y = 0. Zones are
 * centred on (10, 1, 10), and further blocks serve as roofs, obstacles or walls, so the expected
 * numbers follow from these positions.
 */
using Korvanth.Vashmere.Cameras;
using Korvanth.Vashmere.LevelDesign;

namespace Korvanth.Vashmere.Tests.World;

public sealed class ZoneTests : IDisposable
{
    private readonly Client _client = new();

    public ZoneTests() => Block(new(0, -0.5f, 0), new(100, 1, 100));

    public void Dispose() => _client.Dispose();

    private static void Block(Vector3 center, Vector3 size)
    {
        var block = new SceneObject("Block", typeof(BoxCollider));
        block.Transform.Position = center;
        block.GetComponent<BoxCollider>()!.Size = size;
    }

    /// <summary>
    /// The object stays inactive until its position, size and yaw are set, so the zone becomes
    /// active with its final shape.
    /// </summary>
    private static T Zone<T>(Vector3 size, float yaw = 0)
        where T : LevelZone
    {
        var zone = new SceneObject("Zone");
        zone.SetActive(false);
        (zone.Transform.Position, zone.Transform.LocalScale) = (new(10, 1, 10), size);
        zone.Transform.EulerAngles = new(0, yaw, 0);
        var made = zone.AddComponent<T>();
        zone.SetActive(true);
        return made;
    }

    [Theory]
    [InlineData(3.5f, 2, 12)]
    [InlineData(4, 4, 25)]
    [InlineData(0.5f, 2, 3)]
    public void Players_spawn_about_a_metre_apart_on_the_ground(float width, float depth, int count)
    {
        var zone = Zone<TeamSpawnZone>(new(width, 1, depth));
        zone.GeneratePoints();
        // The counts fit one point per whole metre and one more on each side: 3.5 by 2 gives 4 * 3
        // = 12, and 0.5 by 2 gives 1 * 3 = 3.
        Assert.Equal(count, zone.Points.Count);
        Assert.All(zone.Points, point => Assert.Equal(0.15, point.Y, 0.001));
        // The zone reaches from y = 0.5 to 1.5 and the points lie below it, so they are lifted to
        // its middle before the check.
        Assert.All(zone.Points, point => Assert.True(zone.Contains(point with { Y = 1 })));
        // Indices past the end start again: with 12 points, 19 gives point 7. Negative ones throw.
        Assert.Equal(zone.Points[7 % count], zone.GetSpawnPointAt(7 % count + count).Position);
        Assert.Throws<ArgumentOutOfRangeException>(() => zone.GetSpawnPointAt(-1));
    }

    [Fact]
    public void Spawn_points_turn_with_their_zone()
    {
        var zone = Zone<TeamSpawnZone>(new(4, 1, 1), yaw: 90);
        var spawn = zone.GetSpawnPointAt(0);
        Assert.Equal(
            90,
            new SceneObject("Looking") { Transform = { Rotation = spawn.Rotation } }
                .Transform
                .EulerAngles
                .Y,
            0.01
        );
        // The yaw lays the width of 4 along z, so the points reach 10 + 2 = 12. Unturned, the
        // depth of 1 would end at 10.5.
        Assert.Equal(12, zone.Points.Max(point => point.Z), 0.01);
    }

    [Fact]
    public void Places_for_the_bomb_are_visible_from_above()
    {
        var site = Zone<BombSite>(new(8, 2, 8));
        Block(new(10, 1.5f, 10), new(5, 0.2f, 5));
        for (var i = 0; i < 50; i++)
            Assert.Contains(site.TopCorners, corner => !Physics.LineCast(corner, site.GetRandomPoint(), out _));
    }

    [Fact]
    public void A_bomb_never_lies_in_a_gap_that_is_too_narrow_for_players()
    {
        var site = Zone<BombSite>(new(8, 2, 8));
        var middle = site.Bounds.Center;
        // The blocks cover 0.3 to 2.3 on both sides of the middle, which leaves a gap of 0.6. Only
        // the strips outside them remain for the bomb.
        Block(middle + new Vector3(1.3f, 0, 0), new(2, 4, 8));
        Block(middle - new Vector3(1.3f, 0, 0), new(2, 4, 8));
        for (var i = 0; i < 100; i++)
            Assert.True(Math.Abs(site.GetRandomPoint().X - middle.X) > 2);
    }

    [Theory]
    [InlineData(30, 10, 20)]
    [InlineData(55, -10, 60)]
    [InlineData(330, 40, 300)]
    public void The_following_camera_has_a_limited_tilt(float pitch, float look, float tilted)
    {
        var camera = new SceneObject("Camera").AddComponent<CameraCharacterFollower>();
        camera.Transform.EulerAngles = new(pitch, 0, 0);
        // Looking up lowers the pitch, which is held between -60 and 60: 55 + 10 becomes 60, and
        // 330, which is -30, minus 40 becomes -60, read as 300.
        camera.Turn(new(look, 0));
        Assert.Equal(tilted, camera.Transform.EulerAngles.X, 0.01);
    }

    [Fact]
    public void A_wall_moves_the_following_camera_closer()
    {
        Block(new(0, 2, -1.7f), new(10, 4, 1));
        var target = new SceneObject("Target").Transform;
        var camera = new SceneObject("Camera").AddComponent<CameraCharacterFollower>();
        camera.SetTarget(target);
        _client.Step(2);
        // The near face of the wall is at -1.7 + 0.5 = -1.2, and the camera stops 0.3 in front of
        // it.
        Assert.Equal(-0.9, camera.Transform.Position.Z, 0.01);
        Assert.Equal(CameraCharacterFollower.HeightOffset, camera.Transform.Position.Y, 0.01);
    }
}
