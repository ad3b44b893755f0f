using System.Runtime.InteropServices;

namespace Korvanth.Engine;

/// <summary>
/// After pressing Shift five times, Windows shows a dialog above the game. This is disabled while the game has the focus.
/// </summary>
internal static partial class StickyKeys
{
    private const uint Get = 0x3A,
        Set = 0x3B,
        HasShortcut = 4;

    [PerProcess]
    private static readonly Keys _before = Read();

    public static void Allow(bool areAllowed)
    {
        if (!OperatingSystem.IsWindows() || (_before.Flags & HasShortcut) == 0)
            return;
        var keys = _before;
        if (!areAllowed)
            keys.Flags &= ~HasShortcut;
        // The change is not stored in the user's profile, so it never outlasts the session.
        SystemParametersInfo(Set, keys.Size, ref keys, 0);
    }

    private static Keys Read()
    {
        var keys = new Keys { Size = (uint)Marshal.SizeOf<Keys>() };
        if (OperatingSystem.IsWindows())
            SystemParametersInfo(Get, keys.Size, ref keys, 0);
        return keys;
    }

    [LibraryImport("user32.dll", EntryPoint = "SystemParametersInfoW")]
    private static partial int SystemParametersInfo(uint action, uint size, ref Keys keys, uint save);

    private struct Keys
    {
        public uint Size,
            Flags;
    }
}
