using System.Runtime.InteropServices;
using Raylib_cs;

namespace Korvanth.Engine.Drawing;

/// <summary>Lets the window fill its screen, above taskbars and docks, in the resolution that the screen has.</summary>
internal sealed partial class FullScreen
{
    private const string ObjectiveC = "/usr/lib/libobjc.dylib";

    private const nint HiddenDock = 2,
        HiddenMenuBar = 8;

    private (int Width, int Height) _window;

    public static bool IsOn => Raylib.IsWindowFullscreen() || Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);

    public void Toggle()
    {
        if (OperatingSystem.IsLinux())
        {
            ToggleOnLinux();
            return;
        }
        Raylib.ToggleBorderlessWindowed();
        // A topmost window would cover other programs after Alt+Tab.
        Raylib.ClearWindowState(ConfigFlags.TopmostWindow);
        if (OperatingSystem.IsMacOS())
            Guard.Try(() => HideDesktop(IsOn));
    }

    // Taskbars lie above a window that only has no border.
    private void ToggleOnLinux()
    {
        if (IsOn)
        {
            Raylib.ToggleFullscreen();
            Raylib.SetWindowSize(_window.Width, _window.Height);
            return;
        }
        _window = (Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        // The screen would change its resolution to that of the window.
        var monitor = Raylib.GetCurrentMonitor();
        Raylib.SetWindowSize(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
        Raylib.ToggleFullscreen();
    }

    /// <summary>The menu bar and the Dock come back by themselves while another program is in front.</summary>
    private static void HideDesktop(bool isHidden) =>
        Send(
            Send(GetClass("NSApplication"), GetSelector("sharedApplication")),
            GetSelector("setPresentationOptions:"),
            isHidden ? HiddenDock | HiddenMenuBar : 0
        );

    [LibraryImport(ObjectiveC, EntryPoint = "objc_getClass", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint GetClass(string name);

    [LibraryImport(ObjectiveC, EntryPoint = "sel_registerName", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint GetSelector(string name);

    [LibraryImport(ObjectiveC, EntryPoint = "objc_msgSend")]
    private static partial nint Send(nint receiver, nint selector);

    [LibraryImport(ObjectiveC, EntryPoint = "objc_msgSend")]
    private static partial void Send(nint receiver, nint selector, nint value);
}
