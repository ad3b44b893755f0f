/*
 * Holds the match in its waiting state until each of the two sides has at least one player. Bind
 * must run before the first Enter, because OnEnter and OnExit use the views that it stores. The
 * state machine calls IsFinished only on the master client, while every client shows and hides the
 * text for itself.
 */
using Korvanth.Vashmere.Game.UI;

namespace Korvanth.Vashmere.Match;

/// <summary>Waits until both teams have players.</summary>
public sealed class WaitingPlayersPhase : GameStateHandler
{
    private GameStateView _view = null!;
    private StatisticsView _statistics = null!;

    public override byte Id => MatchStates.WaitingForPlayers;
    /// <summary>
    /// The state machine yields this after an update, so a team that fills up is noticed about half
    /// a second later at most.
    /// </summary>
    public override object UpdateInterval { get; } = new WaitSeconds(0.5f);

    public override void Bind(GameController match) =>
        (_view, _statistics) = (match.GameHud.GetView<GameStateView>(), match.GameHud.GetView<StatisticsView>());

    protected override void OnEnter()
    {
        var text = Texts.Get("GameState/WaitingPlayers");
        _view.Show();
        _view.SetText(text);
        _statistics.SetDescription(text);
    }

    public override bool IsFinished()
    {
        var players = PhotonNetwork.playerList;
        return players.GetTrPlayersCount() > 0 && players.GetCtPlayersCount() > 0;
    }

    protected override void OnExit()
    {
        _view.Hide();
        _statistics.SetDescription("");
        PhotonNetwork.FetchServerTimestamp();
    }
}
