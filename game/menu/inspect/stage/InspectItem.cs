namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>A thing that can be laid before the eye, in the colours of any item of its kind.</summary>
public abstract class InspectItem : Component
{
    /// <summary>Metres from the eye; its controller may add to it.</summary>
    [Field]
    private float _offset;

    /// <summary>What turns.</summary>
    public Transform ItemTransform { get; private set; } = null!;
    public MeshRenderer[] Renderers { get; private set; } = [];
    public MeshRenderer MainRenderer => Renderers[0];
    public Func<float>? OffsetProvider { get; set; }

    /// <summary>Moves it away from the middle, in units of the 1080 high screen.</summary>
    public Func<Vector2>? ScreenOffsetProvider { get; set; }

    /// <summary>Degrees by which it is turned when it appears.</summary>
    public float InitialYAngle { get; set; } = 90;
    public float Offset => _offset + (OffsetProvider?.Invoke() ?? 0);

    public virtual void Init()
    {
        Renderers = GetComponentsInChildren<MeshRenderer>();
        ItemTransform = Transform;
        SceneObjectUtility.SetLayerRecursively(SceneObject, Layers.InventoryInspect);
    }

    public virtual void SetMaterial(Material? material)
    {
        foreach (var renderer in Renderers)
            renderer.Material = material;
    }
}
