namespace Korvanth.Tests;

/// <summary>What a test has found wrong. The message of a failed test contains all of it, while xUnit would cut it short.</summary>
public static class Faults
{
    public static void AssertNone(IEnumerable<string> found)
    {
        var faults = string.Join('\n', found);
        Assert.True(faults == "", faults);
    }
}
