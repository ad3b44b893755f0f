using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows the winners of a match: a team with its MVP, or the three best players.</summary>
public sealed class WinnersView : View
{
    [Field]
    private Color _ctBackgroundColor;

    [Field]
    private Color _trBackgroundColor;

    [Field]
    private Color _drawColor;

    [Field]
    private WinPlayersView _winPlayers = null!;

    [Field]
    private WinTeamView _winTeamView = null!;

    /// <summary>Shows the winners of a match without teams. There may be fewer than three.</summary>
    public void Show(PhotonPlayer firstPlace, PhotonPlayer? secondPlace, PhotonPlayer? thirdPlace)
    {
        _winTeamView.Hide();
        _winPlayers.Show(firstPlace, secondPlace, thirdPlace, GetColor(firstPlace.GetTeam()));
        Show();
    }

    /// <summary>Shows that a team has surrendered.</summary>
    public void Show(Team loser)
    {
        _winPlayers.Hide();
        _winTeamView.Show(loser, GetColor(loser));
        Show();
    }

    /// <param name="mvpText">The reason why the player is the MVP.</param>
    public void Show(Team winner, PhotonPlayer? mvp, string mvpText)
    {
        _winPlayers.Hide();
        _winTeamView.Show(winner, mvp, mvpText, GetColor(winner));
        Show();
    }

    public void ShowDraw(int ctScore, int trScore)
    {
        _winPlayers.Hide();
        _winTeamView.ShowDraw($"{ctScore} : {trScore}", _drawColor);
        Show();
    }

    private Color GetColor(Team team) => team == Team.Ct ? _ctBackgroundColor : _trBackgroundColor;
}
