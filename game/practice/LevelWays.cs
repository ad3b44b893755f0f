using Korvanth.Workshop.Levels;

namespace Korvanth.Vashmere.Practice;

/// <summary>Finds the way from one place of a level to another, over its way points.</summary>
internal sealed class LevelWays
{
    /// <summary>Areas begin at the floor, or a little above.</summary>
    private const float AboveFloor = 0.5f;

    private readonly Vector3[] _points;
    private readonly List<int>[] _next;
    private readonly PriorityQueue<int, float> _open = new();
    private readonly float[] _distance;
    private readonly int[] _from;

    public LevelWays(Guide guide)
    {
        _points = guide.Points;
        _next = [.. _points.Select(_ => new List<int>())];
        foreach (var (from, to) in guide.Links)
        {
            _next[from].Add(to);
            _next[to].Add(from);
        }
        // Ways are searched backwards, from the goal.
        foreach (var (from, to) in guide.Drops)
            _next[to].Add(from);
        (_distance, _from) = (new float[_points.Length], new int[_points.Length]);
    }

    public Vector3 RandomPlace() => _points[Rand.Range(0, _points.Length)];

    /// <summary>All that one can walk to in there.</summary>
    public Vector3[] PlacesIn(Box area) => Array.FindAll(_points, point => area.Contains(point + new Vector3(0, AboveFloor, 0)));

    /// <summary>The places to pass, and the goal itself, which is near to the last of them.</summary>
    public void Find(Vector3 start, Vector3 goal, Queue<Vector3> way)
    {
        way.Clear();
        int first = Nearest(start),
            last = Nearest(goal);
        Array.Fill(_distance, float.MaxValue);
        // Searched from the goal, so that the way reads from the start on.
        (_distance[last], _from[last]) = (0, -1);
        _open.Clear();
        _open.Enqueue(last, 0);
        while (_open.TryDequeue(out var at, out var length) && at != first)
        {
            if (length > _distance[at])
                continue;
            foreach (var next in _next[at])
            {
                var through = length + Vector3.Distance(_points[at], _points[next]);
                if (through >= _distance[next])
                    continue;
                (_distance[next], _from[next]) = (through, at);
                _open.Enqueue(next, through);
            }
        }
        if (_distance[first] < float.MaxValue)
            for (var at = first; at >= 0; at = _from[at])
                way.Enqueue(_points[at]);
        way.Enqueue(goal);
    }

    private int Nearest(Vector3 place)
    {
        var (best, least) = (0, float.MaxValue);
        for (var i = 0; i < _points.Length; i++)
        {
            // Another floor is far away.
            var away = (_points[i] - place) * new Vector3(1, 3, 1);
            if (away.LengthSquared() < least)
                (best, least) = (i, away.LengthSquared());
        }
        return best;
    }
}
