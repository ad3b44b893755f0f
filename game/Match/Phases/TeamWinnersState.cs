/*
 * Decides the winning team by score, picks its best player and shows both while the controls are
 * blocked. Init publishes the result, the MVP and the final players as room properties; Enter
 * works from these alone. A draw has no MVP and gets its own display with both scores.
 */
using Korvanth.Vashmere.Game.UI;

namespace Korvanth.Vashmere.Match;

/// <summary>Shows the winning team and its best player.</summary>
/// <param name="mvpLabel">The text for the MVP. Its first placeholder is the player's name.</param>
public sealed class TeamWinnersState(double seconds, string mvpLabel) : TimedMatchPhase(seconds)
{
    private GameController _match = null!;
    private WinnersView _winners = null!;
    private TeamGameStatsView _stats = null!;

    public override byte Id => MatchStates.Winners;

    public override void Bind(GameController match)
    {
        _match = match;
        _winners = match.GameHud.GetView<WinnersView>();
        _stats = match.GameHud.GetView<TeamGameStatsView>();
    }

    public override Hashtable Init()
    {
        var published = base.Init();
        var players = PhotonNetwork.playerList;
        var result = TeamScoreResultsPhase.DecideWinner();
        published.SetFinalWinTeam(result);
        if (!result.IsDraw)
        {
            // Null if the winning team has no players left. The null is published as well, and
            // only the MVP count is skipped.
            var best = players.GetByTeam(result.Team).OrderByDescending(player => player, _match.GetPlayerComparer()).FirstOrDefault();
            published.SetMvpPlayer(best);
            best?.AddMvp();
        }
        published.SetFinalPlayers(players);
        return published;
    }

    public override void Enter()
    {
        base.Enter();
        _match.PlayerControls.AddControlsBlocker(this);
        var room = PhotonNetwork.room!;
        var result = room.GetFinalWinTeam();
        // The draw is checked first, so that nobody hears the winner's music after one.
        SoundManager.Instance.SetGameModeMusicFinal(hasWon: !result.IsDraw && result.Team == _match.GetLocalTeam());
        _stats.Hide();
        if (result.IsDraw)
        {
            _winners.ShowDraw(room.GetTeamScore(Team.Ct), room.GetTeamScore(Team.Tr));
            return;
        }
        var best = room.GetMvpPlayer();
        // Without an MVP the team is still shown, with an empty label.
        _winners.Show(result.Team, best, best is null ? "" : TextUtils.Format(mvpLabel, TextUtils.CleanText(best.NickName)));
    }

    protected override void OnExit() => _match.PlayerControls.RemoveControlsBlocker(this);
}
