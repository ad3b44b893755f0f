/*
 * Passes its display options to the leader board, which is rebuilt in full by Refresh when the
 * view is shown, a player's properties change or the timer panel is switched.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>The top of the screen in modes without teams: the time, and the best players.</summary>
public sealed class PersonalGameStatsView : View, IPlayerPropertiesListener
{
    private static readonly string[] _propertyKeys = [MatchKeys.Team, MatchKeys.Score, MatchKeys.IsDeath];

    [Field]
    private SceneObject _timerPanel = null!;

    [Field]
    private Label _timeText = null!;

    [Field]
    private PersonalLeaderBoardView _personalLeaderBoardView = null!;

    /// <summary>
    /// Setting this, ShowLeaders or Comparer redraws nothing; the new value counts from the next
    /// Refresh.
    /// </summary>
    public bool ShowScores { get; set; }

    /// <summary>Whether the best player of each team is marked.</summary>
    public bool ShowLeaders { get; set; }

    public IComparer<PhotonPlayer> Comparer { get; set; } = new PlayerScoreComparer();

    public string[] PropertyKeys => _propertyKeys;

    protected override void OnCreated() => _timeText.Text = "";

    public override void Show()
    {
        base.Show();
        Refresh();
    }

    public void Refresh() => _personalLeaderBoardView.Refresh(ShowScores, ShowLeaders, Comparer);

    /// <summary>
    /// One player's change can move others in the order, so the whole board is refreshed.
    /// </summary>
    public void OnPlayerPropertiesChanged(PhotonPlayer player, Hashtable changes) => Refresh();

    /// <param name="seconds">The time in seconds.</param>
    public void SetTime(double seconds)
    {
        var text = StringUtils.FormatTwoDigit(seconds);
        // Skips the assignment while the formatted time is the same, which spares the label
        // needless updates when this is called often.
        if (_timeText.Text != text)
            _timeText.Text = text;
    }

    public void ShowTime(bool visible) => _timeText.SceneObject.SetActive(visible);

    public void ShowTimerPanel(bool visible)
    {
        _timerPanel.SetActive(visible);
        Refresh();
    }
}
