namespace Korvanth.Vashmere.Occlusion.Dynamic;

/// <summary>A component of an object that is watched for being hidden by walls.</summary>
public interface IOcclusionHandler
{
    void OnVisible();

    /// <summary>After all of them have heard the first.</summary>
    void OnVisibleLate();
    void OnInvisible();
}
