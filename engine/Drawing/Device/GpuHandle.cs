using System.Collections.Concurrent;

namespace Korvanth.Engine.Drawing;

/// <summary>
/// An object on the graphics card. Only the device's thread may delete it, so other threads, such as the garbage collector's, add it to a
/// queue.
/// </summary>
internal abstract class GpuHandle(ConcurrentQueue<GpuHandle> toDelete)
{
    private int _isFreed;

    public bool IsFreed => _isFreed != 0;

    public void Free()
    {
        if (Interlocked.Exchange(ref _isFreed, 1) != 0)
            return;
        GC.SuppressFinalize(this);
        toDelete.Enqueue(this);
    }

    /// <summary>Called on the device's thread.</summary>
    public abstract void Delete();

    ~GpuHandle() => Free();
}
