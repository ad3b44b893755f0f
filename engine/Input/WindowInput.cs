using Raylib_cs;

namespace Korvanth.Engine;

/// <summary>Passes the keyboard and mouse input of a window to its client.</summary>
internal sealed class WindowInput(InputState state)
{
    /// <summary>Taking hold of the pointer moves it, and some systems tell so late. Nobody shall look around because of that.</summary>
    private const int SettlingFrames = 3;

    private static readonly Key[] _keys = [.. Enum.GetValues<Key>().Where(k => k != Key.None)];

    private readonly QuickClicks _quickClicks = new();
    private bool _hasFocus = true,
        _isHeld;
    private Vector2 _pointer = new(float.NaN);
    private int _settling;

    public void Read()
    {
        bool hasFocus = Raylib.IsWindowFocused();
        if (_hasFocus && !hasFocus)
            state.ReleaseAll();
        _hasFocus = hasFocus;
        ReadKeys();
        ReadMouse();
    }

    private void ReadKeys()
    {
        // The queue also contains keys that were released before this frame.
        for (int key = Raylib.GetKeyPressed(); key != 0; key = Raylib.GetKeyPressed())
            if ((Key)key == Key.F11 || (Key)key == Key.Enter && IsAltHeld)
                Screen.IsFullScreen = !Screen.IsFullScreen;
            else if (key < state.Keys.Length)
            {
                state.Press((Key)key);
                if (!Raylib.IsKeyDown((KeyboardKey)key))
                    state.Release((Key)key);
            }
        foreach (var key in _keys)
            if (Raylib.IsKeyReleased((KeyboardKey)key))
                state.Release(key);
            else if (Raylib.IsKeyPressedRepeat((KeyboardKey)key))
                state.Repeat(key);
        Span<char> sign = stackalloc char[2];
        for (int code = Raylib.GetCharPressed(); code != 0; code = Raylib.GetCharPressed())
            if (System.Text.Rune.TryCreate(code, out var rune))
                state.Type(sign[..rune.EncodeToUtf16(sign)]);
    }

    private static bool IsAltHeld => Raylib.IsKeyDown(KeyboardKey.LeftAlt) || Raylib.IsKeyDown(KeyboardKey.RightAlt);

    private void ReadMouse()
    {
        var wheel = Raylib.GetMouseWheelMove();
        bool isUsed = wheel != 0;
        for (int i = 0; i < 3; i++)
        {
            bool isPressed = Raylib.IsMouseButtonPressed((MouseButton)i);
            if (isPressed)
                state.Press(i);
            if (Raylib.IsMouseButtonReleased((MouseButton)i))
                state.Release(i);
            int missed = _quickClicks.CountMissed(i, isPressed);
            isUsed |= isPressed || missed > 0;
            for (; missed > 0; missed--)
            {
                state.Press(i);
                state.Release(i);
            }
        }
        state.Scroll(wheel);
        var scale = new Vector2(Screen.Width, Screen.Height) / new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        bool isHeld = state.IsPointerCaptured && _hasFocus;
        if (isHeld != _isHeld)
        {
            _isHeld = isHeld;
            if (isHeld)
                Raylib.DisableCursor();
            else
                Raylib.EnableCursor();
            _settling = SettlingFrames;
        }
        // The hand's way counts, whatever the picture's size.
        if (_settling > 0)
            _settling--;
        else if (isHeld)
            state.Move(Raylib.GetMouseDelta() * new Vector2(1, -1));
        else
        {
            var at = Raylib.GetMousePosition() * scale;
            // Keys move the pointer too. It stays where they have put it until the player uses the mouse.
            if (at != _pointer || isUsed)
                state.PointTo(new(at.X, Screen.Height - at.Y));
            _pointer = at;
        }
    }
}
