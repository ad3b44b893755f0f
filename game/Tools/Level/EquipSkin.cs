/*
 * Turns the chosen skin, stickers and charm into an EquippedSkin. Make builds a new property set
 * on each call and needs InventoryManager.Instance for the skin's definition.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Tools;

/// <summary>A skin for the local player in the level test.</summary>
public sealed class EquipSkin
{
    [Field]
    private WeaponId _weaponId;

    [Field]
    private InventoryId _skin;

    /// <summary>By position, from the first.</summary>
    [Field]
    private InventoryId[] _stickers = [];

    [Field]
    private InventoryId _charmId;

    public WeaponId WeaponId => _weaponId;
    public InventoryId Skin => _skin;

    public EquippedSkin Make()
    {
        var properties = new ZenkInventoryItemProperties(new());
        // Sticker keys count from 1 and the array from 0: _stickers[0] is stored under Sticker(1).
        // An empty array adds no sticker keys.
        for (var i = 0; i < _stickers.Length; i++)
            properties.Properties[ItemKeys.Sticker(i + 1)] = new((int)_stickers[i]);
        // Written on every call, even if _charmId was left at its default.
        properties.Properties[ItemKeys.Charm] = new((int)_charmId);
        return new EquippedSkin(InventoryManager.Instance.GetSkinDefinition((int)_skin), ItemId: 0, properties);
    }
}
