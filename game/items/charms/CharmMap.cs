namespace Korvanth.Vashmere.Items;

/// <summary>
/// Names the parts of what a charm hangs on, from the mount on the weapon down to the charm itself. There is one for the eye and one for
/// the physics; the first takes its poses from the second.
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

    /// <summary>All that move, without the root.</summary>
    public List<Transform> Parts { get; set; } = [];
    public Transform Root => _root;
    public Transform Body => _body;

    public void Initialize() => Parts = [_base, _ring, _rotator, _body];

    /// <summary>What has the metal of the ring: all but the charm itself.</summary>
    public MeshRenderer[] GetRingRenderers() =>
        [_root.GetRequireComponent<MeshRenderer>(), _base.GetRequireComponent<MeshRenderer>(), _ring.GetRequireComponent<MeshRenderer>()];

    public void CopyPose(CharmMap other)
    {
        for (var i = 0; i < Parts.Count; i++)
            Parts[i].SetLocal(other.Parts[i].LocalPosition, other.Parts[i].LocalRotation);
    }
}
