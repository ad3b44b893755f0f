using System.Diagnostics.CodeAnalysis;

namespace Korvanth.Vashmere.Common;

public static class HashtableExtension
{
    /// <summary>Returns false for a key with a null value.</summary>
    public static bool TryGetNonNullValue(this Hashtable table, object key, [NotNullWhen(true)] out object? value)
    {
        value = table[key];
        return value != null;
    }
}
