/*
 * Presents the outcome of a ranked match in one of three ways: placement progress, a first rank,
 * or an old rank that may change. Open stores the result, prepares FinalRankInfo and selects the
 * tab; OnOpen then fills the panels once. For a player who already had a rank, making
 * FinalRankInfo visible starts its sequence, and its progress bar calls OnRankChanged when it
 * enters another rank.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>The tab with the player's new rank after a ranked match, or the progress of the placement matches.</summary>
public sealed class FinalRankUpHud : TabController<FinalRankUpHud>
{
    private static readonly int _rankUp = Animator.Hash("RankUp");
    private static readonly int _rankDown = Animator.Hash("RankDown");
    private static readonly int _rankDefault = Animator.Hash("RankDefault");

    [Field]
    private SceneObject _calibrationPanel = null!;

    [Field]
    private Label _calibrationText = null!;

    [Field]
    private SceneObject _rankPanel = null!;

    [Field]
    private Image _rankIcon = null!;

    [Field]
    private Label _rankNameText = null!;

    [Field]
    private Animator _animator = null!;

    [Field]
    private FinalRankInfo _finalRankInfo = null!;

    /// <summary>Replaces the progress after the last placement match.</summary>
    [Field]
    private Label _justCalibratedMmr = null!;

    private RankAssigmentResult? _result;
    private bool _isFirstRank;
    private IRankProvider _ranks = null!;
    /// <summary>
    /// Keeps a return to the tab from repeating the trigger and the sound.
    /// </summary>
    private bool _isShown;

    public void Open(RankAssigmentResult result, IRankProvider ranks)
    {
        ArgumentNullException.ThrowIfNull(result);
        ArgumentNullException.ThrowIfNull(ranks);
        (_result, _ranks) = (result, ranks);
        // Has to be read before RankOld is overwritten below: a negative old rank is what marks a
        // first rank, as with -1 before and 4 after.
        _isFirstRank = result is { RankOld: < 0, RankNew: >= 0 };
        // The rating before the match determines the old rank.
        result.RankOld = ranks.GetRankByMmr(result.Mmr - result.DeltaMmr);
        // Init comes after RankOld is recomputed, because the bar starts at that rank. The
        // caller's result object is changed by this.
        if (result.RankNew >= 0 && !_finalRankInfo.IsInitialized)
            _finalRankInfo.Init(result, ranks, OnRankChanged);
        // Comes last, since OnOpen does nothing without a result and reads the fields set above.
        TabBar!.Select(this);
    }

    protected override void OnOpen()
    {
        if (_isShown || _result == null)
            return;
        _isShown = true;
        var isRanked = _result.RankNew >= 0;
        _calibrationPanel.SetActive(!isRanked);
        _rankPanel.SetActive(isRanked);
        // A first rank has no earlier rank to move from, so the sequence stays hidden and the
        // rating is shown as text.
        _finalRankInfo.SetVisible(isRanked && !_isFirstRank);
        _justCalibratedMmr.SceneObject.SetActive(_isFirstRank);
        _justCalibratedMmr.Text = $"MMR: {_result.Mmr}";
        if (_isFirstRank)
        {
            ShowRank(_result.RankNew);
            _animator.SetTrigger(_rankUp);
            SoundManager.Instance.PlayRankUp();
        }
        else if (isRanked)
        {
            // The old rank stays on screen until the bar reports a change through OnRankChanged.
            ShowRank(_result.RankOld);
            _animator.SetTrigger(_rankDefault);
        }
        else
            _calibrationText.Text = RankUpView.DescribeCalibration(_result.CalibrationMatchesPlayed, _result.CalibrationMatchCount);
    }

    protected override void OnClose() { }

    private void ShowRank(int rank)
    {
        var definition = _ranks.GetRankDefinition(rank);
        (_rankIcon.Sprite, _rankIcon.Color, _rankNameText.Text) = (definition.Icon, definition.Color, definition.Name);
    }

    private void OnRankChanged(int rank)
    {
        // The direction comes from comparing the recomputed RankOld with RankNew; a fall triggers
        // its animation without the rank-up sound.
        ShowRank(_result!.RankNew);
        if (_result.RankOld < _result.RankNew)
            SoundManager.Instance.PlayRankUp();
        _animator.SetTrigger(
            _result.RankOld < _result.RankNew ? _rankUp
            : _result.RankOld > _result.RankNew ? _rankDown
            : _rankDefault
        );
    }
}
