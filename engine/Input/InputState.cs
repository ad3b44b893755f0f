using System.Runtime.InteropServices;

namespace Korvanth.Engine;

/// <summary>
/// The input of a client. A window or a test reports changes between frames, which take effect at the beginning of the next frame.
/// </summary>
internal sealed class InputState
{
    private static readonly PerApp<InputState> _current = new(() => new InputState());

    public static InputState Current => _current.Value;

    public struct KeyState
    {
        public bool IsHeld,
            WentDown,
            WentUp,
            Repeats,
            IsUsed;

        /// <summary>The key was pressed while a text was edited, and belongs to that text until it is released.</summary>
        public bool IsOwned;

        /// <summary>The key was pressed twice within a frame. The next frame gets the second press and all that followed.</summary>
        public bool HasMore;

        public readonly bool IsFree => !IsOwned && !IsUsed && !Focus.IsEditing;
    }

    private readonly record struct Change(Key Key, int Button, bool Down, bool Repeat);

    public readonly KeyState[] Keys = new KeyState[512];
    public readonly KeyState[] Buttons = new KeyState[5];

    /// <summary>The characters typed in this frame.</summary>
    public readonly List<char> Typed = [];
    public readonly List<Touch> Touches = [];

    private readonly List<Change> _changes = [];
    private readonly List<char> _typing = [];
    private Vector2 _pointerNext = new(-1),
        _movedNext;
    private float _wheelNext;

    public Vector2 Pointer { get; private set; } = new(-1);
    public Vector2 PointerMoved { get; private set; }
    public float Wheel { get; private set; }
    public bool IsPointerCaptured { get; set; }

    public void Press(Key key) => _changes.Add(new(key, -1, true, false));

    public void Release(Key key) => _changes.Add(new(key, -1, false, false));

    /// <summary>A held key repeats its character.</summary>
    public void Repeat(Key key) => _changes.Add(new(key, -1, true, true));

    public void Press(int button) => _changes.Add(new(Key.None, button, true, false));

    public void Release(int button) => _changes.Add(new(Key.None, button, false, false));

    public void PointTo(Vector2 position)
    {
        _movedNext += position - _pointerNext;
        _pointerNext = position;
    }

    /// <summary>The mouse has moved while its pointer is locked.</summary>
    public void Move(Vector2 by) => _movedNext += by;

    public void Scroll(float notches) => _wheelNext += notches;

    public void Type(ReadOnlySpan<char> text) => _typing.AddRange(text);

    /// <summary>A touch has begun or moved.</summary>
    public void Touch(int finger, Vector2 position)
    {
        int at = Touches.FindIndex(t => t.Finger == finger);
        if (at < 0)
            Touches.Add(new(finger, position, TouchPhase.Began));
        else
            Touches[at] = Touches[at] with { Position = position, Phase = TouchPhase.Moved };
    }

    public void Lift(int finger)
    {
        int at = Touches.FindIndex(t => t.Finger == finger);
        if (at >= 0)
            Touches[at] = Touches[at] with { Phase = TouchPhase.Ended };
    }

    public static void Begin(App app)
    {
        var state = Current;
        if (!app.Options.Headless)
            app.On(Stage.ClockAndInput, new WindowInput(state).Read);
        app.On(Stage.ClockAndInput, state.TakeFrame);
        app.On(Stage.Close, state.EndTouches);
    }

    private void TakeFrame()
    {
        Clear(Keys);
        Clear(Buttons);
        var left = 0;
        foreach (var change in CollectionsMarshal.AsSpan(_changes))
        {
            ref var key = ref change.Button >= 0 ? ref Buttons[change.Button] : ref Keys[(int)change.Key];
            key.HasMore |= change is { Down: true, Repeat: false } && key.WentDown && !key.IsHeld;
            if (key.HasMore)
                _changes[left++] = change;
            else
                Apply(ref key, change);
        }
        _changes.RemoveRange(left, _changes.Count - left);
        Typed.Clear();
        Typed.AddRange(CollectionsMarshal.AsSpan(_typing));
        _typing.Clear();
        (Pointer, PointerMoved, Wheel) = (_pointerNext, _movedNext, _wheelNext);
        (_movedNext, _wheelNext) = (default, 0);
    }

    private static void Clear(KeyState[] states)
    {
        foreach (ref var key in states.AsSpan())
        {
            if (!key.IsHeld)
                key.IsOwned = false;
            key.WentDown = key.WentUp = key.Repeats = key.IsUsed = key.HasMore = false;
        }
    }

    private static void Apply(ref KeyState key, Change change)
    {
        if (change.Repeat)
            key.Repeats = true;
        else if (change.Down && !key.IsHeld)
        {
            (key.IsHeld, key.WentDown) = (true, true);
            key.IsOwned = change.Button < 0 && Focus.IsEditing;
        }
        else if (!change.Down && key.IsHeld)
            (key.IsHeld, key.WentUp) = (false, true);
    }

    private void EndTouches()
    {
        for (int i = Touches.Count - 1; i >= 0; i--)
            if (Touches[i].Phase == TouchPhase.Ended)
                Touches.RemoveAt(i);
            else
                Touches[i] = Touches[i] with { Phase = TouchPhase.Stationary };
    }

    /// <summary>The window has lost the focus, so all keys count as released.</summary>
    public void ReleaseAll()
    {
        for (int i = 0; i < Keys.Length; i++)
            if (Keys[i].IsHeld)
                Release((Key)i);
        for (int i = 0; i < Buttons.Length; i++)
            if (Buttons[i].IsHeld)
                Release(i);
    }
}
