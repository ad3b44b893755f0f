namespace Korvanth.Vashmere.Common;

public static class RandomExtensions
{
    /// <summary>Returns a random element, or the type's default value if there are none.</summary>
    public static T? RandomElement<T>(this IEnumerable<T> enumerable)
    {
        ArgumentNullException.ThrowIfNull(enumerable);
        var list = enumerable as IList<T> ?? [.. enumerable];
        return list.Count == 0 ? default : list[Rand.Range(0, list.Count)];
    }
}
