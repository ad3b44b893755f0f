namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>A model on the inspection screen. Items of the same kind share it and change its material.</summary>
public abstract class InspectItem : Component
{
    /// <summary>The distance from the camera, in metres. <see cref="OffsetProvider"/> is added to it.</summary>
    [Field]
    private float _offset;

    /// <summary>The transform that the player turns.</summary>
    public Transform ItemTransform { get; private set; } = null!;
    public MeshRenderer[] Renderers { get; private set; } = [];
    public MeshRenderer MainRenderer => Renderers[0];
    public Func<float>? OffsetProvider { get; set; }

    /// <summary>Moves the item away from the middle, in pixels of a screen of 1920 x 1080.</summary>
    public Func<Vector2>? ScreenOffsetProvider { get; set; }

    /// <summary>The item's rotation when it appears, in degrees.</summary>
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
