namespace Korvanth.Vashmere.Occlusion.Dynamic;

/// <summary>Visibility is judged from this camera.</summary>
public sealed class OcclusionCamera : Component
{
    protected override void OnCreated() => OcclusionControl.Instance.Initialize(this.GetRequireComponent<Camera>());
}
