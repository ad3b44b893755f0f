namespace Korvanth.Vashmere.Occlusion.Dynamic;

/// <summary>Marks the camera from which visibility is tested.</summary>
public sealed class OcclusionCamera : Component
{
    protected override void OnCreated() => OcclusionControl.Instance.Initialize(this.GetRequireComponent<Camera>());
}
