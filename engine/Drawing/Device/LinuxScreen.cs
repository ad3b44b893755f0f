using System.Runtime.InteropServices;

namespace Korvanth.Engine.Drawing;

/// <summary>Checks on Linux whether a window can open, because the library that opens it would crash otherwise.</summary>
internal static unsafe class LinuxScreen
{
    /// <summary>Returns null if nothing is missing.</summary>
    public static string? FindProblem()
    {
        if (!OperatingSystem.IsLinux())
            return null;
        if (string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")))
            return "There is no screen here: DISPLAY is empty. Start the game from a desktop.";
        foreach (var (library, package) in ((string, string)[])[("libX11.so.6", "libx11-6"), ("libGL.so.1", "libgl1")])
            if (!NativeLibrary.TryLoad(library, out _))
                return $"{library} is missing. On Debian and Ubuntu, this installs it: sudo apt install {package}";
        var x11 = NativeLibrary.Load("libX11.so.6");
        var open = (delegate* unmanaged<nint, nint>)NativeLibrary.GetExport(x11, "XOpenDisplay");
        var close = (delegate* unmanaged<nint, int>)NativeLibrary.GetExport(x11, "XCloseDisplay");
        var screen = open(0);
        if (screen == 0)
            return $"The screen {Environment.GetEnvironmentVariable("DISPLAY")} does not answer.";
        close(screen);
        return null;
    }
}
