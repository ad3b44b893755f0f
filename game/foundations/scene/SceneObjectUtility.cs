namespace Korvanth.Vashmere.Common;

/// <summary>Walks through everything below an object.</summary>
public static class SceneObjectUtility
{
    public static void SetLayerRecursively(SceneObject root, int layer, bool includeInactive = true)
    {
        root.Layer = layer;
        foreach (var part in root.GetComponentsInChildren<Transform>(includeInactive))
            part.SceneObject.Layer = layer;
    }
}
