/*
 * Shows the final scoreboard and the outcome from the results stored in the room. Enter only reads
 * the final players and the winning team, so an earlier Init, such as that of
 * TeamScoreResultsPhase or a winners state, must have published them. Without teams the player
 * sees a place, otherwise the scores and a mark for each outcome. Enter also removes the local
 * player's character, chooses the music and announces the end of the match.
 */
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Game.UI.Final;

namespace Korvanth.Vashmere.Match;

/// <summary>The end of the match: the scoreboard and the winner.</summary>
public class StatisticsPhase(double seconds) : TimedMatchPhase(seconds)
{
    private GameController _match = null!;
    private StatisticsView _statistics = null!;

    public override byte Id => MatchStates.Statistics;

    protected virtual bool IsRankMode => false;

    public override void Bind(GameController match) => (_match, _statistics) = (match, match.GameHud.GetView<StatisticsView>());

    public override void Enter()
    {
        base.Enter();
        _match.DestroyPlayer();
        // Only the master client does this, so that it happens once for the room.
        if (PhotonNetwork.isMasterClient)
            _match.RecreateRoundManagers();
        var room = PhotonNetwork.room!;
        var result = room.GetFinalWinTeam();
        _statistics.ShowFinalPlayers(room.GetFinalPlayers(), IsRankMode);
        if (_match.IsFreeForAll)
            ShowPlace(room.GetFinalPlayers());
        else
        {
            _statistics.SetCtScore(room.GetTeamScore(Team.Ct));
            _statistics.SetTrScore(room.GetTeamScore(Team.Tr));
            ShowResult(result);
            FinalHud.Instance!.ShowOutcome(result, _match.GetLocalTeam(), room.GetTeamScore(Team.Ct), room.GetTeamScore(Team.Tr));
        }
        FinalHud.Instance!.ShowStatistics(_statistics);
        var player = _match.GetLocalPlayer();
        var hasWon = player.GetTeam() == result.Team;
        SoundManager.Instance.SetGameModeMusicFinal(hasWon && !result.IsDraw);
        EventPublisher.Publish(new MatchFinishedEvent(hasWon, Array.IndexOf(PhotonNetwork.playerList.OrderByScore(), player)));
    }

    private void ShowPlace(PhotonPlayer[] players)
    {
        int[] ordered =
        [
            .. players
                .Where(player => player.GetTeam() is Team.Ct or Team.Tr)
                .OrderByDescending(player => player, _match.GetPlayerComparer())
                .Select(player => player.actorID),
        ];
        // With the ids 7, 3 and 9 in order, player 3 is in place 2 of 3. A player on neither team
        // isn't in the list, and the index -1 becomes place 0.
        FinalHud.Instance!.ShowPlace(Array.IndexOf(ordered, _match.GetLocalPlayer().actorID) + 1, ordered.Length);
    }

    private void ShowResult(MatchResult result)
    {
        if (result.IsDraw)
        {
            foreach (var team in (Team[])[Team.Ct, Team.Tr])
                _statistics.SetTeamMark(team, Texts.Get("Statistics/Draw"));
            // A draw has no winner to mark, so the steps below must not run.
            return;
        }
        // Any team other than Ct is treated as Tr.
        var winner = result.Team == Team.Ct ? Team.Ct : Team.Tr;
        _statistics.SetTeamMark(winner, Texts.Get("Statistics/Winner"));
        // The mark for giving up goes to the losing side, next to the winner's.
        if (result.IsGiveUp)
            _statistics.SetTeamMark(TeamUtils.GetOpposite(winner), Texts.Get("Statistics/GiveUp"));
    }
}
