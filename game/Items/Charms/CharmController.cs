/*
 * Turns a clone of the charm template into a purely visual copy that a simulator drives. Creation
 * strips the physics parts, then Initialize must supply the simulator before the first frame or
 * Show. From then on each frame copies the local pose of every moving part. The simulator's larger
 * scale sits on its root, so these local values fit here unchanged.
 */
namespace Korvanth.Vashmere.Items;

/// <summary>The visible charm. It has no physics, but copies the movement of a <see cref="CharmSimulator"/>.</summary>
public sealed class CharmController : Component
{
    private CharmSimulator _simulator = null!;
    private MeshRenderer _bodyRenderer = null!;
    private MeshRenderer[] _ringRenderers = [];

    public Transform Root { get; private set; } = null!;
    public CharmMap Map { get; private set; } = null!;

    protected override void OnCreated()
    {
        Root = Transform;
        StripPhysics(Transform);
        SceneObject.Name = nameof(CharmController);
    }

    /// <summary>
    /// Works through the whole hierarchy by calling itself for each child. Joints and colliders go
    /// before the body they belong to.
    /// </summary>
    private static void StripPhysics(Transform part)
    {
        foreach (var joint in part.GetComponents<LimbJoint>())
            DestroyNow(joint);
        foreach (var collider in part.GetComponents<Collider>())
            DestroyNow(collider);
        if (part.GetComponent<Body>() is { } body)
            DestroyNow(body);
        // The corrector must record its rest pose now, while the part still has the template's
        // pose and no simulated pose was copied.
        if (part.GetComponent<JointCorrector>() is { } corrector)
            corrector.Initialize();
        for (var i = 0; i < part.ChildCount; i++)
            StripPhysics(part.GetChild(i));
    }

    public void Initialize(CharmSimulator simulator)
    {
        _simulator = simulator;
        Map = this.GetRequireComponent<CharmMap>();
        // Fills the map's part list. Without it CopyPose would loop over an empty list and the
        // charm would stay rigid.
        Map.Initialize();
        _ringRenderers = Map.GetRingRenderers();
        _bodyRenderer = Map.Body.GetRequireComponent<MeshRenderer>();
        SceneObject.SetActive(false);
        Root.LocalScale = Vector3.One;
    }

    protected override void OnFrame() => Map.CopyPose(_simulator.Map);

    public void Show()
    {
        SceneObject.SetActive(true);
        // Copies the pose at once, so the charm does not appear in the pose it had when it was
        // hidden.
        Map.CopyPose(_simulator.Map);
    }

    public void Hide() => SceneObject.SetActive(false);

    public void SetModel(Mesh mesh, Material material)
    {
        SetMesh(mesh);
        SetBodyMaterial(material);
    }

    public void SetMesh(Mesh mesh) => _bodyRenderer.Mesh = mesh;

    public void SetBodyMaterial(Material? material) => _bodyRenderer.Material = material;

    public void SetRingMaterial(Material? material)
    {
        foreach (var renderer in _ringRenderers)
            renderer.Material = material;
    }
}
