/*
 * Shows the jump button only for the player's own character; a watched or missing player hides it.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Controls;

public sealed class JumpButton : ControlButton
{
    protected override void OnInitialize() { }

    public override void SetPlayer(PlayerController? player) => SetShown(player != null && player.IsMine);

    public override void UpdateView(PlayerController player) { }
}
