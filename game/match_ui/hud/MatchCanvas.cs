using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>The canvas on which everything of a match is drawn.</summary>
internal static class MatchCanvas
{
    /// <summary>Fades it as a whole, and takes it away from the pointer.</summary>
    public static CanvasGroup Group => CanvasLookup.FindSceneCanvas().SceneObject.GetOrAdd<CanvasGroup>();
}
