using Korvanth.Vashmere.Game.UI;

namespace Korvanth.Vashmere.Match.Ranked;

/// <summary>Shows the score after the teams have changed sides, before the second half.</summary>
public sealed class TeamSwapEndPhase(double seconds) : TimedMatchPhase(seconds)
{
    private GameController _match = null!;
    private StatisticsView _statistics = null!;

    public override byte Id => MatchStates.SwapEnd;
    protected override float WaitInterval => 0.1f;

    public override void Bind(GameController match) => (_match, _statistics) = (match, match.GameHud.GetView<StatisticsView>());

    protected override void OnEnter()
    {
        var room = PhotonNetwork.room!;
        _match.PlayerControls.AddInputBlocker(this);
        _match.Display.ShowTeamScores();
        // The bomb of the last round no longer matters.
        _match.Display.TeamGameStatsView.ShowRoundTime(false);
        _statistics.ShowScores(room.GetTeamScore(Team.Ct), room.GetTeamScore(Team.Tr));
    }

    public override void Update() { }

    protected override void OnExit()
    {
        _statistics.HideScores();
        _match.PlayerControls.RemoveInputBlocker(this);
        PhotonNetwork.FetchServerTimestamp();
    }
}
