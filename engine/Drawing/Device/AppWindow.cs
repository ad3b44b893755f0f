using System.Diagnostics;
using Raylib_cs;

namespace Korvanth.Engine.Drawing;

/// <summary>The window of a client: its size, focus and content.</summary>
internal sealed class AppWindow(App app, DrawnWorld world)
{
    private const string FullScreenKey = "FullScreen";

    private const int LeastWidth = 640,
        LeastHeight = 360;

    /// <summary>The time between two pictures of a loading screen. Without a graphics card, more of them would slow down the loading.</summary>
    private static readonly TimeSpan _loadingPause = TimeSpan.FromSeconds(0.1);

    private readonly FullScreen _fullScreen = new();
    private GraphicsDevice _device = null!;
    private FrameDrawer _drawer = null!;
    private QualityPicker _picker = null!;
    private bool _isMinimized,
        _hasFocus = true,
        _isInStep,
        _isDrawn;
    private long _drawnAt;

    public void Open()
    {
        _device = GraphicsDevice.OpenWindow(app.Options.Title, app.Options.Width, app.Options.Height);
        // Nothing can be drawn into a window that was pushed together.
        Raylib.SetWindowMinSize(LeastWidth, LeastHeight);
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

    /// <summary>On a large screen, the window takes two thirds of the height. On a small one, it leaves room for its title and the taskbar.</summary>
    private void FitScreen()
    {
        const int desktopHeight = 100;
        var monitor = Raylib.GetCurrentMonitor();
        int width = Raylib.GetMonitorWidth(monitor),
            height = Raylib.GetMonitorHeight(monitor);
        // A virtual screen may be made for the window. It has no desktop.
        if (height <= 0 || (width, height) == (app.Options.Width, app.Options.Height))
            return;
        var wanted = _device.IsSoftware ? app.Options.Height : Math.Max(app.Options.Height, height * 2 / 3);
        // A ninth of the height.
        var unit = Math.Min(width / 16, Math.Min(wanted, height - desktopHeight) / 9);
        var place = Raylib.GetMonitorPosition(monitor);
        Raylib.SetWindowSize(16 * unit, 9 * unit);
        Raylib.SetWindowPosition((int)place.X + (width - 16 * unit) / 2, (int)place.Y + (height - 9 * unit) / 2);
    }

    public static void Hide()
    {
        // A full screen cannot be hidden.
        if (Raylib.IsWindowFullscreen())
            Raylib.ToggleFullscreen();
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
        if (_hasFocus)
            Sounds.AudioWorld.FindCard();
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
        if (Screen.IsFullScreen == FullScreen.IsOn)
            return;
        _fullScreen.Toggle();
        Screen.IsFullScreen = FullScreen.IsOn;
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
        _isDrawn = false;
        if (_isMinimized)
            return;
        _device.Serve();
        Screen.IsLoading = world.Canvases?.IsLoading == true;
        if (Screen.IsLoading)
        {
            _picker.StartAgain();
            if (Stopwatch.GetElapsedTime(_drawnAt) < _loadingPause)
                return;
        }
        _isDrawn = true;
        _drawnAt = Stopwatch.GetTimestamp();
        _drawer.DrawFrame();
        _drawer.Show(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    private void Show()
    {
        if (!_isDrawn)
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
