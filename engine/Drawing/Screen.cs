namespace Korvanth.Engine;

/// <summary>The virtual screen that this client draws on. Lengths and pointer positions everywhere are in its pixels.</summary>
public static class Screen
{
    private static readonly PerApp<State> _state = new(() => new State(App.CurrentOrNone?.Options));

    public static int Width => _state.Value.Width;
    public static int Height => _state.Value.Height;

    /// <summary>Shrinks the virtual screen: the game is drawn at the window's size times this, and stretched.</summary>
    public static float Scale
    {
        get => _state.Value.Scale;
        set
        {
            _state.Value.Scale = Math.Clamp(value, 0.25f, 1);
            _state.Value.Update();
        }
    }

    /// <summary>Pictures a second that the monitor shows.</summary>
    public static int RefreshRate => _state.Value.RefreshRate;

    /// <summary>Raised after the size has changed.</summary>
    public static event Action? Resized
    {
        add => _state.Value.Resized += value;
        remove => _state.Value.Resized -= value;
    }

    /// <summary>The finished picture of this frame; to be asked for while a routine waits for the frame's end.</summary>
    public static Texture Capture() => Drawing.DrawnWorld.Current.Capture();

    /// <summary>The window has another size.</summary>
    internal static void Resize(int width, int height, int refreshRate = 60)
    {
        var state = _state.Value;
        (state.WindowWidth, state.WindowHeight, state.RefreshRate) = (width, height, refreshRate);
        state.Update();
    }

    private sealed class State(AppOptions? options)
    {
        public int WindowWidth = options?.Width ?? 1280,
            WindowHeight = options?.Height ?? 720,
            RefreshRate = 60;
        public float Scale = 1;
        public int Width = options?.Width ?? 1280,
            Height = options?.Height ?? 720;
        public event Action? Resized;

        public void Update()
        {
            var size = (Math.Max(1, (int)MathF.Round(WindowWidth * Scale)), Math.Max(1, (int)MathF.Round(WindowHeight * Scale)));
            if (size == (Width, Height))
                return;
            (Width, Height) = size;
            Resized?.Invoke();
        }
    }
}
