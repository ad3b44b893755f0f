/*
 * Compares the player's weapons with what is shown on each UpdateView and changes the display only
 * if they differ. A grenade in the hand comes first and is shown as selected; otherwise the one in
 * the last shown slot stays, or GetGrenade supplies another. SetPlayer only hides and clears the
 * view, so the next UpdateView has to fill it again.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Controls;

/// <summary>Shows the current or the next grenade. Hidden if the player has none.</summary>
public sealed class GrenadeInfoView : ItemInfoView
{
    public override void SetPlayer(PlayerController? player)
    {
        SetShown(false);
        (ShownSlot, ShownWeapon) = (0, null);
    }

    protected override void SetShown(bool shown)
    {
        base.SetShown(shown);
        SelectArea.SetEnabled(shown);
    }

    public override void UpdateView(PlayerController player)
    {
        if (!player.IsMine)
            return;
        var weaponry = player.Weaponry;
        var current = weaponry.CurrentWeapon;
        // SetPlayer leaves IsSelected as it was. Without the null check, an empty hand would equal
        // the cleared ShownWeapon and end the update here.
        if (IsSelected && ShownWeapon != null && ShownWeapon == current)
            return;
        if (current != null && current.GetWeaponType() == WeaponType.Grenade)
        {
            SetWeapon(current, isSelected: true);
            return;
        }
        var ready = weaponry.GetWeapon(ShownSlot);
        if (ready == null)
            ready = weaponry.GetGrenade();
        if (ready == null)
        {
            if (IsShown)
                SetPlayer(null);
        }
        else if (ready != ShownWeapon || IsSelected)
            SetWeapon(ready, isSelected: false);
    }

    /// <summary>Shows the grenade. A tap takes it out.</summary>
    protected override void SetWeapon(WeaponController weapon, bool isSelected)
    {
        base.SetWeapon(weapon, isSelected);
        SetShown(true);
        SelectArea.TapSlot = weapon.Slot;
    }
}
