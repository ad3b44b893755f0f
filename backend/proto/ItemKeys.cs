namespace Korvanth.Zenk.Api;

/// <summary>The names of the properties of items.</summary>
public static class ItemKeys
{
    public const string StatTrackValue = "stattrack_value";
    public const string Charm = "charm";
    public const string Temporary = "temporary";
    public const int StickerPlaces = 4;

    // The bits of an item's flags.
    public const int Equipped = 1;
    public const int Seen = 2;
    public const int EquippedByCt = 4;
    public const int EquippedByTr = 8;

    // Of all items of one kind.
    public const string Value = "value";
    public const string Collection = "collection";
    public const string Season = "season";
    public const string Craftable = "craftable";
    public const string Contains = "contains";
    public const string Values = "values";

    /// <param name="place">From 1 to <see cref="StickerPlaces"/>.</param>
    public static string Sticker(int place) => "sticker_" + place;

    public static bool IsSticker(string name) => Enumerable.Range(1, StickerPlaces).Any(place => name == Sticker(place));
}
