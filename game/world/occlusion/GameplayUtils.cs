using Korvanth.Vashmere.Occlusion.Dynamic;

namespace Korvanth.Vashmere.World;

/// <summary>For sounds in the level.</summary>
public static class GameplayUtils
{
    /// <summary>1 when something stands between the match's camera and the point, else 0: the parameter "obstruction".</summary>
    public static float GetVisibilityFactor(Vector3 position) =>
        OcclusionControl.HasInstance && OcclusionControl.Instance is { HasCamera: true } control && !control.HasLineOfSight(position)
            ? 1
            : 0;
}
