namespace BackendClient.Tests;

internal static class Eventually
{
    /// <summary>Waits until a condition is true that depends on other threads.</summary>
    public static async Task Until(Func<bool> condition, string what = "It")
    {
        for (var i = 0; i < 500 && !condition(); i++)
            await Task.Delay(10);
        Assert.True(condition(), what + " did not happen within five seconds");
    }
}
