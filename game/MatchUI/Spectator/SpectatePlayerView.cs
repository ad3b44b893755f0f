/*
 * Fills the panel about the watched player from their body and its network owner. SetPlayer can be
 * called again and again for the same player: name and team colours are set only when the player
 * changes, while Refresh renews everything else. The weapon in hand has its own image, so the slot
 * images leave it out. Hide forgets the player, so the next SetPlayer sets up the name and colours
 * again.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Spectator;

/// <summary>Shows the watched player's health, statistics and weapons.</summary>
public sealed class SpectatePlayerView : View
{
    /// <summary>
    /// The grenade images cover consecutive slots from here on: image 0 shows slot 5, image 2 shows
    /// slot 7.
    /// </summary>
    private const byte FirstGrenadeSlot = 5;

    [Field]
    private PlayerView _playerView = null!;

    [Field]
    private Graphic _sideLine = null!;

    /// <summary>The weapon in hand.</summary>
    [Field]
    private WeaponImage _selectedImage = null!;

    /// <summary>The other weapons by slot.</summary>
    [Field]
    private WeaponImage[] _weaponImages = [];

    [Field]
    private WeaponImage[] _grenadeImages = [];

    /// <summary>The bomb or a defuse kit.</summary>
    [Field]
    private WeaponImage _additionalImage = null!;

    [Field]
    private IntText _killsText = null!;

    [Field]
    private IntText _assistsText = null!;

    [Field]
    private IntText _deathText = null!;

    [Field]
    private IntText _armorText = null!;

    [Field]
    private AmmoView _ammoView = null!;

    [Field]
    private HpBar _hpBar = null!;

    [Field]
    private ArmorImage _armorImage = null!;

    [Field]
    private Color _ctColor = Color.White;

    [Field]
    private Color _trColor = Color.White;

    private PlayerController? _player;

    protected override void OnCreated() => _selectedImage.UseSkinColor = true;

    public void SetPlayer(PlayerController player)
    {
        Show();
        if (player != _player)
        {
            _player = player;
            // Every team other than Ct gets the Tr colour.
            var color = player.Team == Team.Ct ? _ctColor : _trColor;
            _playerView.Show(player.Owner!);
            _hpBar.SetNormalColor(color);
            _sideLine.Color = color;
        }
        Refresh(player);
    }

    public override void Hide()
    {
        base.Hide();
        _player = null;
    }

    private void Refresh(PlayerController player)
    {
        var inHand = player.Weaponry.CurrentWeapon;
        _selectedImage.SetWeapon(inHand, player.IsMine);
        for (byte i = 0; i < _weaponImages.Length; i++)
            ShowUnlessInHand(_weaponImages[i], (byte)(i + 1));
        for (byte i = 0; i < _grenadeImages.Length; i++)
            ShowUnlessInHand(_grenadeImages[i], (byte)(FirstGrenadeSlot + i));
        // Must run before the check below, which may hide the image again.
        _additionalImage.SetAdditionalWeapon(player);
        // Equipment in hand is already in _selectedImage. Without the null check, empty hands and
        // an empty equipment slot would count as equal and hide the image too.
        if (inHand != null && inHand == player.Weaponry.GetWeapon(WeaponImage.EquipmentSlot))
            _additionalImage.HideImage();
        _ammoView.ShowWeapon(inHand);
        var owner = player.Owner!;
        _armorText.SetValue(player.Armor);
        _armorImage.UpdateImage(owner);
        _killsText.SetValue(owner.GetKills());
        _assistsText.SetValue(owner.GetAssists());
        _deathText.SetValue(owner.GetDeaths());
        // Keeps the bar at 0 if the health has dropped below it.
        _hpBar.SetValue(Math.Max(0, player.Health), PlayerController.MaxHealth);

        // Weapon slots start at 1, so image 0 shows slot 1. The weapon in hand is replaced by
        // null, which leaves its slot image without a weapon.
        void ShowUnlessInHand(WeaponImage image, byte slot)
        {
            var weapon = player.Weaponry.GetWeapon(slot);
            image.SetWeapon(weapon == inHand ? null : weapon, player.IsMine);
        }
    }
}
