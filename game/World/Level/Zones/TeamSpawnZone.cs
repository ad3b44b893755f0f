using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.LevelDesign;

/// <summary>The zone in which a team spawns. The spawn points are about a metre apart.</summary>
public class TeamSpawnZone : LevelZone
{
    private const float Unbounded = 2147483648;

    /// <summary>The height of the eyes above the ground, the least distance of a wall ahead, and a good view, all in metres.</summary>
    private const float EyeHeight = 1.6f,
        LeastView = 5,
        FreeView = 9;

    [Field]
    private Team _team;

    /// <summary>Players spawn at half this height above the ground.</summary>
    [Field]
    private float _gizmosSphereRadius = 0.3f;

    private readonly List<Vector3> _points = [];

    public Team Team => _team;

    /// <summary>The spawn points, the same on all clients.</summary>
    public IReadOnlyList<Vector3> Points
    {
        get
        {
            if (_points.Count == 0)
                GeneratePoints();
            return _points;
        }
    }

    /// <summary>Whether the sender's character stands at one of the spawn points.</summary>
    public bool IsSpawnOf(PhotonMessageInfo info) => Points.Any(point => info.IsFromNear(point, 0));

    public void GeneratePoints()
    {
        _points.Clear();
        var (place, size) = (CachedTransform.Position, CachedTransform.LocalScale);
        var (right, up, forward) = (CachedTransform.Right, CachedTransform.Up, CachedTransform.Forward);
        var corner = place - right * size.X / 2 - forward * size.Z / 2 + up * size.Y / 2;
        float columns = MathF.Floor(size.X),
            rows = MathF.Floor(size.Z);
        // The rows are spread over the whole depth. A zone less than a metre deep has one row, and the step is then infinite.
        float across = (size.X - columns) / columns + 1,
            along = (size.Z - rows) / rows + 1;
        for (var x = 0f; x < columns + 1; x += across)
        for (var z = 0f; z < rows + 1; z += along)
            _points.Add(ProjectToGround(corner + right * x + forward * z));
    }

    /// <param name="index">Continues with the first point after the last one.</param>
    public SpawnPoint GetSpawnPointAt(int index)
    {
        var point = Points[index % Points.Count];
        return new SpawnPoint(point, FindView(point));
    }

    /// <summary>Returns the zone's direction, or the nearest one in which no wall is right before the player's eyes.</summary>
    private Quaternion FindView(Vector3 point)
    {
        var (best, farthest) = (Heading, 0f);
        foreach (var turn in (ReadOnlySpan<float>)[0, 25, -25, 50, -50, 75, -75, 100, -100])
        {
            var way = Heading * Maths.Euler(0, turn, 0);
            var view = Physics.RayCast(
                point + Vector3.UnitY * EyeHeight,
                Vector3.Transform(Vector3.UnitZ, way),
                out var wall,
                FreeView,
                Layers.DefaultLayerMask
            )
                ? wall.Distance
                : FreeView;
            if (turn == 0 && view > LeastView)
                return way;
            if (view > farthest)
                (best, farthest) = (way, view);
        }
        return best;
    }

    /// <summary>Returns a random spawn point, except the last one.</summary>
    public override SpawnPoint GetRandomSpawnPoint() => GetSpawnPointAt(Rand.Range(0, _points.Count - 1));

    private Vector3 ProjectToGround(Vector3 point) =>
        Physics.RayCast(point, -CachedTransform.Up, out var ground, Unbounded, Layers.DefaultLayerMask)
            ? ground.Point + new Vector3(0, _gizmosSphereRadius * 0.5f, 0)
            : point;
}

/// <summary>The spawn zone of a team when only one bomb site is in play.</summary>
public sealed class BombSiteSpawnZone : TeamSpawnZone
{
    [Field]
    private BombSiteType _type;

    public BombSiteType Type => _type;
}

/// <summary>A spawn zone for modes in which players spawn anywhere.</summary>
public sealed class RandomSpawnZone : TeamSpawnZone;
