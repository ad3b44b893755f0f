namespace Korvanth.Vashmere.Occlusion.Dynamic;

/// <summary>From this camera it is judged who is in sight.</summary>
public sealed class OcclusionCamera : Component
{
    protected override void OnCreated() => OcclusionControl.Instance.Initialize(this.GetRequireComponent<Camera>());
}
