using Korvanth.Vashmere.Practice;
using Korvanth.Workshop.Levels;

namespace Korvanth.Vashmere.Tests.Match;

public sealed class LevelWaysTests
{
    // A yard with a balcony above it, and stairs at the far end. Players can jump down from the balcony.
    private static readonly Vector3 _yard = new(0, 0, 0);
    private static readonly Vector3 _balcony = new(0.4f, 2.8f, 0);

    [Fact]
    public void Bots_jump_down_from_a_balcony_but_take_the_stairs_up()
    {
        var ways = Ways([_yard, _balcony, new(0, 0, 12), new(0.4f, 2.8f, 8)], "0 2; 2 3; 3 1", "1 0");
        Assert.Equal([_yard, new(0, 0, 12), new(0.4f, 2.8f, 8), _balcony, _balcony], Find(ways, _yard, _balcony));
        Assert.Equal([_balcony, _yard, _yard], Find(ways, _balcony, _yard));
    }

    [Fact]
    public void There_is_a_route_through_every_door_that_is_no_long_detour()
    {
        // Three doors lead from the start in the south to the goal. The path through the door in the north is much longer.
        Vector3[] points = [new(0, 0, 0), new(-15, 0, 20), new(0, 0, 18), new(15, 0, 22), new(90, 0, 30), new(0, 0, 48), new(0, 0, 33)];
        var routes = Ways(points, "0 1; 0 2; 0 3; 0 4; 4 5; 1 6; 2 6; 3 6; 5 6").FindRoutes(points[0], points[6]);
        Assert.Equal([points[2], points[1], points[3]], routes.Select(route => route[1]));
    }

    [Fact]
    public void A_bot_takes_different_streets_until_it_is_in_a_hurry()
    {
        // The street in the west is a little longer than the one in the east.
        Vector3[] points = [new(0, 0, 0), new(9, 0, 20), new(-12, 0, 20), new(0, 0, 40)];
        var ways = Ways(points, "0 1; 0 2; 1 3; 2 3");
        var streets = new HashSet<Vector3>();
        for (var round = 0; round < 100; round++)
        {
            ways.AvoidSomePlaces();
            streets.Add(Find(ways, points[0], points[3])[1]);
        }
        Assert.Equal([points[1], points[2]], streets.OrderByDescending(place => place.X));
        ways.TakeShortest();
        Assert.Equal(points[1], Find(ways, points[0], points[3])[1]);
    }

    [Fact]
    public void The_way_out_of_a_danger_leads_around_it_to_the_nearest_safe_place()
    {
        // A bot stands at the end of a lane. The bomb lies beside the lane; the way to the far end passes it, the longer one does not.
        Vector3[] points = [new(0, 0, 0), new(10, 0, 0), new(30, 0, 0), new(0, 0, -12), new(0, 0, -24)];
        var ways = Ways(points, "0 1; 1 2; 0 3; 3 4");
        Assert.Equal((points[4], 24f), ways.FindWayOut(points[0], new(10, 0, 2), distance: 20));
        Assert.Equal((points[4], 0f), ways.FindWayOut(points[4], new(10, 0, 2), distance: 20));
    }

    private static LevelWays Ways(Vector3[] points, string links, params string[] drops) =>
        new(
            new Guide
            {
                Points = points,
                Links = [.. links.Split("; ").Select(Link.Parse)],
                Drops = [.. drops.Select(Link.Parse)],
            }
        );

    private static Vector3[] Find(LevelWays ways, Vector3 from, Vector3 to)
    {
        var way = new Queue<Vector3>();
        ways.Find(from, to, way);
        return [.. way];
    }
}
