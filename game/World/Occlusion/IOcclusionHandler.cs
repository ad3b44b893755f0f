namespace Korvanth.Vashmere.Occlusion.Dynamic;

/// <summary>A component that is told when its object becomes visible or is hidden by walls.</summary>
public interface IOcclusionHandler
{
    void OnVisible();

    /// <summary>Called after <see cref="OnVisible"/> of all handlers.</summary>
    void OnVisibleLate();
    void OnInvisible();
}
