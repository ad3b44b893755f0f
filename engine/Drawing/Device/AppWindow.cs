using Raylib_cs;

namespace Korvanth.Engine.Drawing;

/// <summary>The window of a client: its size, focus and content.</summary>
internal sealed class AppWindow(App app, DrawnWorld world)
{
    private const string FullScreenKey = "FullScreen";

    private GraphicsDevice _device = null!;
    private FrameDrawer _drawer = null!;
    private QualityPicker _picker = null!;
    private bool _isMinimized,
        _hasFocus = true,
        _isInStep;

    public void Open()
    {
        _device = GraphicsDevice.OpenWindow(app.Options.Title, app.Options.Width, app.Options.Height);
        FitScreen();
        _drawer = world.DrawAlways(_device);
        _picker = new(hasCard: !_device.IsSoftware);
        // Without a graphics card, a small window is faster.
        Screen.IsFullScreen = LocalStore.GetInt(FullScreenKey, _device.IsSoftware ? 0 : 1) != 0;
        Obey();
        Measure();
        StickyKeys.Allow(false);
        app.On(Stage.ClockAndInput, Poll);
        app.On(Stage.Drawing, Draw);
        app.On(Stage.Close, Show);
    }

    /// <summary>On a small screen, buttons at the edge of the window would be out of reach.</summary>
    private static void FitScreen()
    {
        var monitor = Raylib.GetCurrentMonitor();
        int width = Raylib.GetMonitorWidth(monitor),
            height = Raylib.GetMonitorHeight(monitor);
        if (width <= 0 || height <= 0 || (Raylib.GetScreenWidth() <= width && Raylib.GetScreenHeight() <= height))
            return;
        Raylib.SetWindowSize(Math.Min(Raylib.GetScreenWidth(), width), Math.Min(Raylib.GetScreenHeight(), height));
        Raylib.SetWindowPosition(0, 0);
    }

    public static void Hide()
    {
        Raylib.SetWindowState(ConfigFlags.HiddenWindow);
        Raylib.PollInputEvents();
    }

    private void Poll()
    {
        _picker.FrameBegins();
        Raylib.PollInputEvents();
        if (Raylib.WindowShouldClose())
            app.Quit();
        Obey();
        Measure();
        if (Raylib.IsWindowMinimized() != _isMinimized)
            TellPaused(_isMinimized = !_isMinimized);
        if (Raylib.IsWindowFocused() == _hasFocus)
            return;
        _hasFocus = !_hasFocus;
        StickyKeys.Allow(!_hasFocus);
        TellFocus(_hasFocus);
    }

    /// <summary>Applies the settings of <see cref="Screen"/> to the window.</summary>
    private void Obey()
    {
        if (Screen.HasVerticalSync != _isInStep)
        {
            _isInStep = Screen.HasVerticalSync;
            if (_isInStep)
                Raylib.SetWindowState(ConfigFlags.VSyncHint);
            else
                Raylib.ClearWindowState(ConfigFlags.VSyncHint);
        }
        if (Screen.IsFullScreen == Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode))
            return;
        Raylib.ToggleBorderlessWindowed();
        // A topmost window would cover other programs after Alt+Tab.
        Raylib.ClearWindowState(ConfigFlags.TopmostWindow);
        Screen.IsFullScreen = Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);
        LocalStore.SetInt(FullScreenKey, Screen.IsFullScreen ? 1 : 0);
    }

    private static void Measure()
    {
        if (Raylib.IsWindowMinimized())
            return;
        Screen.Resize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight(), Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor()));
    }

    private void Draw()
    {
        if (_isMinimized)
            return;
        _device.Serve();
        _drawer.DrawFrame();
        _drawer.Show(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    private void Show()
    {
        if (_isMinimized)
            return;
        Raylib.SwapScreenBuffer();
        _picker.FrameShown();
    }

    /// <summary>The window was minimised or restored.</summary>
    public static void TellPaused(bool paused) => Tell(c => c.OnPaused(paused));

    public static void TellFocus(bool focused) => Tell(c => c.OnFocusChanged(focused));

    private static void Tell(Action<Component> what)
    {
        foreach (var component in World.Current.AllComponents())
            if (component.IsCreated && component.IsAlive())
                Guard.Try(component, what);
    }
}
