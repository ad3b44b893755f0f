/*
 * Takes a snapshot of the canvas world and turns it into readable complaints. The constructor
 * sorts the world and walks the active canvases of the screen; Collect carries opacity and clip
 * down the tree, and Note files what can be seen into four lists. Judge then compares the entries
 * of these lists, so it needs the finished walk, and Find runs the two in that order. What was
 * noted earlier is taken to lie below what comes later.
 */
using Korvanth.Engine.Drawing;

namespace Korvanth.Tests;

/// <summary>
/// Finds what players would call broken on the screen: texts over each other, bars through texts, buttons that cover each other or lie
/// outside of the window, and lists that seem to end although there is more.
/// </summary>
internal sealed class ScreenFaults
{
    /// <summary>Smaller overlaps can't be seen.</summary>
    private const float Touch = 3;
    /// <summary>
    /// In units of the canvas, so comparisons with a Box multiply it by the scale of the world.
    /// </summary>
    private const float HighestBar = 15;
    private const float LargestGap = 90;

    private readonly record struct Box(Vector2 Low, Vector2 High)
    {
        public Vector2 Size => High - Low;

        public bool IsVisible => Size.X > 0 && Size.Y > 0;

        /// <summary>
        /// Boxes that don't meet give a negative size, which IsVisible rejects: 0 to 10 and 20 to
        /// 30 give 20 to 10, a width of -10.
        /// </summary>
        public Box In(Box other) => new(Vector2.Max(Low, other.Low), Vector2.Min(High, other.High));

        /// <summary>
        /// Transforms two opposite corners, which describes the rectangle as long as it is neither
        /// rotated nor mirrored.
        /// </summary>
        public static Box Of(CanvasRect rect, float left, float bottom, float right, float top)
        {
            var (a, b) = (
                Vector3.Transform(new(left, bottom, 0), rect.WorldMatrix),
                Vector3.Transform(new(right, top, 0), rect.WorldMatrix)
            );
            return new(new(a.X, a.Y), new(b.X, b.Y));
        }
    }

    /// <param name="Whole">Without the parts that a mask hides.</param>
    private sealed record Part(CanvasRect Rect, Box Whole, Box Seen);

    private readonly CanvasWorld _world = CanvasWorld.Current;
    private readonly Box _window = new(Vector2.Zero, new(Screen.Width, Screen.Height));
    private readonly List<Part> _texts = [];
    private readonly List<Part> _bars = [];
    private readonly List<Part> _controls = [];
    private readonly List<Part> _lists = [];

    private ScreenFaults()
    {
        // The order of the canvases decides what a popup removes, because Note drops whatever was
        // collected before it.
        _world.Sort();
        foreach (var canvas in _world.Canvases.ToArray())
            if (canvas is { World: false, IsOnItsOwn: true, SceneObject.Active: true })
            {
                // Collect stops at a nested canvas that is on its own. Such a canvas starts its
                // own walk here and has to fetch the opacity and clip of its ancestors.
                var above = canvas.Transform.Parent as CanvasRect;
                Collect(canvas.CanvasRect, CanvasGroup.Above(above).Color.A, Clips.Above(above));
            }
    }

    /// <summary>Looks at everything that is visible now.</summary>
    public static string[] Find() => [.. new ScreenFaults().Judge()];

    private void Collect(CanvasRect rect, float alpha, in QuadClip clip)
    {
        // Under an inherited 0.5, a group of 0.4 gives 0.2, or 0.4 if it ignores its parents.
        if (rect.Fading is { Enabled: true } group)
            alpha = (group.IgnoreParents ? 1 : alpha) * group.Alpha;
        // A faint rectangle isn't noted, but its children are still visited, since a group that
        // ignores its parents can make them visible again.
        if (alpha > 0.05f)
            Note(rect, new(clip.Center - clip.Half, clip.Center + clip.Half));
        // The mask limits the children; its own rectangle was noted with the outer clip.
        var inner = rect.Mask is { Enabled: true } mask ? Clips.Inside(clip, rect, mask) : clip;
        foreach (var child in rect.Children.ToArray())
            if (child is CanvasRect { SceneObject: { ActiveSelf: true, IsDoomed: false }, Canvas: not { IsOnItsOwn: true } } part)
                Collect(part, alpha, inner);
    }

