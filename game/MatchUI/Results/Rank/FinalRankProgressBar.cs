using System.Globalization;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>
/// Shows the player's rating within their rank and how the match has changed it. When it reaches another rank, the bar starts again there.
/// The highest rank has no upper limit, so it only shows the number.
/// </summary>
public sealed class FinalRankProgressBar : View
{
    /// <summary>Smaller differences in length are ignored. In canvas units.</summary>
    private const float Tolerance = 0.01f;

    [Field]
    private FinalRankAnimationSoundEvent _finalRankAnimationSoundEvent = null!;

    [Field]
    private CanvasRect _progressBar = null!;

    /// <summary>The rating before the match.</summary>
    [Field]
    private CanvasRect _currentRankRect = null!;

    [Field]
    private CanvasRect _plusRankRect = null!;

    [Field]
    private CanvasRect _minusRankRect = null!;

    [Field]
    private Label _rankExpText = null!;

    [Field]
    private Label _maxMmrText = null!;

    /// <summary>In canvas units per second.</summary>
    [Field]
    private float _fillSpeed = 1;

    private RankAssigmentResult _result = null!;
    private IRankProvider _ranks = null!;
    private Action<int> _onRankChanged = null!;
    private float _barWidth;
    private int _rank;
    private float _lowerMmr;
    private float _upperMmr;
    private float _currentMmr;
    private float _remainingDelta;
    private float _stepWidth;
    private float _mmrPerUnit;
    private bool _hasBegun;

    private bool IsGain => _result.DeltaMmr >= 0;

    public void Setup(RankAssigmentResult result, IRankProvider ranks, Action<int> onRankChanged)
    {
        _finalRankAnimationSoundEvent.Init();
        (_result, _ranks, _onRankChanged) = (result, ranks, onRankChanged);
        (_barWidth, _rank, _currentMmr, _remainingDelta) = (
            _progressBar.Rect.Width,
            result.RankOld,
            result.Mmr - result.DeltaMmr,
            result.DeltaMmr
        );
        TakeBounds();
        SetWidths(_barWidth * ShareOf(_currentMmr - _lowerMmr), 0, 0);
        ShowNumberOnly(_ranks.IsTopRank(_rank));
        WriteMmr(_currentMmr);
    }

    /// <summary>Shows the bar. The first call starts the animation.</summary>
    public override void Show()
    {
        base.Show();
        if (_hasBegun)
            return;
        _hasBegun = true;
        // The animation continues while another page is open.
        CoroutineRunner.Instance.StartRoutine(Animate());
    }

    protected override void OnDisabled() => _finalRankAnimationSoundEvent.StopProgressSound();

    protected override void OnPaused(bool paused)
    {
        if (paused)
            _finalRankAnimationSoundEvent.StopProgressSound();
    }

    private IEnumerator Animate()
    {
        ComputeStep();
        while (this != null && Move(_fillSpeed * Time.Delta))
        {
            if (SceneObject.Active)
                _finalRankAnimationSoundEvent.StartProgressSound(_result.DeltaMmr);
            yield return null;
        }
        if (this == null)
            yield break;
        _finalRankAnimationSoundEvent.StopProgressSound();
        WriteMmr(_result.Mmr);
    }

    /// <returns>False when the animation is complete.</returns>
    private bool Move(float units)
    {
        if (_ranks.IsTopRank(_rank))
            return MoveNumber(units);
        var moved = (IsGain ? _plusRankRect : _minusRankRect).Rect.Width;
        var next = Math.Min(moved + Math.Max(0, units), _stepWidth);
        if (_stepWidth - moved <= Tolerance)
            return false;
        _currentMmr += (next - moved) * _mmrPerUnit;
        var held = _currentRankRect.Rect.Width;
        if (IsGain)
            SetWidths(held, next, 0);
        else
            SetWidths(held - (next - moved), 0, next);
        WriteMmr(Math.Max(0, _currentMmr));
        var isAtBorder = IsGain ? held + next >= _barWidth - Tolerance : held - (next - moved) <= Tolerance;
        if (isAtBorder && _rank != _result.RankNew)
            ChangeRank();
        return _currentMmr > 0;
    }

    /// <summary>Animates the number in the highest rank. With a loss the player can leave this rank.</summary>
    private bool MoveNumber(float units)
    {
        // The animation takes as long as that of the bar.
        var most = Math.Max(0, units) * Math.Abs(_result.DeltaMmr) / _barWidth;
        var change = Math.Min(most, MathF.Abs(_remainingDelta)) * Math.Sign(_remainingDelta);
        if (change == 0)
            return false;
        _currentMmr += change;
        _remainingDelta -= change;
        if (_currentMmr < _lowerMmr)
        {
            _remainingDelta += _currentMmr - _lowerMmr;
            _currentMmr = _lowerMmr;
            ChangeRank();
        }
        WriteMmr(_currentMmr);
        return true;
    }

    /// <summary>Computes the part of the change that is within the current rank. The rest is left for the next one.</summary>
    private void ComputeStep()
    {
        TakeBounds();
        var room = IsGain ? _upperMmr - _currentMmr : _currentMmr - _lowerMmr;
        var step = Math.Clamp(MathF.Abs(_remainingDelta), 0, Math.Max(0, room));
        if (_ranks.IsTopRank(_rank))
            return;
        _remainingDelta -= IsGain ? step : -step;
        _stepWidth = _barWidth * ShareOf(step);
        _mmrPerUnit = _stepWidth > 0 ? (IsGain ? step : -step) / _stepWidth : 0;
    }

    private void ChangeRank()
    {
        // The last step ends exactly at the rank that the server has sent.
        _rank =
            Math.Abs(_result.RankNew - _rank) <= 1 ? _result.RankNew
            : IsGain ? _rank + 1
            : _rank - 1;
        _currentMmr = MathF.Round(_currentMmr);
        SetWidths(IsGain ? 0 : _barWidth, 0, 0);
        ComputeStep();
        ShowNumberOnly(_ranks.IsTopRank(_rank));
        WriteMmr(_currentMmr);
        _onRankChanged(_rank);
    }

    private void TakeBounds() => (_lowerMmr, _upperMmr) = (Threshold(_rank - 1), Threshold(_rank));

    private float Threshold(int rank) => rank < 0 ? _ranks.MmrLowerThreshold : _ranks.GetRankMmr(rank);

    /// <summary>Returns the position in this rank, from 0 to 1.</summary>
    private float ShareOf(float mmr) => _upperMmr > _lowerMmr ? Math.Clamp(mmr / (_upperMmr - _lowerMmr), 0, 1) : 0;

    private void SetWidths(float current, float plus, float minus)
    {
        _currentRankRect.SetWidth(Math.Max(0, current));
        _plusRankRect.SetWidth(plus);
        _minusRankRect.SetWidth(minus);
    }

    private void ShowNumberOnly(bool isOnly)
    {
        _progressBar.SceneObject.SetActive(!isOnly);
        _rankExpText.SceneObject.SetActive(!isOnly);
        _maxMmrText.SceneObject.SetActive(isOnly);
    }

    private void WriteMmr(float mmr)
    {
        var number = ((int)MathF.Round(mmr)).ToString("N0", CultureInfo.InvariantCulture);
        _maxMmrText.Text = number;
        _rankExpText.Text = string.Create(CultureInfo.InvariantCulture, $"{number} | {_upperMmr:N0}");
    }
}
