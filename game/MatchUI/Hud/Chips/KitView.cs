using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows that the player carries a kit. Without one, a guard defuses more slowly.</summary>
public sealed class KitView : HudComponentView
{
    public override void SetPlayer(PlayerController? player) => SceneObject.SetActive(false);

    public override void UpdateView(PlayerController player) =>
        SceneObject.SetActive(player.IsMine && player.Weaponry.Kit is { WeaponId: WeaponId.DefuseKit });
}
