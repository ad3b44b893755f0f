/*
 * Checks through a weak reference that the threads behind Workers.Options release the array of a
 * finished loop.
 */
using System.Runtime.CompilerServices;
using Korvanth.Base;

namespace Korvanth.Tests.Base;

public class WorkersTests
{
    [Fact]
    public void Waiting_workers_keep_nothing_of_their_latest_work()
    {
        var data = Work();
        Assert.True(SpinWait.SpinUntil(IsGone, TimeSpan.FromSeconds(10)));

        bool IsGone()
        {
            GC.Collect();
            return !data.IsAlive;
        }

        // Inlined, the array could stay reachable from the caller's frame and never be collected.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference Work()
        {
            var data = new byte[1000];
            Parallel.For(0, 20, Workers.Options(4, default), i => Thread.Sleep(data[i] + 5));
            return new(data);
        }
    }
}
