/*
 * Adapts ranked defusal to clans with its own profile managers, team titles and final states. The
 * titles are read from the players at each round start and after each swap of teams. The two
 * states change only what they must: one turns rank mode off, the other supplies the clan's result
 * and ranks to the phase it extends.
 */
using Korvanth.Vashmere.Clan;
using Korvanth.Vashmere.Profile;

namespace Korvanth.Vashmere.Match.Ranked;

/// <summary>Ranked defusal between two clans. The teams have the clans' names.</summary>
public sealed class ClanRankedDefuseController : RankedDefuseController
{
    protected override void InitManagers()
    {
        ClanProfileManager.EnsureCreated();
        ClanRankedProfileManager.EnsureCreated();
        base.InitManagers();
    }

    public override void OnRoundStart()
    {
        base.OnRoundStart();
        UpdateTeamTexts();
    }

    protected override IGameStateHandler CreateRankAssignmentState(double seconds) => new ClanRankAssignmentState(seconds);

    /// <summary>
    /// Titles belong to a side and not to a clan, so they must be read again once the players have
    /// changed sides.
    /// </summary>
    protected override void OnTeamsSwapped() => UpdateTeamTexts();

    protected override IGameStateHandler CreateStatisticsState(double seconds) => new ClanRankedStatisticsState(seconds);

    private void UpdateTeamTexts()
    {
        foreach (var team in (ReadOnlySpan<Team>)[Team.Ct, Team.Tr])
        {
            // The first player with a clan name decides for the team: null, "" and "Foxes" give
            // "Foxes".
            var clan = PhotonNetwork
                .playerList.GetByTeam(team)
                .Select(player => player.GetClanName())
                .FirstOrDefault(name => !string.IsNullOrEmpty(name));
            // If nobody in the team has a clan name, the earlier title stays.
            if (clan == null)
                continue;
            Display.StatisticsView.SetTeamTitle(team, clan);
            Display.TeamGameStatsView.SetTeamName(team, clan);
        }
    }
}

/// <summary>The final scoreboard of a clan match. It shows no ranks of players.</summary>
public sealed class ClanRankedStatisticsState(double seconds) : RankedStatisticsState(seconds)
{
    protected override bool IsRankMode => false;
}

/// <summary>Shows the new rank of the player's clan.</summary>
public sealed class ClanRankAssignmentState(double seconds) : RankAssignmentPhase(seconds)
{
    protected override RankAssigmentResult? GetRankResult() => PhotonNetwork.player.GetRankAssignmentResult<ClanRankAssigmentResult>();

    protected override IRankProvider GetRankProvider() => ClanRankedProfileManager.Instance;
}
