namespace Korvanth.Vashmere.Common;

public static class RandomExtensions
{
    /// <summary>Returns the default value for an empty sequence.</summary>
    public static T? RandomElement<T>(this IEnumerable<T> enumerable)
    {
        ArgumentNullException.ThrowIfNull(enumerable);
        var list = enumerable as IList<T> ?? [.. enumerable];
        return list.Count == 0 ? default : list[Rand.Range(0, list.Count)];
    }
}
