namespace Korvanth.Engine;

/// <summary>Keyboard, mouse and fingers. All values stand still for the whole frame. Positions are virtual pixels from the lower left corner.</summary>
public static class Input
{
    private const float PerPixel = 0.022f;

    internal static InputState State => InputState.Current;

    /// <summary>Pressed in this frame. While a text is edited all keys read as up.</summary>
    public static bool KeyDown(Key key) => State.Keys[(int)key].IsFree && State.Keys[(int)key].WentDown;

    public static bool KeyUp(Key key) => State.Keys[(int)key].IsFree && State.Keys[(int)key].WentUp;

    public static bool KeyHeld(Key key) => State.Keys[(int)key].IsFree && State.Keys[(int)key].IsHeld;

    /// <summary>Pressed in this frame, even while a text is edited: for Tab and Enter in forms.</summary>
    public static bool EditKeyDown(Key key) => State.Keys[(int)key] is { WentDown: true, IsUsed: false };

    /// <summary>As <see cref="EditKeyDown"/>, and again and again while the key is held.</summary>
    public static bool EditKeyTyped(Key key) => State.Keys[(int)key] is { IsUsed: false } state && (state.WentDown || state.Repeats);

    /// <summary>Hides a key from everyone else for this frame: one Escape, one step back.</summary>
    public static void Use(Key key) => State.Keys[(int)key].IsUsed = true;

    /// <param name="button">0 left, 1 right, 2 middle.</param>
    public static bool MouseDown(int button) => State.Buttons[button].WentDown;

    public static bool MouseUp(int button) => State.Buttons[button].WentUp;

    public static bool MouseHeld(int button) => State.Buttons[button].IsHeld;

    public static Vector2 Pointer => State.Pointer;

    /// <summary>Notches of the wheel in this frame, away from the hand is positive.</summary>
    public static float Wheel => State.Wheel;

    /// <summary>"Horizontal" and "Vertical" are -1 to 1 from WASD and the arrows; "Mouse X" and "Mouse Y" this frame's movement, 0.022 a pixel, up positive.</summary>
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

    /// <summary>Fingers on a touch screen; empty on a desktop.</summary>
    public static IReadOnlyList<Touch> Touches => State.Touches;

    /// <summary>Hides the pointer and holds it where it is; canvases get no events. A window without the focus lets go of it until it has it again.</summary>
    public static bool PointerCaptured
    {
        get => State.IsPointerCaptured;
        set => State.IsPointerCaptured = value;
    }
}
