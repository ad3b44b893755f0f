/*
 * Fills a small reward display from a level, or hides itself if there is no such level.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.GameEvents;

namespace Korvanth.Vashmere.Main.Season;

/// <summary>Shows the reward of one of the next levels.</summary>
public sealed class BattlePassLevelPromo : View
{
    [Field]
    private Label _levelNumText = null!;

    [Field]
    private BattlePassRewardPicture _passImage = null!;

    [Field]
    private SceneObject? _lockedIndicator;

    public void Show(ZenkGamePassLevel? level, bool unlocked)
    {
        SetVisible(level != null);
        if (level == null)
            return;
        _levelNumText.Text = level.Level.ToString();
        // The lock is optional in the content and only marks the reward, which is shown either
        // way.
        if (_lockedIndicator != null)
            _lockedIndicator.SetActive(!unlocked);
        _passImage.Show(level);
    }
}
