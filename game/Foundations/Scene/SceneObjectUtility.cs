namespace Korvanth.Vashmere.Core;

public static class SceneObjectUtility
{
    /// <summary>Puts an object and its descendants on a layer.</summary>
    /// <param name="includeInactive">Whether to include inactive descendants. The object itself is always included.</param>
    public static void SetLayerRecursively(SceneObject target, int layer, bool includeInactive = true)
    {
        target.Layer = layer;
        foreach (var part in target.GetComponentsInChildren<Transform>(includeInactive))
            part.SceneObject.Layer = layer;
    }

    /// <summary>Finds the first descendant with the name or path, depth first.</summary>
    public static Transform? FindDescendant(Transform parent, string name)
    {
        if (parent.Find(name) is { } child)
            return child;
        for (var i = 0; i < parent.ChildCount; i++)
            if (FindDescendant(parent.GetChild(i), name) is { } found)
                return found;
        return null;
    }
}
