/*
 * Reorders a list in place, swapping a randomly picked element into the last unsettled slot until
 * one remains.
 */
namespace Korvanth.Vashmere.Common;

public static class ListExtensions
{
    /// <summary>Shuffles the list in place.</summary>
    public static void Shuffle<T>(this IList<T> list)
    {
        for (var n = list.Count; n > 1; )
        {
            var k = Rand.Range(0, n);
            n--;
            (list[k], list[n]) = (list[n], list[k]);
        }
    }
}
