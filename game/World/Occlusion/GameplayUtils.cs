using Korvanth.Vashmere.Occlusion.Dynamic;

namespace Korvanth.Vashmere.World;

/// <summary>Helpers for sounds in the level.</summary>
public static class GameplayUtils
{
    /// <summary>Returns the sound parameter "obstruction": 1 if something is between the camera and the point, otherwise 0.</summary>
    public static float GetVisibilityFactor(Vector3 position) =>
        OcclusionControl.HasInstance && OcclusionControl.Instance is { HasCamera: true } control && !control.HasLineOfSight(position)
            ? 1
            : 0;
}
