/*
 * Splits the rating change into a total gain and a total loss, writes the texts and sizes the two
 * sliders. SetTotalSettings stores the totals, and UpdateTotalMmrIndicator, called as the rounds
 * animate, divides by them to move a slider forward, so the totals have to be set first.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Profile;

namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>Shows the total gain, the total loss and the resulting change.</summary>
public sealed class FinalRankTotalMmrView : Component
{
    [Field]
    private FinalRankSliderView _totalPositiveSliderView = null!;

    [Field]
    private FinalRankSliderView _totalNegativeSliderView = null!;

    [Field]
    private Label _totalPlusMmrText = null!;

    [Field]
    private Label _totalMinusMmrText = null!;

    [Field]
    private Label _totalEarnedMmrText = null!;

    [Field]
    private Animator _totalEarnedMmrAnimator = null!;

    private int _plus;
    private int _minus;

    public void SetTotalSettings(RankAssigmentResult result, IRankProvider ranks, AnimatorSequentialPlayer player)
    {
        // The casts drop fractions, so the totals may miss the change by a little. Rounds of 10.6,
        // 5.7 and -4.9 give 16 and -4; with a change of 11 the gain is then corrected to 15, so
        // that both add up.
        _plus = (int)result.MmrPerRound.Where(mmr => mmr > 0).Sum();
        _minus = (int)result.MmrPerRound.Where(mmr => mmr < 0).Sum();
        if (_plus < 1)
            _minus = result.DeltaMmr;
        // The rating cannot fall below the lowest one, so there the totals may not match the change.
        else if (result.Mmr > ranks.MmrLowerThreshold)
            _plus = result.DeltaMmr - _minus;
        _totalPlusMmrText.Text = _plus == 0 ? "0" : $"+{_plus}";
        _totalMinusMmrText.Text = _minus == 0 ? "0" : $"-{Math.Abs(_minus)}";
        _totalEarnedMmrText.Text = result.DeltaMmr >= 1 ? $"+{result.DeltaMmr}" : $"{result.DeltaMmr}";
        var max = Math.Max(_plus, Math.Abs(_minus));
        _totalPositiveSliderView.SetSize(_plus, max);
        _totalNegativeSliderView.SetSize(_minus, max);
        player.SetNegativeEffect(_totalEarnedMmrAnimator, result.DeltaMmr);
    }

    public void UpdateTotalMmrIndicator(float mmr)
    {
        // A gain of 6 out of a total of 15 moves its slider by 0.4. A total of 0 is skipped
        // because it cannot be divided by.
        var (slider, total) = mmr >= 0 ? (_totalPositiveSliderView, _plus) : (_totalNegativeSliderView, _minus);
        if (total != 0)
            slider.AddTarget(MathF.Abs(mmr) / Math.Abs(total));
    }
}
