namespace Korvanth.Vashmere.Match;

/// <summary>
/// A state with a fixed length. Its start time is published, so that all clients have the same countdown, even those who join
/// later and a new master client.
/// </summary>
public abstract class TimedMatchPhase(double seconds) : GameStateHandler
{
    private WaitSeconds? _wait;
    private double _lastTick;
    private bool _isFiveSecondsTold;
    private bool _isTenSecondsTold;

    /// <summary>The time between two updates in seconds. Negative for an update every frame.</summary>
    protected virtual float WaitInterval => -1;

    public override object? UpdateInterval => WaitInterval < 0 ? null : _wait ??= new WaitSeconds(WaitInterval);

    public override Hashtable Init()
    {
        var published = new Hashtable();
        published.SetTime(PhotonNetwork.time);
        return published;
    }

    public override void Enter()
    {
        base.Enter();
        _lastTick = seconds;
        _isFiveSecondsTold = _isTenSecondsTold = false;
    }

    public override void Update()
    {
        if (!_isFiveSecondsTold && GetRemainingTime() <= 5)
        {
            OnFiveSecondsLeft();
            _isFiveSecondsTold = true;
        }
        if (!_isTenSecondsTold && GetRemainingTime() <= 10)
        {
            OnTenSecondsLeft();
            _isTenSecondsTold = true;
        }
    }

    protected virtual void OnTenSecondsLeft() { }

    /// <summary>Also called if the player joins with less than five seconds left.</summary>
    protected virtual void OnFiveSecondsLeft() { }

    public override bool IsFinished() => GameRpcHelper.GetElapsedTime() > seconds;

    /// <summary>The remaining time in seconds, never negative.</summary>
    public virtual double GetRemainingTime() => GameRpcHelper.GetRemainingTime(seconds);

    /// <summary>Plays the tick of the countdown. Call this with every update; it plays at most once a second.</summary>
    protected void PlayTickSound()
    {
        if (HasSecondPassed())
            SoundManager.Instance.PlayClockTick();
    }

    protected void PlayWarmupTickSound()
    {
        if (HasSecondPassed())
            SoundManager.Instance.PlayWarmupClockTick();
    }

    private bool HasSecondPassed()
    {
        var left = GetRemainingTime();
        if (_lastTick - left < 1)
            return false;
        _lastTick = left;
        return true;
    }
}
