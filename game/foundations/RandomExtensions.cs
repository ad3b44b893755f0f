namespace Korvanth.Vashmere.Common;

public static class RandomExtensions
{
    /// <summary>The type's default when there is nothing to choose from.</summary>
    public static T? RandomElement<T>(this IEnumerable<T> enumerable)
    {
        ArgumentNullException.ThrowIfNull(enumerable);
        var list = enumerable as IList<T> ?? [.. enumerable];
        return list.Count == 0 ? default : list[Rand.Range(0, list.Count)];
    }

    /// <summary>All elements, which must differ, in any order.</summary>
    public static T[] ToRandomOrderedArray<T>(this IEnumerable<T> enumerable)
        where T : notnull
    {
        ArgumentNullException.ThrowIfNull(enumerable);
        var keys = enumerable.ToDictionary(element => element, _ => Rand.Range(0, int.MaxValue));
        return [.. keys.OrderBy(element => element.Value).Select(element => element.Key)];
    }
}
