namespace Korvanth.Engine;

/// <summary>Converts mouse input to events of canvases.</summary>
internal sealed class Pointing(CanvasWorld world)
{
    /// <summary>The distance at which a press becomes a drag, in virtual pixels on a screen of 1080 pixels height.</summary>
    private const float DragDistance = 10;

    /// <summary>The longest time between the two clicks of a double click, in seconds.</summary>
    private const float DoubleClickTime = 0.3f;

    private readonly InputState _input = InputState.Current;
    private List<SceneObject> _over = [],
        _overBefore = [];
    private Vector2 _pressedAt;
    private SceneObject? _pressed,
        _clicked,
        _dragged;
    private CanvasRect? _hit;
    private Click? _lastClick;
    private bool _isDown,
        _isDragging;

    public void Run()
    {
        var e = new PointerEvent(_input.Pointer, _input.PointerMoved, _input.Wheel);
        // A client without a window has no pointer until something moves it.
        var hit = _input.IsPointerCaptured || e.Position.X < 0 ? null : Picking.At(world, e.Position);
        Hover(hit);
        ref readonly var button = ref _input.Buttons[0];
        // A click can begin and end within one frame.
        if (_isDown && (button.WentUp || !button.IsHeld))
            Release(hit, e);
        if (button.WentDown && !_input.IsPointerCaptured)
            Press(hit, e);
        if (_isDown && !button.IsHeld)
            Release(hit, e);
        if (_isDown)
            Drag(e);
        if (e.Scroll != 0 && Handler<IScroll>(hit) is { } scrolled)
            Tell<IScroll>(scrolled, e, static (h, e) => h.OnScroll(e));
    }

    private void Hover(CanvasRect? hit)
    {
        (_over, _overBefore) = (_overBefore, _over);
        _over.Clear();
        for (Transform? place = hit; place != null; place = place.Parent)
            _over.Add(place.SceneObject);
        foreach (var o in _overBefore)
            if (o != null && !_over.Contains(o))
                TellHover(o, false);
        foreach (var o in _over)
            if (!_overBefore.Contains(o))
                TellHover(o, true);
    }

    private static void TellHover(SceneObject o, bool over)
    {
        for (int i = 0; i < o.Components.Count; i++)
            if (o.Components[i] is IHover handler)
                Guard.Try(handler, over ? static h => h.OnHover(true) : static h => h.OnHover(false));
    }

    private void Press(CanvasRect? hit, PointerEvent e)
    {
        _isDown = true;
        (_hit, _pressedAt) = (hit, e.Position);
        _clicked = Handler<IPointerClick>(hit);
        if (_clicked != null && IsStray(_clicked, e.Position))
            _clicked = null;
        if (_clicked != null)
            foreach (var control in _clicked.GetComponents<Control>())
                control.BeforePress();
        // Changes the selection first, so that the editing of a text ends before other handlers run.
        Focus.Select(Handler<ISelect>(hit));
        _pressed = Handler<IPointerDown>(hit);
        if (_pressed != null)
            Tell<IPointerDown>(_pressed, e, static (h, e) => h.OnPointerDown(e));
    }

    private void Drag(PointerEvent e)
    {
        if (!_isDragging)
        {
            if (Vector2.Distance(e.Position, _pressedAt) < DragDistance * world.Scale)
                return;
            _isDragging = true;
            _dragged = Handler<IDrag>(_hit);
            if (_dragged == null)
                return;
            // A dragged object is not clicked.
            if (_dragged != _clicked)
                _clicked = null;
            Tell<IDragStart>(_dragged, e, static (h, e) => h.OnDragStart(e));
        }
        if (_dragged != null && e.Delta != Vector2.Zero)
            Tell<IDrag>(_dragged, e, static (h, e) => h.OnDrag(e));
    }

    private void Release(CanvasRect? hit, PointerEvent e)
    {
        var (pressed, clicked, dragged) = (_pressed, _clicked, _dragged);
        (_isDown, _isDragging, _hit, _pressed, _clicked, _dragged) = (false, false, null, null, null, null);
        if (pressed != null)
            Tell<IPointerUp>(pressed, e, static (h, e) => h.OnPointerUp(e));
        if (dragged != null)
            Tell<IDragEnd>(dragged, e, static (h, e) => h.OnDragEnd(e));
        if (clicked == null || Handler<IPointerClick>(hit) != clicked)
            return;
        _lastClick = new(clicked, WordsOn(clicked), IsInSeries(clicked), e.Position, Time.UnscaledNow);
        Tell<IPointerClick>(clicked, e, static (h, e) => h.OnPointerClick(e));
    }

    /// <summary>
    /// Whether this is the second click of a double click, and the first one has changed the meaning of what is under the pointer. The player has
    /// not had the time to see that, so they do not mean it.
    /// </summary>
    private bool IsStray(SceneObject clicked, Vector2 position)
    {
        if (
            _lastClick is not { } last
            || Time.UnscaledNow - last.Time >= DoubleClickTime
            || Vector2.Distance(position, last.Position) >= DragDistance * world.Scale
        )
            return false;
        var isSame = last.Clicked == clicked && last.Words == WordsOn(clicked);
        return !isSame && !(last.IsInSeries && IsInSeries(clicked));
    }

    /// <summary>Only the letters, because a number may count the clicks or be a clock.</summary>
    private static string WordsOn(SceneObject clicked) =>
        string.Concat(clicked.GetComponentsInChildren<Label>().SelectMany(label => label.Text).Where(char.IsLetter));

    private static bool IsInSeries(SceneObject clicked) => clicked.GetComponent<Button>() is { IsInSeries: true };

    /// <param name="Words">The texts on the object when it was clicked.</param>
    private sealed record Click(SceneObject Clicked, string Words, bool IsInSeries, Vector2 Position, float Time);

    /// <summary>The first object from here upwards that handles this kind of event.</summary>
    private static SceneObject? Handler<T>(Transform? place)
    {
        for (; place != null; place = place.Parent)
            foreach (var component in place.SceneObject.Components)
                if (component is T && component.IsAttached)
                    return place.SceneObject;
        return null;
    }

    private static void Tell<T>(SceneObject o, PointerEvent e, Action<T, PointerEvent> call)
        where T : class
    {
        for (int i = 0; i < o.Components.Count; i++)
            if (o.Components[i] is T handler && o.Components[i].IsAttached)
                try
                {
                    call(handler, e);
                }
                catch (Exception failure)
                {
                    EngineLog.Exception(failure, handler);
                }
    }
}
