using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.LevelDesign;

/// <summary>
/// A box in a level that game rules use. The object's position is its centre, and the scale is its size. The bounds are upright and fixed
/// when the level is loaded; random points use the object's current position.
/// </summary>
public abstract class LevelZone : Component
{
    /// <summary>How far below the top of the zone the ground may be, in metres.</summary>
    public const int MaxHeight = 100;

    /// <summary>The distance of points from the ground, in metres.</summary>
    public const float Delta = 0.03f;

    public Box Bounds { get; private set; }
    public Transform CachedTransform { get; private set; } = null!;
    public Quaternion Rotation => Quaternion.Identity;

    protected override void OnCreated()
    {
        CachedTransform = Transform;
        Bounds = new Box(CachedTransform.Position, CachedTransform.LocalScale);
    }

    public bool Contains(Vector3 point) => Bounds.Contains(point);

    /// <summary>Returns a random point on the ground of the zone.</summary>
    public virtual Vector3 GetRandomPoint()
    {
        var size = CachedTransform.LocalScale;
        var top = CachedTransform.Position + size * new Vector3(Rand.Value - 0.5f, 0.5f, Rand.Value - 0.5f);
        return GroundBelow(top);
    }

    public virtual SpawnPoint GetRandomSpawnPoint() => new(GetRandomPoint(), Heading);

    /// <summary>The horizontal direction of the zone.</summary>
    protected Quaternion Heading => Maths.Euler(0, CachedTransform.EulerAngles.Y, 0);

    /// <summary>Finds the ground below a point. Returns the point itself if there is none.</summary>
    protected static Vector3 GroundBelow(Vector3 point) =>
        Physics.RayCast(point, -Vector3.UnitY, out var ground, MaxHeight, Layers.DefaultLayerMask)
            ? ground.Point + new Vector3(0, Delta, 0)
            : point;
}
