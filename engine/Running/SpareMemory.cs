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

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint rest);
}
