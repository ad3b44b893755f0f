using System.Globalization;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>The top of the screen in team modes: the time or the planted bomb, both scores, and the living players.</summary>
public sealed class TeamGameStatsView : View, IPlayerPropertiesListener
{
    private static readonly string[] _propertyKeys = [MatchKeys.Team, MatchKeys.Health, MatchKeys.IsDeath];

    /// <summary>The colour of the time when little is left.</summary>
    [Field]
    private Color _criticalTimeColor;

    [Field]
    private Label _timeText = null!;

    [Field]
    private Label _roundText = null!;

    [Field]
    private Panel _timerBackground = null!;

    [Field]
    private SceneObject _bombTimer = null!;

    [Field]
    private Label _ctScoreText = null!;

    [Field]
    private Label _trScoreText = null!;

    [Field]
    private TeamPlayersView _ctTeamPlayersView = null!;

    [Field]
    private TeamPlayersView _trTeamPlayersView = null!;

    [Field]
    private Label _ctTeamText = null!;

    [Field]
    private Label _trTeamText = null!;

    [Field]
    private Label _ctTeamCountText = null!;

    [Field]
    private Label _trTeamCountText = null!;

    /// <summary>The site of the planted bomb.</summary>
    [Field]
    private Label _bombSiteText = null!;

    /// <summary>Shown between the scores when there is no time.</summary>
    [Field]
    private SceneObject _versus = null!;

    private Color _normalTimeColor;
    private string _caption = "";
    private bool _isStarting;
    private ScoreText? _ctScore;
    private ScoreText? _trScore;

    public string[] PropertyKeys => _propertyKeys;

    protected override void OnCreated()
    {
        SetTimeText("");
        _normalTimeColor = _timeText.Color;
        SetCtScore(0);
        SetTrScore(0);
        ShowRoundTime(false);
        ShowTeamTexts(false);
        ShowTeamCounts(false);
    }

    public override void Show()
    {
        base.Show();
        Refresh();
    }

    public void SetCtScore(int score) => (_ctScore ??= new ScoreText(_ctScoreText)).Show(score);

    public void SetTrScore(int score) => (_trScore ??= new ScoreText(_trScoreText)).Show(score);

    /// <param name="seconds">The time in seconds.</param>
    public void SetTime(double seconds) => SetTimeText(StringUtils.FormatTwoDigit(seconds));

    /// <summary>Shows a number in place of the time.</summary>
    public void SetTimeValue(double value) => SetTimeText(Write((int)value));

    private void SetTimeText(string text)
    {
        if (_timeText.Text != text)
            _timeText.Text = text;
        ShowVersus();
    }

    private void ShowVersus() => _versus.SetActive(!_bombTimer.ActiveSelf && (!_timeText.SceneObject.ActiveSelf || _timeText.Text == ""));

    public void SetTimeCritical(bool isCritical) => _timeText.Color = isCritical ? _criticalTimeColor : _normalTimeColor;

    public void SetTimeFontSize(int size) => _timeText.FontSize = size;

    /// <summary>Says what the number in place of the time means.</summary>
    public void SetCaption(string caption) => _roundText.Text = _caption = caption;

    /// <summary>The time counts down to the start of the round, and players cannot move yet.</summary>
    public void SetStarting(bool isStarting)
    {
        _isStarting = isStarting;
        Refresh();
    }

    /// <summary>Changes the background colour but keeps its opacity.</summary>
    public void SetTimerBackgroundColor(Color color)
    {
        _timerBackground.Color = color.WithAlpha(_timerBackground.Color.A);
        _timerBackground.Low = null;
    }

    public void ShowRoundTime(bool visible)
    {
        _timeText.SceneObject.SetActive(visible);
        _bombTimer.SetActive(false);
        ShowVersus();
    }

    /// <summary>Shows the bomb in place of the time, because players must not know when it explodes.</summary>
    public void ShowBombTime(bool visible)
    {
        _bombTimer.SetActive(visible);
        _timeText.SceneObject.SetActive(false);
        ShowVersus();
    }

    public void SetBombSite(string site) => _bombSiteText.Text = TextUtils.Format(Texts.Get("Hud/PlantedAt"), site);

    /// <summary>The round goes on for a moment after the bomb was defused.</summary>
    public void SetBombDefused() => _bombSiteText.Text = Texts.Get("Hud/Defused");

    public void SetTeamName(Team team, string name)
    {
        if (team == Team.Tr)
            _trTeamText.Text = name;
        else if (team == Team.Ct)
            _ctTeamText.Text = name;
    }

    /// <summary>Shows the names of the teams in place of their players.</summary>
    public void ShowTeamTexts(bool visible)
    {
        _ctTeamText.SceneObject.SetActive(visible);
        _ctTeamPlayersView.SceneObject.SetActive(!visible);
        _trTeamText.SceneObject.SetActive(visible);
        _trTeamPlayersView.SceneObject.SetActive(!visible);
    }

    public void SetTeamCounts(int trCount, int ctCount)
    {
        _ctTeamCountText.Text = Write(ctCount);
        _trTeamCountText.Text = Write(trCount);
    }

    public void ShowTeamCounts(bool visible)
    {
        _ctTeamCountText.SceneObject.SetActive(visible);
        _trTeamCountText.SceneObject.SetActive(visible);
    }

    public void Refresh()
    {
        var players = PhotonNetwork.playerList;
        _ctTeamPlayersView.Refresh(players.GetByTeam(Team.Ct));
        _trTeamPlayersView.Refresh(players.GetByTeam(Team.Tr));
        var round = PhotonNetwork.room?.GetRound() ?? 0;
        _roundText.Text =
            _isStarting ? Texts.Get("Hud/StartsIn")
            : round > 0 ? TextUtils.Format(Texts.Get("Hud/Round"), round)
            : _caption;
    }

    /// <summary>Updates the health of teammates. For enemies it only shows who is dead.</summary>
    public void OnPlayerPropertiesChanged(PhotonPlayer player, Hashtable changes)
    {
        var isOwnSide = player.GetTeam() == PhotonNetwork.player.GetTeam();
        if (changes.ContainsKey(MatchKeys.Team))
            Refresh();
        else if (changes.ContainsKey(isOwnSide ? MatchKeys.Health : MatchKeys.IsDeath))
            Refresh(player);
    }

    private void Refresh(PhotonPlayer player)
    {
        if (player.GetTeam() == Team.Ct)
            _ctTeamPlayersView.Refresh(player);
        else if (player.GetTeam() == Team.Tr)
            _trTeamPlayersView.Refresh(player);
    }

    private static string Write(int number) => number.ToString(CultureInfo.InvariantCulture);
}
