/*
 * SetPlayer decides whether the view appears, and UpdateView then drains the bar and hides it at
 * the end. Protection that begins later is only noticed at the next SetPlayer.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Controls;

/// <summary>Shows the remaining time of the player's protection after a spawn.</summary>
public sealed class UntouchableView : HudComponentView
{
    [Field]
    private Image _progressImage = null!;

    private bool _isUntouchable;

    public override void SetPlayer(PlayerController? player)
    {
        _isUntouchable = player != null && player.Owner!.IsUntouchable(PhotonNetwork.time);
        SceneObject.SetActive(_isUntouchable);
    }

    public override void UpdateView(PlayerController player)
    {
        if (!_isUntouchable)
            return;
        var (owner, now) = (player.Owner!, PhotonNetwork.time);
        _isUntouchable = owner.IsUntouchable(now);
        // With a spawn at 100 and a duration of 5, the time 102 gives 1 - 2 / 5 = 0.6. The last
        // update may come after the end, so the value stops at 0.
        _progressImage.Fill = Math.Max(0, (float)(1 - (now - owner.GetSpawnTime()) / owner.GetUntouchableDuration()));
        if (!_isUntouchable)
            SceneObject.SetActive(false);
    }
}
