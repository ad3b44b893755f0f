/*
 * Shows one of two panels on the HUD, for a new level or for points, and hides the view again
 * after _time seconds. Both public methods fill their labels first and then call the private Show.
 * That method switches the panels and restarts the one timer they share.
 */
using Korvanth.Vashmere.Game.UI;

namespace Korvanth.Vashmere.Match;

/// <summary>Shows for a moment what a kill has earned: a new weapon or points.</summary>
public sealed class LevelUpIndicator : GameHudView
{
    [Field]
    private float _time = 2;

    [Field]
    private CanvasGroup _levelUpCanvasGroup = null!;

    [Field]
    private Label _currentLevelText = null!;

    [Field]
    private Label _ofText = null!;

    [Field]
    private Label _maxLevelText = null!;

    [Field]
    private CanvasGroup _scoreUpCanvasGroup = null!;

    [Field]
    private Label _currentScoreText = null!;

    public void ShowLevelUp(int level, int ladderLength)
    {
        _currentLevelText.Text = $"{level}";
        _ofText.Text = Texts.Get("Common/Of");
        // Shows one less than the length: a ladder of 20 gives "19".
        _maxLevelText.Text = $"{ladderLength - 1}";
        Show(_levelUpCanvasGroup, "level_up");
    }

    public void ShowScoreUp(int score)
    {
        _currentScoreText.Text = score >= 1 ? $"+{score}" : $"{score}";
        Show(_scoreUpCanvasGroup, "score_up");
    }

    private void Show(CanvasGroup panel, string animation)
    {
        (_levelUpCanvasGroup.Alpha, _scoreUpCanvasGroup.Alpha) = (0, 0);
        panel.Alpha = 1;
        Show();
        if (Animator != null)
            Animator.SetTrigger(animation);
        // Otherwise the timer of an earlier message would hide this one too soon.
        StopAllRoutines();
        StartRoutine(HideLater());
    }

    private IEnumerator HideLater()
    {
        yield return new WaitSeconds(_time);
        Hide();
    }
}
