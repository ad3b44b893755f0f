using Korvanth.Vashmere.Occlusion.Dynamic;

namespace Korvanth.Vashmere.Player;

/// <summary>Hides a dead body behind walls. It is visible if only a hand is.</summary>
public sealed class RagdollOcclusionController : ObjectOccludee
{
    private readonly List<Vector3> _testPoints = [];
    private BipedMap _biped = null!;
    private CharacterLodGroup _lodGroup = null!;

    public override void Init()
    {
        base.Init();
        _biped = this.GetRequireComponent<BipedMap>();
        _lodGroup = this.GetRequireComponent<CharacterLodGroup>();
        OcclusionControl.Instance.RegisterOccludee(this);
    }

    public override Box GetBounds() => _lodGroup.Renderer.Bounds;

    /// <summary>Returns the points to test. The list is reused.</summary>
    public override List<Vector3> GetTestPoints(Vector3 observer)
    {
        _testPoints.Clear();
        _testPoints.Add(_biped.Head!.Position);
        _testPoints.Add(_biped.LeftHand!.Position);
        _testPoints.Add(_biped.RightHand!.Position);
        _testPoints.Add(_biped.LeftCalf!.Position);
        _testPoints.Add(_biped.RightCalf!.Position);
        _testPoints.Add(_biped.Spine1!.Position);
        return _testPoints;
    }
}
