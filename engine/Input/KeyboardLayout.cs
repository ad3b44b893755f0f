using System.Runtime.InteropServices;

namespace Korvanth.Engine;

/// <summary>Keys are named after an English keyboard. This is what other keyboards have in the same place.</summary>
internal static unsafe partial class KeyboardLayout
{
    private const string X11 = "libX11.so.6";

    /// <summary>The keys have the same numbers on all keyboards. These are the letters from <see cref="First"/> on.</summary>
    private const string English = "QWERTYUIOP    ASDFGHJKL     ZXCVBNM";
    private const int First = 16;

    private static readonly Lazy<char[]> _signs = new(() =>
        OperatingSystem.IsWindows() ? ReadOnWindows()
        : OperatingSystem.IsLinux() ? ReadOnLinux()
        : []
    );

    /// <summary>Returns what is printed on a key.</summary>
    public static string NameOf(Key key)
    {
        var name = key.ToString();
        var place = name.Length == 1 ? English.IndexOf(name[0]) : -1;
        // A keyboard for another script has the English letters, too.
        return _signs.Value.ElementAtOrDefault(place) is > ' ' and <= 'ÿ' and var sign ? char.ToUpperInvariant(sign).ToString() : name;
    }

    private static char[] ReadOnWindows()
    {
        const uint placeToKey = 1,
            keyToSign = 2;
        return [.. English.Select((_, i) => (char)MapVirtualKey(MapVirtualKey((uint)(First + i), placeToKey), keyToSign))];
    }

    private static char[] ReadOnLinux()
    {
        const uint keyboard = 0x100;
        const int offset = 8;
        var display = XOpenDisplay(0);
        if (display == 0)
            return [];
        // Its first byte is the number of the layout in use.
        var state = stackalloc byte[64];
        XkbGetState(display, keyboard, state);
        var layout = state[0];
        char[] signs = [.. English.Select((_, i) => (char)XkbKeycodeToKeysym(display, (byte)(First + i + offset), layout, 0))];
        XCloseDisplay(display);
        return signs;
    }

    [LibraryImport("user32.dll", EntryPoint = "MapVirtualKeyW")]
    private static partial uint MapVirtualKey(uint code, uint kind);

    [LibraryImport(X11)]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport(X11)]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport(X11)]
    private static partial int XkbGetState(nint display, uint device, byte* state);

    [LibraryImport(X11)]
    private static partial nuint XkbKeycodeToKeysym(nint display, byte key, int layout, int level);
}
