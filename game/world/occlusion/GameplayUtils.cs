using Korvanth.Vashmere.Occlusion.Dynamic;

namespace Korvanth.Vashmere.World;

/// <summary>Helper methods for sounds in the level.</summary>
public static class GameplayUtils
{
    /// <summary>The value of the parameter "obstruction": 1 if something is between the camera and the point, else 0.</summary>
    public static float GetVisibilityFactor(Vector3 position) =>
        OcclusionControl.HasInstance && OcclusionControl.Instance is { HasCamera: true } control && !control.HasLineOfSight(position)
            ? 1
            : 0;
}
