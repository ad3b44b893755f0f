/*
 * Drives the battle pass tab: a page of levels, the selected level and the preview of its reward.
 * Opening selects the next reward level, shows the page of the current level and lets PreviewWhen
 * wait for the fade before the reward appears. A click on a level goes through Select, which
 * cancels that wait and previews at once. When the shop for levels becomes visible the 3D item is
 * removed, and the preview is built again once the shop has faded out.
 */
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.GameEvents;

namespace Korvanth.Vashmere.Main.Season;

/// <summary>Lists the levels with their rewards, and shows the selected reward in detail.</summary>
public sealed class BattlePassTabController : TabController<BattlePassTabController>
{
    private const float Shown = 0.95f;
    private const float Hidden = 0.05f;

    [Field]
    private BattlePassProgressView _progressView = null!;

    [Field]
    private BattlePassLevelsView _levelsView = null!;

    [Field]
    private BattlePassRewardPreview _rewardPreview = null!;

    [Field]
    private SceneObject _goldPassLockedIndicator = null!;

    [Field]
    private Button _previousPageButton = null!;

    [Field]
    private Button _nextPageButton = null!;

    [Field]
    private Label _daysLeftText = null!;

    /// <summary>
    /// The one pending preview. It is stopped before another starts, on a selection and on closing,
    /// so a late one can't replace a newer choice.
    /// </summary>
    private Routine? _waiting;
    private ZenkGamePassLevel? _selectedLevel;
    private int _page;

    private static GameEventManager Events => GameEventManager.Instance;
    private static BattlePassBuyLevelsController Shop => BattlePassBuyLevelsController.Instance!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _rewardPreview.Initialize();
        _levelsView.Initialize(Select);
        _nextPageButton.Clicked += () => ShowPage(_page + 1);
        _previousPageButton.Clicked += () => ShowPage(_page - 1);
        Shop.VisibilityChanged += OnBuyLevelsVisibilityChanged;
    }

    protected override void OnOpen()
    {
        _selectedLevel = Events.GetNextRewardLevel(gold: true);
        ShowPage(GetStartPage());
        PreviewWhen(() => CanvasGroup!.Alpha > Shown);
    }

    protected override void OnClose()
    {
        StopRoutine(_waiting);
        _rewardPreview.Clear();
    }

    public void Refresh() => ShowPage(_page);

    /// <summary>
    /// The division drops the remainder: with 10 levels per cycle, level 23 gives page 2. At the
    /// maximum, level 50 of 50 would give page 5, so one is subtracted to stay on the last page, 4.
    /// </summary>
    private static int GetStartPage() =>
        Math.Max(0, Events.GetCurrentLevel() / Events.GetDefinition().LevelsPerCycle - (Events.IsMaxLevel() ? 1 : 0));

    private void ShowPage(int page)
    {
        _page = page;
        var (free, gold, isOwned) = (Events.GetFreePass().GamePassLevels, Events.GetGoldPass().GamePassLevels, Events.IsGoldPassOwned());
        // Pages count from 0. With 10 levels per cycle and 50 levels, page 3 has a next page (40 <
        // 50) and page 4 has none (50 < 50 is false).
        _nextPageButton.Interactable = Events.GetDefinition().LevelsPerCycle * (page + 1) < free.Length;
        _previousPageButton.Interactable = page > 0;
        _progressView.Refresh();
        _levelsView.Show(page, free, gold, isOwned);
        _levelsView.SetSelected(_selectedLevel);
        _goldPassLockedIndicator.SetActive(!isOwned);
        _daysLeftText.Text = TextUtils.Format(Texts.Get("BattlePass/Days"), Events.GetDaysLeft());
    }

    private void Select(ZenkGamePassLevel level)
    {
        StopRoutine(_waiting);
        _selectedLevel = level;
        _levelsView.SetSelected(level);
        _rewardPreview.Preview(level);
    }

    /// <summary>Shows the selected reward once the page has faded in. The 3D item can't fade together with the page.</summary>
    private void PreviewWhen(Func<bool> isReady)
    {
        StopRoutine(_waiting);
        _waiting = StartRoutine(Wait());

        IEnumerator Wait()
        {
            while (!isReady())
                yield return null;
            if (_selectedLevel != null)
                _rewardPreview.Preview(_selectedLevel);
        }
    }

    private void OnBuyLevelsVisibilityChanged(bool visible)
    {
        // The shop's event can also arrive while this tab is closed, when nothing may be
        // previewed.
        if (!IsOpened)
            return;
        if (visible)
            _rewardPreview.HideItem();
        else
            PreviewWhen(() => Shop.FadeAlpha < Hidden);
    }
}
