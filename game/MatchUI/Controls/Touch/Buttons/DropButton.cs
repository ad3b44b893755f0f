/*
 * Shows the drop button while the player's own weapon can be dropped. IsEnabled also records
 * whether it is shown, so UpdateView acts only on a change.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Controls;

/// <summary>Drops the weapon, if that is allowed.</summary>
public sealed class DropButton : ControlButton
{
    protected override void OnInitialize() { }

    public override void SetShown(bool shown)
    {
        base.SetShown(shown);
        SetEnabled(shown);
    }

    public override void SetPlayer(PlayerController? player) => SetShown(false);

    public override void UpdateView(PlayerController player)
    {
        // Until the network is ready the button stays hidden, as SetPlayer left it.
        if (!WeaponDropManager.IsNetworkReady || !player.IsMine)
            return;
        var canDrop = player.Weaponry.CurrentWeapon is { CanDrop: true };
        if (canDrop != IsEnabled)
            SetShown(canDrop);
    }
}
