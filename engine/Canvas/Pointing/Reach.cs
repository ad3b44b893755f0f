using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>Takes clicks only to close what lies above it, or to keep them from what lies below: there is nothing to press.</summary>
public interface IPointerGround { }

/// <summary>What the pointer could press now, so that keys can reach the same.</summary>
public static class Reach
{
    /// <param name="Seen">The part that no mask hides, in virtual pixels.</param>
    /// <param name="Point">A click there presses the object and nothing above it.</param>
    public sealed record Target(SceneObject Object, Rect Seen, Vector2 Point);

    // Where to press what is partly covered, by its own buttons for example: in the middle if possible.
    private static readonly Vector2[] _tries =
    [
        new(0.5f, 0.5f),
        new(0.25f, 0.5f),
        new(0.75f, 0.5f),
        new(0.5f, 0.25f),
        new(0.5f, 0.75f),
        new(0.1f, 0.2f),
        new(0.9f, 0.8f),
    ];

    /// <summary>In the order in which they stand in the screen's tree.</summary>
    public static List<Target> FindAll()
    {
        var found = new List<Target>();
        var world = CanvasWorld.Current;
        world.Sort();
        foreach (var canvas in world.Canvases)
            if (canvas is { World: false, IsOnItsOwn: true })
                Collect(canvas.CanvasRect, Clips.Above(canvas.Transform.Parent as CanvasRect), isFaded: false, found);
        return found;
    }

    /// <summary>The same object where it is now; null while it cannot be pressed.</summary>
    public static Target? Find(SceneObject? o) =>
        o != null && o.Active && o.Transform is CanvasRect rect && IsPressable(o) ? At(rect, Clips.Above(rect.Parent as CanvasRect)) : null;

    private static void Collect(CanvasRect rect, in QuadClip clip, bool isFaded, List<Target> found)
    {
        if (Clips.IsBeyond(clip, rect))
            return;
        // A popup can be the child of a group that is faded out behind it.
        if (rect.Fading is { Enabled: true } group)
            isFaded = group.Alpha == 0 || isFaded && !group.IgnoreParents;
        if (!isFaded && IsPressable(rect.SceneObject) && At(rect, clip) is { } target)
            found.Add(target);
        var inner = rect.Mask is { Enabled: true } mask ? Clips.Inside(clip, rect, mask) : clip;
        foreach (var child in rect.Children)
            if (
                child is CanvasRect { SceneObject: { ActiveSelf: true, IsDoomed: false } } below
                && below.Canvas is not { IsOnItsOwn: true }
            )
                Collect(below, inner, isFaded, found);
    }

    private static bool IsPressable(SceneObject o)
    {
        var answers = false;
        foreach (var component in o.Components)
            if (component is IPointerGround or Control { IsInteractable: false })
                return false;
            else
                answers |= component is IPointerClick or Control && component.IsAttached;
        return answers;
    }

    private static Target? At(CanvasRect rect, in QuadClip clip)
    {
        const float leastSeen = 4;
        var corners = rect.WorldCorners;
        Vector2 low = Vector2.Max(new(corners[0].X, corners[0].Y), Vector2.Max(clip.Center - clip.Half, Vector2.Zero)),
            high = Vector2.Min(new(corners[2].X, corners[2].Y), Vector2.Min(clip.Center + clip.Half, new(Screen.Width, Screen.Height))),
            size = high - low;
        if (size.X < leastSeen || size.Y < leastSeen)
            return null;
        foreach (var part in _tries)
            if (Presses(rect, low + size * part))
                return new Target(rect.SceneObject, new Rect(low.X, low.Y, size.X, size.Y), low + size * part);
        return null;
    }

    private static bool Presses(CanvasRect rect, Vector2 point)
    {
        for (Transform? place = Picking.At(CanvasWorld.Current, point); place != null; place = place.Parent)
            if (place == rect)
                return true;
            else if (place.SceneObject.Components.Exists(c => c is IPointerClick or Control && c.IsAttached))
                return false;
        return false;
    }

    /// <summary>Puts the pointer there, until the hand moves it again.</summary>
    public static void PointTo(Vector2 point) => InputState.Current.PointTo(point);

    /// <summary>Presses and releases the left button where the pointer is.</summary>
    public static void Click()
    {
        InputState.Current.Press(0);
        InputState.Current.Release(0);
    }
}
