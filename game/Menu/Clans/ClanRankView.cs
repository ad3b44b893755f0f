/*
 * Chooses one of three views for a clan's rank: calibration progress, no rank, or the open rank
 * with its rating. SetStats hides them all first, so it can be called again when the state
 * changes.
 */
using Korvanth.Vashmere.Clan;
using Korvanth.Vashmere.Main.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Clan;

/// <summary>Shows a clan's rank. Only its members see the progress of the calibration matches.</summary>
public sealed class ClanRankView : View
{
    [Field]
    private RankOpenView _rankOpen = null!;

    [Field]
    private RankCalibrationView _rankCalibration = null!;

    [Field]
    private RankEmptyView _rankEmpty = null!;

    public void SetStats(ZenkClanStats stats)
    {
        foreach (var view in (View[])[_rankOpen, _rankCalibration, _rankEmpty])
            view.Hide();
        var (ranked, rank) = (ClanRankedProfileManager.Instance, ClanStatKeys.GetRankedRank(stats));
        // Tested before the rank, so members see the calibration progress even while the rank is
        // negative. Other players get the empty view for a negative rank and the open view from 0
        // up.
        if (LocalClanStats.IsLocalClan(stats) && ranked.IsCalibrating)
        {
            _rankCalibration.Show();
            _rankCalibration.Set(ClanStatKeys.GetCalibrationMatches(stats), ranked.CalibrationMatchesCount);
        }
        else if (rank < 0)
            _rankEmpty.Show();
        else
        {
            _rankOpen.Show();
            var definition = ranked.GetRankDefinition(rank);
            _rankOpen.Set(definition, ClanStatKeys.GetCurrentMmr(stats), null, 0, ClanStatKeys.GetWonMatches(stats));
        }
    }
}
