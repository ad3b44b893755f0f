namespace Korvanth.Vashmere.UI;

/// <summary>
/// Makes the menu usable with the keyboard. Tab and the arrow keys select a control, Enter clicks it. The pointer moves along, so that
/// tooltips and buttons that appear under the mouse are shown, too.
/// </summary>
public sealed class KeyWalk : Component
{
    private enum Way
    {
        None,
        Next,
        Previous,
        Left,
        Right,
        Up,
        Down,
    }

    private static readonly PerApp<SceneObject?> _chosen = new();

    /// <summary>The frame around the selected control.</summary>
    [Field]
    private CanvasRect _rim = null!;

    /// <summary>
    /// The last position of the selected control in pixels. If the control disappears, the selection continues from there.
    /// </summary>
    private Rect _seen;

    /// <summary>The position to which the pointer was moved. If it differs, the player has used the mouse.</summary>
    private Vector2 _pointer;

    /// <summary>A key press that is repeated in the next frame, because a list had to be scrolled first.</summary>
    private Way _pending;

    /// <summary>The selected control, or null while the player uses the mouse.</summary>
    public static SceneObject? Chosen => Reach.Find(_chosen.Value)?.Object;

    private static TextField? Edited =>
        Focus.Selected != null && Focus.Selected.GetComponent<TextField>() is { IsEditing: true } edited ? edited : null;

    protected override void OnDisabled() => LetGo();

    protected override void OnFrame()
    {
        if (Input.PointerCaptured || _chosen.Value != null && Input.Pointer != _pointer)
            LetGo();
        if (Input.PointerCaptured)
            return;
        var way = _pending != Way.None ? _pending : ReadWay();
        _pending = Way.None;
        if (way != Way.None)
            Go(way);
        else if (Input.KeyUp(Key.Enter) || Input.KeyUp(Key.KeypadEnter))
            Press();
        ShowRim();
    }

    private void LetGo()
    {
        _chosen.Value = null;
        _pending = Way.None;
        _rim.SceneObject.SetActive(false);
    }

    private static Way ReadWay()
    {
        var edited = Edited;
        if (Input.EditKeyTyped(Key.Tab))
            return edited != null && InputFieldsTabSwitcher.InstanceOrNull.IfAlive()?.Knows(edited) == true ? Way.None
                : Input.KeyHeld(Key.LeftShift) || Input.KeyHeld(Key.RightShift) ? Way.Previous
                : Way.Next;
        return Input.EditKeyTyped(Key.Up) ? Way.Up
            : Input.EditKeyTyped(Key.Down) ? Way.Down
            // In a text field, these keys move the caret.
            : edited != null ? Way.None
            : Input.EditKeyTyped(Key.Left) ? Way.Left
            : Input.EditKeyTyped(Key.Right) ? Way.Right
            : Way.None;
    }

    private void Go(Way way)
    {
        // The player may have clicked a text field, and continues from there with the keys.
        var from = Reach.Find(_chosen.Value) ?? Reach.Find(Edited.IfAlive()?.SceneObject);
        if (from != null && way is Way.Left or Way.Right && TryMoveSlider(from.Object, way == Way.Left ? -1 : 1))
            return;
        var all = Reach.FindAll();
        if (from == null)
        {
            Choose(way is Way.Next or Way.Previous ? all.FirstOrDefault() : Closest(all, _seen.Center), way);
            return;
        }
        _seen = from.Seen;
        var isInOrder = way is Way.Next or Way.Previous;
        var area = from.Object.GetComponentInParents<ScrollArea>();
        if (area != null && way is not (Way.Left or Way.Right))
        {
            var inside = all.FindAll(target => target.Object.GetComponentInParents<ScrollArea>() == area);
            var near = isInOrder ? InOrder(inside, from, way, around: false) : Nearest(inside, from, way);
            var isRow = isInOrder && from.Object.GetComponentInParents<ScrollViewRow>() != null;
            if (near == null && !isRow && TryScroll(area, from, way is Way.Down or Way.Next))
            {
                _pending = way;
                return;
            }
            if (near != null)
            {
                Choose(near, way);
                return;
            }
        }
        Choose(isInOrder ? InOrder(all, from, way, around: true) : Nearest(all, from, way), way);
    }

    private static bool TryMoveSlider(SceneObject o, int steps)
    {
        const int stepsFromEndToEnd = 20;
        var slider = o.GetComponent<Slider>();
        if (slider == null)
            return false;
        var step = (slider.Max - slider.Min) / stepsFromEndToEnd;
        slider.Value += steps * (slider.Whole ? 1 : step);
        return true;
    }

    private static bool TryScroll(ScrollArea area, Reach.Target from, bool down)
    {
        var before = area.Offset;
        area.Offset += (down ? 1 : -1) * from.Seen.Height * 1.2f / ScaleOf(area);
        return MathF.Abs(area.Offset - before) > 0.5f;
    }

