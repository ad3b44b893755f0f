/*
 * Each call of SetPlayer switches it off, and UpdateView decides anew, which works while it is off
 * because the call comes from outside.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows that the player carries a kit.</summary>
public sealed class KitView : HudComponentView
{
    public override void SetPlayer(PlayerController? player) => SceneObject.SetActive(false);

    public override void UpdateView(PlayerController player) => SceneObject.SetActive(player.IsMine && player.Weaponry.Kit != null);
}
