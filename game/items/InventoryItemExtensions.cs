/*
 * Adds readers to the backend's items and their properties, so that callers need no flag bits or
 * property keys. Team marks come from an item's flags, while the kill counter and the stickers are
 * integer properties. GetSlotValues asks GetStickerAt for each place and leaves out those that
 * answer None.
 */
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Items;

/// <summary>Reads what is special about a single item: its counter, its stickers, whether it is equipped.</summary>
public static class InventoryItemExtensions
{
    public const int StickerMaxCount = 4;
    /// <summary>
    /// Public because InventoryManager writes the counter under the same key that GetStatTrackValue
    /// reads.
    /// </summary>
    public const string StatTrackValue = "stattrack_value";
    private const string Sticker = "sticker_";

    extension(ZenkInventoryItem item)
    {
        public bool HasFlag(Team team) => InventoryItemFlags.IsEquippedForTeam(item.Flags, team);

        public bool IsEquippedForAnyTeam() => item.HasFlag(Team.Ct) || item.HasFlag(Team.Tr);
    }

    extension(ZenkInventoryItemProperties properties)
    {
        public int GetStatTrackValue() => properties.GetIntProperty(StatTrackValue, 0);

        /// <param name="position">from 1</param>
        public InventoryId GetStickerAt(int position)
        {
            if (position is < 1 or > StickerMaxCount)
            {
                EngineLog.Error($"Invalid sticker position {position}");
                return InventoryId.None;
            }
            // The place is part of the key, so place 2 reads "sticker_2".
            var id = (InventoryId)properties.GetIntProperty(Sticker + position, 0);
            // A stored number that the enum lacks is logged and treated as an empty place, so
            // callers get only named ids.
            if (Enum.IsDefined(id))
                return id;
            EngineLog.Error($"Invalid sticker value {(int)id}");
            return InventoryId.None;
        }

        /// <summary>By their positions, from 1.</summary>
        public Dictionary<byte, InventoryId> GetSlotValues()
        {
            var stickers = new Dictionary<byte, InventoryId>();
            for (byte position = 1; position <= StickerMaxCount; position++)
                if (properties.GetStickerAt(position) is var id and not InventoryId.None)
                    stickers[position] = id;
            return stickers;
        }
    }
}
