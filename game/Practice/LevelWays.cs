using Korvanth.Workshop.Levels;
using Korvanth.Workshop.Levels.Checking;

namespace Korvanth.Vashmere.Practice;

/// <summary>Finds routes through a level by its waypoints, and useful places near them, such as cover.</summary>
internal sealed class LevelWays
{
    /// <summary>Areas begin at the floor or up to this height above it, in metres.</summary>
    private const float AboveFloor = 0.5f;

    /// <summary>A jump costs as much as this many metres of walking.</summary>
    private const float JumpToll = 6;
    private const float SteepestStairs = 0.9f;

    private const float ChestHeight = 1.2f;
    private const int MostRoutes = 4;

    // For alternative routes: the extra cost of a closed entrance, the length of an entrance, and the longest detour.
    private const float ClosedToll = 30;
    private const float DoorLength = 6;
    private const float LongestDetour = 1.7f;

    // For places that a bot avoids: their number, their radius in metres, and how much longer ways through them seem.
    private const int Avoided = 10;
    private const float AvoidedRadius = 6;
    private const float AvoidedToll = 2.5f;

    /// <summary>The search for a waypoint without a wall in between ends at this distance. In metres.</summary>
    private const float FarthestPoint = 8;
    private static readonly Vector3 _knee = new(0, 0.5f, 0);

    private readonly Vector3[] _points;

    /// <summary>For each waypoint, the waypoints that lead to it and their distances.</summary>
    private readonly List<(int Point, float Length)>[] _before;
    private readonly PriorityQueue<int, float> _open = new();
    private readonly float[] _distance;
    private readonly float[] _toll;

    /// <summary>Like the toll, for the ways that the bot itself takes.</summary>
    private readonly float[] _dislike;
    private readonly int[] _next;

    public LevelWays(Guide guide)
    {
        _points = guide.Points;
        _before = [.. _points.Select(_ => new List<(int, float)>())];
        foreach (var (from, to) in guide.Links)
        {
            Link(from, to);
            Link(to, from);
        }
        foreach (var (from, to) in guide.Drops)
            Link(from, to);
        (_distance, _toll, _dislike, _next) = (
            new float[_points.Length],
            new float[_points.Length],
            new float[_points.Length],
            new int[_points.Length]
        );
        Array.Fill(_toll, 1);
        TakeShortest();
    }

    private void Link(int from, int to)
    {
        var way = _points[to] - _points[from];
        var isJump = way.Y > Walker.Step && way.Y > SteepestStairs * Flat(way);
        _before[to].Add((from, way.Length() + (isJump ? JumpToll : 0)));
    }

    /// <summary>From now on, <see cref="Find"/> avoids some random places, so that bots use all streets and not always the shortest one.</summary>
    public void AvoidSomePlaces()
    {
        TakeShortest();
        for (var i = 0; i < Avoided; i++)
        {
            var place = RandomPlace();
            for (var near = 0; near < _points.Length; near++)
                if (Vector3.Distance(_points[near], place) < AvoidedRadius)
                    _dislike[near] = AvoidedToll;
        }
    }

    public void TakeShortest() => Array.Fill(_dislike, 1);

    public Vector3 RandomPlace() => _points[Rand.Range(0, _points.Length)];

    /// <summary>The nearest place where a player can stand.</summary>
    public Vector3 PlaceNear(Vector3 place) => _points[Nearest(place)];

    /// <summary>All way points in the area.</summary>
    public Vector3[] PlacesIn(Box area) => Array.FindAll(_points, point => area.Contains(point + new Vector3(0, AboveFloor, 0)));

    /// <summary>All places on the same floor within the range of distances, always in the same order.</summary>
    public Vector3[] PlacesAround(Vector3 place, float nearest, float farthest) =>
        Array.FindAll(
            _points,
            point => Math.Abs(point.Y - place.Y) < 2 && Flat(point - place) is var away && away >= nearest && away <= farthest
        );

    /// <summary>The nearest place that is hidden from an enemy, or null if there is none.</summary>
    public Vector3? FindCover(Vector3 place, Vector3 eye, float within)
    {
        var (best, least) = ((Vector3?)null, within);
        var towardsEnemy = Maths.Normalize((eye - place) with { Y = 0 });
        foreach (var point in _points)
        {
            var way = point - place;
            // Places that lie towards the enemy cost more.
            var length = Flat(way) + 2 * Math.Max(0, Vector3.Dot(way, towardsEnemy));
            if (length >= least || Math.Abs(way.Y) > 2 || IsFree(eye, point + new Vector3(0, ChestHeight, 0)))
                continue;
            (best, least) = (point, length);
        }
        return best;
    }

    public static bool IsFree(Vector3 from, Vector3 to) => !Physics.LineCast(from, to, out _, Layers.DefaultLayerMask, triggers: false);

    /// <summary>Whether a player can run there in a straight line without touching anything.</summary>
    public static bool IsStraight(Vector3 from, Vector3 to) => Math.Abs(to.Y - from.Y) <= 0.3f && HasRoom(from, to);

    /// <summary>Whether both shoulders of a player fit through.</summary>
    private static bool HasRoom(Vector3 from, Vector3 to)
    {
        var way = to - from;
        var shoulder = Maths.Normalize(new Vector3(way.Z, 0, -way.X)) * 0.35f;
        return IsFree(from + _knee + shoulder, to + _knee + shoulder) && IsFree(from + _knee - shoulder, to + _knee - shoulder);
    }

    public static float Flat(Vector3 way) => MathF.Sqrt(way.X * way.X + way.Z * way.Z);

