namespace Korvanth.Engine;

/// <summary>The virtual screen of this client. All lengths and pointer positions use its pixels.</summary>
public static class Screen
{
    private static readonly PerApp<State> _state = new(() => new State(App.CurrentOrNone?.Options));

    public static int Width => _state.Value.Width;
    public static int Height => _state.Value.Height;

    /// <summary>The size of the virtual screen relative to the window.</summary>
    public static float Scale
    {
        get => _state.Value.Scale;
        set
        {
            _state.Value.Scale = Math.Clamp(value, 0.25f, 1);
            _state.Value.Update();
        }
    }

    /// <summary>The refresh rate of the monitor.</summary>
    public static int RefreshRate => _state.Value.RefreshRate;

    /// <summary>F11 and Alt+Enter change it. The setting is saved.</summary>
    public static bool IsFullScreen
    {
        get => _state.Value.IsFullScreen;
        set => _state.Value.IsFullScreen = value;
    }

    /// <summary>Synchronises frames with the monitor.</summary>
    public static bool HasVerticalSync
    {
        get => _state.Value.HasVerticalSync;
        set => _state.Value.HasVerticalSync = value;
    }

    /// <summary>1 is normal. Higher values mostly brighten dark parts.</summary>
    public static float Brightness
    {
        get => _state.Value.Brightness;
        set => _state.Value.Brightness = Math.Clamp(value, 0.5f, 2);
    }

    /// <summary>The player waits in front of a loading screen, so all work that it does not need should wait. Can be read on any thread.</summary>
    public static bool IsLoading
    {
        get => _state.Value.IsLoading;
        internal set => _state.Value.IsLoading = value;
    }

    /// <summary>Raised after the size has changed.</summary>
    public static event Action? Resized
    {
        add => _state.Value.Resized += value;
        remove => _state.Value.Resized -= value;
    }

    /// <summary>The finished picture of this frame. Call it after waiting for the end of the frame.</summary>
    public static Texture Capture() => Drawing.DrawnWorld.Current.Capture();

    /// <summary>The size of the window has changed.</summary>
    internal static void Resize(int width, int height, int refreshRate = 60)
    {
        var state = _state.Value;
        // A virtual screen has no refresh rate of its own.
        (state.WindowWidth, state.WindowHeight, state.RefreshRate) = (width, height, refreshRate > 0 ? refreshRate : 60);
        state.Update();
    }

    private sealed class State(AppOptions? options)
    {
        public int WindowWidth = options?.Width ?? 1280,
            WindowHeight = options?.Height ?? 720,
            RefreshRate = 60;
        public float Scale = 1,
            Brightness = 1;
        public volatile bool IsLoading;
        public bool IsFullScreen,
            HasVerticalSync = true;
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
