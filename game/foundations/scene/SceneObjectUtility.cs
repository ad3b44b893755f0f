namespace Korvanth.Vashmere.Core;

public static class SceneObjectUtility
{
    /// <summary>Always includes the object itself.</summary>
    /// <param name="includeInactive">Also includes inactive objects below it.</param>
    public static void SetLayerRecursively(SceneObject target, int layer, bool includeInactive = true)
    {
        target.Layer = layer;
        foreach (var part in target.GetComponentsInChildren<Transform>(includeInactive))
            part.SceneObject.Layer = layer;
    }

    /// <summary>Finds the first descendant with this name or path, depth first.</summary>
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
