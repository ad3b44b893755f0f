using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Controls;

/// <summary>Shows the current weapon with its ammunition. While the player holds a grenade, it shows the previous weapon.</summary>
public sealed class WeaponInfoView : ItemInfoView
{
    /// <summary>The last slot before those of grenades.</summary>
    private const int LastWeaponSlot = 4;

    [Field]
    private AmmoView _ammoView = null!;

    public AmmoView AmmoView => _ammoView;

    public override void SetPlayer(PlayerController? player)
    {
        var isMine = player != null && player.IsMine;
        SceneObject.SetActive(isMine);
        _ammoView.SceneObject.SetActive(isMine);
        ShownWeapon = null;
    }

    public override void UpdateView(PlayerController player)
    {
        if (!player.IsMine)
            return;
        var weaponry = player.Weaponry;
        var current = weaponry.CurrentWeapon;
        if (current == null)
            Clear();
        else if (current == ShownWeapon)
            Select(true);
        else if (current.Slot <= LastWeaponSlot)
            SetWeapon(current, isSelected: true);
        else if (weaponry.GetWeapon(ShownSlot) is var waiting && (waiting == null || waiting != ShownWeapon))
            SetWeapon(waiting != null ? waiting : weaponry.GetBestWeapon(), isSelected: false);
        else
            Select(false);
    }

    protected override void SetWeapon(WeaponController weapon, bool isSelected)
    {
        base.SetWeapon(weapon, isSelected);
        Picture.Color = WeaponImage.GetSkinColor(weapon).WithAlpha(Picture.Color.A);
        Select(isSelected);
    }

    /// <summary>Called for a tap. It reloads the weapon if the player holds it, otherwise it takes it out.</summary>
    private void Select(bool isSelected)
    {
        SetSelected(isSelected);
        SelectArea.TapSlot = isSelected ? 0 : ShownSlot;
        _ammoView.ShowWeapon(ShownWeapon);
    }

    private void Clear()
    {
        Picture.Enabled = false;
        _ammoView.SetTextsVisible(false);
        ShownSlot = 0;
    }
}
