using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Announces the winner: a team with its best player, or the three best players. The colours are those of the winner.</summary>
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

    /// <summary>Null if the place is not taken.</summary>
    public void Show(PhotonPlayer firstPlace, PhotonPlayer? secondPlace, PhotonPlayer? thirdPlace)
    {
        _winTeamView.Hide();
        _winPlayers.Show(firstPlace, secondPlace, thirdPlace, GetColor(firstPlace.GetTeam()));
        Show();
    }

    /// <summary>A team has surrendered.</summary>
    public void Show(Team loser)
    {
        _winPlayers.Hide();
        _winTeamView.Show(loser, GetColor(loser));
        Show();
    }

    /// <param name="mvpText">What the best player has done.</param>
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
