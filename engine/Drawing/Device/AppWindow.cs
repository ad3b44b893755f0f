using Raylib_cs;

namespace Korvanth.Engine.Drawing;

/// <summary>The window of a client that somebody plays: its size, its focus, and the picture in it.</summary>
internal sealed class AppWindow(App app, DrawnWorld world)
{
    private GraphicsDevice _device = null!;
    private FrameDrawer _drawer = null!;
    private QualityPicker _picker = null!;
    private bool _isMinimized,
        _hasFocus = true;

    public void Open()
    {
        _device = GraphicsDevice.OpenWindow(app.Options.Title, app.Options.Width, app.Options.Height);
        _drawer = world.DrawAlways(_device);
        _picker = new(_device);
        Measure();
        app.On(Stage.ClockAndInput, Poll);
        app.On(Stage.Drawing, Draw);
        app.On(Stage.Close, Show);
    }

    private void Poll()
    {
        Raylib.PollInputEvents();
        if (Raylib.WindowShouldClose())
            app.Quit();
        Measure();
        if (Raylib.IsWindowMinimized() != _isMinimized)
            TellPaused(_isMinimized = !_isMinimized);
        if (Raylib.IsWindowFocused() != _hasFocus)
            TellFocus(_hasFocus = !_hasFocus);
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

    /// <summary>The window was minimised or is back.</summary>
    public static void TellPaused(bool paused) => Tell(c => c.OnPaused(paused));

    public static void TellFocus(bool focused) => Tell(c => c.OnFocusChanged(focused));

    private static void Tell(Action<Component> what)
    {
        foreach (var component in World.Current.AllComponents())
            if (component.IsCreated && component.IsAlive())
                Guard.Try(component, what);
    }
}
