/*
 * Puts clan names and clan ranks into a ranked defusal match, while the order of states stays that
 * of the base controller. Team titles are read from the players' clan names at each round start
 * and again after the sides change. The base's RegisterStates calls the two factory methods
 * overridden here, and so registers the clan versions of the statistics and rank states.
 */
using Korvanth.Vashmere.Clan;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Profile;

namespace Korvanth.Vashmere.Match.Ranked;

/// <summary>Ranked defusal between two clans, which give the teams their names.</summary>
public sealed class ClanRankedDefuseController : RankedDefuseController
{
    protected override void InitManagers()
    {
        // ClanRankAssignmentState later takes its rank provider from
        // ClanRankedProfileManager.Instance.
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
    /// Runs as the route leaves TeamSwap, so the names are already set when SwapEnd begins.
    /// </summary>
    protected override void OnTeamsSwapped() => UpdateTeamTexts();

    protected override IGameStateHandler CreateStatisticsState(double seconds) => new ClanRankedStatisticsState(seconds);

    private void UpdateTeamTexts()
    {
        foreach (var team in (ReadOnlySpan<Team>)[Team.Ct, Team.Tr])
        {
            // The first player with a name decides: "", "Foxes" gives "Foxes". If nobody has one,
            // the result is null and the team's titles stay untouched.
            var clan = PhotonNetwork
                .playerList.GetByTeam(team)
                .Select(player => player.GetClanName())
                .FirstOrDefault(name => !string.IsNullOrEmpty(name));
            if (clan == null)
                continue;
            Display.StatisticsView.SetTeamTitle(team, clan);
            Display.TeamGameStatsView.SetTeamName(team, clan);
        }
    }
}

/// <summary>Clans have ranks, their players have none to show.</summary>
public sealed class ClanRankedStatisticsState(double seconds) : RankedStatisticsState(seconds)
{
    protected override bool IsRankMode => false;
}

/// <summary>The players see what has become of their clan's rank.</summary>
public sealed class ClanRankAssignmentState(double seconds) : RankAssignmentPhase(seconds)
{
    protected override RankAssigmentResult? GetRankResult() => PhotonNetwork.player.GetRankAssignmentResult<ClanRankAssigmentResult>();

    protected override IRankProvider GetRankProvider() => ClanRankedProfileManager.Instance;
}
