using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>The picture of a player's weapon. Disabled if there is none.</summary>
public sealed class WeaponImage : Image
{
    public const byte EquipmentSlot = 4;

    /// <summary>Whether it has the colour of the skin's rarity.</summary>
    public bool UseSkinColor { get; set; }

    public void SetPlayer(PlayerController player, byte slot) => SetWeapon(player.Weaponry.GetWeapon(slot), player.IsMine);

    public void SetWeapon(WeaponController? weapon, bool isMine)
    {
        SceneObject.SetActive(weapon != null);
        if (weapon == null)
            return;
        Sprite = isMine ? weapon.Parameters.Sprites.Icon : weapon.Parameters.Sprites.Line;
        if (UseSkinColor)
            Color = GetSkinColor(weapon);
    }

    /// <summary>Shows the player's bomb or kit.</summary>
    public void SetAdditionalWeapon(PlayerController player)
    {
        var item = player.Weaponry.GetWeapon(EquipmentSlot) ?? player.Weaponry.Kit;
        SceneObject.SetActive(item != null);
        if (item != null)
            Sprite = item.Parameters.Sprites.Icon;
    }

    public void HideImage() => SceneObject.SetActive(false);

    /// <summary>Returns the colour of the skin's rarity, or white for a common skin.</summary>
    public static Color GetSkinColor(WeaponController weapon) =>
        weapon.SkinId != InventoryId.None && InventoryManager.Instance.GetSkinValue((int)weapon.SkinId) > SkinValue.Uncommon
            ? InventoryManager.Instance.GetItemColor((int)weapon.SkinId)
            : Color.White;
}
