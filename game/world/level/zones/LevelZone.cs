using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.LevelDesign;

/// <summary>
/// A box of a level that the rules ask about: its object's place is the middle, its scale the size. The box that contains is upright and
/// stays where it was at the beginning; points are found where the object is now.
/// </summary>
public abstract class LevelZone : Component
{
    /// <summary>Metres below the upper side in which ground is looked for.</summary>
    public const int MaxHeight = 100;

    /// <summary>Metres by which points lie above the ground.</summary>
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

    /// <summary>Somewhere on the ground below the upper side.</summary>
    public virtual Vector3 GetRandomPoint()
    {
        var size = CachedTransform.LocalScale;
        var top = CachedTransform.Position + size * new Vector3(Rand.Value - 0.5f, 0.5f, Rand.Value - 0.5f);
        return GroundBelow(top);
    }

    public virtual SpawnPoint GetRandomSpawnPoint() => new(GetRandomPoint(), Heading);

    /// <summary>The zone's direction, upright.</summary>
    protected Quaternion Heading => Maths.Euler(0, CachedTransform.EulerAngles.Y, 0);

    /// <summary>The point itself where there is no ground.</summary>
    protected static Vector3 GroundBelow(Vector3 point) =>
        Physics.RayCast(point, -Vector3.UnitY, out var ground, MaxHeight, Layers.DefaultLayerMask)
            ? ground.Point + new Vector3(0, Delta, 0)
            : point;
}
