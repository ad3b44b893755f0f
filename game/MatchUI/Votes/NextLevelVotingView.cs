using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>The vote for the next level among up to three.</summary>
public sealed class NextLevelVotingView : View
{
    private const int Levels = 3;

    [Field]
    private Label _titleText = null!;

    [Field]
    private Label _timeLeftText = null!;

    [Field]
    private NextLevelView _prefab = null!;

    private readonly Dictionary<string, NextLevelView> _viewsByLevel = [];
    private ViewPool<NextLevelView>? _pool;

    /// <summary>Called with the name of the level that the player votes for.</summary>
    public Action<string>? OnVote { get; set; }

    public void Init(LevelDefinition[] levels)
    {
        _pool ??= new ViewPool<NextLevelView>(_prefab, Levels);
        _viewsByLevel.Clear();
        foreach (var (view, level) in _pool.GetMany(levels.Length).Zip(levels))
        {
            view.Init(level, _viewsByLevel.Count + 1);
            view.OnClick = () => OnVote?.Invoke(level.Name);
            _viewsByLevel[level.Name] = view;
        }
    }

    protected override void OnFrame()
    {
        // The menu can cover the vote.
        if (PlayerControls.Instance is not { IsBlocked: true } && Keys.DownRow() is var row and >= 0 && row < _pool?.ShownViews.Length)
            _pool.ShownViews[row].OnClick?.Invoke();
    }

    /// <summary>Shows the votes for a level. The player's own vote is their only one, so the buttons disappear with it.</summary>
    public void SetVotes(string level, int count, bool isLocalPlayerVote)
    {
        if (!_viewsByLevel.TryGetValue(level, out var view))
            return;
        view.SetLocalPlayerVote(isLocalPlayerVote);
        view.SetVoteCount(count);
        if (isLocalPlayerVote)
            foreach (var other in _viewsByLevel.Values)
                other.HideButton();
    }

    public void SetTimeLeft(double seconds) => _timeLeftText.Text = StringUtils.FormatTwoDigit(seconds);

    public void HideTimeLeft() => _timeLeftText.SceneObject.SetActive(false);

    public void SetTitle(string text) => _titleText.Text = text;

    /// <summary>Highlights the winner and dims the other levels.</summary>
    public void MarkWinner(string level)
    {
        foreach (var (name, view) in _viewsByLevel)
            view.SetOutcome(name == level);
    }
}
