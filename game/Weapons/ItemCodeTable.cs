namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// Converts item ids to two-byte numbers, which are indexes into the sorted list of items. All clients must have the same items.
/// </summary>
public static class ItemCodeTable
{
    private static readonly InventoryId[] _ids = [.. Enum.GetValues<InventoryId>().Distinct().Order()];

    /// <summary>Returns 0, which means no item, if the item is unknown.</summary>
    public static short ToCode(InventoryId id) => (short)Math.Max(0, Array.BinarySearch(_ids, id));

    public static InventoryId FromCode(short code) => code >= 0 && code < _ids.Length ? _ids[code] : InventoryId.None;

    public static bool IsId1000001To1999999(int id) => id is >= 1000001 and <= 1999999;
}
