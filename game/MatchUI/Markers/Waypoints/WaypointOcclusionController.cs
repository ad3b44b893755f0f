/*
 * Reports a waypoint to the occlusion control as a single point, 0.5 above its transform, with
 * bounds of zero size.
 */
using Korvanth.Vashmere.Occlusion.Dynamic;

namespace Korvanth.Vashmere.Markers;

/// <summary>Detects whether a waypoint is in view.</summary>
public sealed class WaypointOcclusionController : ObjectOccludee
{
    private readonly List<Vector3> _points = [default];

    private Vector3 Point => Transform.Position + new Vector3(0, 0.5f, 0);

    public override void Init()
    {
        base.Init();
        OcclusionControl.Instance.RegisterOccludee(this);
    }

    public override Box GetBounds() => new(Point, Vector3.Zero);

    public override List<Vector3> GetTestPoints(Vector3 observer)
    {
        // The list is reused, so its content is only valid until the next call.
        _points[0] = Point;
        return _points;
    }
}
