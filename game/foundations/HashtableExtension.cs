using System.Diagnostics.CodeAnalysis;

namespace Korvanth.Vashmere.Common;

public static class HashtableExtension
{
    /// <summary>A key without a value counts as none.</summary>
    public static bool TryGetNonNullValue(this Hashtable table, object key, [NotNullWhen(true)] out object? value)
    {
        value = table[key];
        return value != null;
    }
}
