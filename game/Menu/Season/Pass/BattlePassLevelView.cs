/*
 * Shows a free and a gold level side by side and reports a click on either reward through
 * LevelSelected. Show must come first, because it stores the two levels that the clicks and
 * SetSelected rely on. SetSelected then only moves the selection marks and leaves the rest as it
 * is.
 */
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.GameEvents;

namespace Korvanth.Vashmere.Main.Season;

/// <summary>A level of the season, with its free reward and the one of the gold pass.</summary>
public sealed class BattlePassLevelView : View
{
    [Field]
    private Label _levelNumText = null!;

    /// <summary>The background of the number and the line to it. They change colour when the level is reached.</summary>
    [Field]
    private Panel[] _reachedPanels = [];

    [Field]
    private Color _notReachedColor;

    [Field]
    private SceneObject _freePassCheckMark = null!;

    [Field]
    private BattlePassRewardPicture _freePassImage = null!;

    [Field]
    private Button _freePassPreviewButton = null!;

    /// <summary>Marks the selected reward.</summary>
    [Field]
    private SceneObject _freePassChosen = null!;

    [Field]
    private SceneObject _goldPassChosen = null!;

    [Field]
    private SceneObject _goldPassLockedIndicator = null!;

    [Field]
    private SceneObject _goldPassCheckMark = null!;

    [Field]
    private BattlePassRewardPicture _goldPassImage = null!;

    [Field]
    private Button _goldPassPreviewButton = null!;

    private ZenkGamePassLevel _freeLevel = null!;
    private ZenkGamePassLevel _goldLevel = null!;

    public Action<ZenkGamePassLevel>? LevelSelected { get; set; }

    protected override void OnCreated()
    {
        // Reads the field at the click, so a view reused for another page reports the level it
        // shows now.
        _freePassPreviewButton.Clicked += () => LevelSelected?.Invoke(_freeLevel);
        _goldPassPreviewButton.Clicked += () => LevelSelected?.Invoke(_goldLevel);
    }

    public void Show(ZenkGamePassLevel freeLevel, ZenkGamePassLevel goldLevel, bool goldOwned)
    {
        // Both checks come before any change, so a missing level leaves the view as it was.
        ArgumentNullException.ThrowIfNull(freeLevel);
        ArgumentNullException.ThrowIfNull(goldLevel);
        (_freeLevel, _goldLevel) = (freeLevel, goldLevel);
        // The free level's number decides for both rewards. At player level 7, levels 1 to 7 count
        // as reached and level 8 doesn't.
        var isReached = GameEventManager.Instance.GetCurrentLevel() >= freeLevel.Level;
        _levelNumText.Text = freeLevel.Level.ToString();
        foreach (var panel in _reachedPanels)
            panel.Color = isReached ? GameEventManager.Instance.GetDefinition().FreePassGradientColor : _notReachedColor;
        _freePassCheckMark.SetActive(isReached);
        // The gold reward needs the level and the pass, while its lock depends on the pass alone.
        _goldPassCheckMark.SetActive(isReached && goldOwned);
        _goldPassLockedIndicator.SetActive(!goldOwned);
        // An empty reward can't be selected, since there is nothing to preview.
        _freePassPreviewButton.Interactable = !freeLevel.Reward.IsEmpty;
        _goldPassPreviewButton.Interactable = !goldLevel.Reward.IsEmpty;
        _freePassImage.Show(freeLevel);
        _goldPassImage.Show(goldLevel);
    }

    public void SetSelected(ZenkGamePassLevel? level)
    {
        // Compares with both stored levels, so at most the matching reward is marked. Null clears
        // both marks.
        _freePassChosen.SetActive(level == _freeLevel);
        _goldPassChosen.SetActive(level == _goldLevel);
    }
}
