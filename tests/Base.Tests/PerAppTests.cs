/*
 * Checks that a PerApp value belongs to the AppScope entered and follows it into tasks and threads
 * started there, even after the scope is left.
 */
using Korvanth.Base;

namespace Korvanth.Tests.Base;

public class PerAppTests
{
    private static readonly PerApp<int> _count = new(() => 7);

    [Fact]
    public async Task Each_client_has_its_own_value_in_its_tasks_and_threads()
    {
        var (one, two) = (new AppScope(), new AppScope());
        Task<int> later;
        using (one.Enter())
        {
            // Raises only the first scope's value to 8; the second scope and the code outside both
            // still see 7.
            _count.Value++;
            later = Task.Run(async () =>
            {
                await Task.Delay(10);
                return _count.Value;
            });
        }
        using (two.Enter())
        {
            Assert.Equal(7, _count.Value);
            var seen = 0;
            var thread = new Thread(() => seen = ++_count.Value);
            thread.Start();
            thread.Join();
            Assert.Equal(8, seen);
        }
        Assert.Equal(8, await later);
        Assert.Equal(7, _count.Value);
    }
}
