namespace Korvanth.Engine;

/// <summary>
/// Keyboard, mouse and touch input. All values are constant during a frame. Positions are virtual pixels from the lower left corner.
/// </summary>
public static class Input
{
    private const float PerPixel = 0.022f;

    internal static InputState State => InputState.Current;

    /// <summary>The key was pressed in this frame. While a text is edited, no key counts as pressed.</summary>
    public static bool KeyDown(Key key) => State.Keys[(int)key].IsFree && State.Keys[(int)key].WentDown;

    public static bool KeyUp(Key key) => State.Keys[(int)key].IsFree && State.Keys[(int)key].WentUp;

    public static bool KeyHeld(Key key) => State.Keys[(int)key].IsFree && State.Keys[(int)key].IsHeld;

    /// <summary>The key was pressed in this frame, even if a text is edited. For Tab and Enter in forms.</summary>
    public static bool EditKeyDown(Key key) => State.Keys[(int)key] is { WentDown: true, IsUsed: false };

    /// <summary>As <see cref="EditKeyDown"/>, and again and again while the key is held.</summary>
    public static bool EditKeyTyped(Key key) => State.Keys[(int)key] is { IsUsed: false } state && (state.WentDown || state.Repeats);

    /// <summary>Hides a key from everyone else for this frame: one Escape, one step back.</summary>
    public static void Use(Key key) => State.Keys[(int)key].IsUsed = true;

    /// <summary>The letter that is printed on the key, which differs between countries.</summary>
    public static string NameOf(Key key) => App.Current.Options.Headless ? key.ToString() : KeyboardLayout.NameOf(key);

    /// <param name="button">0 for left, 1 for right, 2 for middle.</param>
    public static bool MouseDown(int button) => State.Buttons[button].WentDown;

    public static bool MouseUp(int button) => State.Buttons[button].WentUp;

    public static bool MouseHeld(int button) => State.Buttons[button].IsHeld;

    public static Vector2 Pointer => State.Pointer;

    /// <summary>Notches of the wheel in this frame. Positive away from the user.</summary>
    public static float Wheel => State.Wheel;

    /// <summary>
    /// "Horizontal" and "Vertical" are -1 to 1 for WASD and the arrow keys. "Mouse X" and "Mouse Y" are the movement in this frame, 0.022
    /// for each pixel, positive upwards.
    /// </summary>
    public static float Axis(string name) =>
        name switch
        {
            "Horizontal" => Pull(Key.D, Key.Right) - Pull(Key.A, Key.Left),
            "Vertical" => Pull(Key.W, Key.Up) - Pull(Key.S, Key.Down),
            "Mouse X" => State.PointerMoved.X * PerPixel,
            "Mouse Y" => State.PointerMoved.Y * PerPixel,
            _ => throw new ArgumentException($"There is no axis \"{name}\"; expected Horizontal, Vertical, Mouse X or Mouse Y"),
        };

    private static int Pull(Key key, Key other) => KeyHeld(key) || KeyHeld(other) ? 1 : 0;

    /// <summary>Touches on a touch screen. Empty on a desktop computer.</summary>
    public static IReadOnlyList<Touch> Touches => State.Touches;

    /// <summary>
    /// Hides the pointer and locks its position. Canvases then receive no events. A window without the focus releases the pointer for that
    /// time.
    /// </summary>
    public static bool PointerCaptured
    {
        get => State.IsPointerCaptured;
        set => State.IsPointerCaptured = value;
    }
}
