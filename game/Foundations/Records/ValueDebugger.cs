namespace Korvanth.Vashmere.Common;

/// <summary>Shows values that a developer wants to watch while the game runs.</summary>
public static class ValueDebugger
{
    private static readonly PerApp<Dictionary<string, object?>> _values = new(() => []);

    public static IReadOnlyDictionary<string, object?> Values => _values.Value;

    public static void Set(string key, object? value) => _values.Value[key] = value;
}
