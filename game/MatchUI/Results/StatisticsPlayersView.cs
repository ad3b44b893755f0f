using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Statistics;

/// <summary>A team on the scoreboard: its score, result and players.</summary>
public sealed class StatisticsPlayersView : View
{
    private const int LongTitle = 16;
    private const float NormalFont = 24,
        SmallFont = 18;

    [Field]
    private int _poolSize = 7;

    [Field]
    private StatisticsPlayerView _playerViewPrefab = null!;

    [Field]
    private Label _scoreText = null!;

    [Field]
    private Label _titleText = null!;

    /// <summary>Shows whether the team has won or surrendered.</summary>
    [Field]
    private Label _markText = null!;

    [Field]
    private SceneObject _moneyHeader = null!;

    [Field]
    private SceneObject _rankHeader = null!;

    private ViewPool<StatisticsPlayerView> _rows = null!;
    private ScoreText? _score;

    /// <summary>The icon that the mode shows beside a teammate.</summary>
    public Func<PhotonPlayer, Sprite?>? StateIconProvider { get; set; }

    public Action<PhotonPlayer, PointerEvent>? PlayerClicked { get; set; }

    protected override void OnCreated()
    {
        _rows = new ViewPool<StatisticsPlayerView>(_playerViewPrefab, _poolSize);
        foreach (var row in _rows.Views)
            row.Clicked = (player, e) => PlayerClicked?.Invoke(player, e);
    }

    public void SetScore(int score) => (_score ??= new ScoreText(_scoreText)).Show(score);

    public void ClearScore() => _scoreText.Text = "";

    /// <summary>Long names of clans are smaller, because they take several lines.</summary>
    public void SetTitle(string title) =>
        (_titleText.Text, _titleText.FontSize) = (title, title.Length > LongTitle ? SmallFont : NormalFont);

    public void SetMark(string text) => _markText.Text = text;

    /// <param name="marksStates">Whether to show who is dead and what players carry.</param>
    public void Refresh(IEnumerable<PhotonPlayer> ordered, bool showMoney, bool isRankMode, bool marksStates)
    {
        var players = ordered.Take(_poolSize).ToArray();
        foreach (var (row, player) in _rows.GetMany(players.Length).Zip(players))
        {
            var isOwnSide = player.GetTeam() == PhotonNetwork.player.GetTeam();
            var isDead = marksStates && player.IsDead();
            var icon = marksStates && !isDead && isOwnSide ? StateIconProvider?.Invoke(player) : null;
            row.Refresh(player, showMoney && isOwnSide, isRankMode, isDead, icon);
        }
        _moneyHeader.SetActive(showMoney && !isRankMode);
        _rankHeader.SetActive(isRankMode);
    }
}
