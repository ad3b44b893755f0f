/*
 * Prepares values for sending, compares them by content and writes them as text. All three jobs
 * descend into nested object arrays. Equals hands array elements to ByContent, which calls Equals
 * again, so inner arrays are compared by content too. NeedsWork relies on WithoutEnums returning
 * the very same object when nothing had to change.
 */
using System.Collections;

namespace Korvanth.Rooms;

/// <summary>Helper methods for all values that can be sent: properties, event contents and arguments of remote calls.</summary>
public static class RoomValue
{
    /// <summary>Replaces all enumerations in the value by their integers.</summary>
    public static object? WithoutEnums(object? value) =>
        value switch
        {
            null or string or Hashtable => value,
            Enum e => Plain(e),
            object[] list => Array.Exists(list, NeedsWork) ? Array.ConvertAll(list, WithoutEnums) : list,
            Array { Rank: 1 } array when array.GetType().GetElementType()!.IsEnum => Plain(array),
            _ => value,
        };

    /// <summary>Compares types and contents, including nested tables and arrays.</summary>
    public static new bool Equals(object? a, object? b) =>
        (a, b) switch
        {
            (null, null) => true,
            (null, _) or (_, null) => false,
            (Hashtable x, Hashtable y) => x.Count == y.Count
                && x.All(entry => y.TryGetValue(entry.Key, out var other) && Equals(entry.Value, other)),
            (Array x, Array y) => x.GetType() == y.GetType() && x.Cast<object?>().SequenceEqual(y.Cast<object?>(), ByContent.Instance),
            _ => a.Equals(b),
        };

    /// <summary>
    /// Texts and byte arrays are enumerable too, so their arms must stay above the general one. An
    /// array of 1, "a" and null gives [1, "a", null].
    /// </summary>
    internal static string Describe(object? value) =>
        value switch
        {
            null => "null",
            string text => $"\"{text}\"",
            byte[] bytes => $"{bytes.Length} bytes",
            Hashtable table => table.ToString(),
            IEnumerable many => "[" + string.Join(", ", many.Cast<object?>().Select(Describe)) + "]",
            _ => value.ToString()!,
        };

    private static bool NeedsWork(object? value) => !ReferenceEquals(value, WithoutEnums(value));

    /// <summary>
    /// The boxed result has the underlying type, which need not be int: TypedLobbyKind.Sql becomes
    /// the byte 1.
    /// </summary>
    private static object Plain(Enum value) => Convert.ChangeType(value, Enum.GetUnderlyingType(value.GetType()));

    private static Array Plain(Array enums)
    {
        // The element type stays narrow: an array of TypedLobbyKind becomes a byte array.
        var plain = Array.CreateInstance(Enum.GetUnderlyingType(enums.GetType().GetElementType()!), enums.Length);
        for (var i = 0; i < enums.Length; i++)
            plain.SetValue(Plain((Enum)enums.GetValue(i)!), i);
        return plain;
    }

    private sealed class ByContent : IEqualityComparer<object?>
    {
        public static readonly ByContent Instance = new();

        bool IEqualityComparer<object?>.Equals(object? a, object? b) => RoomValue.Equals(a, b);

        /// <summary>
        /// A constant agrees with Equals: two arrays with equal contents would have different hash
        /// codes by default.
        /// </summary>
        int IEqualityComparer<object?>.GetHashCode(object? value) => 0;
    }
}
