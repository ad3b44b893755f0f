using Korvanth.Vashmere.Occlusion.Dynamic;

namespace Korvanth.Vashmere.Markers;

/// <summary>Hides a test object behind walls as a player would be.</summary>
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
