namespace Korvanth.Vashmere.Items;

/// <summary>
/// Names the parts of a charm's chain, from the mount on the weapon to the charm itself. The visible charm and its simulator each have one,
/// so that the first can copy the pose of the second.
/// </summary>
public sealed class CharmMap : Component
{
    [Field]
    private Transform _root = null!;

    [Field]
    private Transform _base = null!;

    [Field]
    private Transform _ring = null!;

    [Field]
    private Transform _rotator = null!;

    [Field]
    private Transform _body = null!;

    /// <summary>All moving parts. The root does not move.</summary>
    public List<Transform> Parts { get; set; } = [];
    public Transform Root => _root;
    public Transform Body => _body;

    public void Initialize() => Parts = [_base, _ring, _rotator, _body];

    /// <summary>Returns all parts with the ring's material, which is everything except the charm itself.</summary>
    public MeshRenderer[] GetRingRenderers() =>
        [_root.GetRequireComponent<MeshRenderer>(), _base.GetRequireComponent<MeshRenderer>(), _ring.GetRequireComponent<MeshRenderer>()];

    public void CopyPose(CharmMap other)
    {
        for (var i = 0; i < Parts.Count; i++)
            Parts[i].SetLocal(other.Parts[i].LocalPosition, other.Parts[i].LocalRotation);
    }
}
