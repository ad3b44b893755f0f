/*
 * Recognises a double tap as a press, a lift and a second press, tracked in _state. A first press
 * moves NoTap to FirstTapEnter, and a quick lift close by moves it to FirstTapExit. The next press
 * returns it to NoTap and raises DoubleTapped if it came in time and near enough.
 */
namespace Korvanth.Vashmere.Controls;

/// <summary>Detects double taps.</summary>
public sealed class DoubleTapArea : InteractableZone
{
    private enum TapState
    {
        FirstTapEnter,
        FirstTapExit,
        NoTap,
    }

    public event Action? FirstTapStarted;
    public event Action? FirstTapReleased;
    public event Action? DoubleTapped;

    /// <summary>The longest time between the two taps, in seconds.</summary>
    [Field]
    private float _nextTapWaitTime = 0.35f;

    /// <summary>The largest distance between the two taps, in units of the screen's area.</summary>
    [Field]
    private float _firstTapTriggerDeviation = 40;

    [Field]
    private float _secondTapTriggerDeviation = 80;

    private TapState _state = TapState.NoTap;
    private Vector3 _firstPressPosition;
    private Vector3 _firstReleasePosition;
    private float _firstPressTime;

    /// <summary>
    /// Counts from the first press, for both the lift and the second press. With 0.35, a press at
    /// 0, a lift at 0.1 and a press at 0.3 make a double tap, but a second press at 0.4 does not.
    /// </summary>
    private bool IsInTime => Time.Now - _firstPressTime < _nextTapWaitTime;

    protected override void OnTouchBegan(TouchPoint touch)
    {
        var place = touch.GetAreaOffset();
        if (_state == TapState.NoTap)
        {
            (_firstPressPosition, _firstPressTime, _state) = (place, Time.Now, TapState.FirstTapEnter);
            FirstTapStarted?.Invoke();
            return;
        }
        var isSecond =
            _state == TapState.FirstTapExit && IsInTime && Vector3.Distance(_firstReleasePosition, place) < _secondTapTriggerDeviation;
        // A press that fails the test is used up here and does not start a new first tap.
        _state = TapState.NoTap;
        if (isSecond)
            DoubleTapped?.Invoke();
    }

    protected override void OnTouchEnded(TouchPoint touch)
    {
        var place = touch.GetAreaOffset();
        if (_state != TapState.FirstTapEnter || !IsInTime || Vector3.Distance(_firstPressPosition, place) >= _firstTapTriggerDeviation)
        {
            _state = TapState.NoTap;
            return;
        }
        (_firstReleasePosition, _state) = (place, TapState.FirstTapExit);
        FirstTapReleased?.Invoke();
    }
}
