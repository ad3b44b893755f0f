namespace Korvanth.Vashmere.UI;

/// <summary>Finds the canvas on which a screen is drawn.</summary>
public static class CanvasLookup
{
    /// <summary>Returns the canvas of the scene's object "Canvas".</summary>
    public static Canvas FindSceneCanvas()
    {
        var found = SceneObject.Find("Canvas");
        return found == null ? throw new InvalidOperationException("There is no object \"Canvas\"") : found.GetRequireComponent<Canvas>();
    }

    /// <summary>Returns the canvas around the widget's own one, or the widget's own if there is no other.</summary>
    public static Canvas? FindParentCanvas(Transform widget)
    {
        var canvases = widget.GetComponentsInParents<Canvas>(inactive: true);
        return canvases.Length > 1 ? canvases[1] : canvases.FirstOrDefault();
    }
}
