/*
 * Fills a player's card from the current state of their controller. Each call of SetPlayer reads
 * the weapons and armor again, so it must be repeated for changes to appear, while the avatar and
 * name are only set when the card gets another player. Null hides the card and leaves its content
 * as it was.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.UI.Weaponary;

/// <summary>Shows the weapons of a player.</summary>
public sealed class PlayerWeaponsView : View
{
    private const byte PrimarySlot = 1;
    private const byte SecondarySlot = 2;
    /// <summary>
    /// The three grenade images show slots 5, 6 and 7.
    /// </summary>
    private const byte FirstGrenadeSlot = 5;

    [Field]
    private Image _avatarImage = null!;

    [Field]
    private Label _nameText = null!;

    [Field]
    private SceneObject _helmetAndVestGameObject = null!;

    [Field]
    private SceneObject _vestGameObject = null!;

    [Field]
    private Image _primaryWeapon = null!;

    [Field]
    private Image _secondaryWeapon = null!;

    // Null on small cards, which have no room for grenades.

    [Field]
    private Image? _grenade1Weapon;

    [Field]
    private Image? _grenade2Weapon;

    [Field]
    private Image? _grenade3Weapon;

    [Field]
    private WeaponImage _additionalWeapon = null!;

    /// <summary>
    /// The player whose avatar and name are on the card. It outlasts hiding, so the same player can
    /// return without another avatar lookup. Photon numbers actors from 1, so the initial 0 matches
    /// nobody.
    /// </summary>
    private int _shownActorId;

    /// <param name="player">The player, or null to hide the card.</param>
    public void SetPlayer(PlayerController? player)
    {
        SceneObject.SetActive(player != null);
        if (player == null)
            return;
        var owner = player.Owner!;
        if (_shownActorId != owner.actorID)
        {
            _avatarImage.Sprite = AvatarManager.GetAvatar(owner);
            _nameText.ShowName(owner);
            _shownActorId = owner.actorID;
        }
        var weaponry = player.Weaponry;
        SetWeapon(_primaryWeapon, weaponry.GetWeapon(PrimarySlot), player.IsMine);
        SetWeapon(_secondaryWeapon, weaponry.GetWeapon(SecondarySlot), player.IsMine);
        SetWeapon(_grenade1Weapon, weaponry.GetWeapon(FirstGrenadeSlot), player.IsMine);
        SetWeapon(_grenade2Weapon, weaponry.GetWeapon(FirstGrenadeSlot + 1), player.IsMine);
        SetWeapon(_grenade3Weapon, weaponry.GetWeapon(FirstGrenadeSlot + 2), player.IsMine);
        _additionalWeapon.SetAdditionalWeapon(player);
        var isArmored = player.Armor > 0;
        // At most one of the two objects is visible. Armor 50 shows the first with a helmet and
        // the second without one; armor 0 shows neither, even with a helmet.
        _helmetAndVestGameObject.SetActive(isArmored && owner.HasHelmet());
        _vestGameObject.SetActive(isArmored && !owner.HasHelmet());
    }

    /// <summary>
    /// An empty slot hides the image, and its old sprite stays until a weapon fills the slot again.
    /// The local player's weapons use the icon sprite, those of others the line sprite.
    /// </summary>
    private static void SetWeapon(Image? image, WeaponController? weapon, bool isMine)
    {
        if (image == null)
            return;
        image.SceneObject.SetActive(weapon != null);
        if (weapon != null)
            image.Sprite = isMine ? weapon.Parameters.Sprites.Icon : weapon.Parameters.Sprites.Line;
    }
}
