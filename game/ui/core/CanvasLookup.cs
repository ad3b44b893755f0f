namespace Korvanth.Vashmere.UI;

/// <summary>The two ways in which screens find the canvas that they are drawn on.</summary>
public static class CanvasLookup
{
    /// <summary>That of the scene's object called "Canvas".</summary>
    public static Canvas FindSceneCanvas()
    {
        var found = SceneObject.Find("Canvas");
        return found == null ? throw new InvalidOperationException("There is no object \"Canvas\"") : found.GetRequireComponent<Canvas>();
    }

    /// <summary>The one that encloses the widget's own, or the only one there is.</summary>
    public static Canvas? FindParentCanvas(Transform widget)
    {
        var canvases = widget.GetComponentsInParents<Canvas>(inactive: true);
        return canvases.Length > 1 ? canvases[1] : canvases.FirstOrDefault();
    }
}
