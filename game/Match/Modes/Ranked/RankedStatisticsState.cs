using Korvanth.Vashmere.Game.UI;

namespace Korvanth.Vashmere.Match.Ranked;

/// <summary>The final scoreboard of a ranked match. It shows ranks and whether a team has surrendered.</summary>
public class RankedStatisticsState(double seconds) : StatisticsPhase(seconds)
{
    private GameController _match = null!;
    private WinnersView _winners = null!;

    protected override bool IsRankMode => true;

    public override void Bind(GameController match)
    {
        base.Bind(match);
        _match = match;
        _winners = match.GameHud.GetView<WinnersView>();
    }

    public override Hashtable Init()
    {
        var published = base.Init();
        published.SetFinalPlayers(PhotonNetwork.playerList);
        // In public rooms the server has already written the result.
        if (_match.IsGameTypeSet)
            published.SetFinalWinTeam(TeamScoreResultsPhase.DecideWinner());
        return published;
    }

    public override void Enter()
    {
        base.Enter();
        var result = PhotonNetwork.room!.GetFinalWinTeam();
        if (result.IsGiveUp)
            _winners.Show(TeamUtils.GetOpposite(result.Team));
        _match.DestroyPlayer();
    }

    protected override void OnExit() => _winners.Hide();
}
