using System.Globalization;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Items;

/// <summary>
/// Reads the backend's records of items. The definition id tells the kind of an item. The definition's properties contain its rarity,
/// collection and contents. The item itself has flags, a kill counter and stickers.
/// </summary>
public static class InventoryItemExtensions
{
    private static readonly Log _log = Log.GetLogger("InventoryExtension");

    private static InventoryManager Manager => InventoryManager.Instance;

    extension(ZenkInventoryItemDefinition definition)
    {
        public SkinValue GetSkinValue()
        {
            if (int.TryParse(definition.Properties.GetValueOrDefault(ItemKeys.Value), CultureInfo.InvariantCulture, out var number))
                if (Enum.IsDefined((SkinValue)number))
                    return (SkinValue)number;
            _log.Error($"Definition {definition.DisplayName}({definition.Id})  has invalid SkinValue");
            return SkinValue.None;
        }

        public SkinCollection GetCollection()
        {
            if (!definition.Properties.TryGetValue(ItemKeys.Collection, out var name))
                return SkinCollection.None;
            if (Enum.TryParse<SkinCollection>(name, ignoreCase: true, out var collection))
                return collection;
            _log.Error($"Can't parse {name} {definition.DisplayName}");
            return SkinCollection.None;
        }

        public bool HasSeason() => definition.Properties.ContainsKey(ItemKeys.Season);

        /// <summary>Returns 0 if the item belongs to no season.</summary>
        public int GetSeason()
        {
            if (!definition.Properties.TryGetValue(ItemKeys.Season, out var text))
                return 0;
            if (int.TryParse(text, CultureInfo.InvariantCulture, out var season))
                return season;
            _log.Error($"Can't parse {text} {definition.DisplayName}");
            return 0;
        }

        public bool IsCraftable() => definition.Properties.TryGetValue(ItemKeys.Craftable, out var text) && bool.Parse(text);

        /// <summary>The items that a case can contain. Empty if it can contain all items of its collection.</summary>
        public int[] GetContainedIds() => definition.GetNumbers(ItemKeys.Contains);

        /// <summary>The weight of each contained item. An item with twice the weight is twice as likely.</summary>
        public int[] GetValues() => definition.GetNumbers(ItemKeys.Values);

        private int[] GetNumbers(string property)
        {
            var numbers = new List<int>();
            foreach (var part in definition.Properties.GetValueOrDefault(property)?.Split(',') ?? [])
                if (int.TryParse(part, CultureInfo.InvariantCulture, out var number))
                    numbers.Add(number);
                else
                    _log.Error("Can't parse " + part);
            return [.. numbers];
        }

        /// <summary>True for a weapon skin.</summary>
        public bool IsHighIdItem() => definition.Id is >= 10000 and <= 299000 || ItemCodeTable.IsId1000001To1999999(definition.Id);

        /// <summary>True for a medal.</summary>
        public bool IsId100To199() => definition.Id is >= 100 and <= 199;

        /// <summary>True for a case.</summary>
        public bool IsId301To399() => definition.Id is >= 301 and <= 399;

        /// <summary>True for a box.</summary>
        public bool IsId401To499() => definition.Id is >= 401 and <= 499;

        /// <summary>True for a gift.</summary>
        public bool IsId500To599() => definition.Id is >= 500 and <= 599;

        /// <summary>True for an item that gives experience.</summary>
        public bool IsId800To899() => definition.Id is >= 800 and <= 899;

        /// <summary>True for a sticker.</summary>
        public bool IsId1000To1999() => definition.Id is >= 1000 and <= 1999;

        /// <summary>True for gloves.</summary>
        public bool IsId3000To3999() => definition.Id is >= 3000 and <= 3999;

        /// <summary>True for a pack of stickers or charms.</summary>
        public bool IsId700To799Or900To999() => definition.Id is >= 700 and <= 799 or >= 900 and <= 999;

        /// <summary>True for everything that can be opened: a case, a box, a gift or a pack.</summary>
        public bool IsIdInGroupedRanges() => definition.Id is >= 301 and <= 399 or >= 401 and <= 599 || definition.IsId700To799Or900To999();

        /// <summary>True for a charm.</summary>
        public bool ForwardedIdTest() => CharmExtensions.IsCharm(definition);

        /// <summary>True for a skin with a kill counter.</summary>
        public bool InventoryTestById() => Manager.IsStatTrack(definition.Id);

        public bool IsKnifeSkin() => definition.IsHighIdItem() && Manager.GetSkinDefinition(definition.Id).WeaponId.IsKnife();

        /// <summary>Returns the rank of the definition's kind, or 0 if the order has none.</summary>
        public int SelectByIdCategory(CategoryOrder order) =>
            definition.IsId500To599() ? order.Ids500
            : definition.IsId301To399() ? order.Ids301
            : definition.IsId700To799Or900To999() ? order.Ids700And900
            : definition.IsId401To499() ? order.Ids401
            : definition.IsId3000To3999() ? order.Ids3000
            : definition.IsKnifeSkin() ? order.KnifeSkins
            : definition.ForwardedIdTest() ? order.Charms
            : definition.IsHighIdItem() ? order.WeaponSkins
            : definition.IsId1000To1999() ? order.Ids1000
            : definition.IsId100To199() ? order.Ids100
            : definition.IsId800To899() ? order.Ids800
            : 0;
    }

    extension(InventoryItemDefinition definition)
    {
        public SkinValue GetSkinValue() =>
            ZenkInventoryService.Instance is { } service
                ? service.GetInventoryItemDefinition(definition.NumId).GetSkinValue()
                : SkinValue.Uncommon;
    }

    extension(ZenkInventoryItem item)
    {
        /// <summary>True if the item is equipped. For a skin, one team is enough.</summary>
        public bool CheckItemState() =>
            item.Definition!.IsHighIdItem() ? item.IsEquippedForAnyTeam() : InventoryItemFlags.IsEquipped(item.Flags);

        /// <summary>True if the item is equipped for the team. <see cref="Team.None"/> means both teams.</summary>
        public bool HasFlag(Team team) => InventoryItemFlags.IsEquippedForTeam(item.Flags, team);

        public bool IsEquippedForAnyTeam() => item.HasFlag(Team.Ct) || item.HasFlag(Team.Tr);

        /// <summary>True for a new item, which the player has not clicked yet.</summary>
        public bool TestItemFlags() => InventoryItemFlags.IsNew(item.Flags);
    }

    extension(ZenkInventoryItemProperties properties)
    {
        public int GetStatTrackValue() => properties.GetIntProperty(ItemKeys.StatTrackValue, 0);

        public bool IsTemporary() => properties.GetBoolValue(ItemKeys.Temporary, false);

        /// <param name="position">The place on the weapon, from 1.</param>
        public InventoryId GetStickerAt(int position)
        {
            if (position is < 1 or > InventoryManager.StickerMaxCount)
            {
                _log.Error($"Invalid sticker position {position}");
                return InventoryId.None;
            }
            var id = (InventoryId)properties.GetIntProperty(ItemKeys.Sticker(position), 0);
            if (Enum.IsDefined(id))
                return id;
            _log.Error($"Invalid sticker value {(int)id}");
            return InventoryId.None;
        }

        /// <summary>Returns the stickers by their places on the weapon, from 1.</summary>
        public Dictionary<byte, InventoryId> GetSlotValues()
        {
            var stickers = new Dictionary<byte, InventoryId>();
            for (byte position = 1; position <= InventoryManager.StickerMaxCount; position++)
                if (properties.GetStickerAt(position) is var id and not InventoryId.None)
                    stickers[position] = id;
            return stickers;
        }
    }
}
