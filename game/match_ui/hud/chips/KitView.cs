using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Reminds players that they carry equipment.</summary>
public sealed class KitView : HudComponentView
{
    public override void SetPlayer(PlayerController? player) => SceneObject.SetActive(false);

    public override void UpdateView(PlayerController player) => SceneObject.SetActive(player.IsMine && player.Weaponry.Kit != null);
}
