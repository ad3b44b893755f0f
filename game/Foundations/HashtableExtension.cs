using System.Diagnostics.CodeAnalysis;

namespace Korvanth.Vashmere.Common;

public static class HashtableExtension
{
    /// <summary>Returns false if the key is missing or its value is null.</summary>
    public static bool TryGetNonNullValue(this Hashtable table, object key, [NotNullWhen(true)] out object? value)
    {
        value = table[key];
        return value != null;
    }
}
