/*
 * Cuts one page out of the two level lists and shows it in reused views, as many as the season has
 * levels per cycle.
 */
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.GameEvents;

namespace Korvanth.Vashmere.Main.Season;

/// <summary>A page of levels, side by side.</summary>
public sealed class BattlePassLevelsView : View
{
    [Field]
    private BattlePassLevelView _levelView = null!;

    private ViewPool<BattlePassLevelView> _pool = null!;

    public void Initialize(Action<ZenkGamePassLevel> levelSelected)
    {
        _pool = new(_levelView, GameEventManager.Instance.GetDefinition().LevelsPerCycle);
        foreach (var view in _pool.Views)
            view.LevelSelected = levelSelected;
    }

    /// <param name="page">The number of the page, from 0.</param>
    public void Show(int page, ZenkGamePassLevel[] freeLevels, ZenkGamePassLevel[] goldLevels, bool goldOwned)
    {
        _pool.ResetCounter();
        // Levels are paired by position, so both lists need the same order. With 10 views, page 2
        // skips 20 pairs and shows the next 10. A shorter last page leaves views for HideUnused.
        foreach (var (free, gold) in freeLevels.Zip(goldLevels).Skip(page * _pool.Size).Take(_pool.Size))
            _pool.Get().Show(free, gold, goldOwned);
        _pool.HideUnused();
    }

    public void SetSelected(ZenkGamePassLevel? level)
    {
        // Hidden views are skipped, as they may still hold levels of an earlier page or none at
        // all.
        foreach (var view in _pool.Views.Where(view => view.IsVisible))
            view.SetSelected(level);
    }
}
