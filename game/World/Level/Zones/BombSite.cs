using Korvanth.Workshop.Levels;

namespace Korvanth.Vashmere.LevelDesign;

public enum BombSiteType
{
    A,
    B,
}

/// <summary>A place where the bomb can be planted.</summary>
public sealed class BombSite : LevelZone
{
    private const double LongestSearch = 1;

    /// <summary>The distance from a waypoint, in metres, within which a player can certainly walk.</summary>
    private const float BesideWay = 2.5f;
    private const float StepHeight = 0.3f;

    /// <summary>The space around the bomb for the player who defuses it, in metres.</summary>
    private const float Room = 0.4f;

    private static readonly Log _log = Log.GetLogger(nameof(BombSite));

    [Field]
    private BombSiteType _type;

    public BombSiteType Type => _type;
    public Vector3[] TopCorners { get; private set; } = [];

    protected override void OnCreated()
    {
        base.OnCreated();
        var (corner, size) = (Bounds.Max, Bounds.Size);
        TopCorners = [corner, corner - new Vector3(size.X, 0, 0), corner - new Vector3(0, 0, size.Z), corner - size with { Y = 0 }];
    }

    /// <summary>Returns a point on open ground, so that the bomb is neither inside a crate nor on top of one, and a player can stand there.</summary>
    public override Vector3 GetRandomPoint()
    {
        var start = Time.Real;
        var ways = Scenes.FindFirst<WayPoints>()?.Guide.Points;
        do
        {
            var point = base.GetRandomPoint();
            if (!HasRoom(point) || ways != null && !Array.Exists(ways, way => IsBeside(way, point)))
                continue;
            foreach (var corner in TopCorners)
                if (!Physics.LineCast(corner, point, out _, Layers.DefaultLayerMask))
                    return point;
        } while (Time.Real - start <= LongestSearch);
        _log.Error("Could not found point", this);
        return GroundBelow(Bounds.Center);
    }

    private static bool HasRoom(Vector3 point) =>
        Physics.OverlapSphere(point + new Vector3(0, Room + StepHeight, 0), Room, Layers.DefaultLayerMask).Length == 0;

    private static bool IsBeside(Vector3 way, Vector3 point) =>
        MathF.Abs(way.Y - point.Y) < StepHeight && Vector3.Distance(way, point) < BesideWay;
}
