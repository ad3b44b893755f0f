/*
 * Gives OcclusionControl the collider's bounds for the view test and three points for the line
 * tests; Init must run first.
 */
namespace Korvanth.Vashmere.Occlusion.Dynamic;

/// <summary>Tests an object's visibility by its collider.</summary>
public sealed class ObjectOcclusionController : ObjectOccludee
{
    private Collider _collider = null!;

    public override void Init()
    {
        base.Init();
        _collider = this.GetRequireComponent<Collider>();
    }

    public override Box GetBounds() => _collider.Bounds;

    public override List<Vector3> GetTestPoints(Vector3 observer)
    {
        var box = GetBounds();
        // The centre and two opposite corners; one uncovered point is enough.
        return [box.Center, box.Max, box.Min];
    }
}
