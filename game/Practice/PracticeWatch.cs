using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Practice;

/// <summary>
/// Chooses where a bot looks while it knows of no enemy. A waiting one looks in turn at each corner from which enemies can appear. One that
/// walks looks ahead, and glances into the streets that it passes.
/// </summary>
internal sealed class PracticeWatch
{
    private const float EyeHeight = 1.5f;

    /// <summary>Within this distance, in metres, the bot keeps watching the same corners.</summary>
    private const float SamePlace = 1.5f;
    private const float NearestSpot = 2;
    private const float SpotsApart = 12;

    /// <summary>How far the view strays from a corner, as a fraction of the distance.</summary>
    private const float Stray = 0.08f;

    /// <summary>Seconds for which the bot watches a corner. Long looks are rare.</summary>
    private static readonly Vector2 _spotSeconds = new(1.2f, 7);

    /// <summary>One in this many looks goes somewhere else, for a moment: over the shoulder, at a friend.</summary>
    private const int LooksAround = 6;
    private static readonly Vector2 _aroundSeconds = new(0.5f, 1.1f);
    private static readonly Vector2 _aroundDistance = new(4, 18);
    private static readonly Vector2 _aroundAngle = new(50, 180);

    /// <summary>If no routes lead to the bot, it watches the farthest views among this many directions.</summary>
    private const int Directions = 12;
    private const float LongestView = 40;

    /// <summary>Seconds after which the bot notices that a wall now hides the corner.</summary>
    private const float GlancePause = 0.5f;

    /// <summary>The angle between the way and a side street, in degrees, and its distance in metres.</summary>
    private static readonly Vector2 _sideAngle = new(22, 80);
    private static readonly Vector2 _sideDistance = new(5, 22);

    /// <summary>The length of a glance and the time between two of them, in seconds.</summary>
    private static readonly Vector2 _sideSeconds = new(0.35f, 0.8f);
    private static readonly Vector2 _sidePause = new(1.2f, 3.5f);
    private const int Tries = 16;

    private readonly List<Vector3> _spots = [];
    private Vector3 _place = new(float.MaxValue);
    private Vector3 _spot;
    private float _nextSpot,
        _nextGlance,
        _nextSide,
        _sideUntil;
    private Vector3 _side;

    /// <param name="suspect">Where an enemy was seen or heard. The bot watches the nearest corner, not the wall in between.</param>
    /// <returns>The point to look at.</returns>
    public Vector3 Look(PlayerController player, LevelWays ways, Vector3? suspect = null)
    {
        var place = player.Transform.Position;
        var eye = place + new Vector3(0, EyeHeight, 0);
        if (Vector3.Distance(place, _place) > SamePlace || HasLostSight(eye))
        {
            _place = place;
            _nextSpot = 0;
            FindSpots(eye, player.Team, ways);
        }
        if (suspect is { } enemy)
            return _spot = _spots.MinBy(spot => Maths.Angle(spot - place, enemy - place));
        if (Time.Now >= _nextSpot)
        {
            if (Rand.Range(0, LooksAround) == 0 && FindView(eye, ways, _aroundDistance, _spot - eye, _aroundAngle) is { } around)
            {
                _nextSpot = Time.Now + Rand.Range(_aroundSeconds.X, _aroundSeconds.Y);
                return _spot = around;
            }
            _nextSpot = Time.Now + Maths.Lerp(_spotSeconds.X, _spotSeconds.Y, Rand.Value * Rand.Value);
            _spot = _spots[Rand.Range(0, _spots.Count)];
            // Vary the point a little, as people do, but do not look at the wall beside it.
            var stray = Vector3.Distance(_spot, place) * Stray;
            var beside = _spot + new Vector3(Rand.Range(-stray, stray), Rand.Range(-stray, stray) / 4, Rand.Range(-stray, stray));
            if (LevelWays.IsFree(eye, beside))
                _spot = beside;
        }
        return _spot;
    }

    /// <param name="isWaiting">Whether the bot cannot walk yet. It then looks around, not only into side streets.</param>
    /// <returns>A place in a side street that the bot has just come to see, or null if it should look ahead.</returns>
    public Vector3? Glance(PlayerController player, LevelWays ways, Vector3 heading, bool isWaiting)
    {
        if (Time.Now < _sideUntil)
            return _side;
        if (Time.Now < _nextSide)
            return null;
        _nextSide = Time.Now + Rand.Range(_sidePause.X, _sidePause.Y);
        var (distance, angle) = isWaiting ? (_aroundDistance, _aroundAngle) : (_sideDistance, _sideAngle);
        if (FindView(player.Weaponry.CameraPosition, ways, distance, heading, angle) is not { } side)
            return null;
        _sideUntil = Time.Now + Rand.Range(_sideSeconds.X, _sideSeconds.Y);
        return _side = side;
    }

    /// <summary>Returns a random place that the bot could see, or null if it has found none.</summary>
    /// <param name="distance">The nearest and the farthest distance in metres.</param>
    /// <param name="angle">The least and the greatest angle to the heading in degrees.</param>
    private static Vector3? FindView(Vector3 eye, LevelWays ways, Vector2 distance, Vector3 heading, Vector2 angle)
    {
        for (var i = 0; i < Tries; i++)
        {
            var place = ways.RandomPlace() + new Vector3(0, EyeHeight, 0);
            var way = place - eye;
            var (aside, away) = (Maths.Angle(way with { Y = 0 }, heading with { Y = 0 }), way.Length());
            var isUseful = aside >= angle.X && aside <= angle.Y && away >= distance.X && away <= distance.Y;
            if (isUseful && LevelWays.IsFree(eye, place))
                return place;
        }
        return null;
    }

    /// <summary>Whether a wall hides the corner since the bot stepped to the side.</summary>
    private bool HasLostSight(Vector3 eye)
    {
        if (Time.Now < _nextGlance)
            return false;
        _nextGlance = Time.Now + GlancePause;
        return !LevelWays.IsFree(eye, _spot);
    }

    private void FindSpots(Vector3 eye, Team team, LevelWays ways)
    {
        _spots.Clear();
        if (PracticeTeam.FindStart(team.GetOpposite()) is { } start)
            foreach (var route in ways.FindRoutes(start, _place))
                if (
                    FindFirstInSight(eye, route) is { } corner
                    && _spots.TrueForAll(spot => Maths.Angle(spot - eye, corner - eye) > SpotsApart)
                )
                    _spots.Add(corner);
        if (_spots.Count == 0)
            FindLongestViews(eye);
    }

    /// <summary>Returns the first place on the route that is visible from here.</summary>
    private static Vector3? FindFirstInSight(Vector3 eye, Vector3[] route)
    {
        foreach (var place in route)
        {
            var head = place + new Vector3(0, EyeHeight, 0);
            if (Vector3.Distance(head, eye) < NearestSpot)
                return null;
            if (LevelWays.IsFree(eye, head))
                return head;
        }
        return null;
    }

    private void FindLongestViews(Vector3 eye)
    {
        for (var i = 0; i < Directions; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Directions);
            var way = new Vector3(sin, 0, cos);
            var isShort = Physics.RayCast(eye, way, out var wall, LongestView, Layers.DefaultLayerMask);
            // A step before the wall.
            _spots.Add(eye + way * (isShort ? Math.Max(0.1f, Vector3.Distance(wall.Point, eye) - 0.3f) : LongestView));
        }
        _spots.Sort((a, b) => Vector3.DistanceSquared(b, eye).CompareTo(Vector3.DistanceSquared(a, eye)));
        _spots.RemoveRange(3, _spots.Count - 3);
    }
}
