namespace Korvanth.Vashmere.Occlusion.Dynamic;

/// <summary>An invisible box in a level that hides what is behind it.</summary>
public sealed class Occluder : Component
{
    protected override void OnCreated()
    {
        this.GetOrAdd<BoxCollider>().IsTrigger = true;
        SceneObject.Layer = Physics.Layer(Layers.DynamicOcclusionLayerName);
        if (GetComponent<MeshRenderer>() is { } renderer)
            renderer.Enabled = false;
    }
}
