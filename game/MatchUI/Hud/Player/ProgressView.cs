/*
 * Looks on each update for an action in progress and shows its icon, name, progress and time, or
 * hides the whole object. SetPlayer only hides it, so UpdateView has to be called while it is
 * inactive, too.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Controls;

/// <summary>Shows the progress and remaining time of an action such as defusing.</summary>
public sealed class ProgressView : HudComponentView
{
    [Field]
    private Image _actionImage = null!;

    [Field]
    private Label _actionText = null!;

    [Field]
    private Label _timeText = null!;

    [Field]
    private Image _progressIndicator = null!;

    private int _shownSeconds = -1;

    public override void SetPlayer(PlayerController? player) => SceneObject.SetActive(false);

    public override void UpdateView(PlayerController player)
    {
        WeaponController? source = player.Weaponry.CurrentWeapon;
        // The kit counts only if the weapon in the hand is no IProgressAction. If it is one but
        // idle, the view is hidden.
        if (source is not IProgressAction)
            source = player.Weaponry.Kit;
        var action = source as IProgressAction;
        SceneObject.SetActive(action is { IsInProgress: true });
        if (action is not { IsInProgress: true })
            return;
        _actionImage.Sprite = source!.Parameters.Sprites.Icon;
        _actionText.Text = action.ProgressName;
        _progressIndicator.Fill = action.Progress;
        ShowTime(action.TimeLeft);
    }

    private void ShowTime(float seconds)
    {
        // The text is only built when the whole second changes: 4.9 and 4.1 both give 4. The
        // initial -1 lets a first value of 0 through.
        if ((int)seconds == _shownSeconds)
            return;
        _shownSeconds = (int)seconds;
        _timeText.Text = StringUtils.FormatTwoDigit(seconds);
    }
}
