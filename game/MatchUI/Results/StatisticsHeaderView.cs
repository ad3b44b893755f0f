using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Statistics;

/// <summary>The header of the scoreboard: mode, map and what the match is waiting for.</summary>
public sealed class StatisticsHeaderView : View
{
    [Field]
    private Label _gameModeText = null!;

    [Field]
    private Label _levelText = null!;

    /// <summary>What the match is waiting for, or why it was cancelled.</summary>
    [Field]
    private Label _descriptionText = null!;

    /// <summary>How the match is won, unless there is another message.</summary>
    [Field]
    private Label _goalText = null!;

    [Field]
    private Label _spectatorsCountText = null!;

    [Field]
    private SceneObject _spectators = null!;

    private string _level = "";

    public bool IsSpectatorsCountVisible => _spectators.ActiveSelf;

    protected override void OnCreated() => _descriptionText.Text = _gameModeText.Text = _levelText.Text = "";

    public void SetDescription(string text)
    {
        _descriptionText.Text = text;
        _goalText.SceneObject.SetActive(text.Length == 0);
    }

    public void SetGameModeAndLevel(string mode, string goal, string level) =>
        (_gameModeText.Text, _goalText.Text, _levelText.Text, _level) = (mode, goal, level, level);

    /// <param name="round">The round, or 0 if there is none.</param>
    public void SetRound(int round) =>
        _levelText.Text = round > 0 ? $"{_level}  ·  {TextUtils.Format(Texts.Get("Statistics/Round"), round)}" : _level;

    public void SetSpectatorsCountVisible(bool visible) => _spectators.SetActive(visible);

    public void SetSpectatorsCount(int count) => _spectatorsCountText.Text = $"{Texts.Get("Statistics/Spectators")} {count}";

    public void SetMatchFailed(bool failed, string text)
    {
        SetDescription(text);
        if (failed)
            _spectators.SetActive(false);
    }
}
