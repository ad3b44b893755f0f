namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// Gives every item a number of two bytes: its index in the sorted list of all items. All clients must have the same list.
/// </summary>
public static class ItemCodeTable
{
    private static readonly InventoryId[] _ids = [.. Enum.GetValues<InventoryId>().Distinct().Order()];

    /// <summary>0 for an unknown item.</summary>
    public static short ToCode(InventoryId id) => (short)Math.Max(0, Array.BinarySearch(_ids, id));

    public static InventoryId FromCode(short code) => code >= 0 && code < _ids.Length ? _ids[code] : InventoryId.None;

    public static bool IsId1000001To1999999(int id) => id is >= 1000001 and <= 1999999;
}
