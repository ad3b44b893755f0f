using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>The canvas of the match.</summary>
internal static class MatchCanvas
{
    /// <summary>Fades the whole canvas and controls whether it reacts to the mouse.</summary>
    public static CanvasGroup Group => CanvasLookup.FindSceneCanvas().SceneObject.GetOrAdd<CanvasGroup>();
}
