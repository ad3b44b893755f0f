namespace BackendClient.Tests;

internal static class Eventually
{
    /// <summary>Waits until a condition is true that depends on other threads.</summary>
    public static async Task Until(Func<bool> condition, string what = "It")
    {
        for (var patience = new Patience(); !condition(); await Task.Run(patience.Pause))
            Assert.False(patience.IsOver, what + " did not happen.");
    }

    /// <summary>Waits for a task, but not forever.</summary>
    public static T Result<T>(this Task<T> task)
    {
        Patience.Until(() => task.IsCompleted, () => { });
        return task.GetAwaiter().GetResult();
    }
}