    /// <summary>Finds a route and adds its waypoints and the goal to the queue.</summary>
    /// <param name="first">A place to pass before the first waypoint.</param>
    public void Find(Vector3 start, Vector3 goal, Queue<Vector3> way, Vector3? first = null)
    {
        way.Clear();
        if (first is { } place)
            way.Enqueue(place);
        for (var at = Search(start, goal, _dislike); at >= 0; at = _next[at])
            way.Enqueue(_points[at]);
        way.Enqueue(goal);
    }

    /// <summary>Finds the shortest way to a place that is at least this far from a danger, on any floor. In metres.</summary>
    public (Vector3 End, float Length) FindWayOut(Vector3 start, Vector3 danger, float distance)
    {
        BeginSearch();
        for (var i = 0; i < _points.Length; i++)
            if (Vector3.Distance(_points[i], danger) >= distance)
                SearchFrom(i);
        var first = Search(Nearest(start), _dislike);
        if (first < 0)
            return (start, 0);
        var last = first;
        while (_next[last] >= 0)
            last = _next[last];
        return (_points[last], _distance[first]);
    }

    /// <summary>
    /// Ways that differ, the shortest first: through the gate, over the gallery, along the back lane. After each search, the entrance that
    /// was found is closed, and the next search has to find another one.
    /// </summary>
    /// <param name="door">The distance of the entrances from the goal, in metres.</param>
    /// <param name="width">The radius, in metres, that is closed around an entrance.</param>
    public List<Vector3[]> FindRoutes(Vector3 start, Vector3 goal, float door = 14, float width = 4)
    {
        var routes = new List<Vector3[]>();
        while (routes.Count < MostRoutes)
        {
            var route = new List<Vector3>();
            var isClosed = false;
            for (var at = Search(start, goal, _toll); at >= 0; at = _next[at])
            {
                route.Add(_points[at]);
                isClosed |= _toll[at] > 1;
            }
            if (route.Count == 0 || isClosed || routes.Count > 0 && Length(route) > LongestDetour * Length(routes[0]))
                break;
            routes.Add([.. route]);
            CloseDoor(route, door, width);
        }
        Array.Fill(_toll, 1);
        return routes;
    }

    private void CloseDoor(List<Vector3> route, float door, float width)
    {
        var left = 0f;
        for (var i = route.Count - 1; i > 1; i--)
        {
            left += Vector3.Distance(route[i], route[i - 1]);
            if (left < door)
                continue;
            for (var near = 0; near < _points.Length; near++)
                if (Vector3.Distance(_points[near], route[i - 1]) < width)
                    _toll[near] = ClosedToll;
            if (left + Vector3.Distance(route[i - 1], route[i - 2]) > door + DoorLength)
                return;
        }
    }

    public static float Length(IReadOnlyList<Vector3> route)
    {
        var length = 0f;
        for (var i = 1; i < route.Count; i++)
            length += Vector3.Distance(route[i - 1], route[i]);
        return length;
    }

    /// <summary>Returns the last place of a route that is at least this far from its end.</summary>
    public static Vector3 PlaceBeforeEnd(Vector3[] route, float distance)
    {
        var left = 0f;
        for (var i = route.Length - 1; i > 0; i--)
        {
            left += Vector3.Distance(route[i], route[i - 1]);
            if (left >= distance)
                return route[i - 1];
        }
        return route[0];
    }

    /// <summary>
    /// Searches from the goal to the start, so that the route can be read forwards. Returns the first waypoint, or -1 if there is no route.
    /// </summary>
    /// <param name="toll">For each waypoint, how much longer the way through it seems.</param>
    private int Search(Vector3 start, Vector3 goal, float[] toll)
    {
        BeginSearch();
        SearchFrom(Nearest(goal));
        return Search(Nearest(start), toll);
    }

    private void BeginSearch()
    {
        Array.Fill(_distance, float.MaxValue);
        _open.Clear();
    }

    private void SearchFrom(int goal)
    {
        (_distance[goal], _next[goal]) = (0, -1);
        _open.Enqueue(goal, 0);
    }

    private int Search(int first, float[] toll)
    {
        while (_open.TryDequeue(out var at, out var length) && at != first)
        {
            if (length > _distance[at])
                continue;
            foreach (var (before, step) in _before[at])
            {
                var through = length + step * toll[before];
                if (through >= _distance[before])
                    continue;
                (_distance[before], _next[before]) = (through, at);
                _open.Enqueue(before, through);
            }
        }
        return _distance[first] < float.MaxValue ? first : -1;
    }

    /// <summary>The nearest waypoint that can be reached from the place, or else the nearest one that no wall hides.</summary>
    private int Nearest(Vector3 place)
    {
        var near = new PriorityQueue<int, float>();
        var (nearest, least) = (0, float.MaxValue);
        for (var i = 0; i < _points.Length; i++)
        {
            // Count differences in height three times, because another floor is far away on foot.
            var away = ((_points[i] - place) * new Vector3(1, 3, 1)).LengthSquared();
            if (away < least)
                (nearest, least) = (i, away);
            if (away < FarthestPoint * FarthestPoint)
                near.Enqueue(i, away);
        }
        var visible = -1;
        while (near.TryDequeue(out var point, out _))
        {
            if (!IsFree(place + _knee, _points[point] + _knee))
                continue;
            // A player beside a doorway can see what is behind it, but would get stuck at the edge.
            if (HasRoom(place, _points[point]))
                return point;
            visible = visible < 0 ? point : visible;
        }
        return visible < 0 ? nearest : visible;
    }
}