    /// <summary>
    /// Returns the next control in the tree. Tab skips the other rows of a list, which can be reached with the arrow keys.
    /// </summary>
    private static Reach.Target? InOrder(List<Reach.Target> all, Reach.Target from, Way way, bool around)
    {
        var step = way == Way.Next ? 1 : -1;
        var row = from.Object.GetComponentInParents<ScrollViewRow>();
        var at = all.FindIndex(target => target.Object == from.Object);
        for (var k = 1; k < all.Count; k++)
        {
            var index = at + k * step;
            if (!around && (index < 0 || index >= all.Count))
                return null;
            var target = all[(index + all.Count) % all.Count];
            var other = target.Object.GetComponentInParents<ScrollViewRow>();
            if (row == null || other == null || other == row || other.Transform.Parent != row.Transform.Parent)
                return target;
        }
        return null;
    }

    /// <summary>Returns the nearest control in a direction. It prefers controls that are straight ahead.</summary>
    private static Reach.Target? Nearest(List<Reach.Target> all, Reach.Target from, Way way)
    {
        const float aside = 3,
            veryFar = 1e5f;
        var forward = way switch
        {
            Way.Left => new Vector2(-1, 0),
            Way.Right => new Vector2(1, 0),
            Way.Up => new Vector2(0, 1),
            _ => new Vector2(0, -1),
        };
        var across = new Vector2(MathF.Abs(forward.Y), MathF.Abs(forward.X));
        Reach.Target? best = null;
        var least = float.MaxValue;
        foreach (var target in all)
        {
            var away = target.Seen.Center - from.Seen.Center;
            var ahead = Vector2.Dot(away, forward);
            if (target.Object == from.Object || ahead < 2)
                continue;
            var beside = MathF.Abs(Vector2.Dot(away, across));
            var gap = MathF.Max(0, beside - Vector2.Dot((target.Seen.Size + from.Seen.Size) / 2, across));
            var cost = ahead + beside * 0.1f + (gap > 0 ? veryFar + gap * aside : 0);
            if (cost < least)
                (best, least) = (target, cost);
        }
        return best;
    }

    private static Reach.Target? Closest(List<Reach.Target> all, Vector2 point) =>
        all.OrderBy(target => Vector2.DistanceSquared(target.Seen.Center, point)).FirstOrDefault();

    private void Choose(Reach.Target? chosen, Way way)
    {
        if (chosen == null)
            return;
        // Finish editing a text field, like a click elsewhere does.
        Focus.Select(null);
        _chosen.Value = chosen.Object;
        BringIntoView(chosen.Object);
        PointTo(chosen);
        // After Tab, start editing the next text field.
        var field = chosen.Object.GetComponent<TextField>();
        if (field != null && way is Way.Next or Way.Previous)
            field.BeginEdit();
    }

    private static void BringIntoView(SceneObject o)
    {
        var area = o.GetComponentInParents<ScrollArea>();
        if (area == null)
            return;
        Vector3[] window = area.CanvasRect.WorldCorners,
            corners = o.CanvasRect.WorldCorners;
        float below = window[0].Y - corners[0].Y,
            above = corners[2].Y - window[2].Y;
        if (above > 0)
            area.Offset -= above / ScaleOf(area);
        else if (below > 0)
            area.Offset += below / ScaleOf(area);
    }

    private static float ScaleOf(Component part) => CanvasLookup.FindParentCanvas(part.Transform)!.Scale;

    private void PointTo(Reach.Target target)
    {
        (_seen, _pointer) = (target.Seen, target.Point);
        Reach.PointTo(_pointer);
    }

    private static void Press()
    {
        var chosen = Chosen;
        if (chosen != null && chosen.GetComponent<Slider>() == null)
            Reach.Click();
        // Dialogs handle the Enter key themselves.
        if (chosen != null || Dialogs.AreOpen)
            return;
        var filled = Reach.FindAll().Find(target => target.Object.GetComponent<EnterButton>() != null);
        if (filled != null)
            filled.Object.GetRequireComponent<Button>().Click();
    }

    /// <summary>Moves the frame with the selected control, or hides it if the control cannot be clicked.</summary>
    private void ShowRim()
    {
        const float margin = 4;
        var target = Reach.Find(_chosen.Value);
        _rim.SceneObject.SetActive(target != null);
        if (target == null)
            return;
        if (target.Point != _pointer)
            PointTo(target);
        var scale = ScaleOf(_rim);
        _rim.AnchoredPosition = new Vector2(_seen.Left, _seen.Bottom) / scale - new Vector2(margin);
        _rim.SizeDelta = _seen.Size / scale + new Vector2(2 * margin);
    }
}
