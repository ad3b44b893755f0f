namespace Korvanth.Vashmere.Weapons;

/// <summary>Gives every known item a number of two bytes: how many known items come before it. All clients must know the same items.</summary>
public static class ItemCodeTable
{
    private static readonly InventoryId[] _ids = [.. Enum.GetValues<InventoryId>().Distinct().Order()];

    /// <summary>0, which is no item, for an unknown one.</summary>
    public static short ToCode(InventoryId id) => (short)Math.Max(0, Array.BinarySearch(_ids, id));

    public static InventoryId FromCode(short code) => code >= 0 && code < _ids.Length ? _ids[code] : InventoryId.None;

    public static bool IsId1000001To1999999(int id) => id is >= 1000001 and <= 1999999;
}