    private void Note(CanvasRect rect, Box clip)
    {
        var area = rect.Rect;
        var whole = Box.Of(rect, area.Left, area.Bottom, area.Right, area.Top);
        var part = new Part(rect, whole, whole.In(clip));
        // Clearing comes before this rectangle is added, so the popup's own text and controls stay
        // in the lists.
        if (part.Seen.In(_window) == _window && rect.Graphics.Any(graphic => graphic is { TakesPointer: true, IsAttached: true }))
            // A popup covers everything below.
            foreach (var below in (List<Part>[])[_texts, _bars, _controls, _lists])
                below.Clear();
        // Letters can reach beyond their rectangle, so the text is checked before the return for
        // rectangles that can't be seen.
        if (rect.Label is { Enabled: true, Text.Length: > 0 } label && TextOf(rect, label) is var text && text.In(clip).IsVisible)
            _texts.Add(new(rect, text, text.In(clip)));
        if (!part.Seen.IsVisible)
            return;
        // A panel of 200 x 4 is a bar, one of 10 x 10 isn't.
        if (
            rect.Height < HighestBar
            && rect.Width > HighestBar
            && rect.Graphics.Any(graphic => graphic is Panel { IsAttached: true, Color.A: > 0.05f })
        )
            _bars.Add(part);
        if (rect.SceneObject.Components.Any(component => component is Control { IsAttached: true }))
            _controls.Add(part);
        if (rect.SceneObject.Components.Any(component => component is ScrollArea { IsAttached: true }))
            _lists.Add(part);
    }

    /// <summary>The place of the letters, without the empty rest of the label.</summary>
    private static Box TextOf(CanvasRect rect, Label label)
    {
        // The trim takes 30% of the font size off the top and the bottom: 6 units at size 20.
        var (layout, area, trim) = (label.Layout, rect.Rect, label.FontSize * 0.3f);
        var lines = Enumerable.Range(0, layout.Lines.Count).Where(i => layout.Lines[i].Width > 0).ToArray();
        // The default box has no size, so Note drops a text without visible lines.
        if (lines.Length == 0)
            return default;
        float left = area.Left + lines.Min(label.LineStart),
            right = area.Left + lines.Max(i => label.LineStart(i) + layout.Lines[i].Width),
            top = area.Top - label.TextTop;
        return Box.Of(rect, left, top - layout.Height + trim, right, top - trim);
    }

    private IEnumerable<string> Judge()
    {
        for (var i = 0; i < _texts.Count; i++)
            foreach (var other in _texts.Skip(i + 1).Concat(_bars))
                if (IsOver(_texts[i], other, other.Whole.Size.Y < HighestBar * _world.Scale ? 1 : Touch))
                    yield return $"{PathOf(other)} is over {PathOf(_texts[i])}";
        for (var i = 0; i < _controls.Count; i++)
        {
            // A later control that lies completely within an earlier one is accepted, like a small
            // button on a large one.
            foreach (var other in _controls.Skip(i + 1))
                if (IsOver(_controls[i], other, Touch) && _controls[i].Whole.In(other.Whole) != other.Whole)
                    yield return $"{PathOf(other)} is over {PathOf(_controls[i])}";
            // A control that a mask cuts is skipped, because a row scrolled out of its list is no
            // fault.
            if (_controls[i].Seen == _controls[i].Whole && !IsInside(_controls[i].Whole, _window))
                yield return $"{PathOf(_controls[i])} is outside";
        }
        foreach (var list in _lists)
            if (EndsEarly(list, list.Rect.SceneObject.GetComponent<ScrollArea>()!))
                yield return $"{PathOf(list)} ends early";
    }

    private bool IsOver(Part a, Part b, float least)
    {
        // Divided by the scale, so that the limits mean the same at each window size.
        var both = a.Seen.In(b.Seen).Size / _world.Scale;
        return both.X > Touch && both.Y > least && !IsAbove(a.Rect, b.Rect) && !IsAbove(b.Rect, a.Rect);
    }

    private bool EndsEarly(Part list, ScrollArea area)
    {
        // With a content of 500, an offset of 300 and a list 250 high, 200 are left: the end is
        // already in view.
        if (area.Content.Height - area.Offset < list.Rect.Height)
            return false;
        // Uses the seen part, so a text cut by the lower edge leaves no gap. Without texts the gap
        // is 0 and nothing is reported.
        var last = _texts
            .Where(text => IsAbove(area.Content, text.Rect))
            .Select(text => text.Seen.Low.Y)
            .DefaultIfEmpty(list.Seen.Low.Y)
            .Min();
        return last - list.Seen.Low.Y > LargestGap * _world.Scale;
    }

    private static bool IsInside(Box box, Box window) =>
        box.Low.X >= window.Low.X - 1
        && box.Low.Y >= window.Low.Y - 1
        && box.High.X <= window.High.X + 1
        && box.High.Y <= window.High.Y + 1;

    /// <summary>
    /// A rectangle counts as above itself, so a label and a bar on the same rectangle are no fault.
    /// </summary>
    private static bool IsAbove(Transform parent, Transform? child)
    {
        while (child != null && child != parent)
            child = child.Parent;
        return child != null;
    }

    private static string PathOf(Part part)
    {
        var path = part.Rect.Name;
        for (var at = part.Rect.Parent; at != null; at = at.Parent)
            path = $"{at.Name}/{path}";
        return path;
    }
}
