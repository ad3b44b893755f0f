/*
 * Searches from the last drawn to the first, so the first hit is the topmost. At goes through the
 * sorted canvases and Find goes down the tree of each one. Opacity, blocking and clip are handed
 * down from parent to child.
 */
using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>Finds the object under the pointer.</summary>
internal static class Picking
{
    /// <summary>The topmost object with a graphic that reacts to the pointer.</summary>
    public static CanvasRect? At(CanvasWorld world, Vector2 point)
    {
        world.Sort();
        for (int i = world.Canvases.Count - 1; i >= 0; i--)
        {
            var canvas = world.Canvases[i];
            if (canvas.World || !canvas.IsOnItsOwn)
                continue;
            var above = canvas.Transform.Parent as CanvasRect;
            // The canvas may stand below another rectangle, so the search starts with the values
            // from there.
            var (color, _, blocks) = CanvasGroup.Above(above);
            if (Find(canvas.CanvasRect, point, color.A, blocks, Clips.Above(above)) is { } found)
                return found;
        }
        return null;
    }

    private static CanvasRect? Find(CanvasRect rect, Vector2 point, float alpha, bool blocks, in QuadClip clip)
    {
        if (rect.Fading is { Enabled: true } group)
        {
            // A group of 0.5 below 0.4 gives 0.2, or 0.5 if it ignores its parents.
            alpha = (group.IgnoreParents ? 1 : alpha) * group.Alpha;
            blocks = (group.IgnoreParents || blocks) && group.BlocksPointer;
        }
        if (!Clips.Contains(clip, point))
            return null;
        // The mask limits the children. The rectangle's own graphics are tested against the outer
        // clip.
        var inner = rect.Mask is { Enabled: true } mask ? Clips.Inside(clip, rect, mask) : clip;
        for (int i = rect.ChildCount - 1; i >= 0; i--)
            if (
                rect.Children[i] is CanvasRect { SceneObject: { ActiveSelf: true, IsDoomed: false } } child
                && child.Canvas is not { IsOnItsOwn: true }
                && Find(child, point, alpha, blocks, inner) is { } found
            )
                return found;
        // Comes after the children, which lie above. A child whose group ignores its parents can
        // be hit even if alpha is 0 here.
        if (blocks && alpha > 0)
            foreach (var graphic in rect.Graphics)
                if (graphic is { TakesPointer: true, IsAttached: true })
                    return rect.ScreenToLocal(point, out _) ? rect : null;
        return null;
    }
}
