using System.Runtime.InteropServices;

namespace Korvanth.Engine.Drawing;

/// <summary>
/// A software renderer allocates the same large blocks of memory hundreds of times per frame. By default, the C library of Linux returns
/// each of them to the system, which takes more time than the drawing itself.
/// </summary>
internal static partial class SoftwareMemory
{
    private const int TrimThreshold = -1,
        TopPad = -2,
        MapThreshold = -3;

    public static void Keep()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            Set(MapThreshold, 32 << 20);
            Set(TrimThreshold, 512 << 20);
            Set(TopPad, 16 << 20);
        }
        catch (EntryPointNotFoundException)
        {
            // Other C libraries neither have this setting nor need it.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int Set(int setting, int value);
}
