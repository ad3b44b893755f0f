using System.Runtime;
using System.Runtime.InteropServices;

namespace Korvanth.Engine;

/// <summary>Memory that the program has reserved and no longer uses.</summary>
public static partial class SpareMemory
{
    /// <summary>Returns it to the system. That takes tenths of a second, so call it on a loading screen.</summary>
    public static void Return()
    {
        // Otherwise the pixels and meshes that are gone would leave large holes.
        GCSettings.LargeObjectHeapCompactionMode = GCLargeObjectHeapCompactionMode.CompactOnce;
        GC.Collect(2, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = Trim(0);
        }
        catch (EntryPointNotFoundException)
        {
            // Some systems have a C library without this function.
        }
    }

    /// <summary>
    /// Reserves less memory for code that is not managed, on Linux. By default, the C library has a reserve for nearly every thread, such as
    /// those of bots, and keeps large blocks that are no longer used. Call it before the program starts threads.
    /// </summary>
    public static void ReserveLittle()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = Set(MostReserves, 2);
            _ = Set(LargeBlock, 256 * 1024);
        }
        catch (EntryPointNotFoundException)
        {
            // As above.
        }
    }

    // The numbers of these options in the C library. Their values are also in game/Properties/launchSettings.json.
    private const int MostReserves = -8;
    private const int LargeBlock = -3;

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int Set(int option, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint rest);
}
