namespace Korvanth.Vashmere.Occlusion.Dynamic;

/// <summary>Marks the camera that decides what is visible.</summary>
public sealed class OcclusionCamera : Component
{
    protected override void OnCreated() => OcclusionControl.Instance.Initialize(this.GetRequireComponent<Camera>());
}
