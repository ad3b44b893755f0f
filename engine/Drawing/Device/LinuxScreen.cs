using System.Runtime.InteropServices;

namespace Korvanth.Engine.Drawing;

/// <summary>Checks on Linux whether a window can open, because the library that opens it would crash otherwise.</summary>
internal static unsafe class LinuxScreen
{
    [PerProcess]
    private static readonly Lazy<string?> _problem = new(Check);

    /// <summary>Tells players what is missing. Null if a window can open.</summary>
    public static string? Problem => OperatingSystem.IsLinux() ? _problem.Value : null;

    private static string? Check()
    {
        if (string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")))
            return "There is no screen here: DISPLAY is empty. Start the game from a desktop.";
        foreach (var (library, package) in ((string, string)[])[("libX11.so.6", "libx11-6"), ("libGL.so.1", "libgl1")])
            if (!NativeLibrary.TryLoad(library, out _))
                return $"{library} is missing. On Debian and Ubuntu, this installs it: sudo apt install {package}";
        var x11 = NativeLibrary.Load("libX11.so.6");
        var open = (delegate* unmanaged<nint, nint>)NativeLibrary.GetExport(x11, "XOpenDisplay");
        // This connection stays open: some virtual screens start anew when their last program leaves, and the window would come too early.
        return open(0) == 0 ? $"The screen {Environment.GetEnvironmentVariable("DISPLAY")} does not answer." : null;
    }
}
