using System.Runtime.InteropServices;

namespace Korvanth.Engine.Drawing;

/// <summary>
/// A software renderer asks for the same large pieces of memory hundreds of times a frame. The C library of Linux would give each
/// back to the system at once and fetch it again page by page: ten times the work of drawing ten people.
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
            // Other C libraries have no such setting, nor the fault.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int Set(int setting, int value);
}
