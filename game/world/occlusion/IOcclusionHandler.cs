namespace Korvanth.Vashmere.Occlusion.Dynamic;

/// <summary>A component that is notified when its object is hidden by walls or becomes visible.</summary>
public interface IOcclusionHandler
{
    void OnVisible();

    /// <summary>Called after <see cref="OnVisible"/> of all handlers.</summary>
    void OnVisibleLate();
    void OnInvisible();
}
