using Korvanth.Vashmere.Occlusion.Dynamic;

namespace Korvanth.Vashmere.Markers;

/// <summary>Hides a test object behind walls, as it would hide a player.</summary>
public sealed class MarkerTestOccludee : ObjectOccludee
{
    public override void Init()
    {
        base.Init();
        OcclusionControl.Instance.RegisterOccludee(this);
    }

    public override Box GetBounds() => this.GetRequireComponent<Collider>().Bounds;

    public override List<Vector3> GetTestPoints(Vector3 observer) => [Transform.Position];
}
