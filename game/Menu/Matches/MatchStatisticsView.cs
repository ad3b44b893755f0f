/*
 * Presents a finished match as two halves, one for each side, and has two ways to fill them.
 * SetMatch sends clan matches to SetClanMatch, which takes titles, ranks and players from the two
 * clans, and other matches to SetPlayerMatch, which splits one list of players by team. Both use
 * SetMatchHeader for the mode, date, scores and winner. Initialize has to run before either,
 * because it prepares the player tables.
 */
using Korvanth.Vashmere.Clan;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Matches;

namespace Korvanth.Vashmere.Main.Matches;

/// <summary>The result of a finished match with the statistics of both teams.</summary>
public sealed class MatchStatisticsView : View
{
    [Field]
    private Label _gameModeText = null!;

    [Field]
    private Label _dateText = null!;

    [Field]
    private Label _ctTitleText = null!;

    [Field]
    private Label _trTitleText = null!;

    [Field]
    private Label _ctScoreText = null!;

    [Field]
    private Label _trScoreText = null!;

    [Field]
    private Image _ctRankImage = null!;

    [Field]
    private Image _trRankImage = null!;

    [Field]
    private SceneObject _ctWinnerView = null!;

    [Field]
    private SceneObject _trWinnerView = null!;

    [Field]
    private SceneObject _ctGaveUpView = null!;

    [Field]
    private SceneObject _trGaveUpView = null!;

    [Field]
    private MatchStatisticsPlayersView _ctPlayersView = null!;

    [Field]
    private MatchStatisticsPlayersView _trPlayersView = null!;

    /// <summary>Receives the id of the player who was clicked.</summary>
    public Action<string>? PlayerClicked
    {
        // Both tables share one handler, since the id alone tells who was clicked.
        set => _ctPlayersView.PlayerClicked = _trPlayersView.PlayerClicked = value;
    }

    public void Initialize()
    {
        _ctPlayersView.Initialize();
        _trPlayersView.Initialize();
    }

    public void SetMatch(ZenkMatch match)
    {
        if (match.IsClanMatch())
            SetClanMatch(match);
        else
            SetPlayerMatch(match);
    }

    public void SetMatchHeader(ZenkMatch match)
    {
        _gameModeText.Text = $"{GameModeLoader.GetGameModeName(match.GetGameMode())} | {match.GetLevelTitle()}";
        _dateText.Text = TimeUtils.FormatShortDateTime(match.FinishTime);
        _ctScoreText.Text = match.GetTeamScore(Team.Ct).ToString();
        _trScoreText.Text = match.GetTeamScore(Team.Tr).ToString();
        // Rank images start hidden and only ShowClan turns them on again, so the header has to be
        // set before the clans. A player match shown after a clan match thus loses the clan's rank
        // images.
        _ctRankImage.Enabled = _trRankImage.Enabled = false;
        _ctGaveUpView.SetActive(false);
        _trGaveUpView.SetActive(false);
        var hasCtWon = match.GetWinTeam() == Team.Ct;
        _ctWinnerView.SetActive(hasCtWon);
        _trWinnerView.SetActive(!hasCtWon);
    }

    public void SetClanMatch(ZenkMatch match)
    {
        var clans = match.Clans!.AsArray();
        // Both clans are looked up before anything is drawn, so a match without one of them throws
        // while the view still has its old content.
        var ct = ClanOf(Team.Ct);
        var tr = ClanOf(Team.Tr);
        SetMatchHeader(match);
        ShowClan(ct, _ctTitleText, _ctRankImage, _ctPlayersView);
        ShowClan(tr, _trTitleText, _trRankImage, _trPlayersView);

        ZenkMatchClan ClanOf(Team team) =>
            Array.Find(clans, clan => clan.GetTeam() == team)
            ?? throw new InvalidOperationException($"Invalid match {team} Team not found");
    }

    private static void ShowClan(ZenkMatchClan clan, Label title, Image rankImage, MatchStatisticsPlayersView players)
    {
        var rank = clan.GetRank();
        // GetRank gives -1 for a missing rank, and the icon is then neither requested nor shown.
        rankImage.Enabled = rank >= 0;
        if (rank >= 0)
            rankImage.Sprite = ClanProfileManager.Instance.GetRankIcon(rank);
        title.Text = clan.Name;
        players.SetMatchPlayers(clan.Players.AsArray(), showRank: false);
    }

    public void SetPlayerMatch(ZenkMatch match)
    {
        SetMatchHeader(match);
        var players = match.Players!.AsArray();
        _ctTitleText.Term = "Team/CounterTerrorists";
        _trTitleText.Term = "Team/Terrorists";
        _ctPlayersView.SetMatchPlayers(PlayersOf(Team.Ct), showRank: true);
        _trPlayersView.SetMatchPlayers(PlayersOf(Team.Tr), showRank: true);

        // A team without players gives an empty array and an empty table, whereas a missing clan
        // is an error in SetClanMatch.
        ZenkMatchPlayer[] PlayersOf(Team team) => Array.FindAll(players, player => player.GetTeam() == team);
    }
}
