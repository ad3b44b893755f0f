/*
 * Publishes the final players and the winning team when the phase is set up, so that the inherited
 * Enter can show them.
 */
namespace Korvanth.Vashmere.Match;

/// <summary>The final scoreboard of modes in which the teams' scores decide.</summary>
public class TeamScoreResultsPhase(double seconds) : StatisticsPhase(seconds)
{
    public override Hashtable Init()
    {
        var published = base.Init();
        published.SetFinalPlayers(PhotonNetwork.playerList);
        published.SetFinalWinTeam(DecideWinner());
        return published;
    }

    /// <summary>
    /// Static because TeamWinnersState decides by the same rule. Scores of 16 and 14 give 2, so Ct
    /// wins; equal scores are a draw.
    /// </summary>
    public static MatchResult DecideWinner()
    {
        var room = PhotonNetwork.room!;
        return (room.GetTeamScore(Team.Ct) - room.GetTeamScore(Team.Tr)) switch
        {
            > 0 => MatchResult.ForTeam(Team.Ct),
            < 0 => MatchResult.ForTeam(Team.Tr),
            _ => MatchResult.Draw(),
        };
    }
}
