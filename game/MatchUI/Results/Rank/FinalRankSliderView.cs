namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>A bar for the total gain or the total loss. It grows with each round.</summary>
public sealed class FinalRankSliderView : Component
{
    private const float EaseSeconds = 0.16f;

    [Field]
    private Image _totalMmrSlider = null!;

    private float _target;

    /// <summary>Sets the length. The larger of the two totals has the full length.</summary>
    public void SetSize(int value, int max)
    {
        _totalMmrSlider.CanvasRect.SetWidth(_totalMmrSlider.CanvasRect.Rect.Width * Math.Abs(value) / Math.Max(1, max));
        _totalMmrSlider.Fill = 0;
    }

    public void AddTarget(float share) => _target += share;

    protected override void OnEnabled() => StartRoutine(Ease());

    protected override void OnDisabled() => StopAllRoutines();

    private IEnumerator Ease()
    {
        for (var start = _totalMmrSlider.Fill; start < 1; start = _totalMmrSlider.Fill)
        {
            while (_target <= start)
                yield return null;
            var end = _target;
            for (float progress = 0; progress < 1; )
            {
                progress = Math.Min(1, progress + Time.Delta / EaseSeconds);
                _totalMmrSlider.Fill = start + (end - start) * progress;
                yield return null;
            }
        }
    }
}
